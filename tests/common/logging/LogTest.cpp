#include "common/logging/Log.h"

#include <gtest/gtest.h>

namespace {

/// Callbacks stay for the process, but this one does nothing once the object has gone.
struct FullDisk : Object {
    void write(uint32_t, const QString& line)
    {
        lines << line;
        throw Error("full disk");
    }
    QStringList lines;
};

} // namespace

TEST(Log, filtersByLevelAndNeverDisturbsTheWriter)
{
    const auto disk = make<FullDisk>();
    Log::addCallBack({ disk.get(), &FullDisk::write });
    Log::setCustomPrefix("match");
    Log::logLevelFilter = Log::LEVEL_ERROR;
    Log::warning("quiet");
    Log::error("loud");
    EXPECT_EQ(disk->lines, QStringList({ "[ ERROR ]   ~   match ~ loud" }));
    Log::logLevelFilter = Log::LEVEL_DEBUG;
    Log::setCustomPrefix("");
}
