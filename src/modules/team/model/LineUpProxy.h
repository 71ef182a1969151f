#pragma once

#include "common/communicator2/Requests.h"
#include "modules/team/model/LineupDraft.h"
#include "runtime/mvc/Proxy.h"

#include <map>

class MatchVO;

/// The line-ups of all loaded teams as the backend has them, and the way to a new one.
class LineUpProxy : public Proxy {
public:
    static constexpr auto NAME = "LineUpProxy";
    using Zones = List<Ref<ZoneVo>>;

    LineUpProxy();

    /// One of `TeamDefines::ZONE_...`; all else is an error.
    Ref<ZoneVo> getZoneById(const QString& id) const;
    /// From the keeper to the offence.
    const Ref<Zones>& getAllZones() const { return m_zones; }

    // Saved line-ups

    /// None before the team is loaded.
    Ref<LineUpVo> getLineupByTeam(const Ref<TeamVO>& team) const;
    /// Reads what a record of the team says of its line-up.
    void setLineup(const Ref<TeamVO>& team, const Value& record);
    /// The player can't play. What is being edited stays as it is.
    void removePlayer(const Ref<TeamVO>& team, const Ref<PlayerVo>& player);
    /// The player has left the team, and what is being edited, too.
    void forgetPlayer(const Ref<TeamVO>& team, const Ref<PlayerVo>& player);
    /// What is being edited, else the saved one: for views that only look.
    Ref<LineUpVo> getPresentLineup(const Ref<TeamVO>& team) const;

    // The copy that the player edits. There is only one; asking for another team's drops it.

    /// None if the team has no saved line-up.
    Ref<TempLineUpVo> getTempLineupByTeam(const Ref<TeamVO>& team);
    /// The copy's part for that zone; none if there is none.
    Ref<ZoneInstanceVo> getZoneInstanceByZone(const Ref<ZoneVo>& zone, const Ref<TeamVO>& team);
    void addPlayerToZoneInstance(const Ref<TeamVO>& team, const Ref<PlayerVo>& player,
        const Ref<ZoneInstanceVo>& zoneInstance, int index = -1);
    void removePlayerFromZoneInstance(const Ref<TeamVO>& team, const Ref<PlayerVo>& player);
    /// NaN leaves a value as it is.
    void setTacticalAlignment(const Ref<TeamVO>& team, double alignment, double hardness);
    /// Takes over the saved line-up; unsaved changes are lost.
    void updateTempLineupByTeam(const Ref<TeamVO>& team);
    void revertTempLineup() { m_draft.drop(); }
    const LineupDraft& draft() const { return m_draft; }
    void applyTempLineup();
    void applyTactics();

    // Rules

    /// Whether the player belongs into that zone and there is room.
    bool isAddPlayerAllowed(const Ref<ZoneInstanceVo>& zoneInstance, const Ref<PlayerVo>& player) const;
    /// Whether the player is neither injured nor suspended for the match.
    bool canPlay(const Ref<PlayerVo>& player, const Ref<MatchVO>& match) const;
    /// Whether the player isn't in the line-up yet: the saved one of the own team if none is given.
    bool canPlayerBeLinedUp(
        const Ref<PlayerVo>& player, const Ref<LineUpVo>& lineup = {}, const Ref<MatchVO>& match = {}) const;
    /// 11, less those who were sent off in the match.
    int getMaximumPlayers(const Ref<LineUpVo>& lineup, const Ref<MatchVO>& match = {}) const;
    bool isLineupValid(const Ref<LineUpVo>& lineup, const Ref<MatchVO>& match = {}) const;
    /// What the line-up costs; with a match and the line-up before, what the change costs.
    int getNeededContractsByLineup(const Ref<LineUpVo>& lineup, const Ref<MatchVO>& match = {},
        const Ref<LineUpVo>& previousLineup = {}) const;

private:
    void outdateOlder(const Ref<LineUpVo>& lineup) const;
    void lineupSaved(const Ref<ResponseVo>& response, const Ref<TempLineUpVo>& sent);
    void tacticsSaved(const Ref<ResponseVo>& response, const Ref<TempLineUpVo>& sent);

    const Ref<Zones> m_zones;
    std::map<const TeamVO*, Ref<LineUpVo>> m_saved; // each holds its team
    LineupDraft m_draft { *this };
};
