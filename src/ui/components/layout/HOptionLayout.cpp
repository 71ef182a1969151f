/*
 * Shows elements as a horizontal ring around a middle one, which turns by dragging, by a flick or
 * to the selected item. `m_currentIndex` is the fractional index in the middle, and `arrange`
 * derives each element's place, look and visibility from it. A press starts a step per frame that
 * follows the pointer; letting go then rolls the ring on or snaps it to a whole index. A new
 * middle is only told by signal: the selection itself changes through `setSelection`, and the ring
 * returns to it after a motion.
 */
#include "ui/components/layout/HOptionLayout.h"

#include "runtime/app/Application.h"
#include "runtime/core/Reading.h"
#include "runtime/time/Clock.h"
#include "runtime/time/Tween.h"

#include <limits>

namespace {

constexpr double DISTANCE = 550; // how long a flick turns the ring by two elements
constexpr double DRAG_DISTANCE = 10;
constexpr double FLICK_DISTANCE = 20;
constexpr size_t SAMPLES = 10;
constexpr double ROLL_TIME = 600, SNAP_TIME = 300; // ms

double firstOf(std::initializer_list<double> values)
{
    for (const double value : values)
        if (value != 0)
            return value;
    return 0;
}

// Blends evenly up to an offset of 1 and stays there: 100 and 60 give 80 at 0.5, and 60 at 1 and
// beyond.
double between(double selected, double deselected, double offset)
{
    return selected + (deselected - selected) * std::min(std::abs(offset), 1.0);
}

} // namespace

HOptionLayout::HOptionLayout(const Ref<Container>& component, double width, double height,
    std::optional<QSizeF> elementSize, double margin, std::optional<Look> selected,
    std::optional<Look> deselected, bool transformContainerContent)
    : m_component(component)
    , m_size(width, height)
    , m_elementSize(elementSize)
    , m_margin(margin)
    , m_selected(selected)
    , m_deselected(deselected)
    , m_transformContainerContent(transformContainerContent)
    , m_selectedSize(sizeOf(selected.value_or(Look())))
    , m_deselectedSize(sizeOf(deselected.value_or(Look())))
{
    // The rectangle lies below the elements and covers the whole area, so a press in a gap between
    // them reaches the component too.
    m_receiver->canvas().fill(0, 0).rectangle({ 0, 0, width, height });
    component->insert(m_receiver, 0);
    component->on(PointerEvent::MOUSE_DOWN, this, &HOptionLayout::press);
}

// The look's own size wins, then the scaled element size, then the plain one: an element 100 wide
// with a scale of 0.8 and no width gives 80. The constructor's initializers call this, so
// `m_elementSize` has to be declared before the two sizes.
QSizeF HOptionLayout::sizeOf(const Look& look) const
{
    const QSizeF element = m_elementSize.value_or(QSizeF(0, 0));
    return { firstOf({ look.width, element.width() * look.scaleX, element.width() }),
        firstOf({ look.height, element.height() * look.scaleY, element.height() }) };
}

/// How many elements there is room for.
double HOptionLayout::countVisible() const
{
    const double room = m_size.width() - m_selectedSize.width();
    const double step = m_deselectedSize.width() + m_margin;
    if (room <= 0)
        return 1;
    // A room of 400 and a step of 100 give 1 + 4 = 5. Without a positive step there is no limit.
    return step > 0 ? 1 + std::ceil(room / step) : std::numeric_limits<double>::infinity();
}

std::optional<QPointF> HOptionLayout::getElementSize()
{
    const QSizeF size = m_elementSize.value_or(QSizeF(0, 0));
    return QPointF(size.width(), size.height());
}

void HOptionLayout::setSelection(const Value& item)
{
    m_selection = item;
    // During a motion the item is only stored; `step` compares it with the target at the end.
    if (!m_animating)
        showSelection();
}

void HOptionLayout::place()
{
    // After the list has shrunk below the current index, the ring is set up afresh without an
    // animation.
    if (m_currentIndex > m_numElements)
        m_isPlaced = false;
    m_component->setButtonMode(m_numElements > 1);
    // The elements may be other ones now, so they are arranged at once, before any motion goes on.
    if (m_isPlaced)
        arrange(m_currentIndex);
    if (m_motion == Motion::Drag && m_numElements > 1)
        return; // it comes to rest when it is let go
    rest();
    showSelection();
}

void HOptionLayout::showSelection()
{
    if (m_numElements == 0)
        return;
    const int index = selectedIndex();
    // The first time the ring jumps to the item, later it glides there.
    if (m_isPlaced)
        return snap(index);
    m_isPlaced = true;
    m_currentIndex = m_targetIndex = index;
    arrange(index);
}

