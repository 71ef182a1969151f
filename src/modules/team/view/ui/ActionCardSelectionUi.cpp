/*
 * Lets the player drag action cards between a stash ring and a row of slots, and shows the two
 * teams of a match or, without one, a character. It never moves a card between the lists itself:
 * it reports picking up and letting go by signals and shows the lists it is then given. Cards in
 * hand are kept in m_dragged and taken off the free count, so m_dragged is updated before a signal
 * goes out.
 */
#include "modules/team/view/ui/ActionCardSelectionUi.h"

#include "common/crafting/CraftingDefines.h"
#include "modules/main/util/checkLeagueProgress.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/components/layout/Rows.h"
#include "ui/utils/TextFitting.h"

namespace {

constexpr double CATCH_MARGIN = 100; // beside a slot
constexpr double SLOT_SCALE = 0.77;

struct Side {
    const char *flag, *badge, *team, *user;
};
// Index 0 belongs to the match's teamA and index 1 to teamB. The emblems are built in the same
// order, because showTeam() uses one index for both.
constexpr Side SIDES[] {
    { "myFlag", "leagueStarsOne", "myTeamName", "myName" },
    { "opponentFlag", "leagueStarsTwo", "opponentTeamName", "opponentName" },
};

constexpr OptionListUi::Ring RING {
    .size = { 400, 250 }, .option = { 150, 200 }, .margin = 10, .others = { .scaleX = 0.75, .scaleY = 0.75 }
};

} // namespace

ActionCardSelectionUi::ActionCardSelectionUi(const Ref<Clip>& clip,
    const InventoryActionCardRenderer::Count& countActionCardInventory, const Ref<SoundPlayer>& selectSound,
    const Ref<SoundPlayer>& dragSound, const Ref<SoundPlayer>& dropSound,
    const std::function<int(const Ref<InventoryActionCardVo>&)>& getIndexOfActionCard)
    : m_clip(clip)
    , m_countActionCardInventory(countActionCardInventory)
    , m_getIndexOfActionCard(getIndexOfActionCard)
    , m_stash(m_widgets.add<OptionListUi>(
          clip,
          [this] {
              // The count goes through countFree(), so a copy in the player's hand is already
              // missing from the number on the card.
              return make<InventoryActionCardRenderer>([this](const auto& entry) { return countFree(entry); },
                  InventoryActionCardRenderer::IsAvailable(), InventoryActionCardRenderer::Rareness(), false);
          },
          RING, selectSound))
    , m_slots(m_widgets.add<ListUi>(
          clip->need<Container>("placedChanceList"),
          [place = clip->need("placedChanceList")->transform().inverted()] {
              // The inverse is worked out once, when this function is made, and given to each
              // slot; moving the list later wouldn't change it.
              return make<ActionCardSlotRenderer>(SLOT_SCALE, place);
          },
          make<HLayout>(-1, -2), -1, -1, false))
    , m_drop(make<DropBehavior>(CATCH_MARGIN, dropSound))
    , m_emblems { m_widgets.add<LogoRenderer>(clip->need<Container>("myFlag")),
        m_widgets.add<LogoRenderer>(clip->need<Container>("opponentFlag")) }
    , m_character(m_widgets.add<ImageRenderer>("taskOverlayImageUrl", clip->need<Container>("npc")))
{
    makeDraggable(dragSound);
    m_drop->dropSignal.add(this, [this](const Value& card, const Value& cardSlot) {
        dropActionCardSignal.dispatch(card.as<ActionCardVo>(), cardSlot.as<ActionCardSlotVo>());
    });
    m_drop->dropFailedSignal.add(
        this, [this](const Value& card) { dropActionCardFailSignal.dispatch(card.as<ActionCardVo>()); });
    // Both badges start hidden, since showTeam() touches them only for a side that has a team.
    for (const Side& side : SIDES) {
        clip->need(side.badge)->goToAndStop(1);
        clip->need(side.badge)->setVisible(false);
    }
    m_character->imageUpdateSignal.add(this, [](const auto&, const Ref<Node>& image) {
        if (!image)
            return;
        image->setScale(0.5);
        image->setY(-image->height());
    });
}

/// Of the stash the card in the middle alone.
void ActionCardSelectionUi::makeDraggable(const Ref<SoundPlayer>& dragSound)
{
    // Lock and selection are looked up when the condition is asked, so neither change needs new
    // behaviours. The last function turns the stash entry into its card, which is why drop() can
    // serve both sources.
    const auto fromStash = make<DragBehavior>(
        make<ActionCardRenderer>(), Ref<Container>(),
        [this](const Value& entry) { return !m_locked && entry == m_stash->selection(); },
        [](const Value& entry) { return entry.as<InventoryActionCardVo>()->actionCard; }, dragSound);
    // An empty slot has nothing to drag.
    const auto fromSlot = make<DragBehavior>(
        make<ActionCardRenderer>(), Ref<Container>(),
        [this](const Value& cardSlot) { return !m_locked && cardSlot.as<ActionCardSlotVo>()->actionCard; },
        [](const Value& cardSlot) { return cardSlot.as<ActionCardSlotVo>()->actionCard; }, dragSound);
    fromStash->dragSignal.add(this, &ActionCardSelectionUi::dragFromStash);
    fromSlot->dragSignal.add(this, &ActionCardSelectionUi::dragFromSlot);
    fromStash->dropSignal.add(this, &ActionCardSelectionUi::drop);
    fromSlot->dropSignal.add(this, &ActionCardSelectionUi::drop);
    m_stash->setBehaviors({ fromStash });
    // The slots are target and source at once: m_drop receives cards, fromSlot lets them go again.
    m_slots->setBehaviors({ m_drop, fromSlot });
}

