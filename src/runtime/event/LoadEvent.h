#pragma once

#include "runtime/event/Event.h"

/// How a load goes on: it opens, comes in, and is complete, unless an `ErrorEvent` ends it.
class LoadEvent : public Event {
public:
    static constexpr auto OPEN = "open"; // the first bytes of the answer are there
    static constexpr auto PROGRESS = "progress";
    static constexpr auto COMPLETE = "complete";

    explicit LoadEvent(const QString& type, double bytesLoaded = 0, double bytesTotal = 0)
        : Event(type)
        , bytesLoaded(bytesLoaded)
        , bytesTotal(bytesTotal)
    {
    }

    const double bytesLoaded;
    const double bytesTotal; // 0 as long as it isn't known
};

/// Something that can't be thrown went wrong: it happened outside, or much later than the call that began it.
class ErrorEvent : public Event {
public:
    static constexpr auto IO_ERROR = "ioError";
    static constexpr auto SECURITY_ERROR = "securityError";

    explicit ErrorEvent(const QString& type, const QString& text = {}, int id = 0)
        : Event(type)
        , text(text)
        , id(id)
    {
    }

    const QString text;
    const int id;

    QString toString() const override { return text; }
};
