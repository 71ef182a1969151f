#pragma once

#include "runtime/core/Signal.h"
#include "runtime/gpu/TouchEvent.h"

/// Tells a tap on an object of the GPU tree from a touch that scrolls.
class TabGesture : public Object {
public:
    explicit TabGesture(const Ref<Node>& target);

    /// The target, which was tapped.
    Signal<Ref<Node>> tabSignal;

    /// It is enabled from the start.
    void enable();
    void disable();
    void dispose();

private:
    void touched(gpu::TouchEvent& event);
    bool isNearStart(QPointF point);

    Ref<Node> m_target;
    std::optional<QPointF> m_start; // of the last touch, on the stage
};
