/*
 * Checks how a match is replayed from the backend's answers: when its moves and highlights are
 * told, which match time and standing result, and which players are out. The fixture keeps the
 * match as JSON in told, the local backend gives it out on request, and the replay turns it into
 * notifications that end up in heard. Tests move the clock with watch, which lets pending answers
 * arrive between its steps, or with pass, which jumps. A change to told takes effect with the next
 * answer.
 */
#include "common/crafting/model/ActionCardProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/match/MatchTest.h"
#include "modules/team/model/LineupValuesProxy.h"

using namespace MatchDefines;

namespace {

struct MatchReplayTest : MatchTest {
    MatchReplayTest()
    {
        listen({ INFO_MATCH_STARTED, INFO_MATCH_UPDATED, INFO_MATCH_MOVE_OCCURED,
            INFO_MATCH_HIGHLIGHT_STARTED, INFO_MATCH_HIGHLIGHT_FINISHED, INFO_MATCH_HALFTIME,
            INFO_MATCH_RESTART, INFO_MATCH_FINISHED, INFO_ACTION_CARD_SELECTED, INFO_ACTION_CARD_ACCEPTED,
            INFO_ACTION_CARD_REJECTED, INFO_ACTION_CARD_PLAYED, INFO_MATCH_RESULT_AVAILABLE });
    }
    /// Replays a match that is told by hand, `halves` in the backend's words. Its events are told as their
    /// headlines.
    Ref<MatchVO> replayed(const Json& halves)
    {
        told = record("m", 1, { { "halftimes_data", halves } });
        // Reads told anew at each request. Tests change it while the match runs, and the replay
        // learns of that when it asks again.
        backend.answer("tournament/GetMatches", [this](Call&) { return Json { told }; });
        const auto match = read(told);
        replay->startMatch(match);
        // Ends with the first update, or as soon as the replay has a timer for the match and so
        // needs no answer.
        waitUntil([&] { return heard.contains("INFO_MATCH_UPDATED") || !isWaiting(match); });
        return match;
    }
    /// A first half of one segment, "a", that began so long ago. All times are seconds.
    Json halfOf(double ago, double duration, double play, const Json& moves = Json::array())
    {
        // The clock counts milliseconds, the backend seconds. duration is the real length of the
        // segment, ingame_duration the match time that is played in it.
        const Json segment { { "id", "a" }, { "start_timestamp", now() / 1000 - ago },
            { "duration", duration }, { "ingame_duration", play }, { "moves", moves } };
        return Json::array({ { { "id", "1" }, { "halftime_segments_data", Json::array({ segment }) } } });
    }
    /// For an answer about the match.
    bool isWaiting(const Ref<MatchVO>& match) const
    {
        // An active match has either a timer that will continue it or a request under way. No
        // timer therefore means that an answer is missing; a match that has ended isn't waiting
        // either.
        return replay->activeMatches()->contains(match)
            && !core->proxy<SuperTimerProxy>()->getProgressByContent(match);
    }
    /// Lets the match go on, without time passing while the backend is asked.
    void watch(const Ref<MatchVO>& match, double ms)
    {
        // Goes in steps of at most 500 ms, so 1200 ms become 500, 500 and 200. One big jump would
        // make timers due together that should follow answers in between. It stops early when the
        // match is no longer active.
        for (const double end = now() + ms; now() < end && replay->activeMatches()->contains(match);) {
            pass(std::min(500., end - now()));
            ASSERT_TRUE(waitUntil([&] { return !isWaiting(match); }));
        }
    }
    Json told;
};

Json event(int type, double duration, const char* player = "")
{
    // The duration is in real seconds, and match time stands still for that long.
    return { { "type", type }, { "duration", duration },
        { "players", { { "active", { { "player_id", player } } } } } };
}

Json move(double second, Json events = Json::array())
{
    // The second is match time from the start of the segment. The real moment also depends on the
    // highlights that come before it.
    return { { "ingame_segment_time", second }, { "events", events } };
}

} // namespace

