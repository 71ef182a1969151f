#pragma once

#include "runtime/event/EventDispatcher.h"

/// Stands for an object of the display tree. The tree's own events (touches, frames, added, removed and the
/// like) are heard through that object, all others are kept apart from it.
class EventDispatcherProxy : public EventDispatcher {
public:
    /// The object of the display tree.
    Ref<EventDispatcher> proxyTarget() const { return m_proxyTarget; }
    void setProxyTarget(const Ref<EventDispatcher>& target);
    /// Whom the events name that are passed on; itself at first.
    Ref<EventDispatcher> proxy() { return m_proxy ? m_proxy.lock() : Ref<EventDispatcher>(this); }
    void setProxy(const Ref<EventDispatcher>& proxy) { m_proxy = proxy; }

    /// Events that bubble and those of the display tree happen at the object there, as a `ProxyEvent`; all
    /// others reach the listeners here.
    bool dispatch(Event& event);

protected:
    void listenerAdded(const QString& type) override;

private:
    void passOn(Event& event);

    Ref<EventDispatcher> m_proxyTarget;
    Weak<EventDispatcher> m_proxy;
};

/// An event that was passed on between a proxy and its object.
class ProxyEvent : public Event {
public:
    ProxyEvent(EventDispatcherProxy& sender, Event& event)
        : Event(event.type, event.bubbles)
        , proxy(sender.proxy())
        , proxyTarget(sender.proxyTarget())
        , targetEvent(&event)
    {
    }

    const Ref<EventDispatcher> proxy;
    const Ref<EventDispatcher> proxyTarget;
    const Ref<Event> targetEvent;
};
