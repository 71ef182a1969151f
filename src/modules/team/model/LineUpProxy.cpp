/*
 * Keeps the saved line-up of each team and a draft that the player edits, and judges whether a
 * line-up may play and what it costs in contracts. The server's records fill the saved one, while
 * edits change just the draft. Applying sends a snapshot of the draft, which becomes the saved
 * line-up only when the server has answered. Saved line-ups are found by the team object's
 * address, so callers must use the same object for a team. INFO_LINEUP_CHANGED follows changes to
 * either.
 */
#include "modules/team/model/LineUpProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/errors/InvalidArgumentError.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/TeamModels.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

namespace {

// Needed besides the zones' own limits, which add up to 14 (1 + 5 + 5 + 3).
constexpr int MAX_PLAYERS = 11;

/// False if the player isn't in it.
bool dropFrom(const LineUpVo& lineup, const Ref<PlayerVo>& player)
{
    // A player stands both in the flat list and in his zone's list. Both must lose him, or the
    // head count and contracts would disagree with the zones.
    auto found = std::erase(lineup.players->items, player);
    for (const auto& part : *lineup.zoneInstances)
        found += std::erase(part->players->items, player);
    return found > 0;
}

int contractsOf(const std::vector<Ref<PlayerVo>>& players)
{
    int sum = 0;
    for (const auto& player : players)
        sum += player->neededContracts;
    return sum;
}

} // namespace

LineUpProxy::LineUpProxy()
    : Proxy(NAME)
    , m_zones(make<Zones>(Zones {
          make<ZoneVo>(TeamDefines::ZONE_KEEPER, 1, 1, _("Keeper")),
          make<ZoneVo>(TeamDefines::ZONE_DEFENDER, 5, 1, _("Defense")),
          make<ZoneVo>(TeamDefines::ZONE_MIDFIELDER, 5, 1, _("Midfield")),
          make<ZoneVo>(TeamDefines::ZONE_OFFENDER, 3, 1, _("Offense")),
      }))
{
}

Ref<ZoneVo> LineUpProxy::getZoneById(const QString& id) const
{
    for (const auto& zone : *m_zones)
        if (zone->id == id)
            return zone;
    // An unknown id is an error here, not an empty result.
    throw InvalidArgumentError("id", id);
}

// Saved line-ups

Ref<LineUpVo> LineUpProxy::getLineupByTeam(const Ref<TeamVO>& team) const
{
    const auto saved = m_saved.find(team.get());
    return saved == m_saved.end() ? Ref<LineUpVo>() : saved->second;
}

void LineUpProxy::setLineup(const Ref<TeamVO>& team, const Value& record)
{
    // An existing record is emptied and filled again instead of being replaced, so those who hold
    // it see the new line-up.
    auto& saved = m_saved[team.get()];
    if (!saved)
        saved = make<LineUpVo>();
    saved->team = team;
    saved->players->items.clear();
    saved->zoneInstances->items.clear();
    const Value playersByZone = readMember(record, "line_up"); // an empty list if there is none
    // Without players by zone the line-up stays empty, and neither the marking nor the renewal of
    // the draft below takes place.
    if (!playersByZone.isObject() || playersByZone.is<AnyList>())
        return;
    const auto players = find<PlayerProxy>();
    // A part is made for each zone, even one without players, and the flat list follows the zones'
    // order, keeper first.
    for (const auto& zone : *m_zones) {
        const auto part
            = make<ZoneInstanceVo>(zone, *players->getPlayersByIds(readMember(playersByZone, zone->id)));
        saved->zoneInstances->add(part);
        saved->players->items.insert(saved->players->end(), part->players->begin(), part->players->end());
    }
    // Of others that waits for the squad: their strength is summed up before.
    if (const auto matches = find<IMatchSimulation>(); matches && team == find<TeamProxy>()->myTeam())
        matches->markPlayers(team);
    // Comes after the marking, so that a renewed draft begins with what the running match has
    // shown.
    updateTempLineupByTeam(team);
}

void LineUpProxy::removePlayer(const Ref<TeamVO>& team, const Ref<PlayerVo>& player)
{
    if (!team)
        return;
    const auto sent = find<CommunicatorRequestProxy>()->lastSent<TempLineUpVo>(
        CommunicatorApiDefines::SET_LINEUP, team); // which may become the saved one
    for (const auto& lineup : { getLineupByTeam(team), Ref<LineUpVo>(sent) })
        if (lineup)
            dropFrom(*lineup, player);
    send(TeamDefines::INFO_LINEUP_CHANGED, team);
}