/// The backend answers late, cuts answers short, or drops connections.
struct BadConnectionTest : MatchReplayTest, testing::WithParamInterface<Fault> { };
// Slow answers, every second answer cut short, and every third connection dropped. The last one
// names no path, so it isn't limited to the tournament requests.
INSTANTIATE_TEST_SUITE_P(, BadConnectionTest,
    testing::Values(Fault { .path = "tournament/*", .times = -1, .delay = 200 },
        Fault { .kind = Fault::CUT_SHORT, .path = "tournament/*", .times = -1, .every = 2 },
        Fault { .kind = Fault::DROP, .times = -1, .every = 3 }));

TEST_P(BadConnectionTest, aMatchIsSeenFromTheKickOffToItsResult)
{
    // Takes the part of the player who asks to try again. Without it a dropped request would leave
    // the match waiting.
    core->observe(MainDefines::INFO_CONNECTION_LOST, [this] { channel->retryLastRequest(); });
    Standing goals {};
    schedule->loadSchedulesMatchesByTeam(own);
    ASSERT_TRUE(waitUntil([&] { return bool(schedule->getNextMatchByTeam(own)); }));
    const auto match = schedule->getNextMatchByTeam(own);
    core->observe(INFO_MATCH_HIGHLIGHT_STARTED, [&](const Notification& told) {
        const auto event = told.bodyAs<MatchEventVo>();
        EXPECT_EQ(event->move->segment->halftime->match.lock(), match);
        // The comparison gives 0 for the first team and 1 for the other, which is the index of its
        // goals.
        if (event->type == MATCH_EVENT_TYPE_GOAL)
            ++goals[event->team != match->teamA];
    });
    // The schedule is loaded over a good connection. The faults begin afterwards, shortly before
    // the kick-off.
    settle();
    backend.misbehave(GetParam());
    pass(schedule->getTimeUntillMatchStart(match) + 100);
    ASSERT_TRUE(hears("INFO_MATCH_STARTED"));
    ASSERT_TRUE(waitUntil([&] { return !isWaiting(match); }));
    // Ten minutes are the upper limit; watch returns as soon as the match has ended.
    watch(match, 600'000);
    EXPECT_TRUE(match->isFinished);
    // The goals seen as highlights, the final result and the standing of the replay have to agree,
    // so no highlight may be lost or told twice.
    EXPECT_EQ(goals, results->getFinalStanding(match));
    EXPECT_EQ(replay->getCurrentStanding(match), goals);
    // Answers are repeated after faults, but the turning points of the match must not be.
    for (const char* once : { "INFO_MATCH_STARTED", "INFO_MATCH_HALFTIME", "INFO_MATCH_RESTART",
             "INFO_MATCH_FINISHED", "INFO_MATCH_RESULT_AVAILABLE" })
        EXPECT_EQ(heard.count(once), 1) << once;
    EXPECT_EQ(heard.count("INFO_MATCH_HIGHLIGHT_STARTED"), heard.count("INFO_MATCH_HIGHLIGHT_FINISHED"));
}

TEST_F(MatchReplayTest, timeStandsStillForHighlights)
{
    // 20 s of which 6 s are highlights, for 10 minutes of play
    const auto match = replayed(halfOf(1, 20, 600,
        { move(0), move(300, { event(2, 4), event(1, 2) }), move(450), move(600, { event(10, 3) }) }));
    const auto segment = match->halftimes->at(0)->segments->at(0);
    const double start = segment->startTimestamp;
    // 20 seconds less the 4 + 2 of the highlights leave 14 for 600 seconds of play. The move at
    // 300 comes after 300 / 600 * 14 = 7 seconds. The move at 450 would come after 10.5 and is put
    // off by the 6 seconds of highlights, as is the last one.
    const double seconds[] { 0, 7, 10.5 + 6, 14 + 6 };
    for (int i = 0; i < 4; ++i)
        EXPECT_NEAR(segment->moves->at(i)->time, start + 1000 * seconds[i], 1) << i;
    // The second highlight of a move follows the first: 7 + 4 = 11 seconds.
    EXPECT_NEAR(segment->moves->at(1)->events->at(1)->time, start + 11'000, 1);

    // Real seconds and the match time expected then. The highlights last from second 7 to 13, so
    // the readings at 9 and 12.9 stay at 300, the second of their move.
    const std::pair<double, double> readings[] { { 5, 150 }, { 9, 300 }, { 12.9, 300 }, { 16, 300 } };
    for (const auto& [second, play] : readings) {
        // Goes to a point counted from the start, not by a span, so small delays don't add up from
        // one reading to the next.
        watch(match, start + 1000 * second - now());
        EXPECT_NEAR(replay->getCurrentIngameTime(match) / 1000, play, 3) << second;
    }
    // The two highlights at 300 have been told, the one at second 20 has not. Asked for a single
    // event, the replay gives the latest.
    EXPECT_EQ(replay->getLastEvents(match)->size(), 2);
    EXPECT_EQ(replay->getLastEvents(match, 1)->at(0)->type, MATCH_EVENT_TYPE_FOUL);
    EXPECT_EQ(replay->getCurrentStanding(match), Standing()) << "a goal of neither team";
    // Without a duration there is no pace to reckon with, and the match time reads 0.
    segment->duration = 0;
    EXPECT_EQ(replay->getCurrentIngameTime(match), 0);
    EXPECT_THROW(replay->startMatch(match), Error);
}

TEST_F(MatchReplayTest, whoComesLateSeesWhatIsGoingOn)
{
    const auto id = [&](int member) { return own->members->at(member)->id.toStdString(); };
    const std::string booked = id(0), sentOff = id(1), injured = id(2);
    // The highlights take 1 + 12 seconds and leave 17 for play. The second move comes after 60 /
    // 300 * 17 + 1 = 4.4 seconds, so at second 9 its first event is over, its second runs from 8.4
    // to 12.4 and its third is to come.
    const auto match = replayed(halfOf(9, 30, 300,
        { move(0, { event(3, 1, "missed") }),
            move(60,
                { event(3, 4, booked.c_str()), event(4, 4, sentOff.c_str()), event(6, 4, injured.c_str()) }),
            move(290) }));
    EXPECT_EQ(heard.count("INFO_MATCH_MOVE_OCCURED"), 1);
    EXPECT_EQ(heard.count("INFO_MATCH_HIGHLIGHT_STARTED"), 1) << "one is over, one is still to come";
    EXPECT_FALSE(players->getPlayerById("missed")->cardsData);
    // One player is listed once, one twice, and the last entry is empty. The result has to skip
    // the empty one and name the suspended player a single time.
    match->cardTeamAPlayer
        = make<Players>(Players { own->members->at(0), own->members->at(1), own->members->at(1), {} });
    EXPECT_EQ(replay->getSuspendedPlayers(match, own), (std::vector { own->members->at(1) }));
    EXPECT_TRUE(replay->getSuspendedPlayers(match, other).empty());
    const auto isKnown = [&] {
        return replay->getInjuredPlayers(match, own->members) == std::vector { own->members->at(2) };
    };
    EXPECT_TRUE(isKnown());
    // The injury now stands with the player too. The match must go on naming him, as it must after
    // the result is confirmed.
    own->members->at(2)->injuriesData = make<InjuryVo>(); // as the backend tells after the match
    EXPECT_TRUE(isKnown());
    results->confirmResult(match);
    EXPECT_TRUE(isKnown()) << "the result may be read again";
}

TEST_F(MatchReplayTest, whoWasAwaySeesTheSamePlayersAndStrengths)
{
    // The other team has to be loaded before a player can be picked from its lineup.
    teams->loadTeamById(other->id, true);
    settle();
    const auto mine = lineups->getLineupByTeam(own)->players->at(4);
    const auto theirs = lineups->getLineupByTeam(other)->players->at(4);
    // The highlights take 12 of the 30 seconds. The move comes after 60 / 300 * 18 = 3.6 seconds,
    // and at second 9 the second event is running, the injury of the own player.
    const auto match = replayed(halfOf(9, 30, 300,
        { move(60,
              { event(3, 4, mine->id.toStdString().c_str()), event(6, 4, mine->id.toStdString().c_str()),
                  event(6, 4, theirs->id.toStdString().c_str()) }),
            move(290) }));
    // The backend now knows both as injured for another 600 seconds, so whatever is loaded from
    // here on says so. A squad is changed just where it already holds the player, as writing to a
    // missing key would add him.
    backend.edit([&](localbackend::World& world) {
        for (auto* clubs : { &world.players, &world.clubs })
            for (auto& [id, club] : *clubs)
                for (const auto& player : { mine, theirs })
                    if (const std::string hurt = player->id.toStdString();
                        club.contains("squad") && club["squad"].contains(hurt))
                        club["squad"][hurt]["fit_at"] = now() / 1000 + 600;
    });
    const auto values = core->proxy<LineupValuesProxy>();
    // Reads the strengths anew at each call: the players counted for both teams, and whether the
    // own player has a time at which he is cured.
    const auto seen = [&] {
        return std::tuple(values->getValuesByTeam(own)->numPlayers,
            values->getValuesByTeam(other)->numPlayers,
            players->getPlayerStatus(mine, match)->injuryCuredTimestamp > 0);
    };
    EXPECT_EQ(seen(), std::tuple(10, 11, true)) << "nobody has looked before";
    // Goes to a friend and on with an empty reference. Each time settle lets the reloaded data
    // arrive, which must not change the numbers seen before.
    for (const auto& club : { aFriend(), Ref<UserDataVO>() }) {
        visit(club);
        settle();
    }
    EXPECT_EQ(seen(), std::tuple(10, 11, true));
}

TEST_F(MatchReplayTest, whoWasSentOffIsOutWhateverIsToldOfTeamAndPlayers)
{
    channel->enableEvents();
    const auto player = lineups->getLineupByTeam(own)->players->at(4);
    // The card's highlight lasts 1 second and leaves 29 for play, so the move came after 60 / 300
    // * 29 = 5.8 seconds. At second 20 it is long over.
    const auto match = replayed(
        halfOf(20, 30, 300, { move(60, { event(4, 1, player->id.toStdString().c_str()) }), move(290) }));
    match->cardTeamAPlayer = make<Players>(Players { player });
    // Fetches the lineup at each call, so a lineup that was replaced by an update is looked at
    // too. The player must be missing from it, not be allowed to play, and leave the team with
    // ten.
    const auto isOut = [&] {
        const auto lineup = lineups->getLineupByTeam(own);
        return !lineup->players->contains(player) && !lineups->canPlay(player, match)
            && lineups->getMaximumPlayers(lineup, match) == 10;
    };
    EXPECT_TRUE(isOut()) << "though the answer came after the card";
    listen({ TeamDefines::INFO_PLAYER_UPDATE });
    // Brings an update of this very player, and the morale below changes his team. Neither may put
    // him back into the lineup.
    players->restorePlayerFreshnesses(make<Players>(Players { player }), 20);
    ASSERT_TRUE(hears("INFO_PLAYER_UPDATE"));
    EXPECT_TRUE(isOut());
    teams->resotoreMorale(own, 20);
    settle();
    EXPECT_EQ(own->morale, 100);
    EXPECT_TRUE(isOut());
}

TEST_F(MatchReplayTest, anUnfinishedAnswerIsAskedForAgainAfterAPause)
{
    const auto match = replayed(Json::array());
    const auto asked = [&] { return backend.requests("tournament/GetMatches").size(); };
    // An answer without halves is no use yet. replayed has asked once, and a further request
    // follows after each second, not at once.
    for (size_t i = 1; i < 4; ++i) {
        EXPECT_EQ(asked(), i);
        watch(match, 1000);
    }
    told["halftimes_data"] = halfOf(NAN, 60, 0, { move(5) }); // JSON has no such number: null
    watch(match, 1000);
    EXPECT_EQ(heard.count("INFO_MATCH_MOVE_OCCURED"), 0) << "nobody knows when";
    // The break is over, and the second half isn't there yet.
    Json& half = (told["halftimes_data"] = halfOf(30, 19, 0, { move(5) }))[0];
    // half refers into told, so the next answer carries these changes. The half began 30 seconds
    // ago and lasted 19, so it is over while no second one is known.
    half.update(Json { { "home_result", 1 }, { "is_finished", true } });
    half["halftime_segments_data"][0]["is_finished"] = true;
    watch(match, 1000);
    EXPECT_EQ(replay->getHalftimeStanding(match), (Standing { 1, 0 }));
    EXPECT_EQ(replay->getCurrentIngameTime(match), INGAME_DURATION);
    const size_t before = asked();
    // Three seconds bring three requests, or four where the edges fall badly. Repeated answers
    // must not announce the break or the restart again.
    watch(match, 3000);
    EXPECT_LE(asked(), before + 4);
    EXPECT_EQ(heard.count("INFO_MATCH_HALFTIME"), 1);
    EXPECT_EQ(heard.count("INFO_MATCH_RESTART"), 1);

    // A canceled match isn't dropped at once: it is still active after 1.5 seconds and gone within
    // the next 7.
    told["is_canceled"] = true;
    watch(match, 1500);
    EXPECT_TRUE(replay->hasActiveMatches());
    watch(match, 7000);
    EXPECT_FALSE(replay->hasActiveMatches());
    EXPECT_EQ(heard.last(), "INFO_MATCH_FINISHED");
}

TEST_F(MatchReplayTest, whoWasAwaySeesTheEnd)
{
    const auto match = replayed(halfOf(0, 60, 0));
    told["is_finished"] = true;
    heard.clear();
    pass(600'000);
    ASSERT_TRUE(hears("INFO_MATCH_UPDATED")) << "with its last goals";
    // Sets the clock back by five minutes after the update. The end is due some 7 seconds after
    // it, between 6900 and 7100 ms, and has to be reckoned by time that passes, not by the clock's
    // reading.
    pass(-300'000);
    pass(6900);
    EXPECT_FALSE(heard.contains("INFO_MATCH_FINISHED"));
    pass(200);
    EXPECT_TRUE(heard.contains("INFO_MATCH_FINISHED")) << "though the clock was set back";
}

TEST_F(MatchReplayTest, aBrokenViewDoesntStopTheMatch)
{
    // These observers are there before the match starts, so they throw at its very first
    // notification.
    for (const char* name : { INFO_MATCH_STARTED, INFO_MATCH_MOVE_OCCURED, INFO_MATCH_HIGHLIGHT_STARTED })
        core->observe(name, [] { throw Error("x"); });
    const ExpectedMistakes errors;
    const auto match = replayed(halfOf(0, 10, 10, { move(0, { event(2, 2) }), move(5) }));
    // The segment lasts 10 seconds, so both moves and the one highlight are due within these 12.
    // Each has to be told in spite of the errors.
    watch(match, 12'000);
    EXPECT_EQ(heard.count("INFO_MATCH_HIGHLIGHT_FINISHED"), 1);
    EXPECT_EQ(heard.count("INFO_MATCH_MOVE_OCCURED"), 2);
    EXPECT_GE(heard.count("INFO_MATCH_UPDATED"), 2);
}

TEST_F(MatchReplayTest, aCardIsPlayedInTheShownMatch)
{
    const auto card = core->proxy<ActionCardProxy>()->getActionCardById("feint");
    core->send(CMD_PLAY_ACTION_CARD, card); // no match, nothing happens
    const auto match = replayed(halfOf(0, 60, 0));
    const auto segment = replay->getCurrentSegment(replay->getCurrentHalftime(match));
    core->send(CMD_PLAY_ACTION_CARD, card);
    // The card is put on the segment at once, before the backend has answered. The rejection takes
    // it off again, and an acceptance leaves it there.
    EXPECT_EQ(segment->teamAActionCard, card);
    ASSERT_TRUE(hears("INFO_ACTION_CARD_REJECTED")) << "this backend doesn't know the match";
    EXPECT_FALSE(segment->teamAActionCard);
    EXPECT_EQ(backend.requests("actioncard/Play*").back().parameter("halftime_segment"), "a");

    backend.answer("actioncard/PlayActionCardForMove", [](Call&) { return Json(true); });
    core->send(CMD_PLAY_ACTION_CARD, card);
    ASSERT_TRUE(hears("INFO_ACTION_CARD_ACCEPTED"));
    EXPECT_EQ(segment->teamAActionCard, card);

    // The backend's event names who played the card. The id is compared with that of the own user,
    // and the same card object is marked anew by each event.
    for (const bool isMine : { true, false }) {
        const auto event = make<EventVo>("",
            make<Dict>(Dict { { "id", "feint" },
                { "user_id", isMine ? core->proxy<UserDataProxy>()->myUser()->id : "x" } }));
        core->send(CMD_ACTION_CARD_PLAYED, event);
        EXPECT_EQ(card->isMyCard, isMine);
    }
    EXPECT_EQ(heard.count("INFO_ACTION_CARD_PLAYED"), 2);
}
