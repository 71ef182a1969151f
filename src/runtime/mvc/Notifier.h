#pragma once

#include "runtime/core/Value.h"

class Core;

/// What commands, proxies and mediators have in common: they belong to a core and send notifications through
/// it.
class Notifier : public Object {
public:
    /// The core that the object was registered in, or that runs it.
    Ref<Core> core() const;
    /// The core's key; modules that the object makes are given it.
    const QString& coreKey() const { return m_coreKey; }
    void enter(Core& core);

    /// Sends into the object's core; after the core was dropped, nobody hears it.
    void send(const QString& name, const Value& body = {}, const QString& type = {}) const;

    /// Gives a result to whoever asked for it: a function, or the name of a notification. None is fine.
    void answer(const Value& asker, const Value& result = {}) const;

    /// Another proxy or mediator of the core by its class; empty if it isn't registered.
    template <class T> Ref<T> find(const QString& name = T::NAME) const
    {
        const auto proxy = registeredProxy(name).as<T>();
        return proxy ? proxy : registeredMediator(name).as<T>();
    }

private:
    Ref<Notifier> registeredProxy(const QString& name) const;
    Ref<Notifier> registeredMediator(const QString& name) const;

    friend class Core;
    virtual void onRegister() { }
    virtual void onRemove() { }

    Weak<Core> m_core;
    QString m_coreKey;
};
