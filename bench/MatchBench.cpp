/*
 * Times two things about matches: reading one from JSON into the model, and painting the pitch
 * while teams run. The first builds its text once, sends it through readJson and createMatch, and
 * is paired with parsing alone. The second works on the shared Stadium, where frame() remembers
 * between calls whether a match is shown and switches it before its timer starts.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "bench/TeamModel.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/view/ui/iteminstancerenderer/PitchItemInstanceRenderer.h"
#include "modules/match/model/MatchProxy.h"
#include "runtime/data/Json.h"

#include <QElapsedTimer>

namespace {

// 2 halves x 20 segments x 50 moves make the 2,000 moves that the figure's title names.
constexpr int SEGMENTS = 20, MOVES = 50; // of each of two halves; of each segment

/// All 90 minutes; every fifth move is told.
const QByteArray& matchAsJson()
{
    static const QByteArray text = [] {
        // Only the first literal has its # replaced, by the move's number within its segment.
        // Moves 0, 5, 10 and so on to 45 get an event, which is 10 in each segment.
        QByteArrayList moves, segments;
        for (int i = 0; i < MOVES; ++i)
            moves << QByteArray(R"({"position":{"x":-42.5,"y":17},"move_type":"pass","ingame_segment_time":#,
                "attacker_team_id":"home","defender_team_id":"guest","has_countdown":false,"events":[)")
                         .replace('#', QByteArray::number(i))
                    + (i % 5 ? "" : R"({"duration":4,"type":2,"team_id":"home","headline":"Foul",
                               "intro":"Müller brings Jo\u00e3o down.","message":"",
                               "players":{"active":{"player_id":"p1"},"passiv":{"player_id":"p2"}}})")
                    + "]}";
        for (int i = 0; i < SEGMENTS; ++i)
            segments << R"({"id":"s","start_timestamp":1400000000,"duration":150,"ingame_duration":135,
                "is_finished":true,"type":"halftime_segment_flow","moves":[)"
                    + moves.join(',') + "]}";
        const QByteArray half = R"({"id":"h","number":1,"home_result":1,"guest_result":0,"is_finished":true,
            "start_timestamp":1400000000,"halftime_segments_data":[)"
            + segments.join(',') + "]}";
        // Both halves are the same text, so their ids repeat. 20 segments of 135 seconds give
        // 2,700 seconds, or 45 minutes, for each.
        return R"({"id":"m","home_team_id":"home","guest_team_id":"guest","is_finished":true,"home_result":2,
            "guest_result":0,"halftimes_data":[)"
            + half + "," + half + "]}";
    }();
    return text;
}

Ref<MatchProxy> matches()
{
    const auto core = teamModel();
    // The model outlives a single run, so the proxies are registered once; finding MatchProxy
    // stands for all three.
    if (!core->hasProxy(MatchProxy::NAME)) {
        core->registerProxy(make<LootItemProxy>());
        core->registerProxy(make<ActionCardProxy>());
        core->registerProxy(make<MatchProxy>());
    }
    return core->proxy<MatchProxy>();
}

const Figure matchFromJson(
    "a match with 2,000 moves from JSON into the store", 3,
    [] {
        const auto match = matches()->createMatch(readJson(matchAsJson()));
        // Looks at the last segment of the second half, so a match that was read only in part
        // fails too.
        if (match->halftimes->at(1)->segments->at(SEGMENTS - 1)->moves->size() != MOVES)
            throw Error("the match wasn't read");
    },
    [] {
        if (readMember(readJson(matchAsJson()), "halftimes_data").as<AnyList>()->size() != 2)
            throw Error("the text wasn't read");
    });

/// Seconds that a frame of the stadium takes, while the teams run to and fro or with the pitch empty.
double frame(bool withMatch)
{
    static bool isShown = false;
    static const auto move = make<MoveVo>();
    Stadium& stadium = Stadium::get();
    const auto pitch = stadium.core()
                           ->proxy<GridItemInstanceProxy>()
                           ->getItemInstancesByCategories({ GameDataDefines::ITEM_TAG_STADION_PITCH })
                           .at(0)
                           ->sprite->getRenderer<PitchItemInstanceRenderer>();
    // std::exchange stores the new state and returns the old one, so the match starts or finishes
    // only when the state changes, not at each frame.
    if (std::exchange(isShown, withMatch) != withMatch) {
        if (withMatch)
            pitch->startMatch(make<MatchVO>());
        else
            pitch->finishMatch();
    }
    // The first call finds no position and sends the move to x = 80; the next ones alternate
    // between -80 and 80, so that there is always a way to run.
    move->position = { move->position && move->position->x() > 0 ? -80. : 80., 30. };
    move->time = Clock::get().now();
    pitch->setMove(move);
    QElapsedTimer timer;
    // Starting the match and setting the move stay outside the measured time.
    timer.start();
    stadium.paint();
    return double(timer.nsecsElapsed()) / 1e9;
}

const Figure pitch = Figure::ofTimes(
    "a frame with two teams on the pitch", 1.1, [] { return frame(true); }, [] { return frame(false); });

} // namespace
