#pragma once

#include "modules/match/model/vo/HalfTimeVo.h"
#include "modules/match/model/vo/MatchRewardVo.h"
#include "modules/team/model/vo/LineupValuesVo.h"

#include <array>

/// Goals of the home team and of its guest.
using Standing = std::array<int, 2>;

/// A match: one that is planned, running or over. Team A is at home.
class MatchVO : public Object {
public:
    explicit MatchVO(const QString& id = {})
        : id(id)
    {
    }

    FIELDS_OF(MatchVO)
    FIELD(bool, isCanceled) = false;
    FIELD(bool, isFinished) = true; // also until it is loaded
    FIELD(QString, id);
    FIELD(Ref<TeamVO>, teamA);
    FIELD(int, teamPointsA) = 0; // at the end
    FIELD(Ref<TeamVO>, teamB);
    FIELD(int, teamPointsB) = 0;
    FIELD(Ref<Players>, cardTeamAPlayer); // who got a card; none if nobody did
    FIELD(Ref<Players>, cardTeamBPlayer);
    FIELD(Ref<LineupValuesVo>, teamLineupAValues); // may be none
    FIELD(Ref<LineupValuesVo>, teamLineupBValues);
    FIELD(int, pauseDuration, .multiplied(1000)) = 0; // ms
    FIELD(QString, tournamentInstanceId); // see `isFriendly`
    FIELD(bool, isFirstLeg) = false;
    FIELD(int, matchday) = 0; // of the season
    FIELD(double, startTimestamp, .multiplied(1000)) = NAN; // server ms
    FIELD(Ref<MatchRewardVo>, rewards); // of the own club; none until there are any
    FIELD(Ref<List<Ref<HalfTimeVo>>>, halftimes); // as far as it was played; none until it is loaded
    FIELD(Ref<List<Ref<ActionCardVo>>>, actioncards); // the own club's choice; none if unknown
    FIELD(bool, guestTeamActionCardPlayed) = false;
    FIELD(bool, homeTeamActionCardPlayed) = false;
    FIELD(bool, guestTeamViewed) = false; // its owner watched
    FIELD(bool, homeTeamViewed) = false;

    /// It belongs to no season.
    bool isFriendly() const { return tournamentInstanceId.isEmpty() || tournamentInstanceId == "0"; }
    bool hasTeam(const Ref<TeamVO>& team) const { return team && (team == teamA || team == teamB); }
    /// Goals of the first half, also while it is played; none before.
    std::optional<Standing> halftimeStanding() const;
    /// The ids of the users whose teams play.
    Ref<List<QString>> owners() const;
    static void describe(Description& d);
};
using Matches = List<Ref<MatchVO>>;

/// The action cards chosen for the next match of a team.
class MatchCardsVo : public Object {
public:
    Ref<List<Ref<ActionCardVo>>> actionCards;
    Ref<TeamVO> team;
};
