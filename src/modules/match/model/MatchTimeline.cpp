/*
 * Works out in one pass from halves down to events who belongs to whom and when it is played.
 * linkMatchElements sets a half's and a segment's play time before it calls link, which adds them
 * to its moves' offsets. link goes over the moves twice, because no start time is known until all
 * highlights are summed up.
 */
#include "modules/match/model/MatchTimeline.h"

#include "modules/match/MatchDefines.h"
#include "modules/match/model/vo/MatchVO.h"

namespace {

/// The durations of highlights are summed up in whole milliseconds.
void prolong(int& total, double duration) { total = toInt(total + duration); }

void link(const Ref<SegmentVo>& segment)
{
    const double ingameDuration = segment->ingameDuration;
    int highlights = 0;
    for (const auto& move : *segment->moves) {
        move->segment = segment;
        move->duration = 0;
        if (move->events)
            for (const auto& event : *move->events)
                move->duration += event->duration;
        move->ingameTime = segment->ingameTime + move->ingameSegmentTime;
        if (move->ingameSegmentTime < ingameDuration)
            prolong(highlights, move->duration);
    }
    int before = 0;
    for (const auto& move : *segment->moves) {
        move->time = segment->startTimestamp;
        // With 60000 ms for a segment and one highlight of 10000 ms, 50000 ms remain for play. The
        // highlight at half of the play starts at 25000, a move at 80 % at 40000 + 10000 = 50000.
        if (ingameDuration > 0)
            move->time
                += (segment->duration - highlights) * (move->ingameSegmentTime / ingameDuration) + before;
        prolong(before, move->duration);
        double time = move->time;
        if (move->events)
            for (const auto& event : *move->events) {
                event->move = move;
                event->time = time;
                time += event->duration;
            }
    }
}

} // namespace

void linkMatchElements(MatchVO& match)
{
    if (!match.halftimes)
        return;
    double halfBegins = 0;
    for (const auto& half : *match.halftimes) {
        half->match = &match;
        half->ingameTime = halfBegins;
        double segmentBegins = halfBegins;
        for (const auto& segment : *half->segments) {
            segment->halftime = half;
            segment->ingameTime = segmentBegins;
            link(segment);
            segmentBegins += segment->ingameDuration;
        }
        // A fixed step, so a half with few segments doesn't shift the next one.
        halfBegins += MatchDefines::INGAME_DURATION;
    }
}
