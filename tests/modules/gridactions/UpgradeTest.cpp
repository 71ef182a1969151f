/*
 * Checks what CMD_LEVELUP_ITEM_INSTANCE answers for a snack bar, by level, league, money and free
 * builders, and then the dialog that asks the player. The fixture holds the bar and the item it
 * would become. A test sets what next requires and calls answer(), which sends the command,
 * returns the text and leaves the dialog's data in question for closer checks.
 */
#include "Actions.h"

#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "modules/gui/model/vo/UpgradePopupVo.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/shop/ShopDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/text/TextField.h"

using namespace GridActionsDefines;

namespace {

/// A snack bar that could be larger.
struct UpgradeTest : ActionsTest {
    UpgradeTest()
    {
        start();
        listen({ PopupDefines::INFO_MESSAGE_OCCURED, GridDataDefines::INFO_UPGRADE_POPUP_REQUIRED });
        bar = first("snack_bar");
        next = core->proxy<ItemProxy>()->getItemById(bar->gameItem()->upgradeItemId);
        // Without this a missing resource could decide the answer; the test about builders puts
        // one back.
        next->initialState->resourceRequirements.clear();
        // EXPECT, as ASSERT can't be used in a constructor: it returns.
        EXPECT_TRUE(waitUntil([&] { return bool(core->proxy<TeamProxy>()->myTeam()); }));
        // A smaller number is a better league: at 12 a requirement of 11 isn't met, while 0 asks
        // for nothing.
        core->proxy<TeamProxy>()->myTeam()->leagueStep = 12;
    }

    /// What the player is told or asked.
    QString answer()
    {
        // A body from the last call would otherwise pass for the answer to this one.
        bodies.clear();
        core->send(CMD_LEVELUP_ITEM_INSTANCE, make<GridActionNotificationVo>(bar));
        // Null if the player was only told something.
        question = bodies["INFO_UPGRADE_POPUP_REQUIRED"].as<UpgradePopupVo>();
        return question ? question->message : bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message;
    }

    Ref<GameItemInstanceVO> bar;
    Ref<GameItemVO> next;
    Ref<UpgradePopupVo> question; // the last one
};

} // namespace

TEST_F(UpgradeTest, levelLeagueAndMoneyCount)
{
    core->proxy<PortalConfigurationProxy>()->setData(make<ConfigurationVo>());
    const auto rates = core->proxy<PortalConfigurationProxy>()->config();
    // A level costs 1 / 0.5 = 2 premium money, and 100 standard money cost 1. So 150 money and one
    // level come to 3.5, charged as 4.
    rates->experienceLevelToPremium = 0.5;
    rates->standardToPremium = 100;
    const auto user = users->myUser();
    user->experienceLevel = 5;

    // What the next level takes, what the player has, and the answer with its command and premium money.
    const struct {
        int money, premium, level, league, minutes;
        int ownMoney, ownPremium;
        const char* message;
        const char* command;
        // 0 where the player is sent to the shop or pays with standard money.
        int paid;
    } cases[] {
        { 2000, 0, 5, 0, 0, 2000, 0, "Upgreade Imbissbude for 2.000 {standard_money}?",
            "CMD_LEVELUP_ITEM_INSTANCE", 0 },
        { 0, 20, 5, 0, 90, 0, 20,
            "Upgrade Imbissbude with build duration 2 hours and construction cost of 20 {premium_money}",
            "CMD_LEVELUP_ITEM_INSTANCE", 20 },
        { 9000, 0, 9, 11, 0, 0, 0, "get promoted to leaguestep 11 before building this item", "", 0 },
        { 2150, 0, 6, 0, 0, 2000, 4,
            "You are 150 {standard_money} and 1 level short. Do you want to fill in with 4 {premium_money}?",
            "CMD_LEVELUP_ITEM_INSTANCE", 4 },
        { 150'000, 0, 5, 0, 0, 0, 1500,
            "You are 150.000 {standard_money} short. Do you want to fill in with 1.500 {premium_money}?",
            "CMD_LEVELUP_ITEM_INSTANCE", 1500 },
        { 2150, 0, 6, 0, 0, 2000, 3,
            "You require 1 Premium Money. Do you want to fill up your Premium Money?", "INFO_SHOP_REQUIRED",
            0 },
        { 0, 20, 5, 0, 0, 0, 15, "You require 5 Premium Money. Do you want to fill up your Premium Money?",
            "INFO_SHOP_REQUIRED", 0 },
    };
    // The third row lacks level and money too, but the league is told first. With 3 premium money
    // where 4 are needed, the shop is offered for the 1 that is missing.
    for (const auto& row : cases) {
        const auto required = next->staticPurchaseRequirements;
        required->standardMoney = row.money;
        required->premiumMoney = row.premium;
        required->level = row.level;
        required->leagueStep = row.league;
        // 90 minutes come out as "2 hours" in the message.
        next->initialState->duration = row.minutes * 60'000;
        user->standardMoney = row.ownMoney;
        user->premiumMoney = row.ownPremium;
        EXPECT_EQ(answer(), row.message);
        if (!question)
            continue;
        EXPECT_EQ(question->confirmNotification.section("::", 1), row.command) << row.message;
        // The shop is asked for with other data, so action is null there.
        const auto action = question->confirmData.as<GridActionNotificationVo>();
        EXPECT_EQ(action ? action->withPremiumMoney : 0, row.paid) << row.message;
    }
}

