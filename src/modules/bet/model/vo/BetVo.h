#pragma once

#include "modules/match/model/vo/MatchVO.h"

/// A bet on the score of a friend's match.
class BetVo : public Object {
public:
    FIELDS_OF(BetVo)
    FIELD(Ref<MatchVO>, match);
    FIELD(int, bettedTeamPointsA) = 0; // goals that the player expects of the team at home
    FIELD(int, bettedTeamPointsB) = 0;
    FIELD(int, teamPointsA) = 0; // that it scored
    FIELD(int, teamPointsB) = 0;
    FIELD(bool, isPlaced) = false;
    FIELD(bool, isFinished) = false; // decided
    FIELD(Ref<TeamVO>, teamA); // at home
    FIELD(Ref<TeamVO>, teamB);

    bool hasTeam(const Ref<TeamVO>& team) const { return team && (team == teamA || team == teamB); }
    QString toString() const override;
    static void describe(Description& d);
};
