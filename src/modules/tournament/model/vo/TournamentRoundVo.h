#pragma once

#include "modules/match/model/vo/MatchVO.h"

class TournamentRoundVo;

/// Teams that play each other in one phase of a season.
class TournamentGroupVo : public Object {
public:
    QString id;
    int index = 0; // the id as a number, by which groups are sorted
    std::vector<Ref<MatchVO>> matches; // by start
    Weak<TournamentRoundVo> round;
};

/// A phase of a season.
class TournamentRoundVo : public Object {
public:
    QString name;
    std::vector<Ref<TournamentGroupVo>> groups;
};

/// A line of a season's table.
class TournamentStatisticsVo : public Object {
public:
    FIELDS_OF(TournamentStatisticsVo)
    FIELD(Ref<TeamVO>, team);
    FIELD(int, oldRank) = 0; // before the current match day; 0 if it had none
    FIELD(int, newRank) = 0; // from 1
    FIELD(int, points) = 0;
    FIELD(int, wonMatches) = 0;
    FIELD(int, drawMatches) = 0;
    FIELD(int, lostMatches) = 0;
    FIELD(int, goals) = 0;
    FIELD(int, goalsAgainst) = 0;

    static void describe(Description& d);
};
