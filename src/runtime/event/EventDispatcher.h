#pragma once

#include "runtime/core/Callback.h"
#include "runtime/event/Event.h"

/// An object whose events others can listen to. An equal listener for the same type and phase counts once.
class EventDispatcher : public Object {
public:
    /// Takes the event, or any subclass of it that the type of event implies.
    using Listener = Callback<Event&>;
    struct Options {
        /// Hears of events on their way down to a target below this object. The outermost object hears of
        /// those at itself too, so that nothing escapes whoever listens to the whole tree.
        bool capture = false;
        int priority = 0; // higher is served first
    };

    void on(const QString& type, const Listener& listener, Options options);
    void on(const QString& type, const Listener& listener) { on(type, listener, Options()); }
    void off(const QString& type, const Listener& listener, bool capture = false);
    /// All listeners of that owner.
    void off(const Object* owner);
    void removeAllListeners();

    /// The method may take the event, the subclass of it that will come, or nothing.
    template <class Owner, class Method>
    void on(const QString& type, Owner* owner, Method method, Options options)
    {
        on(type, Listener(owner, method), options);
    }
    template <class Owner, class Method> void on(const QString& type, Owner* owner, Method method)
    {
        on(type, Listener(owner, method), Options());
    }
    template <class Owner, class Method>
    void off(const QString& type, Owner* owner, Method method, bool capture = false)
    {
        off(type, Listener(owner, method), capture);
    }
    bool hasListener(const QString& type) const;

    /// Serves all listeners on the event's way: from the outermost object down to this one, and up again if
    /// the event bubbles. Way and listeners are fixed at the start: one removed meanwhile is skipped, one
    /// added isn't served. False if a listener prevented the default.
    bool dispatch(Event& event);
    bool dispatch(const QString& type);

protected:
    /// Somebody has begun to listen.
    virtual void listenerAdded(const QString&) { }
    /// The next object outwards on an event's way; none for objects outside a tree.
    virtual Ref<EventDispatcher> eventParent() const { return {}; }

private:
    struct Entry : Object {
        QString type;
        Listener listener;
        Options options;
        bool removed = false;
    };
    using Entries = std::vector<Ref<Entry>>;

    Entries listenersFor(const Event& event, EventPhase phase) const;

    Entries m_listeners;
};
