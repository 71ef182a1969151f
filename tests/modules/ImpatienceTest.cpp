#include "common/userdata/FriendsProxy.h"
#include "modules/BadLine.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentScheduleProxy.h"

TEST_F(BadLine, musicSeasonsAndBetsAreWhatWasChosenLast)
{
    play([&] {
        for (int tap = 0; tap < 3 && player.has("btnMusik"); ++tap) // not over a live match
            player.tap("btnMusik");
        if (const auto season = core()->proxy<TournamentScheduleProxy>()->getNextSchedule()) {
            core()->send(TournamentDefines::CMD_JOIN_TOURNAMENT, season);
            core()->send(TournamentDefines::CMD_LEAVE_TOURNAMENT);
        }

        const auto teams = core()->proxy<TeamProxy>();
        const auto schedule = core()->proxy<MatchScheduleProxy>();
        const auto bets = core()->proxy<BetProxy>();
        const auto rival = teams->getTeamById(core()->proxy<FriendsProxy>()->getAllFriends()->at(0)->teamId);
        schedule->loadSchedulesMatchesByTeam(rival);
        wait(13'000);
        const auto match = schedule->getNextMatchByTeam(rival);
        if (match && !match->hasTeam(teams->myTeam()) && !bets->getBetByMatch(match))
            bets->placeBet(bets->createBetForMatch(match), 2, 1);
    });
    EXPECT_FALSE(backend.requests("tournament/LeaveTournament").empty());
    EXPECT_FALSE(backend.requests("bet/PlaceBet").empty());
}
