/*
 * Plays through the bet popup and the result popup as a player would, with the match, team and bet
 * modules running on canned answers. The fixture sets up one match between two teams and listens
 * for a confirmed bet and for the shop. A bet made by the proxy is shown through a notification,
 * taps choose the score, and OK either places it, asks for premium money or leads to the shop. The
 * result tests finish the match and collect the winnings.
 */
#include "common/crafting/CraftingModule.h"
#include "modules/bet/BetDefines.h"
#include "modules/bet/BetModule.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/bet/notifications/BetResultNotificationVo.h"
#include "modules/bet/view/ui/BetUi.h"
#include "modules/main/BackKeyMediator.h"
#include "modules/match/MatchModule.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/shop/ShopDefines.h"
#include "modules/team/TeamScreenTest.h"
#include "modules/tournament/TournamnetModule.h"

using namespace BetDefines;

namespace {

/// Bets cost 100 and win 1005 or 251.
struct BetPopupTest : TeamScreenTest {
    BetPopupTest()
    {
        core->registerMediator(make<BackKeyMediator>());
        // One premium coin stands for 35 of the standard money, so the 70 missing in the tests
        // cost two.
        configuration->standardToPremium = 35;
        // From these come the amounts shown: a tenth of 1005 is the stake of 100, a quarter is the
        // 251 for the tendency, both cut to whole numbers.
        answer("game/GetAllLeagueSteps",
            R"([{"bet_max_value": 1005, "bet_win_factor": 0.25, "wage_factor": 0.1}])");
        answer("bet/PlaceBet", "true");
        make<CraftingModule>("test")->startup();
        make<MatchModule>(MatchModule::NAME, "test")->startup();
        make<TournamnetModule>("test")->startup();
        make<BetModule>("test")->startup();
        settle();
        // Picks the first entry of the league steps above; with 0 there are no rules to bet by.
        teams->myTeam()->leagueStep = 1;
        bets = core->proxy<BetProxy>();
        match = core->proxy<MatchProxy>()->getMatchById("m");
        match->teamA = teams->getTeamById("home");
        match->teamA->name = "Rotfels 09";
        match->teamB = teams->getTeamById("guest");
        match->isFinished = false;
        // 25 hours, one minute and 30 seconds. The spare seconds keep "25:01" on the screen
        // however long the test takes to look.
        match->startTimestamp = now() + 25 * 3600'000 + 90'000;
        listen({ CMD_CONFIRM_BET, ShopDefines::INFO_SHOP_REQUIRED });
    }
    void show(const char* notification, const Ref<BetVo>& bet)
    {
        core->send(notification, bet);
        player.wait(50);
    }
    double alpha(const char* box) { return player.find(box)->alpha(); }

    const Ref<UserDataVO> user = core->proxy<UserDataProxy>()->myUser();
    Ref<MatchVO> match;
    Ref<BetProxy> bets;
};

} // namespace

TEST_F(BetPopupTest, theScoreIsChosenAndPaidFor)
{
    // With 100 the stake is covered. With 30 there are 70 missing, which is two premium coins: the
    // second player has them and bets, the third has one and is sent to the shop.
    const struct {
        int money, premium;
        const char* answered; // after a question; none without one
        int withPremium; // of the last bet that was placed
    } cases[]
        = { { 100, 0, nullptr, 0 }, { 30, 2, "CMD_CONFIRM_BET", 2 }, { 30, 1, "INFO_SHOP_REQUIRED", 2 } };
    for (const auto& [money, premium, answered, withPremium] : cases) {
        SCOPED_TRACE(money + premium);
        settle(); // the last bet's stake is paid
        user->standardMoney = money;
        user->premiumMoney = premium;
        const auto bet = bets->createBetForMatch(match);
        show(INFO_BET_STATUS_REQUIRED, bet);
        EXPECT_EQ(text("BetPopup/myTeamName"), "Rotfels 09");
        EXPECT_EQ(text("BetPopup/countDown").left(5), "25:01") << "all hours";
        EXPECT_EQ(text("rewardCorrect/reward"), "1.005");
        EXPECT_EQ(text("rewardTendency/reward"), "251");
        EXPECT_EQ(text("btnOk/label"), "BET FOR 100");

        // The score starts at 0:0 and can't fall below it, so after these four taps it is 1:0.
        player.tap("btnOpponentBetMinus"); // has nothing to take away
        player.tap("btnMyBetPlus");
        player.tap("btnMyBetPlus");
        player.tap("btnMyBetMinus");
        // A second bet for the same match mustn't replace the open one or reset its score. That
        // the first is still in use shows below, where its isPlaced is checked.
        show(INFO_BET_STATUS_REQUIRED, bets->createBetForMatch(match)); // the office was tapped twice
        EXPECT_EQ(text("myBet") + text("opponentBet"), "10");
        // Showing the popup isn't of interest; from here on heard holds what OK brings about.
        heard.clear();
        player.tap("btnOk");
        EXPECT_FALSE(player.has("BetPopup"));
        if (answered) {
            EXPECT_TRUE(heard.isEmpty());
            EXPECT_TRUE(text("GenericPopup/message").contains("70"));
            player.tap("GenericPopup/btnCancel"); // yes
        }
        EXPECT_EQ(heard, QStringList(answered ? answered : "CMD_CONFIRM_BET"));
        EXPECT_EQ(bet->isPlaced, heard.contains("CMD_CONFIRM_BET"));
        // The last case confirms nothing, so the body left from the case before is read and its 2
        // is expected again.
        EXPECT_EQ(bodies["CMD_CONFIRM_BET"].as<BetResultNotificationVo>()->withPremiumMoney, withPremium);
    }

    // A bet that is placed is shown without buttons to change it, and OK merely closes the popup,
    // also after the kick-off.
    show(INFO_BET_STATUS_REQUIRED, bets->getBetByMatch(match));
    EXPECT_FALSE(player.has("btnMyBetPlus"));
    EXPECT_EQ(text("btnOk/label"), "OK");
    match->startTimestamp = now() - 1000;
    player.wait(50);
    EXPECT_EQ(text("BetPopup/countDown"), "match running!");
    heard.clear();
    player.tap("btnOk");
    EXPECT_FALSE(player.has("BetPopup"));
    EXPECT_TRUE(heard.isEmpty());
}

