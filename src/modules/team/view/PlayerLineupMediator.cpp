/*
 * Shows a team's line-up, tactics and match cards, and turns what the player does into commands.
 * show() picks the team, begin() loads the cards and fill() draws it all; later notices lead to
 * fill() again through the refresh methods. Players and tactics are changed by commands at once,
 * while cards wait in m_cards until save(). Leaving or remoralizing with changes first goes
 * through askToSave(). The commands of makeOrder() carry m_team, so they have to be sent before
 * close() clears it.
 */
#include "modules/team/view/PlayerLineupMediator.h"

#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/shop/ShopDefines.h"
#include "modules/sound/SoundDefines.h"
#include "modules/sound/SoundProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "modules/team/view/RefillOffers.h"
#include "modules/team/view/ui/PlayerLineupUi.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/TutorialDefines.h"
#include "runtime/locale/Texts.h"

namespace {

/// Lets the view ask the mediator for as long as there is one: the tap that closes the screen holds the view
/// a moment longer, and it marks its rows anew when it ends.
template <class M, class Answer, class Argument> auto asking(M* mediator, Answer (M::*method)(Argument) const)
{
    // Holds the mediator weakly, so the view doesn't keep it alive. Once it is gone the answer is
    // a default one: false, 0 or an empty reference, depending on the method.
    return [mediator = Weak<M>(mediator), method](Argument argument) {
        const auto asked = mediator.lock();
        return asked ? ((*asked).*method)(argument) : Answer();
    };
}

} // namespace

PlayerLineupMediator::PlayerLineupMediator()
    : DialogMediator(NAME)
{
    hear(TeamDefines::INFO_LINEUP_CHANGE_REQUESTED, { this, &PlayerLineupMediator::show });
    hear(TeamDefines::INFO_LINEUP_CHANGED, { this, &PlayerLineupMediator::refresh });
    hear(TeamDefines::INFO_PLAYER_UPDATE, { this, &PlayerLineupMediator::refresh });
    hear(TeamDefines::INFO_TEAM_UPDATE, { this, &PlayerLineupMediator::refreshTeam });
    hear(UserDataProxy::INFO_USER_UPDATE, { this, &PlayerLineupMediator::refresh });
    // Needs more than a refresh: the cards are read anew even if the match object is still the
    // same.
    hear(MatchDefines::INFO_MATCH_STARTED, { this, &PlayerLineupMediator::refreshWithNewSlots });
    hear(MatchDefines::INFO_MATCH_FINISHED, { this, &PlayerLineupMediator::refresh });
    // A popup may come in the middle of editing. close() then leaves an edited draft in place, and
    // begin() picks it up at the next show().
    hear(PopupDefines::INFO_GPU_POPUP_OPENED, { this, &PlayerLineupMediator::close });
}

PlayerLineupMediator::~PlayerLineupMediator() = default;

void PlayerLineupMediator::onRegister()
{
    m_lineups = find<LineUpProxy>();
    m_teams = find<TeamProxy>();
    // Must be set before the view is made, as the last callback below takes a copy of this
    // reference. That callback therefore works without the mediator, too.
    m_stash = find<ActionCardInventoryProxy>();
    m_view = make<PlayerLineupUi>(asking(this, &PlayerLineupMediator::isAddPlayerPossible),
        asking(this, &PlayerLineupMediator::canBeLinedUp), asking(this, &PlayerLineupMediator::statusOf),
        asking(this, &PlayerLineupMediator::countInventory),
        [stash = m_stash](const auto& entry) { return stash->getActionCardInventory()->indexOf(entry); });
    m_view->lineup()->addToZoneSignal.add(this, &PlayerLineupMediator::addPlayer);
    m_view->lineup()->removeSignal.add(this, &PlayerLineupMediator::removePlayer);
    m_view->lineup()->buyContractsSignal().add(this, &PlayerLineupMediator::buyContracts);
    m_view->lineup()->setZones(*m_lineups->getAllZones());
    // NaN marks the value that this slider doesn't touch. A position of 0.25 gives hardness 25.
    m_view->tactics()->hardnessSliderSignal().add(
        this, [this](double value) { setTactics(value * 100, NAN); });
    // Spreads the slider around a neutral middle: 0 gives -100, 0.5 gives 0 and 0.75 gives 50.
    m_view->tactics()->alignmentSliderSignal().add(
        this, [this](double value) { setTactics(NAN, (2 * value - 1) * 100); });
    connectCards();

    m_view->applySignal.add(this, &PlayerLineupMediator::save);
    m_view->closeClickSignal.add(this, &PlayerLineupMediator::leave);
    m_view->refreshSignal().add(this, &PlayerLineupMediator::refreshPlayers);
    m_view->remoralizeSignal.add(this, &PlayerLineupMediator::remoralize);

    const auto help = [this] { send(FAQDefines::INFO_FAQ_POPUP_REQUESTED); };
    m_view->linupHelpSignal.add(this, help);
    m_view->tacticHelpSingal.add(this, help);
    // The view may have no such signal, so it is checked before use.
    if (const auto repeat = m_view->repeatTutorialSignal())
        repeat->add(this, [this] {
            send(m_view->IsInLineUpTab() ? TutorialDefines::INFO_LINE_UP_REPEAT_TUTORIAL
                                         : TutorialDefines::INFO_TACTICS_REPEAT_TUTORIAL);
        });
    m_view->tabChangedSignal().add(this, [this](const QString& tab) {
        // Tabs are told apart by their translated title, so this text must stay the same as the
        // one show() passes to setStateNames().
        if (tab == _("Tactics"))
            send(TeamDefines::INFO_TACTIC_CHANGE_REQUESTED);
    });
    DialogMediator::onRegister();
}

