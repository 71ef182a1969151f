/*
 * Collects what a mediator hears as pairs of a name and a method, which Core turns into observers
 * and handle() calls directly.
 */
#include "runtime/mvc/Mediator.h"

#include "runtime/data/Digest.h"

Mediator::Mediator(const QString& name, const Value& view)
    : m_name(name.isEmpty() ? "Mediator-" + randomUuid() : name)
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
    // By index and with a copy of the handler, because a method may call hear(), which can move
    // the vector's elements.
    for (size_t i = 0; i < m_heard.size(); ++i)
        if (m_heard[i].first == notification.name)
            Handler(m_heard[i].second)(notification.body, notification.type);
}
