/*
 * Sends log messages as events through one dispatcher, made at first use and shared by all
 * callers. Without a listener for LOG a message is dropped, not kept for later ones.
 */
#include "isoengine/common/IsoEngineLogger.h"

#include "stdlib/utils/ObjectUtils.h"

namespace {

EventDispatcher& source()
{
    static const auto source = make<EventDispatcher>();
    return *source;
}

void log(uint32_t level, const Value& message)
{
    // Comes before the conversion to text, which would be wasted if nobody hears it.
    if (!source().hasListener(IsoEngineLoggerEvent::LOG))
        return;
    const bool isPlain = message.isNone() || message.isText();
    IsoEngineLoggerEvent event({ level, isPlain ? message.toString() : ObjectUtils::toString(message) });
    source().dispatch(event);
}

} // namespace

void IsoEngineLogger::logTrace(const Value& message) { log(LEVEL_TRACE, message); }
void IsoEngineLogger::logInfo(const Value& message) { log(LEVEL_INFO, message); }
void IsoEngineLogger::logWarn(const Value& message) { log(LEVEL_WARN, message); }
void IsoEngineLogger::logError(const Value& message) { log(LEVEL_ERROR, message); }
// Debug is 6, above error's 5, so the levels don't rank messages by weight.
void IsoEngineLogger::logDebug(const Value& message) { log(LEVEL_DEBUG, message); }

void IsoEngineLogger::addEventListener(
    const QString& type, const EventDispatcher::Listener& listener, const EventDispatcher::Options& options)
{
    source().on(type, listener, options);
}
