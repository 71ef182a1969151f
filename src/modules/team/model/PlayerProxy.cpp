/*
 * Keeps one shared record for each player id and brings it up to date from squads, server events,
 * running matches and paid services. Records of the backend pass through fill, which maps them,
 * stamps the player and renews the delayed updates; the callers then take care of resources,
 * injuries and notifications. Injuries end by a timer that checkInjury sets and heal answers.
 * Cards and injuries from a match also take the player out of the line-up.
 */
#include "modules/team/model/PlayerProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/asyncupdate/AsyncUpdateProxy.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/TeamModels.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/mapper/PlayerMapper.h"
#include "utils/list/Lists.h"

namespace {

// Ranks a second yellow above a straight red, and both above a plain yellow.
int severity(const CardVo& card)
{
    return card.type == CardVo::YELLOW_RED ? 2 : card.type == CardVo::RED ? 1 : 0;
}

/// The most severe card that counts in the match, the first of several.
Ref<CardVo> activeCard(const PlayerVo& player, const QString& matchId, bool isSuspended)
{
    Ref<CardVo> worst;
    // A card of this match counts whatever its type. A suspended player may owe that to an earlier
    // match, so cards from there count as well, except plain yellows. The strict comparison keeps
    // the first of equally severe cards.
    for (const auto& card : player.cardsData ? player.cardsData->items : std::vector<Ref<CardVo>>())
        if ((card->matchId == matchId || (isSuspended && card->type != CardVo::YELLOW))
            && (!worst || severity(*card) > severity(*worst)))
            worst = card;
    return worst;
}

Ref<Dict> premiumService(const Value& playerIds, int premiumMoney)
{
    return make<Dict>(Dict { { "players", playerIds }, { "withPremiumMoney", premiumMoney } });
}

} // namespace

PlayerProxy::PlayerProxy()
    : Proxy(NAME)
{
}

void PlayerProxy::onRegister()
{
    // Held weakly, so that the mapper's function doesn't keep the proxy alive.
    const Weak<GridItemInstanceProxy> items = find<GridItemInstanceProxy>();
    m_mapper = make<PlayerMapper>(find<TeamProxy>(), find<LineUpProxy>(), find<ResourceProxy>(),
        ResourceMapper([items](const QString& id) { return items->getItemInstanceByUid(id); }));
    // Delayed updates are mapped by the same mapper as the records in fill.
    find<AsyncUpdateProxy>()->addMapper(&Class::of<PlayerVo>(), m_mapper);
}

// Looking up

Ref<PlayerVo> PlayerProxy::getPlayerById(const QString& id)
{
    // Unlike find, get begins an empty record for an unknown id, so others can refer to the player
    // before the data arrives.
    return id.isEmpty() ? Ref<PlayerVo>() : m_players.get(id);
}

Ref<Players> PlayerProxy::getPlayersByIds(const Value& ids)
{
    const auto players = make<Players>();
    for (const Value& id : elements(ids))
        if (const auto player = getPlayerById(id.to<QString>()))
            players->add(player);
    return players;
}

Ref<PlayerStatusVo> PlayerProxy::getPlayerStatus(const Ref<PlayerVo>& player, const Ref<MatchVO>& match) const
{
    const auto status = make<PlayerStatusVo>();
    const auto suspensions
        = player->suspendedMatchIds ? player->suspendedMatchIds->items : std::vector<QString>();
    const bool isSuspended = match && std::ranges::count(suspensions, match->id) > 0;
    if (match)
        status->activeCard = activeCard(*player, match->id, isSuspended);
    // Counts the suspensions whose matches are still to be finished. Suspended for A, B and C with
    // A finished, the player has 2, whether asked without a match or for C. For a match D without
    // a suspension the number isn't set.
    if (const auto matches = find<IMatches>(); matches && (!match || isSuspended))
        status->numSuspendedMatches = int(std::ranges::count_if(
            suspensions, [&](const QString& id) { return !matches->getMatchById(id)->isFinished; }));
    if (player->injuriesData && player->injuriesData->time >= find<SuperTimerProxy>()->serverTime())
        status->injuryCuredTimestamp = player->injuriesData->time;
    status->activeTraining = bool(find<TrainingInstanceProxy>()->getTrainingInstanceByPlayer(player));
    return status;
}

bool PlayerProxy::isLeaving(const Ref<PlayerVo>& player) const
{
    // The team is lost once the player has left; before that, a sale the backend hasn't answered
    // yet counts as leaving.
    return !player->team
        || find<CommunicatorRequestProxy>()->isSentFor(CommunicatorApiDefines::SELL_PLAYER, player);
}

// What the backend tells

