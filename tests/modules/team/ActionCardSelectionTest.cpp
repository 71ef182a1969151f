/*
 * Drives the choice of action cards on the "TeamTactics" clip, with two plain lists as its model.
 * The fixture hands the stash and the places to the ui through show(). When a card is dragged, the
 * ui sends a signal, the handler changes a place where needed, and show() passes both lists over
 * again. The tests move cards by their position on the stage and then read the places through
 * held().
 */
#include "common/crafting/CraftingDefines.h"
#include "modules/team/view/ui/ActionCardSelectionUi.h"
#include "runtime/app/Application.h"
#include "runtime/app/Driver.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/text/TextField.h"

#include <gtest/gtest.h>

using CraftingDefines::ACTIONCARD_TYPE_CHANCE;

namespace {

/// A coach with two feints and a wall, who does with them what the line-up does.
struct ActionCardSelection : testing::Test {
    // Members are built in the order of their declaration before this body runs, so the clip and
    // the ui exist when the lists are filled. The handlers are connected before the first show(),
    // and the wait comes before a test picks the card in the middle.
    ActionCardSelection()
    {
        Application::get().stage().add(clip);
        for (const auto& [id, count] : { std::pair { "feint", 2 }, { "wall", 1 } }) {
            const auto entry = make<InventoryActionCardVo>();
            entry->actionCard = make<ActionCardVo>(id);
            entry->actionCard->name = id;
            entry->count = count;
            stash->add(entry);
        }
        // Places 0 and 2 take chance cards, place 1 a common one. The screen numbers the chance
        // places by themselves, so its ActionCardSlot[1] is the third entry of held().
        for (const char* type :
            { ACTIONCARD_TYPE_CHANCE, CraftingDefines::ACTIONCARD_TYPE_COMMON, ACTIONCARD_TYPE_CHANCE }) {
            const auto place = make<ActionCardSlotVo>();
            place->actionCardType = type;
            places->add(place);
        }
        cards->dragInventoryActionCardSignal.add([this] { show(); });
        cards->dropActionCardFailSignal.add([this] { show(); });
        // The place is emptied when its card is picked up, not when the card lands. If the drop
        // then fails, nothing puts the card back, and so a drag to nowhere clears a place.
        cards->dragActionCardSlotSignal.add([this](const Ref<ActionCardSlotVo>& place) {
            place->actionCard = nullptr;
            show();
        });
        // A card that was here before is just overwritten. It needs no way back to the stash,
        // because count() works out from the places what is left.
        cards->dropActionCardSignal.add([this](const auto& card, const Ref<ActionCardSlotVo>& place) {
            place->actionCard = card;
            show();
        });
        show();
        player.wait(1000);
    }
    // The stage belongs to the shared application and outlives the test. A clip left on it could
    // be found by the paths of the next one.
    ~ActionCardSelection() override { clip->removeFromParent(); }

    // The handlers call this without a lock, so a signal that arrives while the places are locked
    // would open them again.
    void show(bool lock = false)
    {
        cards->setActionCardInventory(stash);
        cards->setSelectedActioncards(places, lock);
    }
    // The entry keeps the number owned, and a drop doesn't change it. With two feints and one of
    // them in a place, 2 - 1 leaves 1.
    int count(const Ref<InventoryActionCardVo>& entry) const
    {
        return entry->count - int(std::ranges::count_if(*places, [&](const auto& place) {
            return place->actionCard == entry->actionCard;
        }));
    }
    /// What the slots hold.
    QString held() const
    {
        QStringList names;
        for (const auto& place : *places)
            names << (place->actionCard ? place->actionCard->id : "-");
        return names.join(' ');
    }
    QPointF middleOf(const QString& path)
    {
        return player.find(path)->bounds(&Application::get().stage()).center();
    }
    /// The card in the middle of the stash.
    QPointF chosen() { return middleOf("List"); }
    QPointF place(int number) { return middleOf(QString("placedChanceList/ActionCardSlot[%1]").arg(number)); }

    Driver player { Application::get() };
    const Ref<List<Ref<InventoryActionCardVo>>> stash = make<List<Ref<InventoryActionCardVo>>>();
    const Ref<List<Ref<ActionCardSlotVo>>> places = make<List<Ref<ActionCardSlotVo>>>();
    const Ref<Clip> clip = ClipLibrary::shared().make("TeamTactics");
    // Has to stay below clip, which it takes when it is built. The two callbacks tell it how many
    // of an entry are left and where the entry stands in the stash.
    const Ref<ActionCardSelectionUi> cards = make<ActionCardSelectionUi>(
        clip, [this](const auto& entry) { return count(entry); }, Ref<SoundPlayer>(), Ref<SoundPlayer>(),
        Ref<SoundPlayer>(), [this](const auto& entry) { return stash->indexOf(entry); });
};

} // namespace

TEST_F(ActionCardSelection, cardsAreDraggedIntoSlotsAndBack)
{
    EXPECT_EQ(elements(cards->placedActionsCards()).size(), 2u); // those for chances
    const QPointF first = place(0), second = place(1);
    // Lands beside the centre on purpose: a drop has to hit the slot, not its middle.
    player.drag(chosen(), second + QPointF(20, -20));
    EXPECT_EQ(held(), "- - feint");
    EXPECT_EQ(cards->placedCardLength(), 1);
    player.drag(chosen(), { 1300, 700 }); // beside all slots, and meanwhile the wall has come into the middle
    EXPECT_EQ(held(), "- - feint");
    player.wait(1000);
    player.drag(chosen(), first);
    EXPECT_EQ(held(), "wall - feint");
    player.wait(1000);
    // The wall is used up (1 - 1 = 0) and one feint is left (2 - 1 = 1). Once the feint has
    // replaced it, the wall counts 1 again and the feints 0.
    player.drag(chosen(), first); // in its place
    EXPECT_EQ(held(), "feint - feint");
    player.drag(second, { 1300, 700 });
    EXPECT_EQ(held(), "feint - -");

    show(true);
    player.wait(1000);
    // Neither direction works under the lock: the placed card can't be picked up, and the stash
    // gives none away.
    player.drag(first, { 1300, 700 });
    player.drag(chosen(), second);
    EXPECT_EQ(held(), "feint - -");
}

TEST_F(ActionCardSelection, theNextMatchStandsAboveTheCards)
{
    const auto isShown = [&](const char* name) { return clip->need<Node>(name)->visible(); };
    cards->setMatch({}, {}, {});
    EXPECT_TRUE(isShown("labelNoNextGame"));
    EXPECT_FALSE(isShown("vs"));

    const auto match = make<MatchVO>();
    match->teamA = make<TeamVO>();
    match->teamA->name = "Velmora";
    const auto owner = make<UserDataVO>();
    owner->name = "Marta";
    // The match has no second team, so the opponent's name has to come out blank rather than keep
    // an old text.
    cards->setMatch(match, owner, {});
    EXPECT_FALSE(isShown("labelNoNextGame"));
    EXPECT_EQ(clip->need<TextField>("myTeamName")->text(), "Velmora");
    EXPECT_EQ(clip->need<TextField>("myName")->text(), "Marta");
    EXPECT_EQ(clip->need<TextField>("opponentTeamName")->text(), "");
}
