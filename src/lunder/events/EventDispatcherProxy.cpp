/*
 * Carries events both ways between a proxy and its display object. A listener for one of the
 * intercepted types makes the proxy listen at the object, and passOn() hands what arrives to the
 * listeners here. In the other direction dispatch() sends bubbling and intercepted events to the
 * object, wrapped in a ProxyEvent.
 */
#include "lunder/events/EventDispatcherProxy.h"

#include "runtime/gpu/TouchEvent.h"
#include "runtime/input/KeyEvent.h"
#include "runtime/input/PointerEvent.h"

namespace {

const QString INTERCEPTED[]
    = { Node::ADDED, Node::ADDED_TO_STAGE, Node::ENTER_FRAME, Node::REMOVED, Node::REMOVED_FROM_STAGE,
          gpu::TouchEvent::TOUCH, PointerEvent::CLICK, PointerEvent::MOUSE_DOWN, PointerEvent::MOUSE_MOVE,
          PointerEvent::MOUSE_OUT, PointerEvent::MOUSE_OVER, PointerEvent::MOUSE_UP, PointerEvent::WHEEL,
          PointerEvent::ROLL_OUT, PointerEvent::ROLL_OVER, KeyEvent::KEY_DOWN, KeyEvent::KEY_UP };

bool isIntercepted(const QString& type)
{
    return std::ranges::find(INTERCEPTED, type) != std::end(INTERCEPTED);
}

} // namespace

void EventDispatcherProxy::setProxyTarget(const Ref<EventDispatcher>& target)
{
    if (target == m_proxyTarget)
        return;
    for (const QString& type : INTERCEPTED) {
        // Types without a listener are left out; listenerAdded() registers them once one comes.
        if (!hasListener(type))
            continue;
        if (m_proxyTarget)
            m_proxyTarget->off(type, this, &EventDispatcherProxy::passOn);
        if (target)
            target->on(type, this, &EventDispatcherProxy::passOn);
    }
    m_proxyTarget = target;
}

bool EventDispatcherProxy::dispatch(Event& event)
{
    if (!m_proxyTarget || !(event.bubbles || isIntercepted(event.type)))
        return EventDispatcher::dispatch(event);
    const auto passed = make<ProxyEvent>(*this, event);
    return m_proxyTarget->dispatch(*passed);
}

void EventDispatcherProxy::listenerAdded(const QString& type)
{
    if (m_proxyTarget && isIntercepted(type))
        m_proxyTarget->on(type, this, &EventDispatcherProxy::passOn);
}

/// From the object of the display tree to the listeners here.
void EventDispatcherProxy::passOn(Event& event)
{
    // Registration at the object is given up only here, at the first event that finds no listener
    // left.
    if (!hasListener(event.type)) { // the last one has gone
        m_proxyTarget->off(event.type, this, &EventDispatcherProxy::passOn);
        return;
    }
    event.stopImmediatePropagation();
    const auto passed = make<ProxyEvent>(*this, event);
    // Calls the base class on purpose: the own dispatch() would send an intercepted type back to
    // the object, and from there to this method again without end.
    EventDispatcher::dispatch(*passed);
}
