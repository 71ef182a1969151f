/*
 * Measures frames of the whole screen during a live match, once against frames without the match
 * and once against the bare drawing of the pictures. The match is built by hand, with a single
 * goal, and kept. frame() remembers in statics whether the match is shown, so the two sides may
 * call it in any order and it switches over when they differ. Switching and starting a highlight
 * happen before the timer starts.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchTimeline.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/model/TeamProxy.h"

#include <QElapsedTimer>

namespace {

constexpr double SETTLED = 2000; // ms until all has slid into its place
constexpr int FRAMES_PER_HIGHLIGHT = 60;

/// At home, with one goal that is told again and again.
const Ref<MatchVO>& liveMatch()
{
    static const auto match = [] {
        const auto team = Stadium::get().core()->proxy<TeamProxy>()->myTeam();
        const auto goal = make<MatchEventVo>();
        goal->type = MatchDefines::MATCH_EVENT_TYPE_GOAL;
        goal->team = team;
        goal->activePlayer = team->members->at(0);
        goal->headline = "Goal!";
        goal->intro = "Off the post and in! All of the stadium sings, and nobody keeps a seat.";
        const auto move = make<MoveVo>();
        move->events = make<MatchEvents>();
        move->events->add(goal);
        const auto segment = make<SegmentVo>();
        segment->moves->add(move);
        const auto half = make<HalfTimeVo>();
        half->segments->add(segment);
        const auto match = make<MatchVO>("live");
        match->teamA = match->teamB = team;
        match->halftimes = make<List<Ref<HalfTimeVo>>>();
        match->halftimes->add(half);
        // Comes when the halves, segments, moves and events are all in their lists.
        linkMatchElements(*match);
        return match;
    }();
    return match;
}

/// Seconds that a frame of the whole screen takes.
double frame(bool isLive)
{
    static bool isShown = false;
    static int frames = 0;
    Stadium& stadium = Stadium::get();
    const auto core = stadium.core();
    const auto& match = liveMatch();
    const auto goal = match->halftimes->at(0)->segments->at(0)->moves->at(0)->events->at(0);
    // True just when the side changes. The clock then runs two seconds ahead, so that no measured
    // frame catches the screen sliding, and the next live frame begins with a highlight.
    if (std::exchange(isShown, isLive) != isLive) {
        core->send(isLive ? MatchDefines::INFO_SHOW_CURRENT_MATCH : MatchDefines::INFO_MATCH_FINISHED, match);
        Clock::get().advance(SETTLED);
        frames = 0;
    }
    // On live frames 0, 60, 120 and so on the goal is ended and told again, so that the highlight
    // doesn't run out while frames are measured.
    if (isLive && frames++ % FRAMES_PER_HIGHLIGHT == 0) {
        core->send(MatchDefines::INFO_MATCH_HIGHLIGHT_FINISHED, goal);
        core->send(MatchDefines::INFO_MATCH_HIGHLIGHT_STARTED, goal);
    }
    QElapsedTimer timer;
    timer.start();
    Clock::get().advance(Stadium::FRAME);
    stadium.draw([](QPainter& painter) { Application::get().stage().paint(painter, {}, 1); });
    return double(timer.nsecsElapsed()) / 1e9;
}

const Figure live = Figure::ofTimes(
    "a frame of the live match with its highlights", 1.3, [] { return frame(true); },
    [] { return frame(false); });

double drawPictures()
{
    Stadium& stadium = Stadium::get();
    // Taken once, after a live frame, and before the timer starts.
    static const auto pictures = [&] {
        frame(true);
        return stadium.pictures();
    }();
    QElapsedTimer timer;
    timer.start();
    stadium.drawPictures(pictures);
    return double(timer.nsecsElapsed()) / 1e9;
}

const Figure wholeGame = Figure::ofTimes(
    "a frame of the whole game, against its pictures", 1.3, [] { return frame(true); }, &drawPictures);

} // namespace