// Goes further than removePlayer, which leaves the draft alone. The draft is looked up without
// opening one, so forgetting a player doesn't start an edit.
void LineUpProxy::forgetPlayer(const Ref<TeamVO>& team, const Ref<PlayerVo>& player)
{
    if (const auto draft = m_draft.find(team))
        dropFrom(*draft, player);
    removePlayer(team, player);
    if (const auto saved = getLineupByTeam(team))
        outdateOlder(saved);
}

/// Answers that are older, and late, don't bring back how the line-up was.
void LineUpProxy::outdateOlder(const Ref<LineUpVo>& lineup) const
{
    find<CommunicatorRequestProxy>()->accepted<TeamVO>(
        lineup->team->id, { { "line_up", make<TeamLineupParameters>(lineup) } });
}

// Prefers what is being edited. Unlike getTempLineupByTeam it doesn't open a draft, so it can be
// used just for reading.
Ref<LineUpVo> LineUpProxy::getPresentLineup(const Ref<TeamVO>& team) const
{
    const auto draft = m_draft.find(team);
    return draft ? Ref<LineUpVo>(draft) : getLineupByTeam(team);
}

// The copy

Ref<TempLineUpVo> LineUpProxy::getTempLineupByTeam(const Ref<TeamVO>& team) { return m_draft.open(team); }

void LineUpProxy::updateTempLineupByTeam(const Ref<TeamVO>& team)
{
    if (m_draft.find(team)) // else the next one begins with it
        m_draft.renew(team);
}

Ref<ZoneInstanceVo> LineUpProxy::getZoneInstanceByZone(const Ref<ZoneVo>& zone, const Ref<TeamVO>& team)
{
    // Opens the draft if there is none, so the part returned belongs to the draft and can be
    // handed to addPlayerToZoneInstance.
    if (const auto copy = getTempLineupByTeam(team))
        for (const auto& part : *copy->zoneInstances)
            if (part->zone == zone)
                return part;
    return {};
}

void LineUpProxy::addPlayerToZoneInstance(
    const Ref<TeamVO>& team, const Ref<PlayerVo>& player, const Ref<ZoneInstanceVo>& zoneInstance, int index)
{
    const auto copy = getTempLineupByTeam(team);
    // The part must be one of this draft's. One from the saved line-up, or from a draft since
    // replaced, is refused without a notification.
    if (!copy || !copy->zoneInstances->contains(zoneInstance))
        return;
    copy->players->add(player);
    auto& players = zoneInstance->players->items;
    // An index within the list inserts before that place, and others append. With three players, 1
    // makes him the second, while -1 and 3 put him last.
    players.insert(
        index >= 0 && index < int(players.size()) ? players.begin() + index : players.end(), player);
    send(TeamDefines::INFO_LINEUP_CHANGED, team);
}

void LineUpProxy::removePlayerFromZoneInstance(const Ref<TeamVO>& team, const Ref<PlayerVo>& player)
{
    const auto copy = getTempLineupByTeam(team);
    if (copy && dropFrom(*copy, player))
        send(TeamDefines::INFO_LINEUP_CHANGED, team);
}

void LineUpProxy::setTacticalAlignment(const Ref<TeamVO>& team, double alignment, double hardness)
{
    const auto copy = getTempLineupByTeam(team);
    if (!copy)
        return;
    // NaN stands for a value that isn't to change, so either can be set alone.
    if (!std::isnan(alignment))
        copy->alignment = alignment;
    if (!std::isnan(hardness))
        copy->hardness = hardness;
    send(TeamDefines::INFO_LINEUP_CHANGED, team);
}

// Saving. The player may go on editing meanwhile.

void LineUpProxy::applyTempLineup()
{
    // The snapshot is kept apart from the draft, so later edits don't alter what was sent. It
    // travels along with the request and comes back to lineupSaved.
    const auto sent = m_draft.snapshot();
    if (!sent)
        return;
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::SET_LINEUP,
            make<TeamLineupParameters>(sent, find<UserDataProxy>()->myUser()->userServerId),
            RequestOptions { .about = { sent, sent->team } }),
        Handler(this, &LineUpProxy::lineupSaved), {}, { sent });
}

void LineUpProxy::lineupSaved(const Ref<ResponseVo>&, const Ref<TempLineUpVo>& sent)
{
    const auto team = sent->team;
    team->timeStamp = find<SuperTimerProxy>()->serverTime();
    // The snapshot itself becomes the saved line-up, in place of the former object.
    m_saved[team.get()] = sent;
    outdateOlder(sent);
    // A draft edited in the meantime stays open, so that those edits aren't lost.
    if (!m_draft.isEdited())
        m_draft.drop();
    send(TeamDefines::INFO_LINEUP_CHANGED, team);
    send(TeamDefines::INFO_LINEUP_UPDATE, sent);
}

