/*
 * Drives the popup that shows the squad and the transfer market, from taps on its buttons down to
 * the requests that reach the test backend. A tap on a player's button leads either to a plain
 * message or to a question, and the answer to the question starts or drops the deal. What is shown
 * is read from the stage, and what was announced from the recorded notifications and their bodies.
 * The steps of a test build on each other, because squad size, selection and request counts carry
 * over from one to the next.
 */
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamScreenTest.h"
#include "modules/team/model/TransferMarketProxy.h"

using namespace TeamDefines;

namespace {

/// Without a league catalogue a squad needs 18 players.
struct TeamManagementTest : TeamScreenTest {
    TeamManagementTest()
    {
        configuration->standardToPremium = 100;
        const auto sounds = make<SoundProxy>();
        // Both sounds point at the test backend, so playing one leaves a request there that a test
        // can look for.
        for (const char* name : { SoundDefines::PLAYER_SOLD, SoundDefines::PLAYER_BOUGHT }) {
            const auto sound = make<SoundVO>();
            sound->url = QString::fromStdString(backend.baseUrl()) + name;
            sounds->data().as<Dict>()->set(name, sound);
        }
        core->registerProxy(sounds);
        listen({ PopupDefines::INFO_CONFIRMATION_REQUIRED, PopupDefines::INFO_MESSAGE_OCCURED,
            INFO_PLAYER_SOLD, CMD_BUY_PLAYER, ShopDefines::INFO_SHOP_REQUIRED });
    }
    QString shownName() { return text("detailProfile/playerName"); }
    bool canPress() { return player.find<Clip>("detailProfile/btnSell")->buttonMode(); }
    // In this question the button named btnCancel agrees and btnOk declines, the reverse of what
    // the names suggest.
    void answerYes() { player.tap("GenericPopup/btnCancel"); }
    void answerNo() { player.tap("GenericPopup/btnOk"); }

    // Initialised after the base constructor has waited for the club to load, so the reference
    // already holds the finished team.
    const Ref<TeamVO> own = teams->myTeam();
    const Ref<UserDataVO> user = core->proxy<UserDataProxy>()->myUser();
};

} // namespace