int ActionCardSelectionUi::countFree(const Ref<InventoryActionCardVo>& entry) const
{
    // With 3 copies reported and the same card under two fingers, 1 is free.
    return m_countActionCardInventory(entry) - int(std::ranges::count(m_dragged, entry->actionCard));
}

void ActionCardSelectionUi::setActionCardInventory(const Value& entries)
{
    // The filter runs only here. An entry whose last copy is picked up therefore stays listed
    // until the inventory is set again, which a listener can do while the drag signal is being
    // sent.
    const auto free = make<List<Ref<InventoryActionCardVo>>>();
    for (const auto& entry : elements<InventoryActionCardVo>(entries))
        if (countFree(entry) > 0)
            free->add(entry);
    m_stash->setData(free);
}

void ActionCardSelectionUi::setSelectedActioncards(const Value& cardSlots, bool lock)
{
    m_locked = lock;
    // Counts filled slots of any type, although only chance slots are shown. Two chance slots, one
    // of them filled, and a filled slot of another type give a count of 2 and a row of two.
    m_placedCardLength = 0;
    const auto shown = make<List<Ref<ActionCardSlotVo>>>();
    for (const auto& cardSlot : elements<ActionCardSlotVo>(cardSlots)) {
        m_placedCardLength += bool(cardSlot->actionCard);
        if (cardSlot->actionCardType == CraftingDefines::ACTIONCARD_TYPE_CHANCE)
            shown->add(cardSlot);
    }
    m_slots->setData(shown);
}

/// If the last copy has left the stash, its neighbour comes into the middle.
void ActionCardSelectionUi::dragFromStash(const Value& item)
{
    const auto entry = item.as<InventoryActionCardVo>();
    // Has to come before the signal: a listener that sets the inventory again needs this copy to
    // be counted as gone.
    m_dragged.push_back(entry->actionCard);
    dragInventoryActionCardSignal.dispatch(entry);

    // Read after the signal, to see the list a listener may just have replaced.
    const auto shown = elements(m_stash->data());
    const int index = m_getIndexOfActionCard(entry);
    if (std::ranges::count(shown, Value(entry)) > 0)
        m_stash->setSelection(entry);
    else if (index >= 0 && !shown.empty())
        m_stash->setSelection(shown[index < int(shown.size()) ? index : 0]);
}

void ActionCardSelectionUi::dragFromSlot(const Value& item)
{
    const auto cardSlot = item.as<ActionCardSlotVo>();
    // Remembered before the signal, because a listener may empty the slot and the card could no
    // longer be read from it.
    m_dragged.push_back(cardSlot->actionCard);
    dragActionCardSlotSignal.dispatch(cardSlot);
}

void ActionCardSelectionUi::drop(const Value& card, QPointF point)
{
    // Removes a single occurrence, so a second finger holding the same card still counts. It
    // happens before the signals, so that a stash refilled in response has the copy free again.
    if (const auto dragged = std::ranges::find(m_dragged, card.as<ActionCardVo>());
        dragged != m_dragged.end())
        m_dragged.erase(dragged);
    // The lock may have come while the card was in the air. The drop then fails wherever it lands,
    // and listeners still learn that the card was let go.
    if (m_locked)
        dropActionCardFailSignal.dispatch(card.as<ActionCardVo>());
    else
        m_drop->drop(card, point);
}

void ActionCardSelectionUi::setMatch(
    const Ref<MatchVO>& match, const Ref<UserDataVO>& userA, const Ref<UserDataVO>& userB)
{
    // A null match passes null teams on, which clears emblems and team names left from an earlier
    // match.
    showTeam(0, match ? match->teamA : Ref<TeamVO>(), userA);
    showTeam(1, match ? match->teamB : Ref<TeamVO>(), userB);
    for (const Side& side : SIDES)
        for (const char* name : { side.team, side.user })
            m_clip->need<Node>(name)->setVisible(bool(match));
    m_clip->need<Node>("vs")->setVisible(bool(match));
    for (const char* part : { "speech", "labelNoNextGame" })
        m_clip->need<Node>(part)->setVisible(!match);
    m_clip->write("labelNoNextGame", _("no match scheduled"));
    // setNpc() merely stores the character, so it must be called before this for the new one to
    // appear.
    m_character->setData(match ? Ref<NpcVo>() : m_npc);
}

void ActionCardSelectionUi::showTeam(int index, const Ref<TeamVO>& team, const Ref<UserDataVO>& user) const
{
    const Side& side = SIDES[index];
    m_emblems[index]->setData(team ? team->teamLogo : Ref<LogoVO>());
    if (team)
        checkLeagueProgressAndSetStars(m_clip->need(side.badge), team->leagueStars);
    setLengthControlledText(*m_clip->need<TextField>(side.team), team ? team->name : QString());
    m_clip->write(side.user, user ? user->name : QString());
}