TEST_F(BetPopupTest, comesBackIfItsStakeHasBeenSpentMeanwhile)
{
    user->standardMoney = 100;
    user->premiumMoney = 2;
    // The backend turns the bet down after the game has already taken it.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "bet/PlaceBet", .code = 300 });
    show(INFO_BET_STATUS_REQUIRED, bets->createBetForMatch(match));
    player.tap("btnMyBetPlus");
    player.tap("btnOk");
    // Must happen between the tap and the answer: the bet was sent with enough money, and what is
    // left is short by 70 when the popup returns.
    user->standardMoney = 30;
    settle();
    // The refused bet is taken out again, but the score chosen for it is kept in the reopened
    // popup.
    EXPECT_FALSE(bets->getBetByMatch(match));
    EXPECT_EQ(text("myBet") + text("opponentBet"), "10");
    player.tap("btnOk");
    EXPECT_TRUE(text("GenericPopup/message").contains("70"));
}

TEST_F(BetPopupTest, theCountdownSkipsNoHour)
{
    const auto popup = make<BetUi>();
    // Started seconds are rounded up. One millisecond more than an hour gives 01:00:01, one less
    // still gives 01:00:00 instead of falling to 59 minutes.
    for (const auto& [left, shown] : { std::pair { 3'600'001, "01:00:01" }, { 3'599'999, "01:00:00" } }) {
        popup->setCountDown(left, true);
        EXPECT_EQ(popup->displayObject()->need<TextField>("countDown")->text(), shown);
    }
}

TEST_F(BetPopupTest, nobodyBetsWithoutRules)
{
    // There is no step 0 in the answer, so no stake and no reward can be worked out. OK then does
    // nothing and the popup stays.
    teams->myTeam()->leagueStep = 0;
    show(INFO_BET_STATUS_REQUIRED, bets->createBetForMatch(match));
    EXPECT_EQ(text("rewardCorrect/reward"), "0");
    player.tap("btnOk");
    EXPECT_TRUE(player.has("BetPopup"));
    EXPECT_TRUE(heard.isEmpty());
}

TEST_F(BetPopupTest, winningsAreCollected)
{
    match->isFinished = true;
    match->teamPointsA = 2;
    match->teamPointsB = 1;
    // The match ended 2:1. Betting 2:1 lights up the exact reward and dims the tendency to 0.3;
    // betting 3:0 names the right winner alone, and it is the other way round.
    for (const auto& [home, guest, tendency, exact] : { std::tuple { 2, 1, .3, 1. }, { 3, 0, 1., .3 } }) {
        const auto bet = bets->createBetForMatch(match);
        bets->placeBet(bet, home, guest);
        bet->isFinished = true;
        bet->teamPointsA = 2;
        bet->teamPointsB = 1;
        show(INFO_BET_RESULT_REQUIRED, bet);
        EXPECT_EQ(text("BetResultPopup/scores") + text("scoresHalftime"), "2:1(-:-)");
        EXPECT_DOUBLE_EQ(alpha("rewardTendency"), tendency);
        EXPECT_DOUBLE_EQ(alpha("rewardCorrect"), exact);
        // Going back closes the popup without collecting, so the bet must still be found
        // afterwards. The button collects and removes it.
        player.pressKey(KeyEvent::BACK);
        EXPECT_FALSE(player.has("BetResultPopup"));
        EXPECT_EQ(bets->getBetByMatch(match), bet) << "can be collected later";
        show(INFO_BET_RESULT_REQUIRED, bet);
        player.tap("btnCollectRewards");
        EXPECT_FALSE(player.has("BetResultPopup"));
        EXPECT_FALSE(bets->getBetByMatch(match));
    }
}
