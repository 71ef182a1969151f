#pragma once

#include "modules/match/model/vo/MatchVO.h"

/// A bet on the score of a friend's match.
class BetVo : public Object {
public:
    Ref<MatchVO> match;
    int bettedTeamPointsA = 0; // goals that the player expects of the team at home
    int bettedTeamPointsB = 0;
    int teamPointsA = 0; // that it scored
    int teamPointsB = 0;
    bool isPlaced = false;
    bool isFinished = false;
    Ref<TeamVO> teamA; // at home
    Ref<TeamVO> teamB;
};