void PlayerProxy::loadPlayersByTeam(const Ref<TeamVO>& team, const Value& answerTo)
{
    // The team and answerTo travel with the request and come back as the last arguments of
    // setSquad.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_TEAM_PLAYERS, make<GetTeamPlayersParameters>(team->id)),
        Handler(this, &PlayerProxy::setSquad), {}, { team, answerTo });
}

void PlayerProxy::setSquad(const Ref<ResponseVo>& response, const Ref<TeamVO>& team, const Value& answerTo)
{
    fillSquad(team, response->data);
    answer(answerTo, team);
}

void PlayerProxy::fillSquad(const Ref<TeamVO>& team, const Value& records)
{
    auto& members = team->members->items;
    // Maps ids to positions in the squad, so that a record replaces its member in place. With
    // members a and b, records of b and c leave a alone, put b at 1 again and append c at 2.
    QHash<QString, size_t> places;
    for (size_t i = 0; i < members.size(); ++i)
        places.insert(members[i]->id, i);

    std::vector<Ref<PlayerVo>> loaded;
    for (const Value& record : elements(records)) {
        const auto player = getPlayerById(readMember(record, "id").to<QString>());
        // A record that can't be read is skipped, and the rest of the squad is still loaded.
        if (!player || !fill(player, record))
            continue;
        if (!player->team)
            player->team = team;
        const auto place = places.constFind(player->id);
        if (place != places.constEnd())
            members[*place] = player;
        else {
            // Noted at once, so that a second record of the same player doesn't append them twice.
            places.insert(player->id, members.size());
            members.push_back(player);
        }
        loaded.push_back(player);
    }
    // Notifications wait until the whole squad is filled; otherwise a listener could see half of
    // it.
    for (const auto& player : loaded) {
        find<ResourceProxy>()->addResource(player->resource);
        checkInjury(player);
        send(TeamDefines::INFO_PLAYER_UPDATE, player);
    }
    // This stamp also makes LineupValuesProxy sum the line-up again if its stored values are
    // older.
    team->timeStamp = find<SuperTimerProxy>()->serverTime();
    send(TeamDefines::INFO_TEAM_UPDATE, team);
    markPlayers(team);
}

/// In a running match more may have happened than the records tell.
void PlayerProxy::markPlayers(const Ref<TeamVO>& team) const
{
    // Without a match simulation there is nothing to mark.
    if (const auto matches = find<IMatchSimulation>())
        matches->markPlayers(team);
}

bool PlayerProxy::fill(const Ref<PlayerVo>& player, const Value& told)
{
    const Value record = find<CommunicatorRequestProxy>()->newest<PlayerVo>(told);
    try {
        m_mapper->mapData(player, record);
    } catch (const Error& error) {
        Log::error("player " + player->id + ": " + error.message());
        // The time stamp and the delayed updates stay as they were.
        return false;
    }
    player->timeStamp = find<SuperTimerProxy>()->serverTime();
    const auto updates = find<AsyncUpdateProxy>();
    // Updates planned for the old values must go before those of the new record are set, or they
    // would later change data they weren't meant for.
    updates->removeAsyncUpdates(player);
    updates->replaceUpdates(
        player, readMember(record, "delayed_value_updates"), TeamDefines::INFO_PLAYER_UPDATE);
    return true;
}

/// Ends an injury whose time has come; looks again when it comes.
bool PlayerProxy::checkInjury(const Ref<PlayerVo>& player)
{
    const auto timers = find<SuperTimerProxy>();
    // The old timer goes first, so a changed or cleared injury leaves none behind and there aren't
    // two for one player.
    timers->removeTimerByContent(player);
    const auto injury = player->injuriesData;
    // Written as a negation so that NaN counts as no injury, too.
    if (!injury || !(injury->time > 0))
        return false;
    // With an injury until 500, a call at 400 sets a timer and returns false; a call at 500 ends
    // the injury and returns true.
    if (injury->time > timers->serverTime()) {
        timers->addTimeout(injury->time, player, Handler(this, &PlayerProxy::heal));
        return false;
    }
    *injury = {};
    return true;
}

void PlayerProxy::heal(const Ref<PlayerVo>& player)
{
    // Checked again rather than ended outright: if the injury lasts longer by now, this sets a new
    // timer and sends nothing.
    if (checkInjury(player))
        send(TeamDefines::INFO_PLAYER_UPDATE, player);
}

void PlayerProxy::addRawPlayer(const Value& record)
{
    const auto player = getPlayerById(readMember(record, "id").to<QString>());
    if (player && fill(player, record))
        addPlayerToTeam(player, player->team.lock());
}