TEST_F(TeamManagementTest, sellsPlayersWhoAreNotNeeded)
{
    // Cuts the squad to exactly 18, the smallest size allowed, so that the first attempt to sell
    // has to be refused.
    while (own->members->size() > 18)
        players->removePlayerFromTeam(own->members->items.back(), own);
    const auto striker = make<PlayerVo>("striker");
    striker->firstname = "Ada";
    striker->lastname = "Stürmer";
    striker->zone = lineups->getZoneById(ZONE_OFFENDER);
    striker->isDummy = false;
    striker->price = 1500;
    core->send(INFO_TEAM_MANAGEMENT_REQUESTED);
    const QString first = shownName();
    player.tap("detailProfile/btnSell");
    EXPECT_TRUE(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message.contains("at least 18 players"));
    core->send(PopupDefines::INFO_MESSAGE_CONCLUDED);
    EXPECT_TRUE(canPress());

    // The 19th member makes room for exactly one sale.
    players->addPlayerToTeam(striker, own);
    core->send(INFO_TEAM_UPDATE, own);
    EXPECT_EQ(shownName(), first) << "who is in the squad stays selected";
    player.tap("detailProfile/btnSell");
    // The button is locked while the question is open, and declining unlocks it again without a
    // sale.
    EXPECT_FALSE(canPress());
    answerNo();
    EXPECT_TRUE(canPress());
    EXPECT_FALSE(heard.contains("INFO_PLAYER_SOLD"));
    player.tap("detailProfile/btnSell");
    // The answer to the sale is held back, so it is still pending when the next player is put up.
    // 19 members less the pending one leave 18, which is why the second sale is refused.
    backend.misbehave({ .path = "player/AddPlayerToTransferMarket", .delay = 60'000 });
    answerYes();
    player.tap("PlayerListItem[1]");
    player.tap("detailProfile/btnSell");
    EXPECT_TRUE(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message.contains("at least 18 players"))
        << "the one before is as good as sold";
    core->send(PopupDefines::INFO_MESSAGE_CONCLUDED);
    backend.behave();
    ASSERT_TRUE(hears("INFO_PLAYER_SOLD"));
    EXPECT_NE(shownName(), first);
    EXPECT_TRUE(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message.endsWith("was sold"));
    EXPECT_TRUE(waitUntil([&] { return !backend.requests("*player_sold").empty(); })) << "the sound";
    EXPECT_TRUE(backend.requests("*player_bought").empty());
}

TEST_F(TeamManagementTest, buysForWhatTheUserCanPay)
{
    answer("player/GetPlayersFromTransferMarket", R"({ "page": 1, "result_size": 1, "result_data": [
        { "id": "9", "firstname": "Kim", "lastname": "Lang", "player_type": "keeper", "price": 2500 } ] })");
    core->send(INFO_TRANSFERMARKET_REQUESTED);
    EXPECT_TRUE(player.has("TeamManagementPopup/pending"));
    ASSERT_TRUE(player.waitUntil([&] { return !player.has("TeamManagementPopup/pending"); }));
    EXPECT_EQ(shownName(), "KIM LANG") << "the first one on the page";
    // The very object the popup shows, so changing its prices below changes the offer without
    // loading again.
    const auto kim = core->proxy<TransferMarketProxy>()->getCurrentPage()->players->at(0);

    struct Case {
        int price, premiumPrice, money, premiumMoney;
        const char* question;
        int paid; // in premium money; -1 leads to the shop
    };
    // With 100 standard to one premium, 2500 - 1200 = 1300 short costs 13 premium: 13 in hand fill
    // the gap, 12 lead to the shop. A premium price isn't converted the other way, so 9999
    // standard don't help somebody who has 24 of 25 premium.
    for (const Case& c : { Case { 2500, 0, 2500, 0, "buy Kim Lang for 2.500", 0 },
             Case { 2500, 0, 1200, 13, "1.300 short. Do you want to fill in with 13", 13 },
             Case { 2500, 0, 1200, 12, "1.300 short", -1 }, Case { 0, 25, 0, 25, "Kim Lang for 25", 25 },
             Case { 0, 25, 9999, 24, "Kim Lang for 25", -1 } }) {
        kim->price = c.price;
        kim->premiumPrice = c.premiumPrice;
        kim->isPremiumPlayer = c.premiumPrice > 0;
        user->standardMoney = c.money;
        user->premiumMoney = c.premiumMoney;
        // Price and purse are announced after the fields are set and before the tap, so the
        // question is asked with this round's values.
        core->send(UserDataProxy::INFO_USER_UPDATE, user);
        core->send(INFO_PLAYER_TRANSFER_CANCELD, kim);
        player.tap(c.premiumPrice ? "detailProfile/btnPremium" : "detailProfile/btnSell");
        const auto question = bodies["INFO_CONFIRMATION_REQUIRED"].as<ConfirmationPopupVo>();
        EXPECT_TRUE(question->message.contains(c.question)) << question->message.toStdString();
        if (c.paid < 0) {
            EXPECT_EQ(question->confirmNotification, ShopDefines::INFO_SHOP_REQUIRED);
            EXPECT_EQ(question->confirmData.toString(), ShopDefines::TAB_PAYMENT);
        } else {
            EXPECT_EQ(question->confirmNotification, CMD_BUY_PLAYER);
            EXPECT_EQ(question->confirmData.as<PlayerNotificationVo>()->withPremium, c.paid);
        }
        // Declining closes the question without buying, so the offer is still there for the next
        // round.
        answerNo();
    }

    player.tap("tabNavigation/ShopTabButton[0]");
    EXPECT_NE(shownName(), "KIM LANG");
    // Counts the requests since the test began, not since the last call, hence the expected 1, 2
    // and 3.
    const auto loads = [&] {
        settle();
        return backend.requests("player/GetPlayersFromTransferMarket").size();
    };
    EXPECT_EQ(loads(), 1u);
    backend.misbehave({ .path = "player/GetPlayersFromTransferMarket", .delay = 60'000 });
    // Going to the market, away and back while the answer is held up must add one request, not
    // two.
    for (const int tab : { 1, 0, 1 })
        player.tap(QString("tabNavigation/ShopTabButton[%1]").arg(tab));
    backend.behave();
    EXPECT_EQ(loads(), 2u) << "offers come and go";
    EXPECT_EQ(shownName(), "KIM LANG");
    core->send(PopupDefines::INFO_GPU_POPUP_OPENED); // such as the shop
    EXPECT_FALSE(player.has("TeamManagementPopup"));
    core->send(INFO_TRANSFERMARKET_REQUESTED);
    EXPECT_EQ(loads(), 3u);
}