void LineUpProxy::applyTactics()
{
    const auto sent = m_draft.snapshot();
    if (!sent)
        return;
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::SET_TACTICS,
            make<TeamTacticsParameters>(sent, find<UserDataProxy>()->myUser()->userServerId),
            RequestOptions { .about = { sent, sent->team } }),
        Handler(this, &LineUpProxy::tacticsSaved), {}, { sent });
}

void LineUpProxy::tacticsSaved(const Ref<ResponseVo>&, const Ref<TempLineUpVo>& sent)
{
    const auto team = sent->team;
    // Tactics are written to the team's own record. The saved line-up isn't replaced and the draft
    // stays open, as players moved in it haven't been sent.
    team->alignment = sent->alignment;
    team->hardness = sent->hardness;
    find<CommunicatorRequestProxy>()->accepted<TeamVO>(
        team->id, { { "tactical_alignment", sent->alignment }, { "hardness", sent->hardness } });
    team->timeStamp = find<SuperTimerProxy>()->serverTime();
    send(TeamDefines::INFO_LINEUP_UPDATE, sent);
}

// Rules

bool LineUpProxy::isAddPlayerAllowed(
    const Ref<ZoneInstanceVo>& zoneInstance, const Ref<PlayerVo>& player) const
{
    return player->zone == zoneInstance->zone
        && zoneInstance->players->size() < zoneInstance->zone->maxPlayers;
}

bool LineUpProxy::canPlay(const Ref<PlayerVo>& player, const Ref<MatchVO>& match) const
{
    const auto status = find<PlayerProxy>()->getPlayerStatus(player, match);
    // The moment of the cure counts as fit: cured at 1000, he can play at a server time of 1000. A
    // suspension of even one match rules him out.
    return status->injuryCuredTimestamp <= find<SuperTimerProxy>()->serverTime()
        && status->numSuspendedMatches == 0;
}

bool LineUpProxy::canPlayerBeLinedUp(
    const Ref<PlayerVo>& player, const Ref<LineUpVo>& lineup, const Ref<MatchVO>&) const
{
    // Without a line-up the saved one of his team is checked; if that is missing too, he may be
    // lined up. This just rules out a second place, not injuries or full zones.
    const auto checked = lineup ? lineup : getLineupByTeam(player->team.lock());
    return !checked || std::ranges::none_of(*checked->zoneInstances, [&](const Ref<ZoneInstanceVo>& part) {
        return part->players->contains(player);
    });
}

int LineUpProxy::getMaximumPlayers(const Ref<LineUpVo>& lineup, const Ref<MatchVO>& match) const
{
    const auto simulation = match ? find<IMatchSimulation>() : Ref<IMatchSimulation>();
    // Those sent off can't be replaced: with two of them the limit is 9. Without a match or a
    // simulation it stays at 11.
    return MAX_PLAYERS - (simulation ? int(simulation->getSuspendedPlayers(match, lineup->team).size()) : 0);
}

bool LineUpProxy::isLineupValid(const Ref<LineUpVo>& lineup, const Ref<MatchVO>& match) const
{
    if (lineup->players->size() > getMaximumPlayers(lineup, match))
        return false;
    // Each zone must be within its limits and each of its players fit, so an empty zone makes the
    // line-up invalid even if the total is right.
    return std::ranges::all_of(*lineup->zoneInstances, [&](const Ref<ZoneInstanceVo>& part) {
        const int size = part->players->size();
        return size >= part->zone->minPlayers && size <= part->zone->maxPlayers
            && std::ranges::all_of(
                *part->players, [&](const auto& player) { return canPlay(player, match); });
    });
}

int LineUpProxy::getNeededContractsByLineup(
    const Ref<LineUpVo>& lineup, const Ref<MatchVO>& match, const Ref<LineUpVo>& previousLineup) const
{
    if (!lineup)
        return 0;
    // A copy, so that striking players from it leaves the line-up as it is. Without a match or a
    // previous line-up all of them are counted.
    auto paid = lineup->players->items;
    if (match && previousLineup) {
        if (!(match->startTimestamp < find<SuperTimerProxy>()->serverTime()))
            return 0; // before the kick-off changes are free
        // After the kick-off just the newcomers count. If A and B played before and now A and C
        // do, only the contracts that C needs are returned.
        std::erase_if(paid, [&](const auto& player) { return previousLineup->players->contains(player); });
    }
    return contractsOf(paid);
}
