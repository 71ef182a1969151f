#pragma once

#include "runtime/mvc/Core.h"
#include "support/Waiting.h"

/// Writes down the notifications that a test asks for. Every fixture with a core has one.
struct Journal {
    /// From now on, what is sent into the core under these names.
    void listen(const Ref<Core>& core, const QStringList& names)
    {
        for (const QString& name : names)
            core->observe(name, [this](const Notification& notification) { note(notification); });
    }
    void note(const Notification& notification)
    {
        const QString event = notification.name.section("::", 1);
        const Value& body = notification.body;
        heard << event;
        bodies[event] = body;
        note(body ? event + " " + body.toString() : event);
    }
    /// Something else that belongs into the order of events.
    void note(const QString& line) { m_lines << line; }
    bool hears(const QString& event)
    {
        return waitUntil([&] { return heard.contains(event); });
    }
    /// All that was told since it was last asked: "INFO_FADE_OUT 0, INFO_GPU_POPUP_OPENED".
    QString told()
    {
        heard.clear();
        return std::exchange(m_lines, {}).join(", ");
    }

    QStringList heard; // their names, without the class
    std::map<QString, Value> bodies; // the last one of each name

private:
    QStringList m_lines;
};
