/*
 * Keeps one editable copy of a team's line-up and tactics and finds out whether it differs from
 * what was sent last. The copy is built by latest, which prefers the last sent players and tactics
 * and falls back on the saved ones. To detect edits, such a copy is built again and compared, so
 * there is no flag to keep up to date.
 */
#include "modules/team/model/LineupDraft.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/team/model/LineUpProxy.h"

namespace {

Ref<TempLineUpVo> copyOf(const LineUpVo& lineup, double hardness, double alignment)
{
    const auto copy = make<TempLineUpVo>();
    copy->team = lineup.team;
    copy->players->items = lineup.players->items;
    // The zones are shared with the source, but the parts are new objects.
    for (const auto& part : *lineup.zoneInstances)
        copy->zoneInstances->add(make<ZoneInstanceVo>(part->zone, *part->players));
    copy->hardness = hardness;
    copy->alignment = alignment;
    return copy;
}

} // namespace

Ref<TempLineUpVo> LineupDraft::find(const Ref<TeamVO>& team) const
{
    return m_lineup && m_lineup->team == team ? m_lineup : Ref<TempLineUpVo>();
}

Ref<TempLineUpVo> LineupDraft::open(const Ref<TeamVO>& team)
{
    // A draft of this team keeps its edits; another team's is replaced, by nothing if this team
    // has no saved line-up.
    if (!find(team))
        m_lineup = latest(team);
    return m_lineup;
}

void LineupDraft::renew(const Ref<TeamVO>& team) { m_lineup = latest(team); }

bool LineupDraft::hasNewPlayers() const
{
    // Order counts, too: two players who swap places within a zone are a change.
    return m_lineup
        && !std::ranges::equal(*m_lineup->zoneInstances, *latest(m_lineup->team)->zoneInstances,
            [](const auto& mine, const auto& other) {
                return mine->players->items == other->players->items;
            });
}

/// The backend keeps whole numbers.
bool LineupDraft::hasNewTactics() const
{
    if (!m_lineup)
        return false;
    const auto sent = latest(m_lineup->team);
    // 50.4 against 50 is no change; 50.5 is one, as it rounds to 51.
    const auto differs = [](double mine, double other) { return roundHalfUp(mine) != roundHalfUp(other); };
    return differs(m_lineup->hardness, sent->hardness) || differs(m_lineup->alignment, sent->alignment);
}

Ref<TempLineUpVo> LineupDraft::snapshot() const
{
    return m_lineup ? copyOf(*m_lineup, m_lineup->hardness, m_lineup->alignment) : Ref<TempLineUpVo>();
}

/// What the team's line-up and tactics will be once the backend has answered.
Ref<TempLineUpVo> LineupDraft::latest(const Ref<TeamVO>& team) const
{
    const auto saved = m_lineups.getLineupByTeam(team);
    if (!saved)
        return {};
    const auto channel = m_lineups.find<CommunicatorRequestProxy>();
    // The two requests are independent: tactics sent alone are combined with the saved players.
    const auto lineup = channel->lastSent<TempLineUpVo>(CommunicatorApiDefines::SET_LINEUP, team);
    const auto tactics = channel->lastSent<TempLineUpVo>(CommunicatorApiDefines::SET_TACTICS, team);
    const auto draft = copyOf(lineup ? *lineup : *saved, tactics ? tactics->hardness : team->hardness,
        tactics ? tactics->alignment : team->alignment);
    if (draft->zoneInstances->isEmpty()) // nobody was ever lined up
        for (const auto& zone : *m_lineups.getAllZones())
            draft->zoneInstances->add(make<ZoneInstanceVo>(zone));
    return draft;
}