void PlayerLineupMediator::connectCards()
{
    const auto& cards = m_view->cards();
    cards->dropActionCardSignal.add(this, &PlayerLineupMediator::placeCard);
    cards->dragActionCardSlotSignal.add(this, &PlayerLineupMediator::takeCard);
    // Picking a card from the inventory and failing to drop it change no slot; the view is just
    // drawn again from m_cards.
    cards->dragInventoryActionCardSignal.add(this, &PlayerLineupMediator::showCards);
    cards->dropActionCardFailSignal.add(this, &PlayerLineupMediator::showCards);
}

void PlayerLineupMediator::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    const auto sounds = find<SoundProxy>();
    m_view->setSounds(
        click, close, sounds->getSoundByName(SoundDefines::DRAG), sounds->getSoundByName(SoundDefines::DROP));
}

// Showing

void PlayerLineupMediator::show(const Ref<TeamVO>& team)
{
    // A notice without a team means the own one. If there is none either, nothing opens.
    m_team = team ? team : m_teams->myTeam();
    if (!m_team)
        return;
    // The second tab gets an empty name for the team of somebody else, whose tactics can't be
    // changed here.
    m_view->setStateNames(_("Team Lineup"), isOwn() ? _("Tactics") : QString());
    m_view->lineup()->setLineupEditable(isOwn());
    m_view->lineup()->setSubstitutionCount(0, -1);
    m_view->setNpc(npc("trainer"));
    // Filled before it is opened, so the screen doesn't appear with the contents of the last time.
    // If it is open already, this alone changes the team.
    begin(false);
    if (!isOpen())
        open(m_view->displayObject(), PopupDefines::FULLSCREEN);
}

/// With nothing changed, but for what the back key left unsaved.
void PlayerLineupMediator::begin(bool isAnimated)
{
    // A draft with new players may have outlived the last closing. It has to count as modified, or
    // save() would skip the line-up.
    m_isModified = isOwn() && m_lineups->draft().hasNewPlayers();
    beginCards(shownMatch());
    fill(isAnimated);
}

void PlayerLineupMediator::refresh()
{
    // fill() reads m_team without a check, and close() has cleared it.
    if (isOpen())
        fill(true);
}

void PlayerLineupMediator::refreshTeam(const Ref<TeamVO>& team)
{
    // The notice may be about another team than the shown one.
    if (team == m_team)
        refresh();
}

void PlayerLineupMediator::refreshWithNewSlots()
{
    if (!isOpen())
        return;
    // Called without comparing matches, unlike in showMatch(), so cards that were placed but not
    // saved are replaced by the chosen ones.
    beginCards(shownMatch());
    fill(true);
}

void PlayerLineupMediator::fill(bool isAnimated)
{
    const auto match = shownMatch();
    const auto lineup = shownLineup();
    // For the own team this is the draft, whose tactics may not be saved yet. Where the cast gives
    // nothing, the values of the team itself are shown.
    const auto edited = lineup.as<TempLineUpVo>();
    m_view->setLineup(lineup, !isOwn());
    m_view->setTeam(m_team, isAnimated);
    showChanges(match);
    m_view->setTacticalData(
        edited ? edited->hardness : m_team->hardness, edited ? edited->alignment : m_team->alignment);
    m_view->setLineupValues(find<LineupValuesProxy>()->getValuesByTeam(m_team), isAnimated);
    m_view->lineup()->setNumPlayers(
        lineup ? lineup->players->size() : 0, lineup ? m_lineups->getMaximumPlayers(lineup, match) : 0);
    showContracts(match);
    showMatch(match);
}

