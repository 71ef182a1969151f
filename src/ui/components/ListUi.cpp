/*
 * Shows list data through pooled renderers and scrolls them behind an optional window. New data
 * goes through render(), which fills the pool, has the layout place it and then settles the scroll
 * position against the new content size. Wheel, drag and calls all end in scroll(), which keeps
 * the position as a share of the overflow and derives the content's place from it. After a move,
 * hideOffscreenContent() uses cached extents to hide what the window doesn't show. The extents
 * share their indices with m_pool, so they are measured again when its size differs.
 */
#include "ui/components/ListUi.h"

#include "runtime/core/List.h"
#include "runtime/device/Device.h"
#include "runtime/display/Stage.h"

#include <cmath>

namespace {

/// How far a pressed finger may tremble before it drags.
constexpr double DRAG_DISTANCE = 40;
constexpr double SCROLL_SECONDS = 0.5;

} // namespace

ListUi::ListUi(const Ref<Container>& container, const Factory& renderer, const Ref<IListLayout>& layout,
    double width, double height, bool enableMouseInteraction)
    : ScrollingList(container, make<Container>(), renderer, layout)
    , m_enableMouseInteraction(enableMouseInteraction)
    , m_handleTouchOnly(Device::get().manufacturer.contains("iOS"))
{
    // Both sizes must be above 0, or the list stays without a window, which resize() can't add
    // later. m_window has to be set before setEnabledMouseInteraction(), which returns at once
    // without it.
    if (width > 0 && height > 0) {
        m_window = QSizeF(width, height);
        container->setScrollRect(QRectF({}, *m_window));
        setEnabledMouseInteraction(enableMouseInteraction);
    }
    container->on(Node::REMOVED_FROM_STAGE, this, &ListUi::leaveStage);
}

void ListUi::render(const Value& data)
{
    const auto items = data.as<AnyList>();
    const int count = items ? items->size() : 0;
    // The position returns to 0 before the new elements are placed, so that updateOverflow() below
    // already works from the start of the list.
    if (m_autoReset && count != m_numElements) {
        m_numElements = count;
        jumpTo(0, 0);
    }
    m_count = count;
    growPool(count);
    for (int i = 0; i < count; ++i) {
        const Ref<IRenderer> renderer = m_pool[i];
        // With 5 elements in reverse, renderer 0 shows element 4 and renderer 4 shows element 0.
        const Value item = items->get(m_reverse ? count - 1 - i : i);
        // Compared before setData() replaces the old item; afterwards the two would be equal.
        const bool isOther = !(renderer->data() == item);
        renderer->setData(item);
        if (!isOther && isShown(*renderer))
            continue;
        for (const auto& behavior : m_behaviors)
            behavior->applyTo(renderer);
        m_content->add(renderer->displayObject());
    }
    // Spare renderers leave the content but stay in the pool with their old data, which is why
    // getPositionOf() also checks for a parent.
    for (size_t i = count; i < m_pool.size(); ++i) {
        for (const auto& behavior : m_behaviors)
            behavior->removeFrom(m_pool[i]);
        if (isShown(*m_pool[i]))
            m_content->remove(m_pool[i]->displayObject());
    }
    place();
    updateOverflow();
}

void ListUi::place()
{
    if (m_layout)
        m_layout->render(m_pool, m_count);
    hideOffscreenContent();
}

void ListUi::reLayout()
{
    place();
    updateOverflow();
}

void ListUi::setBehaviors(const Behaviors& behaviors)
{
    if (behaviors == m_behaviors)
        return;
    // The old behaviors leave all renderers before the new ones come, so that a behavior in both
    // lists ends up applied.
    const Behaviors before = std::exchange(m_behaviors, behaviors);
    for (const auto& renderer : m_pool)
        for (const auto& behavior : before)
            behavior->removeFrom(renderer);
    for (const auto& renderer : m_pool)
        for (const auto& behavior : behaviors)
            behavior->applyTo(renderer);
}

double ListUi::width() const { return m_window ? m_window->width() : m_container->width(); }
double ListUi::height() const { return m_window ? m_window->height() : m_container->height(); }
void ListUi::setWidth(double width) { resize({ width, height() }); }
void ListUi::setHeight(double height) { resize({ width(), height }); }