int HOptionLayout::selectedIndex() const
{
    for (int i = 0; i < m_numElements; ++i)
        if (m_elements[i]->data() == m_selection)
            return i;
    // An item that isn't in the list counts as the first element.
    return 0;
}

void HOptionLayout::press(PointerEvent& event)
{
    // `m_stage` is set as long as a press lasts, so a second one is ignored.
    if (m_stage || m_numElements <= 1)
        return;
    m_targetIndex = m_currentIndex; // of a ring that was still moving
    m_stage = m_component->stage();
    // Listening on the stage catches a release outside the component too.
    m_stage->on(PointerEvent::MOUSE_UP, this, &HOptionLayout::release, { .capture = true });
    m_pressX = event.positionIn(*m_component).x();
    m_drags.clear();
    // `m_animating` is left as it was: a ring caught in motion follows the pointer at once, and
    // its release is no tap.
    move(Motion::Drag);
}

void HOptionLayout::drag()
{
    const double x = Application::get().input().positionIn(*m_component).x();
    m_drags.push_back(x);
    if (m_drags.size() > SAMPLES)
        m_drags.erase(m_drags.begin());
    const double way = m_pressX - x;
    if (std::abs(way) <= DRAG_DISTANCE && !m_animating)
        return;
    m_animating = true;
    if (std::abs(way) > DRAG_DISTANCE)
        m_component->setPointerChildren(false); // so that the release is no click
    const double step = m_elementSize ? m_elementSize->width() : m_deselected ? m_deselected->width : 0;
    // Elements with a higher index stand further left. Dragging 50 to the right with a step of 100
    // makes the way -50 and raises the index by 0.5.
    m_currentIndex = wrapped(m_targetIndex - (step > 0 ? way / step : 0));
    arrange(m_currentIndex);
    tellMiddle();
}

void HOptionLayout::release(PointerEvent&)
{
    // Only the latest samples count, so a pointer that rested before the release gives no flick,
    // however far it had dragged.
    const double flick = m_drags.size() > 1 ? m_drags[1] - m_drags.back() : 0;
    // This has to be read before `rest` clears it.
    const bool wasTurned = m_animating;
    rest();
    if (!wasTurned)
        return; // a tap is for the element
    if (std::abs(flick) > FLICK_DISTANCE)
        roll(flick);
    else
        snap(roundHalfUp(m_currentIndex));
}

void HOptionLayout::roll(double flick)
{
    m_sourceIndex = m_currentIndex;
    // The way ends on a whole index: from 1.2, a flick of -275 aims at 2.2, which rounds to 2, so
    // the way is 0.8. It takes 600 + 150 = 750 ms.
    m_way = roundHalfUp(m_currentIndex - 2 * flick / DISTANCE) - m_currentIndex;
    m_duration = std::trunc(ROLL_TIME + SNAP_TIME * std::abs(flick) / DISTANCE);
    m_animating = true;
    move(Motion::Roll);
}

void HOptionLayout::snap(double index)
{
    m_sourceIndex = m_currentIndex;
    m_targetIndex = index;
    // The ring turns the shorter way round: of five elements, going from 4 to 0 is a way of 1 and
    // ends at 5, which is why the target is wrapped when compared.
    m_way = -shortWay(m_sourceIndex - index);
    m_duration = SNAP_TIME;
    m_animating = true;
    move(Motion::Snap);
}

void HOptionLayout::move(Motion motion)
{
    m_motion = motion;
    m_startTime = Clock::get().now();
    Clock::get().onFrame(this, &HOptionLayout::step);
}

void HOptionLayout::rest()
{
    m_motion = Motion::None;
    m_animating = false;
    Clock::get().offFrame(this, &HOptionLayout::step);
    // Taking the stage out first makes a further call harmless. The `true` matches the capture
    // with which the listener was added.
    if (const auto stage = std::exchange(m_stage, nullptr)) {
        stage->off(PointerEvent::MOUSE_UP, this, &HOptionLayout::release, true);
        m_component->setPointerChildren(true);
    }
}

double HOptionLayout::passedTime() const
{
    // The limit of 1 makes the last frame land exactly on the end.
    return std::min(1.0, (Clock::get().now() - m_startTime) / m_duration);
}

void HOptionLayout::step()
{
    if (m_motion == Motion::Drag)
        return drag();
    const double time = passedTime();
    const bool rolls = m_motion == Motion::Roll;
    m_currentIndex = m_sourceIndex + m_way * (rolls ? easing::quadOut(time) : time);
    if (rolls)
        m_currentIndex = wrapped(m_currentIndex);
    arrange(m_currentIndex);
    if (rolls)
        tellMiddle();
    // A listener told by `tellMiddle` may have stopped the motion, for example through `dispose`,
    // and then nothing is left to finish.
    if (time < 1 || m_motion == Motion::None)
        return;
    rest();
    // A snap knew its target from the start, while a roll takes the one where it ended.
    if (rolls)
        m_currentIndex = m_targetIndex = roundHalfUp(m_currentIndex);
    // This catches up with an item set during the motion, and turns the ring back if nobody took
    // up the new middle.
    if (selectedIndex() != int(wrapped(m_targetIndex)))
        showSelection();
}

