#include "runtime/mvc/Core.h"

#include <QUuid>

Ref<Core> Notifier::core() const { return m_core.lock(); }

void Notifier::enter(Core& core)
{
    m_core = Weak<Core>(&core);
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

Mediator::Mediator(const QString& name, const Value& view)
    : m_name(name.isEmpty() ? "Mediator-" + QUuid::createUuid().toString(QUuid::WithoutBraces) : name)
    , m_view(view)
{
}

void Mediator::hear(const QString& notification, const Handler& method)
{
    m_heard.emplace_back(notification, method);
}

void Mediator::handle(const Notification& notification) const
{
    const Ref<const Mediator> alive(this);
    for (size_t i = 0; i < m_heard.size(); ++i)
        if (m_heard[i].first == notification.name)
            Handler(m_heard[i].second)(notification.body, notification.type);
}
