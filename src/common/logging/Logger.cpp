/*
 * Passes messages to the registered targets, with the level as a word and the source as the name
 * of its class. The levels run against those of Log: the lower the number, the graver the message,
 * and it is written if its level doesn't exceed logLevel.
 */
#include "common/logging/Logger.h"

#include "runtime/core/Class.h"

#include <QStringList>

namespace Logger {

namespace {

    std::vector<Ref<ILogTarget>>& targets()
    {
        static auto& targets = *new std::vector<Ref<ILogTarget>>;
        return targets;
    }

    void write(uint32_t level, const char* word, const Object& source, const std::vector<Value>& message)
    {
        // The cast keeps the comparison signed, so that a negative logLevel silences everything,
        // too.
        if (logLevel < int(level))
            return;
        // Joined only after the level check, so a message that is held back costs no text.
        QStringList parts;
        for (const Value& part : message)
            parts << part.toString();
        for (const auto& target : targets())
            target->write(word, source.type().simpleName(), parts.join(' '));
    }

} // namespace

void debug(const Object& source, const std::vector<Value>& message)
{
    write(LEVEL_DEBUG, "Debug", source, message);
}
void info(const Object& source, const std::vector<Value>& message)
{
    write(LEVEL_INFO, "Info", source, message);
}
void warn(const Object& source, const std::vector<Value>& message)
{
    write(LEVEL_WARN, "Warn", source, message);
}
void error(const Object& source, const std::vector<Value>& message)
{
    write(LEVEL_ERROR, "Error", source, message);
}
void fatal(const Object& source, const std::vector<Value>& message)
{
    write(LEVEL_FATAL, "Fatal", source, message);
}

void addTarget(const Ref<ILogTarget>& target) { targets().push_back(target); }

} // namespace Logger
