/*
 * Joins two logs in one reader: Log through a callback, Logger through a target that makes one
 * line of level, source and message.
 */
#include "common/logging/DeveloperLog.h"

#include "common/logging/Log.h"
#include "common/logging/Logger.h"

namespace {

struct Reader : Object, ILogTarget {
    explicit Reader(const std::function<void(const QString&)>& read)
        : read(read)
    {
    }
    void write(const QString& level, const QString& source, const QString& message) override
    {
        read(level + " " + source + ": " + message);
    }
    std::function<void(const QString&)> read;
};

} // namespace

void readLogs(const std::function<void(const QString&)>& read)
{
    Log::addCallBack([read](uint32_t, const QString& line) { read(line); });
    // Logger is off until this is raised.
    Logger::logLevel = Logger::LEVEL_ALL;
    Logger::addTarget(make<Reader>(read));
}
