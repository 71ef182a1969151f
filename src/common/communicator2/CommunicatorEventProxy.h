#pragma once

#include "common/communicator2/Requests.h"
#include "runtime/mvc/Proxy.h"

/// Turns server events into notifications. Modules say at their start which event they want as which
/// notification.
class CommunicatorEventProxy : public Proxy {
public:
    static constexpr auto NAME = "CommunicatorEventProxy";

    CommunicatorEventProxy()
        : Proxy(NAME)
    {
    }

    /// Each event of that name is sent as this notification, with the EventVo as body.
    void registerNotification(const QString& eventName, const QString& notification);
    /// Sends the event's notifications in the order of their registration. One that nobody registered for is
    /// dropped.
    void dispatchEvent(const Ref<EventVo>& event);
    /// The event list of an answer's envelope. What goes wrong with one event doesn't lose the others.
    void dispatchEvents(const Value& events);

    // Called by the page around a program that runs in a browser.
    void handleEvent(const QString& name, const QString& json);
    void handleEncodedEvent(const QString& name, const QString& escapedJson);

protected:
    void onRegister() override;

private:
    QHash<QString, QStringList> m_eventNotifications;
};
