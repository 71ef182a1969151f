/*
 * Joins the line-up tab, the tactics tab with its cards, the header and the team values on one
 * screen, and tracks whether there is something to save. The setters pass their data to the parts
 * and keep the flags for lock, validity and change; those that bear on saving end in
 * showApplyButton, which derives the button from changes(). Changed cards are found here, by
 * comparing the placed ones with a saved copy, while changes of line-up and tactics are reported
 * by the caller.
 */
#include "modules/team/view/ui/PlayerLineupUi.h"

#include "common/ui/components/TabItemRenderer.h"
#include "common/ui/layout/DynamicHCenterLayout.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/ClipUtils.h"

PlayerLineupUi::PlayerLineupUi(const LineupUi::Condition& isAddPlayerPossible,
    const LineupUi::Condition& canBeLinedUp, const PlayerStatusCallback& getPlayerStatus,
    const InventoryActionCardRenderer::Count& countInventory,
    const InventoryActionCardRenderer::Count& getActionCardIndex)
    : m_clip(ClipLibrary::shared().make("TeamLineupPopup"))
    , m_tacticsClip(ClipLibrary::shared().make("TeamTactics"))
    , m_confirmSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_selectSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_dragSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_dropSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_lineup(make<LineupUi>(isAddPlayerPossible, canBeLinedUp, getPlayerStatus, m_confirmSound))
    , m_tactics(m_widgets.add<TacticsUi>(m_tacticsClip))
    , m_cards(make<ActionCardSelectionUi>(
          m_tacticsClip, countInventory, m_selectSound, m_dragSound, m_dropSound, getActionCardIndex))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("bg.header"), _("Team Lineup"),
          _("Set up your team using drag 'n' drop. The right tactical lineup helps you demonstrate your "
            "competence"),
          PopupHeaderOptions { .hasHelp = true, .fillsScreen = true }))
    , m_apply(m_widgets.add<Button>(m_clip->need("btnOk"), _("apply"), m_selectSound))
    , m_tabs(m_widgets.add<TabUi>(m_clip->need<Container>("slotContainerLineup"),
          m_widgets.add<ListUi>(
              m_clip->need<Container>("tabNavigationLineup"),
              [] { return make<TabItemRenderer>(nullptr, true); }, make<DynamicHCenterLayout>(830, -1, -10),
              -1, -1, false),
          m_selectSound))
    , m_values(make<TeamValuesUi>(m_clip, LineupValuesConverter({ .fanBonus = true })))
{
    m_clip->need("bg")->setCached(true);
    m_clip->write("tfHeaderAttack", _("A"));
    m_clip->write("tfHeaderMidfield", _("M"));
    m_clip->write("tfHeaderDefense", _("D"));
    m_header->showRepeatTutorialButton(true);
    m_header->helpSignal().add(this, &PlayerLineupUi::help);
    // Nothing is saved or dropped here; the listener learns what is still unsaved and has to act
    // on it.
    m_header->closeSignal().add(this, [this] { closeClickSignal.dispatch(changes()); });
    m_values->remoralizeSignal().add(this, [this] { remoralizeSignal.dispatch(changes()); });
    m_apply->clickSignal.add(this, &PlayerLineupUi::applyPressed);
}

void PlayerLineupUi::setStateNames(const QString& first, const QString& second)
{
    // Starts from no tabs, so that a further call replaces the tabs instead of adding more.
    m_tabs->removeAllTabs();
    m_tabs->addTab(first, m_lineup->displayObject());
    if (!second.isEmpty())
        m_tabs->addTab(second, m_tacticsClip);
    m_tabs->openTab(first);
}

void PlayerLineupUi::setSounds(
    const Ref<SoundVO>& click, const Ref<SoundVO>& close, const Ref<SoundVO>& drag, const Ref<SoundVO>& drop)
{
    m_header->setSound(close);
    m_confirmSound->setSound(click);
    m_selectSound->setSound(click);
    m_dragSound->setSound(drag);
    m_dropSound->setSound(drop);
}

void PlayerLineupUi::setNpc(const Ref<NpcVo>& npc)
{
    m_cards->setNpc(npc);
    m_header->setNpc(npc);
}

