/*
 * Checks that the backend offers the login bonus once a day and pays it once. Two days are played
 * in a loop: ask for events, sign in anew, collect, sign in again, then move the clock on by a
 * day. A bonus that was offered but not taken is offered again at the next sign-in.
 */
#include "Guest.h"

#include <gtest/gtest.h>

TEST(DailyBonus, isOfferedAndPaidOnceADay)
{
    Guest guest("running club", true);
    const int before = guest.premium();
    const auto signInAgain = [](localbackend::World& world) {
        // Any stored value other than the current login's makes the backend see a new sign-in.
        for (auto& [id, player] : world.players)
            player["bonus"]["login"] = "an earlier one";
    };
    for (const int day : { 1, 2 }) {
        guest.events.clear();
        guest.ask("user/GetAsynchronousEvents");
        guest.ask("user/GetAsynchronousEvents");
        EXPECT_EQ(std::ranges::count(
                      guest.events, "Bonus::OPEN_POPUP", [](const auto& told) { return told.first; }),
            1);
        guest.events.clear();
        guest.backend.edit(signInAgain);
        guest.ask("user/GetAsynchronousEvents");
        EXPECT_EQ(guest.events.size(), 1u) << "it wasn't taken";
        // Signing in twice on one day counts once: 4 on the first day and 5 on the second.
        EXPECT_EQ(guest.user["daily_login_count"], 3 + day);
        const auto bonus = guest.ask("bonus/CollectLoginRewards");
        EXPECT_EQ(bonus["premium_money"], day == 1 ? 2 : 3);
        EXPECT_EQ(guest.ask("bonus/CollectLoginRewards"), nullptr);
        guest.events.clear();
        guest.backend.edit(signInAgain);
        guest.ask("user/GetAsynchronousEvents");
        EXPECT_TRUE(guest.events.empty());
        guest.backend.shiftClock(24 * 3600'000);
    }
    // Two for the first day and three for the second; the refused second requests add nothing.
    EXPECT_EQ(guest.premium(), before + 5);
}