void ListUi::resize(QSizeF size)
{
    if (!m_window || size == *m_window)
        return;
    m_window = size;
    m_container->setScrollRect(QRectF({}, size));
    if (m_scrollReceiver)
        m_scrollReceiver->canvas().clear().fill(0, 0).rectangle(QRectF({}, size));
    hideOffscreenContent();
    updateOverflow();
}

QPointF ListUi::contentSize() const
{
    // During a drag the size taken at its start counts, so that the overflow holds still even if
    // elements change meanwhile.
    if (m_scrollContentSize)
        return *m_scrollContentSize;
    return ScrollingList::contentSize();
}

// Content at y -200 that shrinks to a height of 400 ends at 200 in a window of 300. Its overflow
// is now 100, so scrolling to the unchanged position 1 takes it to -100, where its end meets the
// window's.
void ListUi::updateOverflow()
{
    if (!m_window)
        return;
    tellOverflow();
    // Content that became shorter slides back, and a list at its end stays there as it grows.
    if (m_content->y() + contentSize().y() < m_window->height() || m_position.y() == 1)
        scrollTo(m_position.x(), m_position.y());
}

void ListUi::scrollTo(double x, double y) { scroll(x, y, SCROLL_SECONDS); }
void ListUi::jumpTo(double x, double y) { scroll(x, y, 0); }

void ListUi::scroll(double x, double y, double seconds)
{
    // Set while scrollSignal is told, so a listener that answers by scrolling this list has no
    // effect.
    if (m_locked)
        return;
    if (!std::isnan(x))
        m_position.setX(std::clamp(x, 0.0, 1.0));
    if (!std::isnan(y))
        m_position.setY(std::clamp(y, 0.0, 1.0));
    const QPointF overflow = contentOverflow();
    // An overflow of 201 at position 0.5 puts the content at -100: the fraction is cut off to keep
    // whole pixels. Content smaller than the window has a negative overflow, which counts as 0 and
    // holds it at the start.
    moveContent({ -std::trunc(std::max(0.0, overflow.x()) * m_position.x()),
                    -std::trunc(std::max(0.0, overflow.y()) * m_position.y()) },
        seconds);
}

/// Hides what lies above and below the window, so that long lists draw only what shows. What it costs doesn't
/// depend on how much that is.
void ListUi::hideOffscreenContent()
{
    if (!m_window || !m_content)
        return;
    // After a new measurement each renderer is judged again. Otherwise the renderers have kept
    // their places, so only those that were inside last time can need hiding.
    if (measureExtents()) {
        for (int i = 0; i < int(m_extents.size()); ++i)
            setHidden(i, isOutside(m_extents[i]));
    } else
        for (const int i : m_inside)
            setHidden(i, isOutside(m_extents[i]));
    m_inside = findInside();
    for (const int i : m_inside)
        setHidden(i, false);
    // Read last, so that a revision caused by the hiding itself doesn't force a new measurement on
    // the next call.
    m_measuredRevision = m_content->revision();
}

bool ListUi::isOutside(const Extent& extent) const
{
    // A renderer that isn't shown has a NaN top. Both comparisons are then false, so it counts as
    // not outside and loses any hiding by the list.
    const double top = extent.top + m_content->y();
    return top + extent.height <= 0 || top >= m_window->height();
}

std::vector<int> ListUi::findInside() const
{
    std::vector<int> inside;
    // Nothing that starts above this line can reach the window. With the content at -1000 and a
    // tallest renderer of 80 the line is 920: one at 910 ends by 990, short of the window's edge
    // at 1000. Shorter ones past the line may still end too early, hence the check with
    // isOutside(). The loop stops at the first top below the window, which needs m_fromTop to be
    // sorted.
    const double start = -m_content->y() - m_tallest;
    const auto top = [&](int index) { return m_extents[index].top; };
    for (auto i = std::ranges::lower_bound(m_fromTop, start, {}, top);
         i != m_fromTop.end() && top(*i) + m_content->y() < m_window->height(); ++i)
        if (!isOutside(m_extents[*i]))
            inside.push_back(*i);
    return inside;
}

