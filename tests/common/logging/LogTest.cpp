#include "common/logging/Log.h"

#include <gtest/gtest.h>

TEST(Log, filtersByLevelAndNeverDisturbsTheWriter)
{
    QStringList lines;
    Log::addCallBack(Handler([&](uint32_t, const QString& line, const Value&) {
        lines << line;
        throw Error("full disk");
    }));
    Log::setCustomPrefix("match");
    Log::logLevelFilter = Log::LEVEL_ERROR;
    Log::warning("quiet");
    Log::error("loud");
    EXPECT_EQ(lines, QStringList({ "[ ERROR ]   ~   match ~ loud" }));
    Log::logLevelFilter = Log::LEVEL_NONE; // the callback outlives this test, but nothing reaches it
    Log::setCustomPrefix("");
}
