#pragma once

#include "runtime/core/Callback.h"

#include <vector>

/// Tells its listeners, in the order in which they were added, that something happened. By habit the sender
/// comes first.
///
/// Listeners may add, remove and end anything while it dispatches, the signal's owner included: one that was
/// removed meanwhile is skipped, one added meanwhile is served the next time.
template <class... A> class Signal {
public:
    /// The same listener counts once.
    void add(const Callback<A...>& listener)
    {
        if (!has(listener))
            m_state->listeners.push_back(make<Entry>(listener));
    }
    template <class Owner, class Method> void add(Owner* owner, Method method)
    {
        add(Callback<A...>(owner, method));
    }
    void remove(const Callback<A...>& listener)
    {
        takeOut(m_state->listeners,
            [&](const Entry& entry) { return entry.callback.isGone() || entry.callback == listener; });
    }
    template <class Owner, class Method> void remove(Owner* owner, Method method)
    {
        remove(Callback<A...>(owner, method));
    }
    void removeAll()
    {
        takeOut(m_state->listeners, [](const Entry&) { return true; });
    }
    bool has(const Callback<A...>& listener) const
    {
        return std::ranges::any_of(
            m_state->listeners, [&](const auto& entry) { return entry->callback == listener; });
    }

    void dispatch(A... arguments) const
    {
        const std::vector<Ref<Entry>> served = m_state->listeners;
        for (const auto& entry : served)
            if (!entry->removed)
                entry->callback(arguments...);
    }

private:
    struct Entry : Object {
        explicit Entry(const Callback<A...>& callback)
            : callback(callback)
        {
        }
        Callback<A...> callback;
        bool removed = false;
    };
    struct State : Object {
        std::vector<Ref<Entry>> listeners;
    };
    Ref<State> m_state = make<State>();
};