void ListUi::setHidden(int index, bool isHidden)
{
    Extent& extent = m_extents[index];
    // A node that somebody else hid carries no mark, so a call to show it ends here.
    if (isHidden == extent.isHidden)
        return;
    Node& node = *m_pool[index]->displayObject();
    if (isHidden && !node.visible())
        return; // somebody else hid it, who will show it again
    node.setVisible(!isHidden);
    extent.isHidden = isHidden;
}

bool ListUi::measureExtents()
{
    if (m_measuredRevision == m_content->revision() && m_extents.size() == m_pool.size())
        return false;
    m_extents.resize(m_pool.size());
    m_fromTop.clear();
    m_tallest = 0;
    for (int i = 0; i < int(m_pool.size()); ++i) {
        Extent& extent = m_extents[i];
        const Node& node = *m_pool[i]->displayObject();
        // A new extent has a NaN scale, which equals nothing, so its height is measured the first
        // time. Later the height is read again only if one of these three differs, while the top
        // is read on each pass.
        const bool isKnown = extent.revision == node.revision() && extent.scale == node.scaleY()
            && extent.rotation == node.rotation();
        if (!isKnown) {
            extent.revision = node.revision();
            extent.scale = node.scaleY();
            extent.rotation = node.rotation();
            extent.height = node.height();
        }
        extent.top = isShown(*m_pool[i]) ? node.y() : NAN; // which is nowhere outside
        if (std::isnan(extent.top))
            continue;
        m_fromTop.push_back(i);
        m_tallest = std::max(m_tallest, extent.height);
    }
    const auto top = [&](int index) { return m_extents[index].top; };
    // Layouts that place renderers in pool order from the top leave this list sorted already,
    // which spares the sort.
    if (!std::ranges::is_sorted(m_fromTop, {}, top))
        std::ranges::sort(m_fromTop, {}, top);
    return true;
}

void ListUi::scrollToData(const Value& item)
{
    if (item.isNone())
        return;
    // The search doesn't stop at a match. With duplicates, each further scroll replaces the one
    // before, so the last match whose place is known decides.
    for (int i = 0; i < int(m_pool.size()); ++i) {
        const Ref<IRenderer> renderer = m_pool[i];
        // An item of another type may belong to a list inside this renderer. The place found there
        // is added to the renderer's own place in this list.
        if (renderer->data().typeName() != item.typeName())
            if (const auto inner = renderer->tryGetPosOf(item); inner.success)
                scrollToRenderer(i, inner.position.value_or(QPointF()));
        if (renderer->data() == item && renderer->displayObject()->parent())
            scrollToRenderer(i, {});
    }
}

void ListUi::scrollToRenderer(int index, QPointF offset)
{
    const auto place = m_layout ? m_layout->getPositionOf(m_pool[index], index) : std::nullopt;
    if (!place)
        return;
    const QPointF position = *place + offset;
    // The share is taken of the whole content, not of the overflow. With content 1000 high, a
    // window of 200 and an item at 500 it is 0.5, which moves the content by half of the overflow
    // of 800, to -400. The item then starts at 100, halfway down the window, and one at 0 starts
    // at its top.
    scrollTo(position.x() / m_content->width(), position.y() / m_content->height());
}

ItemPosition ListUi::tryGetPosOf(const Value& item)
{
    // The last match wins here too. Success without a position means that the item is there but
    // the layout can't tell where.
    ItemPosition found;
    for (const auto& renderer : m_pool) {
        if (renderer->data().typeName() != item.typeName())
            if (const auto inner = renderer->tryGetPosOf(item); inner.success)
                found = inner;
        if (renderer->data() == item)
            found = { true, getPositionOf(item) };
    }
    return found;
}

std::optional<QPointF> ListUi::getPositionOf(const Value& item) const
{
    for (int i = 0; i < int(m_pool.size()); ++i)
        if (m_pool[i]->data() == item && m_pool[i]->displayObject()->parent())
            return m_layout ? m_layout->getPositionOf(m_pool[i], i) : std::nullopt;
    return {};
}