void PlayerProxy::removeRawPlayer(const Value& record)
{
    const QString id = readMember(record, "id").to<QString>();
    // Uses find, so that an unknown player isn't created just to be removed.
    const auto player = m_players.find(id);
    if (!player)
        return;
    find<ResourceProxy>()->removeResource(player->resource);
    find<AsyncUpdateProxy>()->removeAsyncUpdates(player);
    const auto team = player->team.lock();
    // A player without a team is removed from the one that the record names.
    removePlayerFromTeam(
        player, team ? team : find<TeamProxy>()->getTeamById(readMember(record, "team_id").to<QString>()));
    // Last, because until then a lookup by id still gives this record instead of beginning an
    // empty one.
    m_players.remove(id);
}

Ref<PlayerVo> PlayerProxy::updatePlayer(const Value& record)
{
    const auto player = m_players.find(readMember(record, "id").to<QString>());
    if (!player || !fill(player, record))
        return {};
    find<ResourceProxy>()->addResource(player->resource);
    // Comes before the notification, so that listeners don't see an injury that is already over.
    checkInjury(player);
    send(TeamDefines::INFO_PLAYER_UPDATE, player);
    markPlayers(player->team.lock());
    return player;
}

void PlayerProxy::addPlayerToTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team)
{
    const auto resources = find<ResourceProxy>();
    // The known record may be this very player. Its resource is taken out before a new one
    // replaces it, or the old one would stay registered with nobody to remove it.
    if (const auto known = m_players.find(player->id))
        resources->removeResource(known->resource);
    player->resource = make<ResourceVO>();
    player->resource->target = player;
    resources->addResource(player->resource);
    m_players.add(player);
    find<TeamProxy>()->addPlayerToTeam(player, team);
}

void PlayerProxy::removePlayerFromTeam(const Ref<PlayerVo>& player, const Ref<TeamVO>& team)
{
    find<TeamProxy>()->removePlayerFromTeam(player, team);
}

// Services. Players may have left while the user thought about it. Nobody pays twice while the backend hasn't
// answered.

void PlayerProxy::restorePlayerFreshnesses(const Ref<Players>& players, int premiumMoney)
{
    const auto channel = find<CommunicatorRequestProxy>();
    const auto url = CommunicatorApiDefines::BOOST_FRESHNESS;
    const auto served = make<Players>();
    // Those who are leaving or whose boost is still unanswered are left out, and if nobody
    // remains, no request is sent.
    for (const auto& player : *players)
        if (!isLeaving(player) && !channel->isSentFor(url, player)) {
            // Shown at once, without waiting for the backend.
            player->freshness = 100;
            served->add(player);
        }
    if (!served->isEmpty())
        channel->sendRequest(make<RequestVo>(url, premiumService(joinValues(served, "id"), premiumMoney),
            RequestOptions { .about = { served->begin(), served->end() } }));
}

void PlayerProxy::healPlayers(const Ref<PlayerVo>& player, int premiumMoney)
{
    if (isLeaving(player))
        return;
    // The injury ends on the client before the backend has answered.
    if (player->injuriesData)
        *player->injuriesData = {};
    find<CommunicatorRequestProxy>()->sendOnce(player,
        make<RequestVo>(CommunicatorApiDefines::HEAL_PLAYERS, premiumService(player->id, premiumMoney)));
}

// Matches

void PlayerProxy::addCardToPlayer(const Ref<PlayerVo>& player, const QString& type, const Ref<MatchVO>& match)
{
    if (!player)
        return;
    const auto card = make<CardVo>();
    card->type = type;
    card->matchId = match->id;
    if (!player->cardsData)
        player->cardsData = make<List<Ref<CardVo>>>();
    player->cardsData->add(card);
    // A plain yellow is just recorded. Other cards suspend the player for this match and cost the
    // place in the line-up.
    if (type != CardVo::YELLOW) {
        if (!player->suspendedMatchIds)
            player->suspendedMatchIds = make<List<QString>>();
        // getPlayerStatus counts the entries, so a match listed twice would count as two
        // suspensions.
        if (!player->suspendedMatchIds->contains(match->id))
            player->suspendedMatchIds->add(match->id);
        find<LineUpProxy>()->removePlayer(player->team.lock(), player);
    }
    send(TeamDefines::INFO_PLAYER_UPDATE, player);
}

void PlayerProxy::addInjuryToPlayer(const Ref<PlayerVo>& player, double healTime, const Ref<MatchVO>& match)
{
    if (!player)
        return;
    // The longer injury wins: with one until 500, news of 400 changes nothing, while 700 replaces
    // it.
    if (!player->injuriesData || player->injuriesData->time < healTime) {
        player->injuriesData = make<InjuryVo>();
        player->injuriesData->matchId = match->id;
        player->injuriesData->time = healTime;
        // Sets the timer for the new time, or ends the injury right away if that has passed. The
        // result isn't needed, as the notification follows in either case.
        checkInjury(player);
    }
    // Done even if the older injury was kept.
    find<LineUpProxy>()->removePlayer(player->team.lock(), player);
    send(TeamDefines::INFO_PLAYER_UPDATE, player);
}
