#include "ui/gpu/TabGesture.h"

namespace {

constexpr double TREMBLE = 25;

/// A list that is being dragged takes the touch from what it holds.
bool isReachable(const Node& node)
{
    for (auto parent = node.parent(); parent; parent = parent->parent())
        if (!parent->pointerChildren())
            return false;
    return true;
}

} // namespace

TabGesture::TabGesture(const Ref<Node>& target)
    : m_target(target)
{
    enable();
}

void TabGesture::enable() { m_target->on(gpu::TouchEvent::TOUCH, this, &TabGesture::touched); }
void TabGesture::disable() { m_target->off(gpu::TouchEvent::TOUCH, this, &TabGesture::touched); }

/// Where it ends counts alone: a finger may leave and come back.
void TabGesture::touched(gpu::TouchEvent& event)
{
    using Phase = gpu::Touch::Phase;
    if (event.touches.empty())
        return;
    const gpu::Touch& touch = event.touches.front();
    if (touch.phase == Phase::Began)
        m_start = touch.global;
    else if (touch.phase == Phase::Ended && isNearStart(touch.global) && isReachable(*m_target))
        tabSignal.dispatch(m_target);
}

bool TabGesture::isNearStart(QPointF point)
{
    if (!m_start)
        m_start = point;
    const QPointF way = point - *m_start;
    return std::abs(way.x()) < TREMBLE && std::abs(way.y()) < TREMBLE;
}

void TabGesture::dispose()
{
    if (!m_target)
        return;
    disable();
    tabSignal.removeAll();
    m_target = nullptr;
}
