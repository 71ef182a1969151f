#pragma once

#include "modules/team/model/vo/LineUpVo.h"
#include "runtime/clip/Clip.h"
#include "ui/components/ListUi.h"
#include "ui/components/WidgetRenderer.h"

/// The players of one part of the pitch, a `ZoneInstanceVo`, below its name.
class PlayerListZoneInstanceRenderer : public WidgetRenderer {
public:
    explicit PlayerListZoneInstanceRenderer(
        const ListUi::Factory& row, const ListUi::Behaviors& behaviors = {}, double margin = 10);

    ItemPosition tryGetPosOf(const Value& player) override { return m_rows->tryGetPosOf(player); }

protected:
    void render(const Value& zoneInstance) override;

private:
    const Ref<Clip> m_clip;
    const Ref<ListUi> m_rows;
};

/// A scrolling list of players, grouped by where they play; the offence stands on top.
class PlayerListUi : public ListUi {
public:
    PlayerListUi(const Ref<Container>& container, const Factory& row, double width, double height,
        bool enableMouseInteraction = true, double margin = 10);

    /// From the last group to the first. Nothing is shown before they are known.
    void setZones(const List<Ref<ZoneVo>>& zones);
    /// By the zone's place in `setZones`.
    Ref<Players> getPlayersAtZone(int index) const { return m_groups.at(index)->players; }
    /// Those of the rows, to be set before the first players.
    void setBehaviors(const Behaviors& behaviors) { m_rowBehaviors = behaviors; }
    /// The player's row comes to the top, as far as the list goes on below it.
    void scrollToPlayer(const Ref<PlayerVo>& player);

protected:
    void render(const Value& players) override;

private:
    Ref<ZoneInstanceVo> groupOf(const Ref<ZoneVo>& zone);

    Behaviors m_rowBehaviors;
    std::vector<Ref<ZoneInstanceVo>> m_groups; // one for each zone, then those of players from elsewhere
    std::vector<Ref<PlayerListZoneInstanceRenderer>> m_groupViews;
    bool m_hasZones = false;
};
