#pragma once

#include "modules/sound/SoundUi.h"
#include "modules/team/view/ui/PlayerListUi.h"
#include "modules/team/view/ui/utils/PlayerState.h"
#include "ui/components/Button.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/components/behaviors/Selection.h"

/// The players of one part of the pitch, side by side in the middle: a `ZoneInstanceVo`.
class LineupZoneInstanceRenderer : public WidgetRenderer {
public:
    LineupZoneInstanceRenderer(
        const PlayerStatusCallback& getPlayerStatus, const ListUi::Behaviors& playerBehaviors);

protected:
    void render(const Value& zoneInstance) override;

private:
    const Ref<ListUi> m_players;
    Ref<ZoneVo> m_zone;
};

/// The squad beside the pitch with the line-up. Whoever is chosen on one side goes to the other one by a
/// button.
class LineupUi : public Object {
public:
    using Condition = std::function<bool(const Ref<PlayerVo>&)>;

    /// Whether there is room for a player, and whether that player may be lined up at all.
    LineupUi(const Condition& canBeAdded, const Condition& canBeLinedUp,
        const PlayerStatusCallback& getPlayerStatus, const Ref<SoundUi>& confirmSound);

    Signal<Ref<PlayerVo>> addToZoneSignal;
    Signal<Ref<PlayerVo>> removeSignal;
    decltype(Button::clickSignal)& buyContractsSignal() const { return m_buy->clickSignal; }

    /// The groups of the squad.
    void setZones(const List<Ref<ZoneVo>>& zones) { m_squad->setZones(zones); }
    /// A locked one is another club's.
    void setLineup(const Ref<LineUpVo>& lineup, bool isLocked);
    void setTeam(const Ref<TeamVO>& team) { m_squad->setData(squadOf(team)); }
    void setNumPlayers(int linedUp, int maximum);
    /// Without a maximum above 0 there is no limit, and nothing to show.
    void setSubstitutionCount(int used, int maximum);
    /// In contracts. Once a match has started, changes cost extra.
    void setLineupCost(int needed, double available, int extra = 0, bool hasMatchStarted = false);
    void setLineupEditable(bool isEditable);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    bool canBeUsed(const Ref<PlayerVo>& player) const;
    void squadPlayerPicked(const Value& player);
    void linedUpPlayerPicked();
    void add();
    void remove();
    /// A number in a box, with a warning.
    void showCount(const char* name, int count, int maximum, bool warns);

    const Ref<Clip> m_clip;
    const Condition m_canBeAdded, m_canBeLinedUp;
    Widgets m_widgets;
    const Ref<ui::ChoiceSelectionBehavior> m_squadChoice, m_lineupChoice;
    const Ref<PlayerListUi> m_squad;
    const Ref<ListUi> m_rows;
    const Ref<Button> m_in, m_out, m_buy;
    Ref<LineUpVo> m_lineup;
    bool m_isLocked = false;
};
