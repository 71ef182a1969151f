/*
 * Turns server events into notifications. Events arrive as a list through dispatchEvents() or from
 * a hosting page, plain or escaped, and all end in dispatchEvent(), which sends whatever was
 * registered for the name. An event without a registration is dropped silently.
 */
#include "common/communicator2/CommunicatorEventProxy.h"

#include "common/communicator2/CommunicatorDefines.h"
#include "runtime/app/Errors.h"
#include "runtime/data/Json.h"
#include "runtime/device/Extensions.h"

void CommunicatorEventProxy::onRegister()
{
    const auto page = Extensions::get().page;
    if (!page->isSupported())
        return;
    page->addCallback(
        CommunicatorDefines::EVENT_HANDLER, Handler(this, &CommunicatorEventProxy::handleEvent));
    page->addCallback(CommunicatorDefines::ENCODED_EVENT_HANDLER,
        Handler(this, &CommunicatorEventProxy::handleEncodedEvent));
}

void CommunicatorEventProxy::registerNotification(const QString& eventName, const QString& notification)
{
    // Appends without looking for duplicates: registering the same pair twice sends the
    // notification twice.
    m_eventNotifications[eventName] << notification;
}

void CommunicatorEventProxy::dispatchEvent(const Ref<EventVo>& event)
{
    for (const QString& notification : m_eventNotifications.value(event->name))
        send(notification, event);
}

void CommunicatorEventProxy::dispatchEvents(const Value& events)
{
    for (const auto& event : elements<Dict>(events)) {
        const auto name = event->get<QString>("name");
        // Guarded one by one, so that a failing listener doesn't cost the events after it.
        guarded("handling the server event " + name,
            [&] { dispatchEvent(make<EventVo>(name, event->get("values"))); });
    }
}

void CommunicatorEventProxy::handleEvent(const QString& name, const QString& json)
{
    Value values;
    try {
        values = readJson(json);
    } catch (const Error&) {
        // The event itself still counts.
    }
    dispatchEvent(make<EventVo>(name, values));
}

void CommunicatorEventProxy::handleEncodedEvent(const QString& name, const QString& escapedJson)
{
    QString json = escapedJson;
    // "%1" must come last, since it brings back percent signs: "%13" means the text "%3", but
    // replaced first it would end as a backslash.
    for (const auto& [mark, text] :
        { std::pair { "%2", "\\\\" }, { "%3", "\\" }, { "%4", "&" }, { "%5", "\"" }, { "%1", "%" } })
        json.replace(mark, text);
    handleEvent(name, json);
}
