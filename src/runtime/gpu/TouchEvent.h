#pragma once

#include "runtime/display/Node.h"

namespace gpu {

/// A finger or the pressed mouse on the GPU tree.
struct Touch {
    enum class Phase {
        Began,
        Moved,
        Stationary,
        Ended, // by the player, who may have tapped or dropped something
        Cancelled // the system has taken the finger away
    };

    int id;
    Phase phase;
    QPointF global; // on the stage
    QPointF previousGlobal;
    Ref<Node> target; // what it began on

    /// Whoever lets something go asks this; whoever answers a tap waits for `Ended`.
    bool isOver() const { return phase == Phase::Ended || phase == Phase::Cancelled; }
    QPointF movement() const { return global - previousGlobal; }
    QPointF locationIn(const Node& node) const { return node.toLocal(global); }
};

/// A touch began, moved or was over. Goes to what the touch began on and bubbles up.
class TouchEvent : public Event {
public:
    static constexpr auto TOUCH = "touch";

    TouchEvent(std::vector<Touch> touches, bool shift)
        : Event(TOUCH, true)
        , touches(std::move(touches))
        , shift(shift)
    {
    }

    /// All that are on the tree, in the order in which they began; those that did nothing are `Stationary`.
    const std::vector<Touch> touches;
    /// Those that began on the node or anywhere below it.
    std::vector<Touch> touchesOn(const Node& node) const;
    const bool shift;
};

} // namespace gpu
