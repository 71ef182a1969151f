#pragma once

#include "modules/bet/model/vo/BetVo.h"
#include "modules/team/TeamModels.h"

// What the actions on friends' grids ask of matches and bets, which start after them. Each is looked up by
// its name in the core, and may be missing.

class ILoadableMatches : public IMatches {
public:
    /// Answers with the match. It is loaded anew if asked for, or if it isn't known.
    virtual void loadMatchById(const QString& id, bool reload, bool withTeams, const Value& answer = {}) = 0;
};

class IUpcomingMatches : public IMatchSchedule {
public:
    /// The one that starts next; none if none is known.
    virtual Ref<MatchVO> getNextMatchByTeam(const Ref<TeamVO>& team) const = 0;
};

class IBets {
public:
    static constexpr auto NAME = "BetProxy";

    virtual ~IBets() = default;
    // None if there is none.
    virtual Ref<BetVo> getBetByParticipatingTeam(const Ref<TeamVO>& team) const = 0;
    virtual Ref<BetVo> getBetByMatch(const Ref<MatchVO>& match) const = 0;
    /// A new one, which isn't kept until it is placed.
    virtual Ref<BetVo> createBetForMatch(const Ref<MatchVO>& match) const = 0;
    // Of a finished bet.
    virtual bool isCorrectResult(const Ref<BetVo>& bet) const = 0;
    virtual bool isCorrectTendency(const Ref<BetVo>& bet) const = 0;
};
