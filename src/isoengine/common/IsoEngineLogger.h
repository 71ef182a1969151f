#pragma once

#include "runtime/event/EventDispatcher.h"

struct IsoEngineLoggerVO {
    uint32_t level;
    QString message;
};

class IsoEngineLoggerEvent : public Event {
public:
    static constexpr auto LOG = "log";

    explicit IsoEngineLoggerEvent(const IsoEngineLoggerVO& data)
        : Event(LOG)
        , data(data)
    {
    }

    const IsoEngineLoggerVO data;
};

/// Tells what the engine has to say to whoever listens for `IsoEngineLoggerEvent::LOG`.
namespace IsoEngineLogger {

constexpr uint32_t LEVEL_NONE = 1;
constexpr uint32_t LEVEL_TRACE = 2;
constexpr uint32_t LEVEL_INFO = 3;
constexpr uint32_t LEVEL_WARN = 4;
constexpr uint32_t LEVEL_ERROR = 5;
constexpr uint32_t LEVEL_DEBUG = 6;

/// Texts go out as they are, anything else as all that it holds.
void logTrace(const Value& message);
void logInfo(const Value& message);
void logWarn(const Value& message);
void logError(const Value& message);
void logDebug(const Value& message);

void addEventListener(const QString& type, const EventDispatcher::Listener& listener,
    const EventDispatcher::Options& options = {});

} // namespace IsoEngineLogger
