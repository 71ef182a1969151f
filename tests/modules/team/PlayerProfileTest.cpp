/*
 * Feeds a player card with one player and changing answers, and compares the status text and the
 * visible button with what a user would read. The card asks for prices, missing requirements and
 * status through callbacks, which return whatever the fixture's fields hold at that moment. A test
 * therefore changes a field and calls setData again to see the effect. Whether the player has a
 * team decides between selling and buying.
 */
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/view/ui/renderer/PlayerProfileRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"

#include <gtest/gtest.h>

namespace {

struct PlayerProfileTest : testing::Test {
    PlayerProfileTest()
    {
        player->firstname = "Tom";
        player->lastname = "Berger";
        player->isDummy = false;
        player->price = 1500;
        player->premiumPrice = 25;
        player->midfieldMaximumValue = 50;
        player->requiredLeague = 3;
        // With -1 the player counts as healthy; the tests set a positive time to injure him.
        status->injuryCuredTimestamp = -1;
    }
    QString text(const char* name) const { return clip->need<TextField>(name)->text(); }
    /// The visible button's caption and icon; in brackets while it is disabled.
    QString button() const
    {
        QStringList shown;
        // Both buttons are looked at and the visible ones joined, so showing two at once would
        // fail the comparison.
        for (const char* name : { "btnSell", "btnPremium" }) {
            const auto skin = clip->need(name);
            if (!skin->visible())
                continue;
            const auto icon = skin->child<Clip>("iconMc");
            const QString look = skin->need<TextField>("label")->text().toLower()
                + (icon && icon->visible() ? " " + icon->currentLabel() : QString());
            // A button without buttonMode counts as disabled, whatever its caption says.
            shown += skin->buttonMode() ? look : "(" + look + ")";
        }
        return shown.join(", ");
    }

    const Ref<Clip> clip = ClipLibrary::shared().make("PlayerProfile");
    const Ref<TeamVO> team = make<TeamVO>();
    const Ref<PlayerVo> player = make<PlayerVo>();
    const Ref<PlayerStatusVo> status = make<PlayerStatusVo>();
    // These start out null. A null missing requirement means that nothing stands in the way, while
    // an object, even one without details, blocks the deal.
    Ref<RequirementVo> price, missingToBuy, missingToSell;
    const Ref<PlayerProfileRenderer> card = make<PlayerProfileRenderer>(clip,
        PlayerProfileRenderer::Questions {
            .buyRequirements = [this](const auto&) { return price; },
            .missingBuyRequirements = [this](const auto&) { return missingToBuy; },
            .missingSellRequirements = [this](const auto&) { return missingToSell; },
            .playerStatus = [this](const auto&) { return status; },
        });
};

} // namespace

TEST_F(PlayerProfileTest, anOwnPlayersButtonFollowsFromTheState)
{
    player->team = team;
    const auto expectShown = [&](const QString& state, const QString& expected) {
        card->setData(player);
        EXPECT_EQ(text("status"), state);
        EXPECT_EQ(button(), expected);
    };
    // Nothing is reset between these steps, so each new reason has to win over the earlier ones:
    // training over the price of 0, then the squad size, the lineup, the suspension and at last
    // the injury.
    expectShown("ready for action", "1.500 standard_money");
    EXPECT_EQ(clip->need("star")->currentFrame(), 4);
    EXPECT_EQ(text("playerName"), "TOM BERGER");
    player->price = 0;
    expectShown("ready for action", "(is going to finish his career)");
    // A requirement without details is read as training, in the status text too. Once it names 18
    // players, the status is back to ready.
    missingToSell = make<RequirementVo>();
    expectShown("is currently training", "(is training)");
    missingToSell->requiredPlayers = 18;
    expectShown("ready for action", "(18 players required)");
    missingToSell->isInLinueup = true;
    expectShown("ready for action", "(is in lineup)");
    status->numSuspendedMatches = 2;
    expectShown("2 matches suspended", "(is suspended)");
    status->numSuspendedMatches = 1;
    expectShown("still one match suspended", "(is suspended)");
    EXPECT_TRUE(clip->need("statusIcon")->visible());
    // enable() has to bring back the state that followed from the data, not simply switch the
    // button on.
    card->disable();
    card->enable();
    EXPECT_EQ(button(), "(is suspended)") << "not for sale after a lock either";
    status->injuryCuredTimestamp = 1e12;
    card->setData(player);
    // Only the beginning is compared, so the test doesn't depend on how the time is written out.
    EXPECT_TRUE(text("status").startsWith("injured until "));
    EXPECT_EQ(button(), "restore health premium_money");
}

TEST_F(PlayerProfileTest, aMarketPlayersButtonTellsThePrice)
{
    const auto expectShown = [&](const QString& expected) {
        card->setData(player);
        EXPECT_EQ(button(), expected);
    };
    expectShown("buy player");
    price = make<RequirementVo>();
    price->standardMoney = 1500;
    expectShown("1.500 standard_money");
    card->disable();
    EXPECT_EQ(button(), "(1.500 standard_money)");
    card->enable();
    EXPECT_EQ(button(), "1.500 standard_money");
    // The amount now comes from the player's premiumPrice of 25, although the requirement still
    // holds 1500 of standard money.
    player->isPremiumPlayer = true;
    expectShown("25 premium_money");
    missingToBuy = make<RequirementVo>();
    expectShown("(tom berger required leaguestep 3)");
    card->setData({});
    EXPECT_EQ(button(), "");
    EXPECT_FALSE(clip->visible());
}

TEST_F(PlayerProfileTest, aPressTellsWhatIsWanted)
{
    QString told;
    card->sellSignal.add([&] { told += "sell "; });
    card->buySignal.add([&] { told += "buy "; });
    card->recoverSignal.add([&] { told += "recover "; });
    const auto press = [&] {
        card->setData(player);
        PointerEvent click(PointerEvent::CLICK, {});
        // The click goes straight to the button, so no stage or pointer position is needed. The
        // same button stands for three wishes, and since setData runs before each press, handlers
        // that piled up would show as repeated words.
        clip->need("btnSell")->dispatch(click);
    };
    press();
    player->team = team;
    press();
    status->injuryCuredTimestamp = 1e12;
    press();
    EXPECT_EQ(told, "buy sell recover ");
}
