/*
 * Declares the line-up screen and the record of what it could save. Its user talks to one object:
 * data goes in through the setters, and actions come out through the screen's own signals or those
 * of its parts, which are handed out by reference. The flags at the end of the class are written
 * by the setters and joined by changes() into the LineupChanges that the signals carry.
 */
#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "common/ui/components/TabUi.h"
#include "modules/team/view/ui/ActionCardSelectionUi.h"
#include "modules/team/view/ui/LineupUi.h"
#include "modules/team/view/ui/TacticsUi.h"
#include "modules/team/view/ui/TeamValuesUi.h"

/// What there is to save.
struct LineupChanges {
    bool tactics = false; // or cards
    bool lineup = false; // and it is valid

    bool any() const { return tactics || lineup; }
};

/// The screen of line-up and tactics. It offers to save what has changed.
class PlayerLineupUi : public Object {
public:
    using ClickSignal = PopupHeaderUi::ClickSignal;

    PlayerLineupUi(const LineupUi::Condition& isAddPlayerPossible, const LineupUi::Condition& canBeLinedUp,
        const PlayerStatusCallback& getPlayerStatus, const InventoryActionCardRenderer::Count& countInventory,
        const InventoryActionCardRenderer::Count& getActionCardIndex);

    // Each carries what could be saved at that moment. The apply button of a locked screen sends
    // closeClickSignal, just as the header's close button does, so applySignal comes only from an
    // unlocked one.
    Signal<LineupChanges> applySignal, closeClickSignal, remoralizeSignal;
    Signal<> linupHelpSignal, tacticHelpSingal;
    ClickSignal* repeatTutorialSignal() const { return m_header->repeatTutorialSignal(); }
    Signal<QString>& tabChangedSignal() const { return m_tabs->tabChangeSignal; }
    ClickSignal& refreshSignal() const { return m_values->refreshSignal(); }
    // Theirs say what the player does on the tabs.
    const Ref<LineupUi>& lineup() const { return m_lineup; }
    const Ref<TacticsUi>& tactics() const { return m_tactics; }
    const Ref<ActionCardSelectionUi>& cards() const { return m_cards; }

    /// Opens the first tab; another club has only that.
    void setStateNames(const QString& first, const QString& second = {});
    // The click sound serves both for confirming and for selecting.
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close, const Ref<SoundVO>& drag,
        const Ref<SoundVO>& drop);
    void setNpc(const Ref<NpcVo>& npc);
    void setTeam(const Ref<TeamVO>& team, bool isAnimated = true);
    void setLineup(const Ref<LineUpVo>& lineup, bool isLocked);
    // Both are needed: a line-up is offered for saving only if it is valid and modified.
    void setLineupValid(bool isValid, bool isModified);
    void setTacticalData(double hardness, double alignment);
    void setLineupValues(const Ref<LineupValuesVo>& values, bool isAnimated = true);
    void setSelectedActioncards(const Ref<List<Ref<ActionCardSlotVo>>>& cardSlots, bool isLocked);

    // The caller decides this; unlike the cards, the tactics are not compared with a saved state
    // here.
    void setTacticsChanged(bool haveChanged);
    /// The cards that are shown now count as saved.
    void keepCards();
    // Compares names, so the two tabs need different ones. There must be a tab already: call
    // setStateNames first.
    bool IsInLineUpTab() const { return m_tabs->currentTabName() == m_tabs->tabNames().front(); }

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    LineupChanges changes() const;
    std::vector<Ref<ActionCardVo>> placedCards() const;
    void showApplyButton();
    void applyPressed();
    void help();

    // Members are initialised in the order in which they stand here. The clips, m_widgets and the
    // sounds must stay above the parts that are built from them.
    const Ref<Clip> m_clip, m_tacticsClip;
    Widgets m_widgets;
    const Ref<SoundUi> m_confirmSound, m_selectSound, m_dragSound, m_dropSound;
    const Ref<LineupUi> m_lineup;
    const Ref<TacticsUi> m_tactics;
    const Ref<ActionCardSelectionUi> m_cards;
    const Ref<PopupHeaderUi> m_header;
    const Ref<Button> m_apply;
    const Ref<TabUi> m_tabs;
    const Ref<TeamValuesUi> m_values;

    bool m_isLocked = false;
    bool m_isValid = false, m_isModified = false; // the line-up
    bool m_hasTacticsChanged = false, m_haveCardsChanged = false;
    // The list of the last call, by which setSelectedActioncards tells another match from a change
    // within the same one.
    Ref<List<Ref<ActionCardSlotVo>>> m_cardSlots;
    std::vector<Ref<ActionCardVo>> m_savedCards; // one for each slot
};
