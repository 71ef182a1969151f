/*
 * Checks the conversion between moments in milliseconds and calendar fields, in universal and
 * local time. The fixture sets one time zone for the process, so local results don't depend on the
 * machine, and puts the former one back. Months count from 0.
 */
#include "runtime/data/Date.h"
#include "runtime/core/Value.h"

#include <gtest/gtest.h>

namespace {

class DateTest : public testing::Test {
protected:
    DateTest() { setZone("CET-1CEST,M3.5.0,M10.5.0/3"); }
    ~DateTest() override { setZone(m_before); }

    static QString text(const Date::Fields& f)
    {
        return QString("%1-%2-%3 %4:%5:%6.%7")
            .arg(f.year)
            .arg(f.month)
            .arg(f.day)
            .arg(f.hours)
            .arg(f.minutes)
            .arg(f.seconds)
            .arg(f.milliseconds);
    }

private:
    static void setZone(const QByteArray& zone)
    {
        // A null value means that the variable wasn't set at all, which differs from an empty one.
        // The C library takes up the change with tzset.
        if (zone.isNull())
            qunsetenv("TZ");
        else
            qputenv("TZ", zone);
        tzset();
    }

    // Read before the constructor's body runs, and so before the zone is replaced.
    const QByteArray m_before = qgetenv("TZ");
};

} // namespace

TEST_F(DateTest, fieldsAreReadInEitherTime)
{
    const double winter = 1'389'000'000'123; // 6 January 2014, 09:20 universal time
    // 180 days later is 5 July, within summer time, which makes the offset -120 instead of -60.
    const double summer = winter + 180 * 86'400'000.0;
    EXPECT_EQ(text(make<Date>(winter)->utc()), "2014-0-6 9:20:0.123");
    EXPECT_EQ(text(make<Date>(winter)->local()), "2014-0-6 10:20:0.123");
    EXPECT_EQ(make<Date>(winter)->timezoneOffset(), -60);
    EXPECT_EQ(make<Date>(summer)->timezoneOffset(), -120);
    EXPECT_EQ(make<Date>(-1)->utc().year, 1969);
}

TEST_F(DateTest, fieldsGiveTheMomentAndLargerAmountsCarryOver)
{
    const Date::Fields afternoon { 2014, 2, 9, 17, 5, 42 };
    EXPECT_EQ(text(Date::fromLocal(afternoon)->local()), "2014-2-9 17:5:42.0");
    EXPECT_EQ(text(Date::fromLocal(afternoon)->utc()), "2014-2-9 16:5:42.0");
    // Month 14 of 2013 is March 2014 and day 0 the last of February. Hour 25 leads to 1:00 on 1
    // March, minute -1 to 0:59, and the milliseconds add one day.
    EXPECT_EQ(text(Date::fromUtc({ 2013, 14, 0, 25, -1, 0, 86'400'000 })->utc()), "2014-2-2 0:59:0.0");
    EXPECT_EQ(text(Date::fromUtc({ 2014, -1, 31 })->utc()), "2013-11-31 0:0:0.0");
    EXPECT_EQ(text(Date::fromUtc({ 1899, 11, 31, 0, 0, 3e9 })->utc()), "1995-0-24 5:20:0.0");
}

TEST_F(DateTest, oneMomentIsOneValue)
{
    EXPECT_EQ(Value(make<Date>(5)), Value(make<Date>(5)));
    EXPECT_NE(Value(make<Date>(5)), Value(make<Date>(6)));
    EXPECT_EQ(make<Date>(NAN)->utc().year, 1970); // no crash
}
