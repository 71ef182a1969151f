/*
 * Feeds card, stack and reward renderers with small value objects and reads the result back from
 * their clips: frames, texts, colours and visibility. One renderer is used for several cases in a
 * row, so whatever is left from the case before would be noticed. The last test puts the bar of a
 * match on the stage and taps it through a driver, following a card from being selectable through
 * being played and refused to being accepted.
 */
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/view/ActionCardRenderer.h"
#include "modules/gui/model/vo/SingleRewardVo.h"
#include "modules/match/view/MatchActionCardUi.h"
#include "modules/match/view/MatchRewardRenderer.h"
#include "runtime/app/Application.h"
#include "runtime/app/Driver.h"
#include "runtime/text/TextField.h"

#include <gtest/gtest.h>

using namespace CraftingDefines;

namespace {

Ref<ActionCardVo> cardOf(int color, bool attacks = true, bool defends = false)
{
    const auto card = make<ActionCardVo>("card");
    card->name = "Feint";
    card->color = color;
    card->isAttackingCard = attacks;
    card->isDefendingCard = defends;
    return card;
}

Ref<InventoryActionCardVo> entryOf(const Ref<ActionCardVo>& card, int count)
{
    const auto entry = make<InventoryActionCardVo>();
    entry->actionCard = card;
    entry->count = count;
    return entry;
}

// The clip belongs to the renderer, so the reference must not outlive it.
Clip& clipOf(const Ref<AbstractRenderer>& renderer) { return *renderer->displayObject().as<Clip>(); }

/// The frame's label; null while it is hidden.
QString iconOf(const Clip& clip, const QString& path)
{
    const auto icon = clip.need(path);
    return icon->visible() ? icon->currentLabel() : QString();
}

QString textOf(const Clip& clip, const QString& path) { return clip.need<TextField>(path)->text(); }

} // namespace

TEST(CardWidgets, aCardHasTheColourOfItsMetalAndSaysWhatItIsFor)
{
    // Each metal has four frames, one for each height of the stack: bronze starts at 1, silver at
    // 5, gold at 9. A single card shows the first of them, and an unknown colour falls back to
    // frame 1.
    const struct {
        int color;
        bool attacks, defends;
        int frame;
        const char* kind;
    } cases[] {
        { ACTIONCARD_COLOR_BRONZE, true, false, 1, "Attack" },
        { ACTIONCARD_COLOR_SILVER, false, true, 5, "Defense" },
        { ACTIONCARD_COLOR_GOLD, true, true, 9, "Universal" },
        { -1, false, false, 1, "" }, // the catalogue lacks it
    };
    const Ref<AbstractRenderer> renderer = make<ActionCardRenderer>();
    for (const auto& [color, attacks, defends, frame, kind] : cases) {
        renderer->setData(cardOf(color, attacks, defends));
        EXPECT_EQ(clipOf(renderer).currentFrame(), frame);
        EXPECT_EQ(textOf(clipOf(renderer), "cardTypeLabel.label"), kind);
    }
    // Measured while the label still holds the short name from the loop, as the base for the
    // longer one.
    const double oneLine = clipOf(renderer).need<Node>("label")->y();
    const auto card = cardOf(0);
    card->name = "A feint that nobody saw";
    renderer->setData(card);
    // A name that needs more lines moves the label up, which means a smaller y.
    EXPECT_LT(clipOf(renderer).need<Node>("label")->y(), oneLine - 10);
    // Empty data hides the renderer instead of leaving the last card in view.
    renderer->setData({});
    EXPECT_FALSE(clipOf(renderer).visible());
    renderer->dispose();
}

TEST(CardWidgets, aStackGrowsToFourCards)
{
    const Ref<AbstractRenderer> renderer
        = make<InventoryActionCardRenderer>(InventoryActionCardRenderer::Count());
    // Gold starts at frame 9 and goes up by one for each further card, so 3 cards give 11. From
    // the fourth on it stays at 12, and none at all looks like one.
    for (const auto& [count, frame] : { std::pair { 0, 9 }, { 1, 9 }, { 3, 11 }, { 7, 12 } }) {
        renderer->setData(entryOf(cardOf(ACTIONCARD_COLOR_GOLD), count));
        EXPECT_EQ(clipOf(renderer).currentFrame(), frame);
        EXPECT_EQ(clipOf(renderer).need<Node>("cardCount")->visible(), count > 0);
    }
    // The picture stops at four cards, but the number still tells the real count.
    EXPECT_EQ(textOf(clipOf(renderer), "cardCount"), "7");
    renderer->dispose();
}

TEST(CardWidgets, aCardShowsWhichOfItsLootIsThere)
{
    const auto laces = make<LootItemVo>(), board = make<LootItemVo>();
    const auto card = cardOf(0);
    // The same item appears twice, so the places have to be counted and not just looked up.
    card->requiredLootItems = make<LootItems>(LootItems { laces, board, laces });
    // The first function is asked with the number needed up to that place. The laces in place 1
    // ask for one, which is there; those in place 3 ask for two, which are not. The second
    // function names the mark for loot that is there.
    const Ref<AbstractRenderer> renderer = make<InventoryActionCardRenderer>(
        InventoryActionCardRenderer::Count(),
        [&](const Ref<LootItemVo>& item, int needed) { return item == laces && needed <= 1; },
        [](const Ref<LootItemVo>&) { return "rare"; }, false);
    renderer->setData(entryOf(card, 0));
    const auto mark
        = [&](int number) { return iconOf(clipOf(renderer), QString("availability%1").arg(number)); };
    EXPECT_EQ(mark(1), "rare");
    EXPECT_EQ(mark(2), "unavailable");
    EXPECT_EQ(mark(3), "unavailable"); // a second one
    // The card needs three items, so the fourth mark is hidden.
    EXPECT_EQ(mark(4), QString());
    renderer->dispose();
}

