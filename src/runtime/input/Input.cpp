/*
 * Turns raw presses, moves, releases, wheel turns and keys into events for the node below the
 * pointer or the one with the focus. A press, move or release first stores position and shift,
 * from which event() builds what listeners get. A table of presses by finger ties a press to its
 * later moves and its end, and decides whether a click follows. Text nodes react after the
 * listeners, unless the default was prevented. A receiver hears through low-priority listeners on
 * the stage, or directly for fingers that raise no events.
 */
#include "runtime/input/Input.h"

#include "runtime/app/Errors.h"
#include "runtime/time/Clock.h"

#include <QGuiApplication>
#include <QStyleHints>

Input::Input(Stage& stage)
    : m_stage(stage)
{
    for (const auto type : { PointerEvent::MOUSE_DOWN, PointerEvent::MOUSE_MOVE, PointerEvent::MOUSE_UP,
             PointerEvent::TOUCH_BEGIN, PointerEvent::TOUCH_MOVE, PointerEvent::TOUCH_END })
        stage.on(type, this, &Input::forward, { .priority = RECEIVER_PRIORITY });
}

// Must run before anything is told, since event() and forwardDirectly() read these fields. Only
// finger 0 moves the mouse position, so a drag ignores the other fingers.
void Input::notice(QPointF position, int finger, bool shift)
{
    m_position = position;
    m_shift = shift;
    if (finger == MOUSE)
        m_mousePosition = position;
}

// Falls back to the stage, so callers never get null.
Ref<Node> Input::nodeAt(QPointF position)
{
    const Ref<Node> hit = m_stage.hitTest(position);
    return hit ? hit : Ref<Node>(&m_stage);
}

bool Input::raisesMouse(int finger) const
{
    return finger == MOUSE && (m_mode == Mode::Mouse || m_mapsTouchToMouse);
}

Ref<PointerEvent> Input::event(const QString& type, int finger, bool bubbles)
{
    const auto event = make<PointerEvent>(type, m_position, bubbles);
    event->finger = finger;
    event->shift = m_shift;
    // True only while the finger is in the table. So press() enters it before telling anyone, and
    // end() removes it first, which makes release events say false.
    event->buttonDown = m_presses.contains(finger);
    return event;
}

bool Input::pass(const QString& type, const Ref<Node>& target, int finger, uint64_t tap)
{
    const auto told = event(type, finger);
    told->tap = tap;
    guarded("handling " + type, [&] { target->dispatch(*told); });
    return !told->isDefaultPrevented();
}

void Input::press(QPointF position, int finger, bool shift)
{
    notice(position, finger, shift);
    const Ref<Node> target = nodeAt(position);
    const bool mouse = raisesMouse(finger);
    const uint64_t tap = ++m_lastTap;
    // Remembers whether the mouse family is told, so that end() needn't ask again under settings
    // that may have changed.
    m_presses[finger] = { target, tap, mouse };
    if (m_mode == Mode::Touch) {
        hover(Family::Touch, target, finger);
        // A finger beyond the first raises no events in mouse mode. Its beginning goes to the
        // receiver only if no node of the stage lies above.
        pass(PointerEvent::TOUCH_BEGIN, target, finger, tap);
    } else if (finger != MOUSE && target == &m_stage)
        forwardDirectly(TouchReceiver::Phase::Begin, finger);
    if (!mouse)
        return;
    hover(Family::Mouse, target, finger);
    auto* text = dynamic_cast<TextInput*>(target.get());
    const bool focuses = text && text->takesFocus();
    // Moved before the listeners hear of the press, so they already see the new focus. A press on
    // anything but a willing text takes the focus away.
    setFocus(focuses ? target : nullptr);
    // Asked even if the answer goes unused, because the call also records this press as a possible
    // first click.
    const bool isSecond = isSecondClick(target);
    if (!pass(PointerEvent::MOUSE_DOWN, target, finger, tap) || !focuses)
        return;
    if (isSecond && !shift)
        text->pressWord(position);
    else
        text->pressText(position, shift);
}

bool Input::isSecondClick(const Ref<Node>& target)
{
    constexpr double TREMBLE = 10; // pixels
    const double now = Clock::get().now();
    const bool isSecond = m_firstClick.target.lock() == target
        && now - m_firstClick.time <= QGuiApplication::styleHints()->mouseDoubleClickInterval()
        && (m_position - m_firstClick.position).manhattanLength() <= TREMBLE;
    // A second click clears the record, so a third quick press counts as a first again. The
    // distance is the sum of both axes: 6 across and 5 down make 11, which is too far.
    m_firstClick = isSecond ? Click() : Click { target, m_position, now };
    return isSecond;
}