void PlayerLineupMediator::showChanges(const Ref<MatchVO>& match)
{
    m_view->setLineupValid(isLineupValid(match), m_isModified);
    // Tactics have no flag here as the players have in m_isModified; the draft is asked whether
    // they are new.
    m_view->setTacticsChanged(isOwn() && m_lineups->draft().hasNewTactics());
}

void PlayerLineupMediator::showMatch(const Ref<MatchVO>& match)
{
    // As long as the match stays the same, unsaved cards in the slots survive a refresh.
    if (!(match == m_cards.match())) // the one before has ended
        beginCards(match);
    showCards();
    // Gives the user behind one side of the match, or nothing if the match or that side is
    // missing.
    const auto owner = [&](Ref<TeamVO> MatchVO::*side) {
        const auto team = match ? (*match).*side : Ref<TeamVO>();
        return team ? find<UserDataProxy>()->getUserById(team->userId) : Ref<UserDataVO>();
    };
    m_view->cards()->setMatch(match, owner(&MatchVO::teamA), owner(&MatchVO::teamB));
}

void PlayerLineupMediator::showContracts(const Ref<MatchVO>& match)
{
    // The contracts of others are of no concern here, so the costs are reset to zero.
    if (!isOwn())
        return m_view->lineup()->setLineupCost(0, 0);
    m_view->lineup()->setLineupCost(m_lineups->getNeededContractsByLineup(shownLineup()),
        find<UserDataProxy>()->myUser()->contracts, extraContracts(match), hasBegun(match));
}

void PlayerLineupMediator::showCards()
{
    m_view->cards()->setActionCardInventory(m_stash->getActionCardInventory());
    const auto& match = m_cards.match();
    // The flag is set when there is no match to play cards in, and also once the match has begun.
    m_view->setSelectedActioncards(m_cards.all(), !match || hasBegun(match));
}

// What is shown

bool PlayerLineupMediator::isOwn() const { return m_team && m_team == m_teams->myTeam(); }

Ref<LineUpVo> PlayerLineupMediator::shownLineup() const
{
    // Own changes show before they are saved, while others are shown with their saved line-up.
    return isOwn() ? Ref<LineUpVo>(m_lineups->getTempLineupByTeam(m_team))
                   : m_lineups->getLineupByTeam(m_team);
}

Ref<MatchVO> PlayerLineupMediator::shownMatch() const
{
    // Asked first, so a running match goes before the schedule. It also makes sure that there is
    // an element for at(0).
    if (isMatchRunning())
        return find<MatchSimulationProxy>()->activeMatches()->at(0);
    const auto schedule = find<MatchScheduleProxy>();
    return schedule ? schedule->getNextMatchByTeam(m_team) : Ref<MatchVO>();
}

bool PlayerLineupMediator::isMatchRunning() const
{
    const auto simulation = find<MatchSimulationProxy>();
    return simulation && simulation->hasActiveMatches();
}

bool PlayerLineupMediator::hasBegun(const Ref<MatchVO>& match) const
{
    // Compared with the server's time, not the device's. A match that starts at this very moment
    // hasn't begun yet.
    return match && match->startTimestamp < find<SuperTimerProxy>()->serverTime();
}

int PlayerLineupMediator::extraContracts(const Ref<MatchVO>& match) const
{
    // Compares the draft with the saved line-up. Before the match begins there is nothing extra to
    // pay.
    return hasBegun(match)
        ? m_lineups->getNeededContractsByLineup(shownLineup(), match, m_lineups->getLineupByTeam(m_team))
        : 0;
}

bool PlayerLineupMediator::isLineupValid(const Ref<MatchVO>& match) const
{
    // Nothing can be saved for another team, so its line-up isn't marked as invalid.
    if (!isOwn())
        return true;
    const auto lineup = shownLineup();
    // The order matters: a missing line-up ends the test before the store is asked about it. Extra
    // costs equal to the contracts at hand are still affordable.
    return lineup && extraContracts(match) <= find<UserDataProxy>()->myUser()->contracts
        && m_lineups->isLineupValid(lineup, match);
}

Ref<PlayerStatusVo> PlayerLineupMediator::statusOf(const Ref<PlayerVo>& player) const
{
    return find<PlayerProxy>()->getPlayerStatus(player, shownMatch());
}

// Players and tactics

