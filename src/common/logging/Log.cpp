/*
 * Builds a line from the level's tag, the prefix and the message and passes it to the callbacks in
 * the order in which they registered. The public functions differ only in level and tag, while
 * prefix, time format and callbacks are shared by all of them.
 */
#include "common/logging/Log.h"

#include "stdlib/utils/DateUtils.h"
#include "stdlib/utils/ObjectUtils.h"

namespace Log {

namespace {

    struct State {
        QString customPrefix;
        QString timeFormat;
        std::vector<Handler> callbacks;
    };

    State& state()
    {
        static auto& state = *new State;
        return state;
    }

    void write(uint32_t level, const char* tag, const Value& message)
    {
        // With the filter at 4, warnings, errors and fatal errors (4, 8, 16) pass; 32 stops all
        // five levels.
        if (level < logLevelFilter || state().callbacks.empty())
            return;
        try {
            QString line;
            // A message of none still reaches the callbacks, with an empty line.
            if (!message.isNone()) {
                if (!state().timeFormat.isEmpty())
                    line += "[ " + DateUtils::format(state().timeFormat) + " ] ";
                line += tag + state().customPrefix
                    + (message.isText() ? message.toString() : ObjectUtils::toString(message));
            }
            // A copy, so that a callback can register another one without disturbing this loop.
            const auto callbacks = state().callbacks;
            for (const Handler& callback : callbacks)
                callback(level, line, message);
        } catch (const std::exception&) {
            // A log never disturbs the one who writes to it.
        }
    }

} // namespace

void debug(const Value& message) { write(LEVEL_DEBUG, "[ DEBUG ]   ~   ", message); }
void info(const Value& message) { write(LEVEL_INFO, "[ INFO ]    ~   ", message); }
void warning(const Value& message) { write(LEVEL_WARNING, "[ WARNING ] ~   ", message); }
void error(const Value& message) { write(LEVEL_ERROR, "[ ERROR ]   ~   ", message); }
void fatal(const Value& message) { write(LEVEL_FATAL, "[ FATAL ]   ~   ", message); }

void addCallBack(const Handler& callback) { state().callbacks.push_back(callback); }

void setCustomPrefix(const QString& prefix)
{
    // With the prefix "Match", the tag is followed by "Match ~ " and then the message.
    state().customPrefix = prefix.isEmpty() || prefix == "undefined" ? QString() : prefix + " ~ ";
}

void setTimeFormat(const QString& pattern)
{
    state().timeFormat = pattern == "undefined" ? QString() : pattern;
}

} // namespace Log
