#pragma once

#include "runtime/display/Node.h"

/// A press, move or release of the mouse or of a finger, a turn of the wheel, or a click that came of them.
class PointerEvent : public Event {
public:
    // Raised for the mouse and, by default, for the first finger.
    static constexpr auto MOUSE_DOWN = "mouseDown";
    static constexpr auto MOUSE_MOVE = "mouseMove";
    static constexpr auto MOUSE_UP = "mouseUp";
    static constexpr auto CLICK = "click"; // press and release on the same node
    static constexpr auto MOUSE_OVER = "mouseOver";
    static constexpr auto MOUSE_OUT = "mouseOut";
    static constexpr auto ROLL_OVER = "rollOver"; // once for a node with all below it; doesn't bubble
    static constexpr auto ROLL_OUT = "rollOut";
    static constexpr auto WHEEL = "mouseWheel";

    // Raised for fingers in touch mode, before the mouse family.
    static constexpr auto TOUCH_BEGIN = "touchBegin";
    static constexpr auto TOUCH_MOVE = "touchMove";
    static constexpr auto TOUCH_END = "touchEnd";
    static constexpr auto TOUCH_OVER = "touchOver";
    static constexpr auto TOUCH_OUT = "touchOut";
    static constexpr auto TOUCH_ROLL_OVER = "touchRollOver";
    static constexpr auto TOUCH_ROLL_OUT = "touchRollOut";
    static constexpr auto TOUCH_TAP = "touchTap";

    PointerEvent(const QString& type, QPointF stagePosition, bool bubbles = true)
        : Event(type, bubbles, true)
        , stagePosition(stagePosition)
    {
    }

    /// Where a finger ends that the system has taken away. The stage alone is told.
    static constexpr QPointF NOWHERE { -1e9, -1e9 };

    const QPointF stagePosition;
    int finger = 0; // 0 for the mouse and the first finger
    uint64_t tap = 0; // one number from press to release, the same in both families
    int wheel = 0; // notches; up is positive
    bool shift = false;
    bool buttonDown = false;
    Ref<Node> related; // for over and out: where the pointer came from or went to

    QPointF positionIn(const Node& node) const { return node.toLocal(stagePosition); }
};