void ListUi::setEnabledMouseInteraction(bool on)
{
    if (!m_window)
        return;
    if (!m_scrollReceiver)
        m_scrollReceiver = make<Shape>();
    m_scrollReceiver->canvas().clear();
    if (!on) {
        m_container->off(PointerEvent::WHEEL, this, &ListUi::turnWheel);
        m_container->off(PointerEvent::TOUCH_BEGIN, this, &ListUi::press);
        m_container->off(PointerEvent::MOUSE_DOWN, this, &ListUi::press);
        m_scrollReceiver->removeFromParent();
        return;
    }
    m_scrollReceiver->canvas().fill(0, 0).rectangle(QRectF({}, *m_window));
    m_container->on(PointerEvent::WHEEL, this, &ListUi::turnWheel);
    m_container->on(PointerEvent::TOUCH_BEGIN, this, &ListUi::press);
    if (!m_handleTouchOnly)
        m_container->on(PointerEvent::MOUSE_DOWN, this, &ListUi::press);
    // Taking the content's index puts the receiver beneath it, so that renderers get their presses
    // first.
    if (!m_scrollReceiver->parent())
        m_container->insert(m_scrollReceiver, m_container->indexOf(m_content));
}

void ListUi::turnWheel(PointerEvent& event)
{
    if (!m_layout)
        return;
    // The check also keeps scrollStep() from dividing by 0. With elements 50 high and an overflow
    // of 500, a wheel of -1 moves the position on by 0.1. The position changes at once while the
    // content still glides, so quick turns add up.
    if (contentOverflow().y() > 0)
        scrollTo(NAN, m_position.y() - event.wheel * scrollStep().y());
    if (m_consumeScrollEvent)
        event.stopImmediatePropagation();
}

void ListUi::press(PointerEvent& event)
{
    // A second finger can't take over a running hold; a new press of the same finger replaces it.
    if (m_hold && event.finger != m_hold->finger())
        return;
    endDrag();
    m_hold = make<Hold>(m_container, event,
        Hold::Told { .start = { this, &ListUi::startDrag },
            .move = { this, &ListUi::drag },
            .end = { this, &ListUi::endDrag },
            .tremble = DRAG_DISTANCE,
            .touchOnly = m_handleTouchOnly });
    // Drags are measured from here, so the first move also covers the distance that the finger
    // went before the drag began.
    m_lastScrollY = event.positionIn(*m_container).y();
    hideOffscreenContent();
}

void ListUi::startDrag()
{
    // No older size is in the way here, since press() called endDrag(), which drops it if there
    // was a hold.
    m_scrollContentSize = contentSize();
    m_content->setPointerChildren(false); // so that the release is no click
}

void ListUi::drag()
{
    const double y = m_container->toLocal(m_hold->position()).y();
    // A finger that goes from 200 up to 160 has moved -40. With an overflow of 400 the position
    // grows by 0.1, which takes the content up by the same 40.
    const double moved = y - std::exchange(m_lastScrollY, y);
    if (const double overflow = contentOverflow().y(); overflow > 0)
        jumpTo(NAN, m_position.y() - moved / overflow);
}

void ListUi::endDrag()
{
    // Does nothing without a hold, so it can be called from any state.
    if (!m_hold)
        return;
    m_hold = nullptr;
    m_scrollContentSize.reset();
    m_content->setPointerChildren(true);
}

void ListUi::leaveStage()
{
    endDrag();
    m_container->off(PointerEvent::WHEEL, this, &ListUi::turnWheel);
    m_container->on(Node::ADDED_TO_STAGE, this, &ListUi::returnToStage);
}

void ListUi::returnToStage()
{
    // Taken off again so that it runs once for each return. The constructor's choice then applies,
    // whatever was set since.
    m_container->off(Node::ADDED_TO_STAGE, this, &ListUi::returnToStage);
    setEnabledMouseInteraction(m_enableMouseInteraction);
}

void ListUi::dispose()
{
    if (!m_container)
        return;
    // These steps need the container and the content, which ScrollingList::dispose() lets go. The
    // extents are cleared because their indices point into the pool that it empties.
    endDrag();
    setEnabledMouseInteraction(false);
    m_container->off(this);
    m_extents.clear();
    m_inside.clear();
    ScrollingList::dispose();
}
