#pragma once

#include "modules/team/model/vo/TeamVO.h"

#include <QPointF>

#include <optional>

class ActionCardVo;
class HalfTimeVo;
class MatchVO;
class MoveVo;
class SegmentVo;

// The course of a match: halves, cut into segments, in which moves bring events. What is marked "derived" is
// set by `MatchSimulationProxy`. Times are server ms, but for those in the game's own time.

/// Something that is told as a highlight.
class MatchEventVo : public Object {
public:
    FIELDS_OF(MatchEventVo)
    FIELD(double, duration, .multiplied(1000)) = 0; // ms
    FIELD(int, type) = 0; // `MatchDefines::MATCH_EVENT_TYPE_GOAL` and so on
    FIELD(Ref<PlayerVo>, activePlayer); // may be none
    FIELD(Ref<PlayerVo>, passivePlayer); // may be none
    FIELD(Ref<TeamVO>, team); // that it counts for
    Weak<MoveVo> move; // derived
    double time = NAN; // derived: when the highlight starts
    FIELD(QString, headline);
    FIELD(QString, intro);
    FIELD(QString, message);

    static void describe(Description& d);
};
using MatchEvents = List<Ref<MatchEventVo>>;

class MoveVo : public Object {
public:
    FIELDS_OF(MoveVo)
    std::optional<QPointF> position; // on the pitch
    FIELD(QString, moveType); // see `ActionCardVo::moveTypes`
    FIELD(Ref<MatchEvents>, events); // none without any
    FIELD(double, ingameSegmentTime, .multiplied(1000)) = 0; // ms of play since the segment began
    double ingameTime = 0; // derived: ms of play since the kick-off
    double duration = 0; // derived: of its highlights, ms
    FIELD(Ref<TeamVO>, offenderTeam);
    FIELD(Ref<TeamVO>, defenderTeam);
    FIELD(bool, hasCountdown) = false; // in which an action card can be played
    FIELD(bool, isTerminating) = true; // the highlight box closes after it
    double time = NAN; // derived: when it is played
    Weak<SegmentVo> segment; // derived

    static void describe(Description& d);
};

class SegmentVo : public Object {
public:
    FIELDS_OF(SegmentVo)
    FIELD(double, startTimestamp, .multiplied(1000)) = NAN;
    FIELD(double, duration, .multiplied(1000)) = 0; // ms
    FIELD(double, ingameDuration, .multiplied(1000)) = 0; // ms of play
    double ingameTime = 0; // derived: ms of play before it
    FIELD(QString, id);
    FIELD(bool, isFinished) = false;
    FIELD(Ref<List<Ref<MoveVo>>>, moves) = make<List<Ref<MoveVo>>>();
    Weak<HalfTimeVo> halftime; // derived
    FIELD(QString, type); // `MatchDefines::SEGMENT_TYPE_FLOW` or `..._CHANCE`
    FIELD(Ref<ActionCardVo>, teamAActionCard); // played in it; none if none was
    FIELD(Ref<ActionCardVo>, teamBActionCard);

    static void describe(Description& d);
};

class HalfTimeVo : public Object {
public:
    FIELDS_OF(HalfTimeVo)
    FIELD(QString, id);
    FIELD(Ref<List<Ref<SegmentVo>>>, segments) = make<List<Ref<SegmentVo>>>();
    Weak<MatchVO> match; // derived
    FIELD(int, number) = 0;
    FIELD(int, teamPointsA) = 0; // goals in this half
    FIELD(int, teamPointsB) = 0;
    FIELD(double, startTimestamp, .multiplied(1000)) = NAN;
    double ingameTime = 0; // derived: ms of play before it
    FIELD(bool, isFinished) = false;

    static void describe(Description& d);
};
