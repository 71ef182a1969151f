#pragma once

#include "modules/gui/model/vo/SingleRewardVo.h"
#include "runtime/core/List.h"

/// What a place in the final table pays: "contracts", "premiumMoney" or "standardMoney".
class TournamentRewardVo : public SingleRewardVo {
public:
    int rank = 0; // 1 is the champion
};

/// The rules of one level of the league.
class LeagueStepVo : public Object {
public:
    FIELDS_OF(LeagueStepVo)
    FIELD(int, step) = 0;
    FIELD(int, promotedTeams) = 0; // places at the top of the final table that rise
    FIELD(int, relegatedTeams) = 0; // places at its end that fall
    FIELD(int, numTeams) = 8; // in a group
    FIELD(int, betMaxValue) = 0; // what a bet on the exact score wins
    FIELD(double, betWinFactor) = 0; // share of it for the right tendency
    FIELD(double, wageFactor) = 0; // share of it that a bet costs
    FIELD(int, requiredPlayers) = 18; // that a squad has to keep
    FIELD(int, winRewardTournament) = 0; // of a league match
    FIELD(int, winRewardFriendly) = 0;
    Ref<List<Ref<TournamentRewardVo>>> rewards = make<List<Ref<TournamentRewardVo>>>(); // by place

    /// What a bet costs, and what it wins for the right tendency.
    int stake() const { return int(betMaxValue * wageFactor); }
    int tendencyReward() const { return int(betMaxValue * betWinFactor); }

    static void describe(Description& d);
};
