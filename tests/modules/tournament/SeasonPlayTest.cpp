/*
 * Plays a season to its end against the backend by shifting the backend's clock and waiting until
 * the game notices. The running group must be marked as finished and announced, and another must
 * take its place without any action by the player. Afterwards the results of both groups are
 * loaded in turn.
 */
#include "modules/RunningGame.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "modules/tournament/model/TournamentMatchScheduleProxy.h"

using namespace TournamentDefines;

/// The whole game with its backend, whose first season has one match day left.
TEST_F(RunningGame, aSeasonEndsAndTheNextOneBeginsByItself)
{
    constexpr int MINUTE = 60'000;
    enter();
    const auto groups = core()->proxy<TournamentInstanceProxy>();
    const auto isPlaying = [&] { return bool(groups->getCurrentTournamentInstance()); };
    ASSERT_TRUE(player.waitUntil(isPlaying));
    // Kept so that the same object can be recognised later, when it is marked finished and sent as
    // the notification's body.
    const auto first = groups->getCurrentTournamentInstance();
    listen({ INFO_TOURNAMENT_FINISHED });
    backend.shiftClock(4 * MINUTE);
    player.wait(5000);
    backend.shiftClock(7 * MINUTE);
    EXPECT_TRUE(player.waitUntil([&] { return first->isFinished; }));
    EXPECT_EQ(bodies["INFO_TOURNAMENT_FINISHED"].as<TournamentInstanceVo>(), first);
    backend.shiftClock(5 * MINUTE);
    EXPECT_TRUE(player.waitUntil(isPlaying));

    const auto table = core()->proxy<TournamentMatchScheduleProxy>();
    // The finished season stands at day 7, the one just begun at day 1.
    for (const auto& [group, day] :
        { std::pair { first, 7 }, { groups->getCurrentTournamentInstance(), 1 } }) {
        core()->send(CMD_LOAD_TOURNAMENT_RESULTS, group);
        EXPECT_TRUE(player.waitUntil([&] {
            return table->tournamentInstance() == group && table->standings()
                && table->currentMatchDay() == day;
        })) << "the magazine, which has opened, asks too";
        EXPECT_EQ(table->standings()->size(), 8);
    }
}
