/*
 * Puts a single shop card on the stage and compares what it shows with one line of text. The
 * fixture's item has a price, a level, a league and three states; a test changes the item or what
 * is missing, calls shown() for a new card and reads frame and labels. Taps on the card are
 * collected through its signal.
 */
#include "modules/shop/view/renderer/ShopItemRenderer.h"
#include "modules/shop/ItemProduction.h"
#include "modules/shop/model/vo/InventoryItemVo.h"
#include "runtime/app/Driver.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

/// A shop on the stage that sells one item.
struct ShopItemRendererTest : testing::Test {
    ShopItemRendererTest()
    {
        item->name = "Snack Bar";
        item->staticPurchaseRequirements->standardMoney = 1500;
        item->staticPurchaseRequirements->level = 4;
        item->staticPurchaseRequirements->leagueStep = 3;
        item->initialState = state(5'400'000, 0, 0);
        // The first state brings the most money but has no duration, and it isn't the one shown.
        // Of the two that bring 100, the half hour wins over the 90 minutes and reads "100/1 h",
        // while the 90 minutes of building read "2 h.".
        item->stateList = { state(0, 900, 900), state(5'400'000, 100, 20), state(1'800'000, 100, 20) };
    }
    // The stage belongs to the application and outlives the test, so the card has to be taken off.
    ~ShopItemRendererTest() override { stage.removeAll(); }

    static Ref<StateVo> state(double duration, int money, int contracts)
    {
        const auto state = make<StateVo>();
        state->duration = duration;
        state->reward->standardMoney = money;
        state->reward->contracts = contracts;
        return state;
    }
    /// The frame, and the texts that can be seen.
    QString shown(const Value& data, bool forcesReward = false)
    {
        stage.removeAll();
        const auto lookUp = [](const Ref<GameItemVO>& item) { return item->staticPurchaseRequirements; };
        // The second function reads the member when it is called, so a test sets what is missing
        // before it calls shown().
        card = make<ShopItemRenderer>(
            lookUp, [this](const Ref<GameItemVO>&) { return missing; }, nullptr, nullptr, forcesReward);
        card->placeSignal.add([this](const Value& chosen) { choices << chosen.typeName(); });
        stage.add(card->displayObject());
        card->setData(data);
        // In "1|1.500||100/1 h|2 h." the empty third part is a label without text, whereas "-"
        // stands for one that can't be seen.
        QStringList texts { QString::number(card->displayObject().as<Clip>()->currentFrame()) };
        for (const char* path :
            { "btnOk/label", "requiredLevel", "itemReward/label", "itemBuildingTime/label" })
            texts << (player.has(path) ? player.find<TextField>(path)->text() : "-");
        return texts.join("|");
    }

    Stage& stage = Application::get().stage();
    Driver player { Application::get() };
    Ref<GameItemVO> item = make<GameItemVO>();
    Ref<RequirementVo> missing;
    Ref<ShopItemRenderer> card;
    QStringList choices;
};

} // namespace

TEST_F(ShopItemRendererTest, showsWhatTheItemCostsBringsAndNeeds)
{
    EXPECT_EQ(shown(item), "1|1.500||100/1 h|2 h.");
    player.tap("btnOk");
    player.tap("itemName");
    EXPECT_EQ(choices.size(), 2);
    missing = make<RequirementVo>();
    missing->standardMoney = 1;
    EXPECT_EQ(shown(item), "1|1.500||100/1 h|2 h.");
    // Missing money alone left the card on frame 1; a missing level locks it. The text names the
    // required level 4, not the 1 that is missing.
    missing->level = 1;
    EXPECT_EQ(shown(item), "2|1.500|available in level 4|-|-");
    EXPECT_EQ(shown(item, true), "2|1.500|available in level 4|100/1 h|-");
    // The level is still missing here, so the league goes first when both are.
    missing->leagueStep = 1;
    EXPECT_EQ(shown(item), "2|1.500|available in league 3|-|-");
    player.tap("btnOk");
    player.tap("itemName");
    EXPECT_EQ(choices.size(), 2) << "it can't be had";

    // The requirements are still unmet at this point, yet an item from the stock shows frame 1.
    const auto stored = make<InventoryItemVo>();
    stored->item = item;
    stored->count = 3;
    item->stadiumCapacity = item->fans = 100;
    EXPECT_EQ(shown(stored), "1|3 IN STORE||100|2 h.") << "capacity counts more than money";
    item->stateList[1]->reward->contracts = 100;
    item->staticPurchaseRequirements->premiumMoney = 12;
    missing = nullptr;
    EXPECT_EQ(shown(item), "1|12||100/1 h|2 h.");
    // 100 contracts in 90 minutes beat 20 in 30 minutes, both in total and by the hour (about 67
    // against 40).
    EXPECT_EQ(getProductionDuration(*item, &RewardVo::contracts), 5'400'000);
}
