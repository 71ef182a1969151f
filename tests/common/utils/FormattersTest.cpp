/*
 * Pins down how times, dates, texts and numbers are turned into what the player reads, mostly with
 * tables of input and expected result. The formatters differ on purpose in rounding, in negative
 * values and in what happens beyond a day, so one cannot simply replace another. The counter at
 * the end is the one part that depends on the clock.
 */
#include "common/utils/date/Formatters.h"
#include "common/utils/number/Counter.h"
#include "common/utils/number/Numbers.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/core/List.h"
#include "runtime/time/Clock.h"
#include "stdlib/utils/DateUtils.h"

#include <gtest/gtest.h>

TEST(TimeFormatter, roundsUpToWholeSeconds)
{
    TimeFormatter formatter;
    // Rounding comes before the split into units: 59,001 ms become 60 s and thus 00:01:00. Hours
    // start again after a day, so 25 h 1 min 1 s show as 01:01:01, and negative times count as
    // zero.
    for (const auto& [ms, text, hoursAndMinutes] :
        { std::tuple { 0.0, "00:00:00", "00:00" }, { 1.0, "00:00:01", "00:00" },
            { 59'001.0, "00:01:00", "00:01" }, { 3'599'000.0, "00:59:59", "00:59" },
            { 90'061'000.0, "01:01:01", "01:01" }, { -5'000.0, "00:00:00", "00:00" } }) {
        EXPECT_EQ(formatter.formatTime(ms), text);
        EXPECT_EQ(formatter.formatTime(ms, false, false), hoursAndMinutes);
    }
}

TEST(DurationFormatter, picksOneUnitAndRoundsUp)
{
    DurationFormatter formatter;
    // The unit is chosen before rounding, so 59.5 s become 60 seconds and not 1 minute, and a
    // millisecond over an hour makes 2 hours. There is no unit above hours. Rounding up takes -1.5
    // to -1.
    for (const auto& [ms, text, shortText] : { std::tuple { 0.0, "0 seconds", "0 sec." },
             { 1'000.0, "1 second", "1 sec." }, { 59'500.0, "60 seconds", "60 sec." },
             { 60'000.0, "1 minute", "1 min." }, { 3'600'001.0, "2 hours", "2 h." },
             { 259'200'000.0, "72 hours", "72 h." }, { -1'500.0, "-1 seconds", "-1 sec." } }) {
        EXPECT_EQ(formatter.formatDuration(ms), text);
        EXPECT_EQ(formatter.formatDuration(ms, true), shortText);
    }
}

TEST(Formatters, countdownsGoOnBeyondADay)
{
    constexpr double SECOND = 1000, HOUR = 3600 * SECOND;
    // Rounds down, unlike the formatters above: 999 ms are still 0. One second below zero is hour
    // -1 plus 59:59.
    for (const auto& [left, text] :
        { std::pair { 9 * SECOND, "00:00:09" }, { 2 * HOUR + 309 * SECOND, "02:05:09" },
            { 745 * HOUR, "745:00:00" }, { 999., "00:00:00" }, { -SECOND, "-1:59:59" } })
        EXPECT_EQ(formatCountdown(left), text);
}

TEST(DateFormatter, showsLocalTime)
{
    // Months count from 0 here, so 2 is March.
    const double moment = Date::fromLocal({ 2014, 2, 5, 7, 8, 9 })->time();
    EXPECT_EQ(DateFormatter().formatDate(moment), "05.03.2014");
    EXPECT_EQ(DateFormatter().formatDate(moment, false, true), "05.03.2014 at 07:08:09");
    EXPECT_THROW(DateFormatter().formatDate(NAN), Error);
}

TEST(DateUtils, fillsPatternsFromTheLongestFormOn)
{
    const auto date = DateUtils::getDateByDatetime("2024-03-05 07:08:09");
    // A slash keeps the next character as it is: "//" gives "/" and "/d" gives "d". Five M are
    // read as MMMM and M, hence "March3".
    for (const auto& [pattern, text] :
        { std::pair { "dd.MM.yyyy HH:mm:ss", "05.03.2024 07:08:09" }, { "dddd, d MMMM", "Tuesday, 5 March" },
            { "//yy /d", "/24 d" }, { "MMMMM", "March3" }, { "y", "/y" }, { "h a", "7 AM" } })
        EXPECT_EQ(DateUtils::format(pattern, date), text);
}

TEST(Intervals, knowThePluralUnitsAlone)
{
    // Case doesn't matter and fractions are allowed, but a singular unit, a missing one or a
    // missing number gives 0.
    for (const auto& [text, ms] : { std::pair { "2 hours", 7'200'000 }, { "1.5 minutes", 90'000 },
             { "3 Days", 259'200'000 }, { "1 day", 0 }, { "5", 0 }, { "many hours", 0 } })
        EXPECT_EQ(parseTimeIntervallString(text), ms);
}

TEST(StringUtils, placeholdersAreFilledLiterally)
{
    // The second value looks like references of a regular expression and must come out unchanged.
    // A placeholder without a value stays in the text.
    for (const auto& [text, filled] :
        { std::pair { "%1$s:%2$s", "5:\\1$&" }, { "%11$s %10$s", "5 %10$s" }, { "%3$s", "%3$s" } })
        EXPECT_EQ(StringUtils::replace(text, { 5, "\\1$&" }), filled);
    // 59.6 s are rounded to 60 before the split, which gives one minute. From an hour on only the
    // hours are shown: 7325 s are 2 h 2 min 5 s.
    EXPECT_EQ(StringUtils::duration2hourminsec(59.6), "01:00");
    EXPECT_EQ(StringUtils::duration2hourminsec(7325), "2");
    EXPECT_EQ(StringUtils::duration2hourminsec(NAN), "00:00");
}

TEST(Numbers, aTextAlwaysGivesTheSameOnes)
{
    EXPECT_EQ(getNumbersFromString("abc",
                  { { 0, 6 }, { 0, 6 }, { 0, 6 }, { 0, 15 }, { -1, 19 }, { 0, 6 }, { 0, 34 }, { 0, 6 } }),
        (std::vector<double> { 0, 4, 0, 5, 10, 1, 25, 3 }));
    // With a third element of 1 the number isn't rounded: about 3.8, where the ranges above give
    // whole numbers.
    EXPECT_DOUBLE_EQ(getNumbersFromString("abc", { { 0, 10, 1 } })[0], 97 / 255.0 * 10);
    EXPECT_EQ(getNumbersFromString("", { { 3, 9 } })[0], 3);
}

TEST(Counter, countsAfterTenFramesAndTheDelay)
{
    const auto counter = make<Counter>();
    double shown = 0;
    counter->addCallbackTarget(Handler([&](double value) { shown = value; }));
    // The first value is shown at once, as there is nothing to count from.
    counter->countToValue(500);
    EXPECT_EQ(shown, 500);
    counter->countToValue(1000, 2000);
    Clock::get().advance(1990);
    EXPECT_EQ(shown, 500);
    // By now 2540 ms have passed, and the count from 500 to 1000 is about halfway.
    Clock::get().advance(550);
    EXPECT_NEAR(shown, 750, 60);
    counter->countToValue(2000); // the delayed count ends first
    EXPECT_EQ(shown, 1000);
    Clock::get().advance(2000);
    EXPECT_EQ(shown, 2000);
}
