/*
 * Sums up the players of a line-up and remembers the result for teams other than the own. For a
 * match, both sides go through currentValues, which sums the own line-up afresh and reuses a
 * stored record for another team until that team has a newer time stamp. Records of the backend go
 * into the same store, stamped with the server time, so the same rule decides how long they serve.
 */
#include "modules/team/model/LineupValuesProxy.h"

#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/match/model/mapper/LineupValuesMapper.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"

Ref<LineupValuesVo> LineupValuesProxy::getValuesByTeam(const Ref<TeamVO>& team, const Ref<MatchVO>& match)
{
    const auto values = currentValues(team);
    const auto opponent = !match ? Ref<TeamVO>() : match->teamA == team ? match->teamB : match->teamA;
    const auto opposing = opponent ? currentValues(opponent) : Ref<LineupValuesVo>();
    // With 5000 fans against 4000 and no bonus on either side, the first team gets one. Equal
    // numbers give none.
    if (!values || !opposing || values->fanBonus != 0 || opposing->fanBonus != 0
        || team->fans <= opponent->fans)
        return values;
    const auto withBonus = make<LineupValuesVo>(*values); // it counts for this match alone
    withBonus->fanBonus = calculateFanBonus(team);
    return withBonus;
}

Ref<LineupValuesVo> LineupValuesProxy::currentValues(const Ref<TeamVO>& team)
{
    const auto lineups = find<LineUpProxy>();
    const auto own = find<TeamProxy>()->myTeam();
    if (own && own->id == team->id)
        return getValuesByLineup(lineups->getPresentLineup(team));

    const auto known = m_values.value(team->id);
    const auto saved = lineups->getLineupByTeam(team);
    // A record stamped 100 serves while the team's stamp is at most 100; at 120 the line-up is
    // summed anew. Without a saved line-up there is nothing to sum, so even an old record is
    // returned.
    if (!saved || (known && !(known->timeStamp < team->timeStamp)))
        return known;
    const auto summed = getValuesByLineup(saved);
    summed->timeStamp = find<SuperTimerProxy>()->serverTime();
    m_values.insert(team->id, summed);
    return summed;
}

Ref<LineupValuesVo> LineupValuesProxy::getValuesByLineup(const Ref<LineUpVo>& lineup) const
{
    const auto sum = make<LineupValuesVo>();
    if (!lineup)
        return sum;
    sum->numPlayers = 0;
    for (const auto& part : *lineup->zoneInstances)
        for (const auto& player : *part->players) {
            // Empty places add nothing and don't count as players.
            if (!player)
                continue;
            ++sum->numPlayers;
            sum->freshness += player->freshness;
            sum->baseOffense += player->baseOffense;
            sum->baseDefense += player->baseDefense;
            sum->baseMidfield += player->baseMidfield;
            sum->offense += player->offense;
            sum->defense += player->defense;
            sum->midfield += player->midfield;
        }
    const auto team = lineup->team;
    const bool isSaved = lineup == find<LineUpProxy>()->getLineupByTeam(team);
    // Without tactics of its own, a line-up is rated with those of the team.
    const auto edited = isSaved ? Ref<TempLineUpVo>() : lineup.as<TempLineUpVo>(); // with tactics of its own
    sum->alignment = toInt(edited ? edited->alignment : team->alignment);
    sum->hardness = toInt(edited ? edited->hardness : team->hardness);
    sum->morale = team->morale;
    sum->fans = team->fans;
    sum->fanBonus = team->fanBonus;
    return sum;
}

int LineupValuesProxy::calculateFanBonus(const Ref<TeamVO>&) const { return 100; }

void LineupValuesProxy::updateLineupValues(const Value& told)
{
    const Value record = find<CommunicatorRequestProxy>()->newest<LineupValuesVo>(told);
    const auto id = readMember(record, "id").to<QString>();
    if (id.isEmpty())
        return;
    auto& values = m_values[id];
    if (!values)
        values = make<LineupValuesVo>();
    LineupValuesMapper().mapData(values, record);
    values->timeStamp = find<SuperTimerProxy>()->serverTime();
    // Listeners get a Ref of their own: if one asks for values, the insert in currentValues may
    // move the entries of the hash, and the reference would dangle.
    send(TeamDefines::INFO_LINEUP_VALUES_UPDATE, Ref(values));
}