void Input::move(QPointF position, int finger, bool shift)
{
    notice(position, finger, shift);
    const auto pressed = m_presses.find(finger);
    // Taps count from 1, so 0 stands for a finger that isn't down.
    const uint64_t tap = pressed == m_presses.end() ? 0 : pressed->second.tap;
    const Ref<Node> grabbed = pressed == m_presses.end() ? Ref<Node>() : pressed->second.target.lock();
    // Comes before the hit test, which then sees the dragged node in its new place.
    moveDragged();
    const Ref<Node> target = nodeAt(position);
    if (m_mode == Mode::Touch && tap != 0) {
        hover(Family::Touch, target, finger);
        pass(PointerEvent::TOUCH_MOVE, target, finger, tap);
    } else if (finger != MOUSE)
        forwardDirectly(TouchReceiver::Phase::Move, finger);
    if (!raisesMouse(finger))
        return;
    hover(Family::Mouse, target, finger);
    const bool selects = pass(PointerEvent::MOUSE_MOVE, target, finger, tap) && tap != 0;
    const Ref<Node> focused = focus();
    // Selecting goes on when the pointer has left the text, as long as the press began on it and
    // it still has the focus.
    if (auto* text = dynamic_cast<TextInput*>(focused.get()); text && selects && grabbed == focused)
        text->pressText(position, true);
}

void Input::release(QPointF position, int finger, bool shift)
{
    notice(position, finger, shift);
    end(finger, nodeAt(position));
}

void Input::cancel(int finger)
{
    const auto press = m_presses.find(finger);
    if (press == m_presses.end())
        return;
    press->second.target = {}; // or the stage would be clicked
    // Events now carry NOWHERE, but the mouse position stays, so a dragged node isn't flung away.
    m_position = PointerEvent::NOWHERE;
    end(finger, &m_stage);
    if (finger == MOUSE)
        hover(Family::Mouse, nullptr, finger);
}

void Input::end(int finger, const Ref<Node>& target)
{
    const auto found = m_presses.find(finger);
    if (found == m_presses.end())
        return;
    // Copied and erased before any listener runs, so a listener that starts a new press with this
    // finger doesn't lose it here.
    const Press press = found->second;
    m_presses.erase(found);
    // If the pressed node is gone, the weak reference gives null, which matches no target, and
    // there is no click.
    const bool clicked = press.target.lock() == target;
    if (m_mode == Mode::Touch) {
        pass(PointerEvent::TOUCH_END, target, finger, press.tap);
        if (clicked)
            pass(PointerEvent::TOUCH_TAP, target, finger, press.tap);
        hover(Family::Touch, nullptr, finger);
    } else if (finger != MOUSE)
        forwardDirectly(TouchReceiver::Phase::End, finger);
    // Asks what the press recorded, not raisesMouse(), so each mouseDown gets its mouseUp.
    if (!press.mouse)
        return;
    pass(PointerEvent::MOUSE_UP, target, finger, press.tap);
    if (clicked)
        pass(PointerEvent::CLICK, target, finger, press.tap);
}

void Input::turnWheel(QPointF position, int notches)
{
    if (notches == 0)
        return;
    notice(position, MOUSE, m_shift);
    const auto turned = event(PointerEvent::WHEEL, MOUSE);
    turned->wheel = notches;
    const Ref<Node> target = nodeAt(position);
    guarded("handling the wheel", [&] { target->dispatch(*turned); });
    // The text below the pointer turns, whether or not it has the focus.
    if (auto* text = dynamic_cast<TextInput*>(target.get());
        text && text->takesFocus() && !turned->isDefaultPrevented())
        text->turnText(notches);
}

void Input::hover(Family family, const Ref<Node>& target, int finger)
{
    static constexpr const char* TYPES[2][4] = {
        { PointerEvent::MOUSE_OUT, PointerEvent::ROLL_OUT, PointerEvent::MOUSE_OVER,
            PointerEvent::ROLL_OVER },
        { PointerEvent::TOUCH_OUT, PointerEvent::TOUCH_ROLL_OUT, PointerEvent::TOUCH_OVER,
            PointerEvent::TOUCH_ROLL_OVER },
    };
    const auto& [out, rollOut, over, rollOver] = TYPES[int(family)];
    const Ref<Node> before = m_hovered[int(family)].lock();
    if (before == target)
        return;
    // Set before the listeners run, so that hovered() already gives them the new node.
    m_hovered[int(family)] = target;

    const auto tell
        = [&](const Ref<Node>& node, const QString& type, bool bubbles, const Ref<Node>& related) {
              const auto told = event(type, finger, bubbles);
              told->related = related;
              guarded("handling " + type, [&] { node->dispatch(*told); });
          };
    const auto line = [](Ref<Node> node) {
        std::vector<Ref<Node>> nodes;
        for (; node; node = node->parent())
            nodes.push_back(node);
        return nodes;
    };
    // Both lines of ancestors are fixed before anyone is told. From A to its sibling B below P, A
    // gets out and rollOut, then B gets over and rollOver. P is in both lines and gets no roll
    // event.
    const auto left = line(before), entered = line(target);
    if (before)
        tell(before, out, true, target);
    for (const auto& node : left)
        if (std::ranges::find(entered, node) == entered.end())
            tell(node, rollOut, false, target);
    if (target)
        tell(target, over, true, before);
    // Backwards, so that entering is told from the outermost node inwards, while leaving went from
    // the inside out.
    for (auto node = entered.rbegin(); node != entered.rend(); ++node)
        if (std::ranges::find(left, *node) == left.end())
            tell(*node, rollOver, false, before);
}

