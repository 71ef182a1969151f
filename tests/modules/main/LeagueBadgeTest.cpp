/*
 * Gives the league badge lists of steps and wins and checks the frame it shows.
 */
#include "modules/main/util/checkLeagueProgress.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/List.h"

#include <gtest/gtest.h>

TEST(LeagueBadge, showsTheHighestLeagueThatWasWon)
{
    using Entries = std::vector<std::pair<int, int>>; // league step and wins
    const auto badge = ClipLibrary::shared().make("LeagueBadge");
    // A smaller step is a higher league: one win in step 1 beats five in step 2 and gives frame
    // 11. Three won entries of step 1 give 13. Frame 0 stands for a hidden badge.
    for (const auto& [entries, frame] : {
             std::pair { Entries { { 3, 40 } }, 1 },
             { Entries { { 2, 5 }, { 1, 1 } }, 11 },
             { Entries { { 1, 0 }, { 2, 1 } }, 6 },
             { Entries { { 1, 10 }, { 1, 30 }, { 1, 24 } }, 13 },
             { Entries { { 1, 0 } }, 0 },
             { Entries { { 4, 2 } }, 0 },
             { Entries {}, 0 },
         }) {
        const auto progress = make<List<>>();
        for (const auto& [step, wins] : entries)
            progress->add(make<Dict>(Dict { { "leagueStep", step }, { "wins", wins } }));
        checkLeagueProgressAndSetStars(badge, progress);
        EXPECT_EQ(badge->visible() ? badge->currentFrame() : 0, frame);
    }
}