bool PlayerLineupMediator::canBeLinedUp(const Ref<PlayerVo>& player) const
{
    const auto lineup = shownLineup();
    if (!isOwn() || !lineup)
        return false;
    // Training keeps a player out just while a match is running; at other times it isn't tested
    // here.
    const bool isAway = isMatchRunning() && statusOf(player)->activeTraining;
    return !isAway && m_lineups->canPlay(player, shownMatch())
        && m_lineups->canPlayerBeLinedUp(player, lineup);
}

bool PlayerLineupMediator::isAddPlayerPossible(const Ref<PlayerVo>& player) const
{
    // Without an own team there is no zone to add to, and the answer below is no.
    const auto part
        = isOwn() ? m_lineups->getZoneInstanceByZone(player->zone, m_team) : Ref<ZoneInstanceVo>();
    return part && m_lineups->isAddPlayerAllowed(part, player);
}

/// For the shown team.
Ref<LineupNotificationVo> PlayerLineupMediator::makeOrder(const Ref<PlayerVo>& player) const
{
    const auto order = make<LineupNotificationVo>();
    order->team = m_team;
    order->player = player;
    return order;
}

/// Takes the place of the zone's last player if it is full.
void PlayerLineupMediator::addPlayer(const Ref<PlayerVo>& player)
{
    if (!canBeLinedUp(player)) // any more
        return;
    const auto order = makeOrder(player);
    order->zoneInstance = m_lineups->getZoneInstanceByZone(player->zone, m_team);
    if (!isAddPlayerPossible(player)) {
        order->index = -1;
        // Sent before the command that adds the new player, so that the place is free by then.
        removePlayer(order->zoneInstance->players->items.back());
    }
    // Set before sending, because the notice of the changed line-up leads to refresh(), which
    // shows this flag.
    m_isModified = true;
    send(TeamDefines::CMD_ADD_PLAYER_TO_LINEUP, order);
}

void PlayerLineupMediator::removePlayer(const Ref<PlayerVo>& player)
{
    m_isModified = true;
    send(TeamDefines::CMD_REMOVE_PLAYER_FROM_LINEUP, makeOrder(player));
}

/// NaN leaves a value as it is.
void PlayerLineupMediator::setTactics(double hardness, double alignment)
{
    // Leaves m_isModified alone, as that is about players; new tactics are found in the draft.
    const auto order = makeOrder();
    order->hardness = hardness;
    order->alignment = alignment;
    // The callers set one value and leave the other NaN, so a NaN alignment means that hardness
    // was moved.
    send(std::isnan(alignment) ? TeamDefines::CMD_SET_TACTICAL_HARDNESS
                               : TeamDefines::CMD_SET_TACTICAL_ALIGNMENT,
        order);
}

void PlayerLineupMediator::buyContracts()
{
    // Drops the draft first: close() would keep an edited one and clear the team that the command
    // needs.
    revert();
    close();
    send(ShopDefines::INFO_SHOP_REQUIRED, ShopDefines::TAB_PAYMENT);
}

// Cards

void PlayerLineupMediator::beginCards(const Ref<MatchVO>& match)
{
    // Without a match the slots begin with no chosen cards, and save() sends none.
    m_cards.begin(match, match ? find<MatchProxy>()->getChosenCards(match) : nullptr);
}

int PlayerLineupMediator::countInventory(const Ref<InventoryActionCardVo>& entry) const
{
    const auto schedule = find<MatchScheduleProxy>();
    const auto next = schedule ? schedule->getNextMatchByTeam(m_team) : Ref<MatchVO>();
    // Cards already set for the next match are also in the slots at first. Adding them back keeps
    // them from being taken off twice: an amount of 2 with one card set and two in the slots
    // leaves 2 + 1 - 2 = 1.
    const auto set
        = next && next->actioncards ? std::ranges::count(*next->actioncards, entry->actionCard) : 0;
    return m_stash->getInventoryAmount(
               entry, schedule ? schedule->getNextMatchesByTeam(m_team) : Ref<Matches>())
        + int(set) - m_cards.count(entry->actionCard);
}

/// The card may be gone since it was picked up, and the slots may be those of another match.
void PlayerLineupMediator::placeCard(const Ref<ActionCardVo>& card, const Ref<ActionCardSlotVo>& slot)
{
    const auto& stash = *m_stash->getActionCardInventory();
    const auto entry = std::ranges::find(stash, card, &InventoryActionCardVo::actionCard);
    // The card must fit the slot's type and still be in the inventory. The end is tested before
    // the entry is read, and one already used up in other slots is refused.
    if (card->type == slot->actionCardType && entry != stash.end() && countInventory(*entry) > 0)
        slot->actionCard = card;
    // Runs after a refusal, too, so the view goes back to what the slots really hold.
    showCards();
}

