#include "Guest.h"

#include <gtest/gtest.h>

TEST(DailyBonus, isOfferedAndPaidOnceADay)
{
    Guest guest("running club", true);
    const int before = guest.premium();
    for (const int day : { 1, 2 }) {
        guest.events.clear();
        guest.ask("user/GetAsynchronousEvents");
        guest.ask("user/GetAsynchronousEvents");
        EXPECT_EQ(std::ranges::count(
                      guest.events, "Bonus::OPEN_POPUP", [](const auto& told) { return told.first; }),
            1);
        EXPECT_EQ(guest.user["daily_login_count"], 3 + day);
        const auto bonus = guest.ask("bonus/CollectLoginRewards");
        EXPECT_EQ(bonus["premium_money"], day == 1 ? 2 : 3);
        EXPECT_EQ(guest.ask("bonus/CollectLoginRewards"), nullptr);
        guest.backend.shiftClock(24 * 3600'000);
    }
    EXPECT_EQ(guest.premium(), before + 5);
}