TEST_F(UpgradeTest, aBusyBuilderMayGrowFirst)
{
    const auto builders = make<ResourceVO>();
    builders->type = "test";
    // One activity fills it: there is no builder left.
    builders->maxActivities = 1;
    const auto house = first("club_house"), site = first("office");
    const auto activity = make<ActivityVO>();
    // Ends a minute from now, so it is still under way.
    activity->endTime = core->proxy<SuperTimerProxy>()->serverTime() + 60'000;
    activity->location = site;
    builders->activities = { activity };
    core->proxy<ResourceProxy>()->addResource(builders);
    next->initialState->resourceRequirements = { make<ResourceRequirement>("test") };
    EXPECT_EQ(
        answer(), "... building this item requires a construction lot. You may have a look at your store");

    builders->target = house;
    // The answer() behind << runs only if the check fails, so question below is from the first
    // call.
    EXPECT_TRUE(answer().startsWith("your Vereinsheim is currently constructing Büro. Do you whant"))
        << answer();
    EXPECT_EQ(question->confirmNotification, CMD_LEVELUP_ITEM_INSTANCE);
    // Agreeing enlarges the club house that builds, not the bar.
    EXPECT_EQ(question->confirmData.as<GridActionNotificationVo>()->itemInstance, house);
    // What can't grow any further is only named, without a question.
    house->gameItem()->upgradeItemId.clear();
    EXPECT_EQ(answer(), "your Vereinsheim is currently constructing Büro");
}

TEST_F(UpgradeTest, theDialogShowsBothLevelsAndPassesTheAnswerOn)
{
    listen({ "Test::yes", "Test::no" });
    const auto ask = [&](const Ref<GameItemVO>& item) {
        const auto question = make<UpgradePopupVo>();
        question->message = "For 5 {premium_money}?";
        question->item = item;
        question->nextItem = next;
        question->confirmNotification = "Test::yes";
        question->confirmData = item;
        question->cancelNotification = "Test::no";
        core->send(GridDataDefines::INFO_UPGRADE_POPUP_REQUIRED, question);
    };
    next->staticPurchaseRequirements->level = 99;
    ask({});
    EXPECT_FALSE(player.has("PopupModule/oldItem"));
    ask(bar->gameItem());
    EXPECT_EQ(player.find<TextField>("PopupModule/oldItem/itemName")->text(), "Imbissbude");
    EXPECT_FALSE(player.has("PopupModule/oldItem/requiredLevel"));
    EXPECT_EQ(player.find<TextField>("PopupModule/newItem/requiredLevel")->text(), "available in level 99");
    player.tap("PopupModule/btnOk");
    EXPECT_EQ(heard.last(), "yes");
    EXPECT_EQ(bodies["yes"], bar->gameItem());
    EXPECT_FALSE(player.has("PopupModule/newItem"));
    // The first answer has closed the dialog, so it has to be asked again.
    ask(bar->gameItem());
    player.tap("PopupModule/btnClose");
    EXPECT_EQ(heard.last(), "no");
    EXPECT_FALSE(core->hasMediator("UpgradePopupMediator"));
}