/// What reached the stage's last listener goes on to the second tree: the touch family in touch mode, else
/// the mouse's.
void Input::forward(PointerEvent& event)
{
    using Phase = TouchReceiver::Phase;
    // With fingers mapped to the mouse, one touch raises both families. Letting one through keeps
    // the receiver from hearing it twice.
    const bool touch = event.type.startsWith("touch");
    if (!m_receiver || touch != (m_mode == Mode::Touch))
        return;
    Phase phase = event.buttonDown ? Phase::Move : Phase::Hover;
    if (event.type == PointerEvent::MOUSE_DOWN || event.type == PointerEvent::TOUCH_BEGIN)
        phase = Phase::Begin;
    else if (event.type == PointerEvent::MOUSE_UP || event.type == PointerEvent::TOUCH_END)
        phase = Phase::End;
    m_receiver->touch(phase, event.finger, event.stagePosition, event.shift);
}

void Input::forwardDirectly(TouchReceiver::Phase phase, int finger)
{
    // Guarded here, since no pass() surrounds this call as it does when forward() runs as a
    // listener.
    if (m_receiver)
        guarded("handling a touch", [&] { m_receiver->touch(phase, finger, m_position, m_shift); });
}

void Input::key(KeyEvent& event)
{
    const Ref<Node> focused = focus();
    const Ref<Node> target = focused && focused->stage() ? focused : Ref<Node>(&m_stage);
    // The focus is asked for again: if a listener moved it, the key must not act on the newly
    // focused text.
    if (target->dispatch(event) && event.type == KeyEvent::KEY_DOWN && focus() == target)
        repeatKey(event);
}

void Input::repeatKey(const KeyEvent& event)
{
    const Ref<Node> focused = focus();
    if (auto* text = dynamic_cast<TextInput*>(focused.get()))
        text->pressKey(event);
}

void Input::type(const QString& text)
{
    const Ref<Node> focused = focus();
    if (auto* input = dynamic_cast<TextInput*>(focused.get()))
        input->typeText(text);
}

void Input::setFocus(const Ref<Node>& node)
{
    const Ref<Node> before = focus();
    if (before == node)
        return;
    // Changed before either side is told, so focus() already gives the new node inside focusOut().
    m_focus = node;
    if (auto* input = dynamic_cast<TextInput*>(before.get()))
        input->focusOut();
    if (auto* input = dynamic_cast<TextInput*>(node.get()))
        input->focusIn();
}

void Input::startDrag(const Ref<Node>& node, bool originOnPointer, std::optional<QRectF> limits)
{
    m_dragged = node;
    m_dragLimits = limits;
    const auto parent = node->parent();
    const QPointF pointer = parent ? parent->toLocal(m_mousePosition) : m_mousePosition;
    // The offset from pointer to origin, in the parent's coordinates. A node at (100, 50) grabbed
    // at (110, 55) gives (-10, -5); with the pointer at (130, 60) it moves to (120, 55).
    m_grab = originOnPointer ? QPointF() : QPointF(node->x(), node->y()) - pointer;
    if (originOnPointer)
        moveDragged();
}

void Input::moveDragged()
{
    const Ref<Node> node = m_dragged.lock();
    if (!node)
        return;
    const auto parent = node->parent();
    QPointF place = (parent ? parent->toLocal(m_mousePosition) : m_mousePosition) + m_grab;
    if (m_dragLimits) {
        // std::clamp needs its lower bound first. A rectangle at x = 100 with width -40 becomes 60
        // to 100.
        const QRectF limits = m_dragLimits->normalized();
        place.setX(std::clamp(place.x(), limits.left(), limits.right()));
        place.setY(std::clamp(place.y(), limits.top(), limits.bottom()));
    }
    node->setPosition(place.x(), place.y());
}
