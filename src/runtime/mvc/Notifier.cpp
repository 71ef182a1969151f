/*
 * Connects a notifier to its core, which it holds weakly: the core owns its parts, and once it is
 * gone, sending does nothing and lookups come back empty.
 */
#include "runtime/mvc/Core.h"

Ref<Core> Notifier::core() const { return m_core.lock(); }

void Notifier::enter(Core& core)
{
    m_core = Weak<Core>(&core);
    // A copy, so the key can be read even after the core is gone.
    m_coreKey = core.key();
}

void Notifier::send(const QString& name, const Value& body, const QString& type) const
{
    if (const auto core = m_core.lock())
        core->send(name, body, type);
}

void Notifier::answer(const Value& asker, const Value& result) const
{
    const Handler function(asker);
    // A text is taken as the name of a notification with the result as its body; anything else is
    // called as a function.
    if (asker.isText())
        send(asker.toString(), result);
    else
        function(result);
}

Ref<Notifier> Notifier::registeredProxy(const QString& name) const
{
    const auto core = m_core.lock();
    return core ? core->proxy(name) : Ref<Proxy>();
}

Ref<Notifier> Notifier::registeredMediator(const QString& name) const
{
    const auto core = m_core.lock();
    return core ? core->mediator(name) : Ref<Mediator>();
}