// What is shown

void PlayerLineupUi::setTeam(const Ref<TeamVO>& team, bool isAnimated)
{
    m_lineup->setTeam(team);
    // Takes the lock from the last setLineup; before the first one the team counts as unlocked.
    m_values->setTeam(team, isAnimated, m_isLocked);
}

void PlayerLineupUi::setLineup(const Ref<LineUpVo>& lineup, bool isLocked)
{
    // Of what depends on the lock, only the line-up and the apply button are renewed here. The
    // icon and the team values read it when they are next set, so call setLineupValid, setTeam and
    // setLineupValues after this when the lock changes.
    m_isLocked = isLocked;
    m_lineup->setLineup(lineup, isLocked);
    showApplyButton();
}

void PlayerLineupUi::setLineupValid(bool isValid, bool isModified)
{
    m_isValid = isValid;
    m_isModified = isModified;
    showIcon(m_clip->need("lineupInvalidIcon"), isValid || m_isLocked ? "" : "check_lineup");
    showApplyButton();
}

void PlayerLineupUi::setTacticalData(double hardness, double alignment)
{
    m_tactics->setTacticalData(hardness, alignment);
}

void PlayerLineupUi::setLineupValues(const Ref<LineupValuesVo>& values, bool isAnimated)
{
    // While a slider is dragged the values appear at once, even if the caller asks for animation,
    // since new ones may follow quickly.
    m_values->setLineupValues(values, isAnimated && !m_tactics->isChanging(), m_isLocked);
}

void PlayerLineupUi::setSelectedActioncards(const Ref<List<Ref<ActionCardSlotVo>>>& cardSlots, bool isLocked)
{
    // Has to come first, because placedCards reads the cards back from m_cards.
    m_cards->setSelectedActioncards(cardSlots, isLocked);
    // The exchange stores the new list and compares the previous one with it. Another list gives a
    // new starting point, whose cards count as saved. With the same list, cards that differ from
    // the saved ones set the flag; putting the old cards back does not clear it, only another list
    // or keepCards does.
    if (!(std::exchange(m_cardSlots, cardSlots) == cardSlots)) { // of another match
        m_savedCards = placedCards();
        m_haveCardsChanged = false;
    } else if (!isLocked && placedCards() != m_savedCards)
        m_haveCardsChanged = true;
    showApplyButton();
}

// What has changed

std::vector<Ref<ActionCardVo>> PlayerLineupUi::placedCards() const
{
    std::vector<Ref<ActionCardVo>> cards;
    // A slot without a card adds a null, so places count too: a card moved from the first slot to
    // the second turns {A, null} into {null, A}, which is a change.
    for (const auto& slot : elements<ActionCardSlotVo>(m_cards->placedActionsCards()))
        cards.push_back(slot->actionCard);
    return cards;
}

void PlayerLineupUi::keepCards()
{
    m_savedCards = placedCards();
    m_haveCardsChanged = false;
    showApplyButton();
}

void PlayerLineupUi::setTacticsChanged(bool haveChanged)
{
    m_hasTacticsChanged = haveChanged;
    showApplyButton();
}

LineupChanges PlayerLineupUi::changes() const
{
    // While locked there is nothing to save. An invalid line-up is held back without blocking the
    // rest: with changed tactics and an invalid line-up the result is { true, false }, and the
    // button stays enabled.
    return { !m_isLocked && (m_hasTacticsChanged || m_haveCardsChanged),
        !m_isLocked && m_isValid && m_isModified };
}

void PlayerLineupUi::showApplyButton()
{
    // A locked screen can only be closed, so its button is always enabled. To be called after each
    // change of a flag that changes() reads, or the button shows the old state.
    m_apply->setLabel(m_isLocked ? _("close") : _("apply"));
    m_apply->setEnabled(m_isLocked || changes().any());
}

// Goes by the same flag as the label, so that the button does what it says.
void PlayerLineupUi::applyPressed() { (m_isLocked ? closeClickSignal : applySignal).dispatch(changes()); }

void PlayerLineupUi::help() { (IsInLineUpTab() ? linupHelpSignal : tacticHelpSingal).dispatch(); }
