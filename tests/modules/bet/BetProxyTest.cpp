/*
 * Tests the rules by which the bet proxy keeps, changes, places and drops bets, without any popup.
 * Each test hands start() the list the backend would send, and the module reads it while it
 * starts. Later events and commands go through the core, and the proxy, the notifications heard
 * and the backend's requests show the result.
 */
#include "modules/bet/model/BetProxy.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/crafting/CraftingModule.h"
#include "modules/bet/BetDefines.h"
#include "modules/bet/BetModule.h"
#include "modules/bet/notifications/BetResultNotificationVo.h"
#include "modules/match/MatchModule.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamTest.h"

using namespace BetDefines;

namespace {

struct BetsTest : TeamTest {
    BetsTest()
    {
        make<CraftingModule>("test")->startup();
        make<MatchModule>(MatchModule::NAME, "test")->startup();
    }
    void start(const char* bets)
    {
        // The answer has to be there before the module starts and asks for it. Listening begins
        // after the loading, so heard holds just what the test causes.
        answer("bet/GetMyBets", bets);
        make<BetModule>("test")->startup();
        bet = core->proxy<BetProxy>();
        settle();
        listen({ INFO_USER_BETS_UPDATED, PopupDefines::INFO_MESSAGE_OCCURED,
            CommunicatorDefines::INFO_REQUEST_FAILED });
    }
    // Builds a fresh match from the id alone: bets are found by the match's id, not by the object.
    Ref<BetVo> on(const char* match) { return bet->getBetByMatch(make<MatchVO>(match)); }
    Ref<MatchVO> match(const char* id, double startsIn)
    {
        const auto match = core->proxy<MatchProxy>()->getMatchById(id);
        match->startTimestamp = now() + startsIn;
        match->teamA = teams->getTeamById("home");
        match->teamB = teams->getTeamById("guest");
        return match;
    }

    Ref<BetProxy> bet;
};

} // namespace

TEST_F(BetsTest, onlyBetsThatCanStillPayAreKept)
{
    // In "tendency" 2:1 was bet and 1:0 played, a home win both times. "lost" bet a draw on a home
    // win. "open" would be lost as well, but "yes" doesn't count as finished. The last one names
    // no match.
    start(R"([
        {"match_id": "tendency", "home_team_id": "t", "home_result_bet": 2, "guest_result_bet": 1, "home_result": 1, "guest_result": 0, "is_match_finished": "1"},
        {"match_id": "lost", "home_result_bet": 1, "guest_result_bet": 1, "home_result": 2, "guest_result": 0, "is_match_finished": 1},
        {"match_id": "exact", "home_result_bet": "0", "guest_result_bet": 0, "home_result": 0, "guest_result": 0, "is_match_finished": true},
        {"match_id": "open", "guest_team_id": "t", "home_result_bet": 1, "guest_result_bet": 1, "home_result": 2, "guest_result": 0, "is_match_finished": "yes"},
        {"home_result_bet": 1}])");
    ASSERT_TRUE(on("tendency") && on("exact") && on("open"));
    EXPECT_FALSE(on("lost"));
    EXPECT_TRUE(bet->isCorrectTendency(on("tendency")) && !bet->isCorrectResult(on("tendency")));
    EXPECT_TRUE(bet->isCorrectTendency(on("exact")) && bet->isCorrectResult(on("exact")));
    EXPECT_TRUE(on("open")->isPlaced);
    // Nobody can say whether a bet is right before its match has ended, so asking is an error and
    // not a plain false.
    EXPECT_THROW(bet->isCorrectResult(on("open")), Error);
    // Team t also plays in "open"; the finished bet is preferred.
    EXPECT_EQ(bet->getBetByParticipatingTeam(teams->getTeamById("t")), on("tendency")) << "can be collected";
    EXPECT_FALSE(bet->getBetByParticipatingTeam({}));

    // The values count, not the event's name.
    tell("Bet::WON", R"({"match_id": "open", "home_result": 0, "guest_result": 3, "is_match_finished": 1})");
    // 1:1 was bet and 0:3 played, so it goes although the event says it was won.
    EXPECT_FALSE(on("open"));
    // This match wasn't in the list and the event brings no betted score. With a result of 0:0 the
    // bet is kept, although the event calls it lost.
    tell("Bet::LOST", R"({"match_id": "new", "home_result": 0, "guest_result": 0, "is_match_finished": 1})");
    EXPECT_TRUE(on("new"));
    EXPECT_EQ(heard.size(), 2);

    // The bet disappears at once; the request for the reward follows.
    core->send(CMD_COLLECT_BET_REWARD, on("new"));
    EXPECT_FALSE(on("new"));
    settle();
    EXPECT_EQ(backend.requests("bet/GetBetRewards").size(), 1);
}

TEST_F(BetsTest, areTakenUntilTheKickOff)
{
    answer("bet/PlaceBet", "true");
    start("[]");
    const auto open = bet->createBetForMatch(match("soon", 60'000));
    // Changing the score leaves the bet unplaced, so it can't be found by its match yet.
    core->send(CMD_CHANGE_BET_RESULT, make<BetResultNotificationVo>(open, 3, 1));
    EXPECT_EQ(open->bettedTeamPointsA, 3);
    EXPECT_FALSE(on("soon"));
    // The score confirmed here, 3:2, counts and not the 3:1 from before; the 7 is the premium
    // money sent along.
    core->send(CMD_CONFIRM_BET, make<BetResultNotificationVo>(open, 3, 2, 7));
    EXPECT_EQ(on("soon"), open);
    EXPECT_EQ(bet->getBetByParticipatingTeam(teams->getTeamById("guest")), open);
    // Once placed, a bet can neither be changed nor placed again.
    EXPECT_THROW(bet->updateBetResult(open, 0, 0), Error);
    EXPECT_THROW(bet->placeBet(open), Error);
    settle();
    const auto request = backend.requests("bet/PlaceBet").at(0);
    for (const auto& [name, value] : { std::pair { "match", "soon" }, { "home_result", "3" },
             { "guest_result", "2" }, { "with_premium_money", "7" } })
        EXPECT_EQ(request.parameter(name), value);

    const auto isTooLate = [&] {
        // Takes the message out while reading it, so that the second check can't be satisfied by
        // the first one's message.
        return std::exchange(bodies["INFO_MESSAGE_OCCURED"], {}).as<InfoPopupVo>()->message
            == "Sorry das Spiel hat bereits begonnen";
    };
    // Kick-off was a second ago: the game refuses by itself, before any answer is awaited.
    core->send(
        CMD_CONFIRM_BET, make<BetResultNotificationVo>(bet->createBetForMatch(match("running", -1000))));
    EXPECT_FALSE(on("running"));
    EXPECT_TRUE(isTooLate());

    // One that arrives after the kick-off is taken back.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "bet/PlaceBet", .code = 300 });
    const auto late = bet->createBetForMatch(match("next", 1000));
    core->send(CMD_CONFIRM_BET, make<BetResultNotificationVo>(late, 1, 0));
    EXPECT_EQ(on("next"), late);
    // The bet was placed in time, but the match has begun when the refusal is handled. That is why
    // the player reads the message about the kick-off and hears nothing of a failed request.
    late->match->startTimestamp = now() - 1000;
    settle();
    EXPECT_FALSE(on("next"));
    EXPECT_FALSE(late->isPlaced);
    EXPECT_TRUE(isTooLate());
    EXPECT_FALSE(heard.contains("INFO_REQUEST_FAILED"));
}