void PlayerLineupMediator::takeCard(const Ref<ActionCardSlotVo>& slot)
{
    // The slot is emptied as soon as its card is taken. If the drop then fails, showCards() alone
    // runs and the slot stays empty.
    slot->actionCard = nullptr;
    showCards();
}

// Saving and leaving

void PlayerLineupMediator::save(const LineupChanges& changes)
{
    if (changes.tactics)
        send(TeamDefines::CMD_APPLY_TACTICS);
    // Cards go along with the tactics, but just for a match that is there and while none is
    // running.
    if (changes.tactics && m_cards.match() && !isMatchRunning()) {
        const auto order = make<MatchCardsVo>();
        order->team = m_team;
        order->actionCards = m_cards.cards();
        send(MatchDefines::CMD_APPLY_ACTIONCARDS_TO_MATCH, order);
    }
    if (changes.lineup && m_isModified && isOwn()) {
        // Cleared before sending, so a refresh set off by the command doesn't show the line-up as
        // unsaved again.
        m_isModified = false;
        send(TeamDefines::CMD_APPLY_LINEUP, makeOrder());
    }
    // Brings the view's marks up to date even if no command was sent.
    showChanges(shownMatch());
    m_view->keepCards();
}

void PlayerLineupMediator::revert() { send(TeamDefines::CMD_REVERT_LINEUP, makeOrder()); }

void PlayerLineupMediator::leave(const LineupChanges& changes)
{
    // The order counts: revert() sends the shown team, which close() clears.
    const auto drop = [this] {
        revert();
        close();
    };
    // Without changes there is nothing to ask, and the draft is dropped at once.
    if (changes.any())
        askToSave(changes,
            _("You've changed your Team Settings. Do you want to save them before you close the window?"),
            { this, &PlayerLineupMediator::close }, { this, drop });
    else
        drop();
}

// Confirming saves and then runs afterSaving; declining runs the other handler, which has to drop
// the changes itself.
void PlayerLineupMediator::askToSave(const LineupChanges& changes, const QString& message,
    const Callback<>& afterSaving, const Handler& otherwise)
{
    const auto question = make<ConfirmationPopupVo>();
    question->npc = "trainer";
    question->message = message;
    question->abortNotification = PopupDefines::INFO_GPU_POPUP_OPENED; // which closes the screen, too
    // The answer comes after this method has returned, so the changes and the callback are
    // captured as copies, not by reference.
    question->confirmCallback = { this, [this, changes, afterSaving] {
                                     save(changes);
                                     afterSaving();
                                 } };
    question->cancelCallback = otherwise;
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

/// At once: what isn't saved stays in the store's copy.
void PlayerLineupMediator::close()
{
    // Has to come before the team is cleared, as both isOwn() and revert() use it. An edited draft
    // is left for the next begin().
    if (isOwn() && !m_lineups->draft().isEdited())
        revert(); // by the next time the saved one may be another
    // From here on isOwn() is false, so a view that still asks while closing is told that nobody
    // can be lined up.
    m_team = nullptr;
    m_isModified = false;
    DialogMediator::close();
}

// Refills for premium money

void PlayerLineupMediator::refreshPlayers()
{
    // Works on the shown line-up, unsaved players included, and passes a list of its own. Without
    // a line-up there is no offer.
    if (const auto lineup = shownLineup())
        offerFreshness(*this, make<Players>(lineup->players->items));
}

void PlayerLineupMediator::remoralize(const LineupChanges& changes)
{
    if (!changes.any())
        return remoralizeTeam();
    // Declining keeps the screen open, unlike in leave(). So begin() has to read cards and flags
    // anew after the draft is dropped, before the offer is made.
    const auto drop = [this] {
        revert();
        begin(true);
        remoralizeTeam();
    };
    askToSave(changes,
        _("You've changed your Team Settings. Do you want to save them before you remoralize your player?"),
        { this, &PlayerLineupMediator::remoralizeTeam }, { this, drop });
}

void PlayerLineupMediator::remoralizeTeam()
{
    // Counts the players of the saved line-up, not of the draft; that is why remoralize() settles
    // unsaved changes first. With none saved the count is 0.
    const auto saved = m_lineups->getLineupByTeam(m_team);
    offerMorale(*this, m_team, saved ? saved->players->size() : 0);
}