void HOptionLayout::tellMiddle()
{
    const int middle = int(roundHalfUp(m_currentIndex));
    // Of five elements, 4.6 rounds to 5, which the modulo brings back to element 0. The signal
    // comes on each frame while the middle differs from the target.
    if (middle != m_targetIndex)
        selectionChangedSignal.dispatch(Value(m_elements[middle % m_numElements]->data()));
}

/// From 0 up to, not including, the number of elements.
double HOptionLayout::wrapped(double index) const
{
    const double rest = std::fmod(index, m_numElements);
    return rest < 0 ? rest + m_numElements : rest;
}

// Of five elements, a way of 4 becomes -1. The ring must not be empty, since a count of 0 would
// never shorten the way.
double HOptionLayout::shortWay(double way) const
{
    const double count = m_numElements;
    while (way > count / 2)
        way -= count;
    while (way < -count / 2)
        way += count;
    return way;
}

void HOptionLayout::arrange(double index)
{
    // With room for five, elements are shown up to an offset of 2.8.
    const double reach = countVisible() / 2 + 0.3;
    for (int i = 0; i < m_numElements; ++i) {
        const double offset = shortWay(i - index);
        // Of four, the last one would stand on both sides.
        const bool isVisible = std::abs(offset) < reach && (m_numElements != 4 || std::abs(offset) <= 1.3);
        Node& node = nodeAt(i);
        node.setVisible(isVisible);
        draw(node, offset);
    }
}

void HOptionLayout::draw(Node& node, double offset) const
{
    QSizeF size = m_elementSize.value_or(QSizeF(0, 0));
    double way = offset * (m_margin + size.width());
    if (hasLooks()) {
        // A part that is 0 in either look gives 0 within one step of the middle, and a 0 is not
        // set on the node.
        const auto blend = [&](double Look::*part) {
            const double selected = (*m_selected).*part, deselected = (*m_deselected).*part;
            if (std::abs(offset) > 1)
                return deselected;
            return selected != 0 && deselected != 0 ? between(selected, deselected, offset) : 0;
        };
        if (m_transformContainerContent) {
            // The inverse cancels the component's own transform, so its scaling doesn't show on
            // the element.
            node.setTransform(m_component->transform().inverted());
            node.setScale(node.scaleY() - 0.03);
            const auto shrink = [&](double Look::*part) {
                const double selected = (*m_selected).*part, deselected = (*m_deselected).*part;
                // Scales of 1 and 0.7 give a factor of 1 in the middle, 0.85 at an offset of 0.5
                // and 0.7 from 1 on.
                return selected != 0 && deselected != 0 ? 1 - between(0, selected - deselected, offset) : 1;
            };
            node.setScaleX(node.scaleX() * shrink(&Look::scaleX));
            node.setScaleY(node.scaleY() * shrink(&Look::scaleY));
        } else {
            for (const auto& [part, set] :
                { std::pair { &Look::width, &Node::setWidth }, { &Look::height, &Node::setHeight },
                    { &Look::scaleX, &Node::setScaleX }, { &Look::scaleY, &Node::setScaleY } })
                if (const double value = blend(part); value != 0)
                    (node.*set)(value);
        }
        const auto side = [&](double selected, double deselected) {
            return std::trunc(between(selected, deselected, offset));
        };
        size = { side(m_selectedSize.width(), m_deselectedSize.width()),
            side(m_selectedSize.height(), m_deselectedSize.height()) };
        // The second term makes room for the wider middle element. With widths of 100 and 60 and a
        // margin of 10, the neighbour's center is 70 + 20 = 90 away, which is 50 + 10 + 30, and
        // the next one's 160.
        way = offset * (m_margin + m_deselectedSize.width())
            + (m_selectedSize.width() - m_deselectedSize.width()) / 2 * std::clamp(offset, -1.0, 1.0);
    }
    node.setPosition(m_size.width() / 2 - size.width() / 2 - way, m_size.height() / 2 - size.height() / 2);
}

void HOptionLayout::dispose()
{
    if (!m_component)
        return;
    // `rest` still needs the component to give its children the pointer back, so it comes before
    // the reference is dropped.
    rest();
    m_component->off(PointerEvent::MOUSE_DOWN, this, &HOptionLayout::press);
    m_receiver->removeFromParent();
    selectionChangedSignal.removeAll();
    m_elements.clear();
    m_numElements = 0;
    m_selection = {};
    m_component = nullptr;
}
