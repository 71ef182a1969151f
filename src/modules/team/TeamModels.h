#pragma once

#include "runtime/core/Value.h"

#include <vector>

class MatchVO;
class PlayerVo;
class TeamVO;

// What the team's model asks of matches and tournaments, which start after it. Each is looked up by its name
// in the core, and may be missing.

class IMatches {
public:
    static constexpr auto NAME = "MatchProxy";

    virtual ~IMatches() = default;
    /// An empty one, which counts as finished, if it isn't known yet.
    virtual Ref<MatchVO> getMatchById(const QString& id) = 0;
};

class IMatchSchedule {
public:
    static constexpr auto NAME = "MatchScheduleProxy";

    virtual ~IMatchSchedule() = default;
    virtual void loadSchedulesMatchesByTeam(const Ref<TeamVO>& team, const Value& answer = {}) = 0;
};

class IMatchSimulation {
public:
    static constexpr auto NAME = "MatchSimulationProxy";

    virtual ~IMatchSimulation() = default;
    virtual bool hasActiveMatches() const = 0;
    /// The players of that team who were sent off in the match.
    virtual std::vector<Ref<PlayerVo>> getSuspendedPlayers(
        const Ref<MatchVO>& match, const Ref<TeamVO>& team) const = 0;
    /// Brings records that were told anew up to what a running match has shown: they don't know its cards
    /// yet, and have in the line-up who is out of it.
    virtual void markPlayers(const Ref<TeamVO>& team) = 0;
};

class ITournaments {
public:
    static constexpr auto NAME = "TournamentProxy";

    virtual ~ITournaments() = default;
    virtual void loadPendingTournaments(const Ref<TeamVO>& team, const Value& answer = {}) = 0;
};
