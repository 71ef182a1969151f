#pragma once

#include "runtime/core/List.h"

#include <cmath>

/// The season that can be joined next.
class TournamentScheduleVo : public Object {
public:
    FIELDS_OF(TournamentScheduleVo)
    FIELD(double, startTimestamp, .multiplied(1000)) = NAN; // server ms
    FIELD(QString, id);

    static void describe(Description& d);
};

/// A season that the own team takes part in.
class TournamentVo : public Object {
public:
    FIELDS_OF(TournamentVo)
    FIELD(QString, type);
    FIELD(QString, id);
    FIELD(bool, isFinished) = false;
    FIELD(bool, isStarted) = false;
    FIELD(double, startTimestamp, .multiplied(1000)) = NAN; // server ms; unknown until it is loaded

    static void describe(Description& d);
};

/// A club that plays in a season.
class CompetitorVo : public Object {
public:
    FIELDS_OF(CompetitorVo)
    FIELD(QString, userId); // of its owner
    FIELD(QString, teamId);

    static void describe(Description& d);
};

/// The group in which the own team plays a season.
class TournamentInstanceVo : public Object {
public:
    FIELDS_OF(TournamentInstanceVo)
    FIELD(QString, id);
    FIELD(Ref<TournamentVo>, tournament);
    FIELD(int, leagueStep) = 0; // 1 is the highest
    FIELD(bool, isFinished) = false;
    FIELD(Ref<List<Ref<CompetitorVo>>>, competitors) = make<List<Ref<CompetitorVo>>>();

    static void describe(Description& d);
};
