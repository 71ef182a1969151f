/*
 * Checks the daily login popup twice: the view alone, fed with steps, days and tiers by hand, and
 * the popup in the running game, where the bonus is collected from the backend once and then
 * refused.
 */
#include "common/facebook/FbDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/RunningGame.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/view/ui/DailyLoginPopupUi.h"
#include "runtime/text/TextField.h"

namespace {

using Tiers = List<Ref<InventationRewardVo>>;

Ref<InventationRewardVo> tier(int invitations)
{
    const auto tier = make<InventationRewardVo>(invitations);
    // The id carries the number of invitations, so "r3" below is the reward of the tier for 3.
    tier->rewardsData = make<List<>>(List<> {
        make<Dict>(Dict { { "id", QString("r%1").arg(invitations) }, { "premium_money", invitations } }) });
    return tier;
}

} // namespace

TEST(DailyLoginPopup, showsTheWayToTheNextStepAndTier)
{
    // The view looks items up through this; none is found here.
    const auto view = make<DailyLoginPopupUi>([](const QString&) { return Ref<GameItemVO>(); });
    const auto& clip = view->displayObject();
    const auto text = [&](const QString& path) { return clip->need<TextField>(path)->text(); };
    const auto steps = make<List<>>();
    for (const int days : { 1, 3, 7, 14 })
        steps->add(make<Dict>(Dict { { "days", QString::number(days) } }));
    view->setDailyLoginSteps(steps);
    EXPECT_FALSE(clip->need("status")->visible());
    EXPECT_FALSE(clip->need("ball")->buttonMode());
    // Day 5 has passed the steps 1 and 3, is under way to 7 and hasn't begun on 14; only the step
    // under way shows a count.
    view->setDailyLoginCount(5);
    EXPECT_EQ(text("boniProgress1.label"), "1 day");
    EXPECT_EQ(text("boniProgress2.label"), "3 days");
    EXPECT_EQ(text("boniProgress3.label"), "5/7 days");
    EXPECT_EQ(clip->need("boniProgress3")->currentFrame(), 11);
    EXPECT_EQ(text("boniProgress4.label"), "14 days");
    EXPECT_FALSE(clip->need("boniProgress5")->visible());
    // Level with the last step that was reached.
    EXPECT_EQ(clip->need("status")->y(), clip->need("boniProgress2")->y());
    EXPECT_TRUE(clip->need("ball")->buttonMode());

    // The tiers come unsorted: with 3 joined the goal is 5 and the reward that of 3.
    view->setRewards(make<Tiers>(Tiers { tier(1), tier(5), tier(3) }));
    for (const auto& [joined, counter, reward] :
        { std::tuple { 0, "0/1", "" }, { 3, "3/5", "r3" }, { 6, "6/5", "r3" } }) {
        view->setJoined(joined);
        EXPECT_EQ(text("label6"), counter);
        EXPECT_EQ(view->lastReceivedRewardId, reward);
    }
}

TEST_F(RunningGame, greetsOnceWithTheBonusOfTheDay)
{
    enter();
    listen({ GuiDefines::INFO_JOINS_UPDATED, GuiDefines::INFO_DAILY_LOGIN_REWARD_RECEIVED,
        GuiDefines::INFO_DAILY_LOGIN_REWARD_FAILED });
    const auto user = core()->proxy<UserDataProxy>()->myUser();
    const double before = user->premiumMoney;
    player.follow("event Bonus::OPEN_POPUP");
    // The ball can be tapped only once the days are known.
    ASSERT_TRUE(player.waitUntil([&] { return player.find<Clip>("DailyLoginPopup/ball")->buttonMode(); }));
    player.tap("DailyLoginPopup/ball");
    ASSERT_TRUE(player.waitUntil([&] { return player.has("ItemReward"); }));
    EXPECT_EQ(text("ItemReward/label"), "2");
    // The money may come later than the popup, so it is waited for.
    EXPECT_TRUE(player.waitUntil([&] { return user->premiumMoney == before + 2; }));

    listen({ FbDefines::CMD_SYNC_WITH_FACEBOOK });
    player.tap("DailyLoginPopup/btnCallAction");
    EXPECT_TRUE(heard.contains("CMD_SYNC_WITH_FACEBOOK")) << "friends are those of the network";

    player.follow("back; wait 500");
    EXPECT_FALSE(player.has("DailyLoginPopup"));
    // Empties heard, so that what comes next is from the second try.
    told();
    // The bonus of the day has been taken, so collecting fails and the popup stays away.
    player.follow("event Bonus::OPEN_POPUP; send GuiDefines::CMD_COLLECT_DAILY_REWARD");
    EXPECT_TRUE(player.waitUntil([&] {
        return heard.contains("INFO_JOINS_UPDATED") && heard.contains("INFO_DAILY_LOGIN_REWARD_FAILED");
    }));
    EXPECT_FALSE(player.has("DailyLoginPopup"));
}