TEST(CardWidgets, aRewardIsGreenOnlyIfSomethingIsGained)
{
    // Zero is coloured like a loss, large amounts are grouped with points, and a null icon stands
    // for one that is hidden.
    const struct {
        const char* type;
        double amount;
        const char *label, *text, *icon;
        uint32_t color;
    } cases[] {
        { "winBonus", 1'234'567, "win bonus", "1.234.567", "standard_money", 0x53C400 },
        { "morale", -5, "morale", "-5", "morale", 0xBE0600 },
        { "population", 0, "population", "0", nullptr, 0xBE0600 },
    };
    const Ref<AbstractRenderer> renderer = make<MatchRewardRenderer>();
    // Taken once for all cases, which relies on the renderer keeping its display object when the
    // data changes.
    const Clip& clip = clipOf(renderer);
    for (const auto& [type, amount, label, text, icon, color] : cases) {
        const auto reward = make<SingleRewardVo>();
        reward->type = type;
        reward->amount = amount;
        renderer->setData(reward);
        EXPECT_EQ(textOf(clip, "rewardType"), label);
        EXPECT_EQ(textOf(clip, "rewardSize"), text);
        EXPECT_EQ(clip.need<TextField>("rewardSize")->textFormat().color, color);
        EXPECT_EQ(iconOf(clip, "icon"), icon);
    }
}

TEST(CardWidgets, aMatchsCardsCanBePlayedOnlyWhenTheyFit)
{
    Driver player(Application::get());
    const auto bar = make<MatchActionCardUi>();
    // The driver finds and taps only what is on the stage.
    Application::get().stage().add(bar->displayObject());
    const Ref<ActionCardVo> cards[] { cardOf(0), cardOf(1), cardOf(2) };
    std::vector<Ref<ActionCardVo>> chosen;
    bar->selectSignal.add([&](const Ref<ActionCardVo>& card) { chosen.push_back(card); });
    const auto listOf = [&](std::initializer_list<int> places) {
        const auto list = make<List<Ref<ActionCardVo>>>();
        for (const int place : places)
            list->add(cards[place]);
        return list;
    };
    // The number is the place in the bar and not in the cards array, and it is looked up anew on
    // each call because a new list can put another card there.
    const auto card = [&](int place) { return player.find(QString("ActionCard[%1]").arg(place)); };
    const auto tap = [&](int place) { player.tap(QString("ActionCard[%1]").arg(place)); };

    bar->setActionCards(listOf({ 0, 1, 2 }));
    // Must do nothing, or the later checks would start with a card already marked.
    bar->playActionCard(); // none is chosen
    tap(1);
    // Cards can't be chosen until the bar is told which ones are selectable.
    EXPECT_TRUE(chosen.empty());
    bar->setActionCardsSelectable(listOf({ 1 }));
    tap(0);
    tap(1);
    // The tap on place 0 was ignored, since only the card in place 1 is selectable.
    EXPECT_EQ(chosen, std::vector { cards[1] });

    bar->playActionCard();
    // A played card is tinted red until it is accepted or rejected.
    EXPECT_EQ(card(1)->colorTransform(), (ColorTransform { 1, 0.5, 0.5 }));
    bar->rejectActionCard();
    EXPECT_EQ(card(1)->colorTransform(), ColorTransform());
    // Holds the very node, so that the loop watches the same card with its resting place as the
    // measure.
    const auto refused = card(1);
    const double rest = refused->x();
    bool hasMoved = false;
    // A refused card shakes. It is sampled ten times and may stray at most 3 from its rest, but
    // must have left it at least once.
    for (int i = 0; i < 10; ++i) {
        player.wait(40);
        EXPECT_NEAR(refused->x(), rest, 3);
        hasMoved |= refused->x() != rest;
    }
    EXPECT_TRUE(hasMoved);
    bar->resetSelection();
    player.wait(40);
    // Compared exactly: resetting ends the shaking and puts the card back where it was, not merely
    // near it.
    EXPECT_EQ(refused->x(), rest);

    tap(1);
    bar->acceptActionCard();
    // The list still contains the accepted card, so it keeps its green mark.
    bar->setActionCards(listOf({ 0, 1, 2 }));
    EXPECT_EQ(card(1)->colorTransform(), (ColorTransform { 0.5, 1, 0.5 }));
    // Place 1 now shows the third card, which must not inherit the mark.
    bar->setActionCards(listOf({ 0, 2 })); // it was played: the mark isn't the next card's
    EXPECT_EQ(card(1)->colorTransform(), ColorTransform());
    // The application and its stage are shared with other tests, so the bar has to be taken off
    // again.
    bar->displayObject()->removeFromParent();
}
