/*
 * Checks how match records become objects, how matches and their teams are loaded, and how action
 * cards are chosen. Records go in through read(), which fills the object known under their id, or
 * as answers to the proxy's requests, which the backend can be told to refuse or delay. A load
 * tries again after a pause, lines up behind earlier ones when it needs teams, and reports its end
 * with the notification named in the call. The tests stop the clock shortly before and after such
 * pauses, so their numbers follow the proxy's timing and have to change with it.
 */
#include "common/communicator2/CommunicatorDefines.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "modules/match/MatchTest.h"
#include "modules/team/model/vo/TrainingVo.h"

using namespace MatchDefines;

namespace {

struct MatchStoreTest : MatchTest {
    // Drops what the setup may have requested, so that the counts begin at zero.
    MatchStoreTest() { backend.forgetRequests(); }
    size_t requests() const { return backend.requests("tournament/GetMatches").size(); }
};

} // namespace

TEST_F(MatchStoreTest, readsMatchesAsTheBackendTellsThem)
{
    const std::string player = own->members->at(0)->id.toStdString();
    // Mixes the types in which a field may arrive. As flags, 1, "1" and "true" hold, while 0, "0"
    // and "yes" do not. A result that is null counts as 0.
    const auto match = read(record("m", 0,
        Json::parse(R"({
        "is_canceled": "0", "home_result": "2", "guest_result": null, "pause_duration": 12.5,
        "start_timestamp": 12.5, "tournament_instance_id": 7, "is_first_leg": 1, "matchday": "3",
        "home_cards_data": { "yellow": [")"
            + player + R"("], "red": [")" + player + R"("] },
        "guest_cards_data": {}, "home_team_strength": { "offense": 5 },
        "action_cards": { "a": "feint", "b": "unknown" }, "guest_team_viewed": "true",
        "halftimes_data": [{ "id": 1, "number": 1, "home_result": 2, "is_finished": "yes" },
            { "halftime_segments_data": [{ "id": "s", "start_timestamp": 1.5, "duration": 2, "ingame_duration": 60,
                "home_team_action_card": "unknown", "moves": [
                { "position": { "x": 0, "y": 25 }, "has_countdown": "yes" },
                { "position": { "x": -10.5, "y": 25 }, "has_countdown": "1", "is_terminating": 0, "move_type": "run",
                  "ingame_segment_time": 6, "events": [{ "type": 1, "duration": 0.5, "headline": "Goal!",
                    "players": { "passiv": { "player_id": ")"
            + player + R"(" } } }] },
                { "is_terminating": null }] }, {}] }],
        "rewards": { "expire_time": 2000000000.5, "loot_items": ["boots", "unknown"], "collected": "0",
            "match_id": "m", "player_effects": [{ "player_id": 1, "offense": 2 }] } })")));
    EXPECT_EQ(match, matches->getMatchById("m"));
    EXPECT_FALSE(match->isFinished || match->isCanceled);
    EXPECT_EQ(results->getFinalStanding(match), (Standing { 2, 0 }));
    EXPECT_EQ(match->teamA, own);
    // A yellow and a red card for the same player give two entries. An empty card record gives no
    // list at all, so the guests' list is null.
    EXPECT_EQ(match->cardTeamAPlayer->size(), 2);
    EXPECT_FALSE(match->cardTeamBPlayer);
    EXPECT_EQ(match->teamLineupAValues->offense, 5);
    // The pause is cut to whole seconds before it becomes milliseconds (12.5 to 12,000), but the
    // start keeps its fraction (12.5 to 12,500).
    EXPECT_EQ(match->pauseDuration, 12'000);
    EXPECT_EQ(match->startTimestamp, 12'500);
    EXPECT_FALSE(match->isFriendly());
    // The unknown card is dropped from the match's list, whereas the segment below keeps a card
    // object with the unknown id.
    EXPECT_EQ(match->actioncards->size(), 1);
    EXPECT_TRUE(match->isFirstLeg && match->guestTeamViewed);

    // Missing segments or moves give an empty list, not null, so they can be looped over without a
    // check.
    EXPECT_TRUE(match->halftimes->at(0)->segments->isEmpty());
    EXPECT_FALSE(match->halftimes->at(0)->isFinished);
    const auto segment = match->halftimes->at(1)->segments->at(0);
    EXPECT_EQ(segment->teamAActionCard->id, "unknown");
    EXPECT_FALSE(segment->teamBActionCard);
    const auto plain = segment->moves->at(0), attack = segment->moves->at(1);
    // The position (0, 25) reads as none, while (-10.5, 25) is kept. A move is terminating unless
    // told otherwise: missing and null count as true, 0 as false.
    EXPECT_FALSE(plain->position || plain->hasCountdown || plain->events);
    EXPECT_TRUE(plain->isTerminating && segment->moves->at(2)->isTerminating);
    EXPECT_EQ(attack->position, QPointF(-10.5, 25));
    EXPECT_TRUE(attack->hasCountdown && !attack->isTerminating);
    EXPECT_EQ(attack->events->at(0)->duration, 500);
    // The id leads to the very player object of the team. The record names no active player, so
    // that one stays null.
    EXPECT_EQ(attack->events->at(0)->passivePlayer, own->members->at(0));
    EXPECT_FALSE(attack->events->at(0)->activePlayer);
    EXPECT_TRUE(match->halftimes->at(1)->segments->at(1)->moves->isEmpty());

    const auto result = match->rewards;
    // Cut to whole seconds as well: 2,000,000,000.5 becomes 2e12 ms.
    EXPECT_EQ(result->expireTime, 2e12);
    // Unlike the other flags, this one is true even for "0".
    EXPECT_TRUE(result->collected);
    EXPECT_FALSE(result->showRewardCounter);
    // Unknown loot leaves a null entry, so the list keeps its length and order, and readers must
    // expect gaps.
    EXPECT_EQ(result->lootItems->size(), 2);
    EXPECT_FALSE(result->lootItems->at(1));
    EXPECT_EQ(result->playerEffects->at(0)->offense, 2);
    // A weak reference, since the match already holds its result; two strong ones would keep both
    // alive for good.
    EXPECT_EQ(result->match.lock(), match);

    // For rewards, an empty array leaves the old result in place, while an empty object replaces
    // it. For halftimes_data, an empty array does clear the list.
    read(record("m", 0, { { "rewards", Json::array() } }));
    EXPECT_EQ(match->rewards, result);
    EXPECT_EQ(match->halftimes->size(), 2) << "what isn't told stays";
    EXPECT_TRUE(match->teamLineupAValues);
    read(record("m", 0, { { "rewards", Json::object() }, { "halftimes_data", Json::array() } }));
    EXPECT_NE(match->rewards, result);
    EXPECT_TRUE(match->rewards->playerEffects->isEmpty());
    EXPECT_TRUE(match->halftimes->isEmpty());
    EXPECT_FALSE(matches->getMatchById(""));
}

TEST_F(MatchStoreTest, givesUpAfterFourFailures)
{
    listen({ CommunicatorDefines::INFO_REQUEST_FAILED });
    const auto match = matches->getMatchById("m");
    // Both ways of loading give up after four tries but pause differently between them: 500 ms for
    // a load, 200 ms for a reload.
    const std::pair<double, std::function<void()>> loads[] {
        { 500, [&] { matches->loadMatchById("m", true, true); } },
        { 200, [&] { matches->reloadMatch(match); } },
    };
    for (const auto& [pause, load] : loads) {
        heard.clear();
        backend.forgetRequests();
        backend.misbehave({ .kind = Fault::REFUSE, .path = "tournament/GetMatches", .times = 4 });
        load();
        // Four tries have three pauses between them. The first half of a pause must bring nothing,
        // the second half the next request.
        for (size_t tries = 1; tries < 4; ++tries) {
            ASSERT_TRUE(waitUntil(isIdle));
            EXPECT_EQ(requests(), tries);
            pass(pause / 2);
            EXPECT_TRUE(isIdle()) << "too early";
            pass(pause / 2);
        }
        EXPECT_TRUE(hears("INFO_REQUEST_FAILED"));
        // The backend refuses four times, so a fifth request would show up here as a higher count.
        pass(10'000);
        settle();
        EXPECT_EQ(requests(), 4u);
        EXPECT_EQ(heard.size(), 1);
    }
}

TEST_F(MatchStoreTest, asksAgainAfterAnAnswerWithoutTheMatch)
{
    // Three answers without a usable match: no record, one without an id, one with a broken half.
    // The fourth is good, hence three pauses.
    const char* answers[] { "[]", "[{}]", R"([{ "id": "m", "halftimes_data": [7] }])",
        R"([{ "id": "m", "matchday": 5 }])" };
    int told = 0;
    backend.answer("tournament/GetMatches", [&](Call&) { return Json::parse(answers[told++]); });
    listen({ "Test::LOADED" });
    matches->loadMatchById("m", true, false, "Test::LOADED");
    size_t asked = 0;
    // The pause doubles from try to try: 1, 2 and 4 seconds. The clock first stops 500 ms short of
    // it.
    for (const double pause : { 1000, 2000, 4000 }) {
        ASSERT_TRUE(waitUntil(isIdle));
        EXPECT_EQ(requests(), ++asked);
        pass(pause - 500);
        EXPECT_TRUE(isIdle()) << "too early";
        pass(500);
    }
    ASSERT_TRUE(hears("LOADED"));
    EXPECT_EQ(matches->getMatchById("m")->matchday, 5);
    // Nothing settles before the next check, so the notification has to be sent before the call
    // returns.
    matches->loadMatchById("m", false, false, "Test::LOADED");
    EXPECT_EQ(heard.size(), 2) << "a known one comes at once";
    EXPECT_THROW(matches->loadMatchById("", true, false), Error);
}

TEST_F(MatchStoreTest, loadsTheTeamsOfOneMatchAfterTheOther)
{
    listen({ "Test::FIRST", "Test::SECOND", "Test::THIRD" });
    for (const char* id : { "1", "2", "3" })
        read(record(id, 0));
    // This listener fails, and the two loads waiting behind the first must go on regardless.
    core->observe("Test::FIRST", [] { throw Error("x"); });
    const ExpectedMistakes error;
    backend.misbehave({ .path = "team/GetTeam", .delay = 100'000 }); // never answers the first one
    matches->loadMatchById("1", false, true, "Test::FIRST");
    matches->loadMatchById("2", false, true, "Test::SECOND");
    matches->loadMatchById("3", false, true, "Test::THIRD");
    waitUntil([&] { return !backend.requests("team/GetTeam").empty(); });
    EXPECT_TRUE(heard.isEmpty());
    // Longer than the proxy waits for a team; after that the match is reported anyway and the next
    // one gets its turn.
    pass(21'000);
    EXPECT_TRUE(heard.contains("FIRST")) << "with the teams as they are known";
    backend.behave();
    ASSERT_TRUE(hears("THIRD"));
    EXPECT_EQ(heard, QStringList({ "FIRST", "SECOND", "THIRD" }));
    EXPECT_FALSE(other->members->isEmpty());

    heard.clear();
    backend.forgetRequests();
    // The same team on both sides: two loads with one request each make two, not four.
    read(record("4", 0, { { "home_team_id", other->id.toStdString() } }));
    matches->loadMatchById("4", false, true, "Test::SECOND");
    matches->loadMatchById("4", false, true, "Test::THIRD");
    ASSERT_TRUE(hears("THIRD"));
    EXPECT_EQ(heard, QStringList({ "SECOND", "THIRD" }));
    EXPECT_EQ(backend.requests("team/GetTeam").size(), 2u) << "once for both, as it isn't the own team's";
}

TEST_F(MatchStoreTest, loadsTheGuestsOfAMatchThatCouldNotWaitForItsHosts)
{
    listen({ "Test::FIRST" });
    read(record("1", 0));
    // Holds back the players of the hosts, so that the guests' have not been asked for when the
    // time is up.
    backend.misbehave({ .path = "player/GetPlayersByTeam", .delay = 100'000 });
    matches->loadMatchById("1", false, true, "Test::FIRST");
    waitUntil([&] { return backend.delayed() == 1; });
    pass(21'000);
    EXPECT_EQ(heard, QStringList("FIRST"));
    ASSERT_TRUE(other->members->isEmpty());
    backend.behave();
    // The guests are still loaded after the match was reported, but that must not report it again.
    EXPECT_TRUE(waitUntil([&] { return !other->members->isEmpty(); }));
    settle();
    EXPECT_EQ(heard, QStringList("FIRST")) << "once";
}

TEST_F(MatchStoreTest, setsCardsForTheNextMatchOfTheirTeam)
{
    const auto cards = core->proxy<ActionCardProxy>();
    const auto choice = make<MatchCardsVo>();
    choice->actionCards = make<List<Ref<ActionCardVo>>>();
    // The empty slot is left out of the request, which then reads "feint,wall".
    choice->actionCards->items = { cards->getActionCardById("feint"), {}, cards->getActionCardById("wall") };
    choice->team = own;
    listen({ PopupDefines::INFO_MESSAGE_OCCURED });
    core->send(CMD_APPLY_ACTIONCARDS_TO_MATCH, choice);
    EXPECT_EQ(heard.size(), 1) << "no match is known";

    schedule->loadSchedulesMatchesByTeam(own);
    settle();
    // Being at a friend's club must make no difference: the cards go to the next match of the team
    // in choice.
    visit(aFriend());
    core->send(CMD_APPLY_ACTIONCARDS_TO_MATCH, choice);
    const auto match = schedule->getNextMatchByTeam(own);
    // Compares references: the match takes over the chosen list itself. Further choices therefore
    // need a new list, as editing the old one would change the match too.
    ASSERT_TRUE(waitUntil([&] { return match->actioncards == choice->actionCards; }));
    EXPECT_EQ(backend.requests("actioncard/Select*").back().parameter("action_cards"), "feint,wall");

    choice->actionCards = make<List<Ref<ActionCardVo>>>();
    core->send(CMD_APPLY_ACTIONCARDS_TO_MATCH, choice);
    ASSERT_TRUE(waitUntil([&] { return match->actioncards->isEmpty(); }));
    EXPECT_EQ(backend.requests("actioncard/Select*").back().parameter("action_cards"), "");

    listen({ CommunicatorDefines::INFO_REQUEST_FAILED });
    backend.misbehave({ .kind = Fault::REFUSE, .path = "actioncard/Select*", .code = 5 });
    choice->actionCards = make<List<Ref<ActionCardVo>>>();
    choice->actionCards->add(cards->getActionCardById("wall"));
    core->send(CMD_APPLY_ACTIONCARDS_TO_MATCH, choice);
    // The choice shows before the backend has answered. The refusal then brings back the empty
    // list from the step before.
    EXPECT_EQ(matches->getChosenCards(match), choice->actionCards);
    settle();
    EXPECT_TRUE(matches->getChosenCards(match)->isEmpty()) << "it came after the kick-off";
    EXPECT_EQ(heard.size(), 1);
}

TEST_F(MatchStoreTest, showsTheCardsThatWereChosenLastForEachMatch)
{
    schedule->loadSchedulesMatchesByTeam(own);
    settle();
    const auto match = schedule->getNextMatchByTeam(own);
    const auto later = read(record("later", -3600));
    const auto cardsOf = [&](const char* id) {
        return core->proxy<ActionCardProxy>()->getActionCardsByIds(
            make<List<QString>>(std::vector { QString(id) }));
    };
    // The answer is delayed, not the request, so it is made before the cards are chosen and
    // arrives after them.
    backend.misbehave({ .path = "tournament/GetMatches", .answerDelay = 60'000 });
    matches->reloadMatch(match);
    ASSERT_TRUE(waitUntil([&] { return backend.delayed() == 1; }));
    const auto feint = cardsOf("feint"), wall = cardsOf("wall");
    // Two choices are open at once and must be kept by match; a single slot would show wall for
    // both.
    matches->setActionCardsForNextMatch(feint, match);
    matches->setActionCardsForNextMatch(wall, later);
    EXPECT_EQ(matches->getChosenCards(match), feint);
    EXPECT_EQ(matches->getChosenCards(later), wall);
    ASSERT_TRUE(waitUntil([&] { return match->actioncards == feint; }));
    // Lets the old answer in, which knows nothing of feint and must not undo it.
    backend.behave();
    settle();
    EXPECT_EQ(match->actioncards->items, feint->items) << "the match was told before they were chosen";
}
