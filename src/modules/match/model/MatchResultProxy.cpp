/*
 * Holds results of matches back until they may be shown. A result reaches `add` by two ways: told
 * by the server, once its match has been loaded, or from `matchFinished` when the replay ends.
 * `add` queues and announces it if the match is over and no longer replayed. `confirmResult` takes
 * it off the queue and announces the one now at the front.
 */
#include "modules/match/model/MatchResultProxy.h"

#include "common/crafting/model/LootItemProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/team/model/PlayerProxy.h"

namespace {

auto ofMatch(const Ref<MatchVO>& match)
{
    return [match](const Ref<MatchRewardVo>& result) { return result->match.lock() == match; };
}

/// The result tells of them, also when it is read again.
bool hurtsSomebody(const MoveVo& move)
{
    return std::ranges::any_of(elements<MatchEventVo>(move.events),
        [](const auto& event) { return event->type == MatchDefines::MATCH_EVENT_TYPE_INJURED; });
}

} // namespace

MatchResultProxy::MatchResultProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>())
{
}

void MatchResultProxy::onRegister()
{
    m_mapper->addDataProvider("player_id", "player", { &*find<PlayerProxy>(), &PlayerProxy::getPlayerById });
    m_mapper->addDataProvider(
        "loot_items", "lootItems", { &*find<LootItemProxy>(), &LootItemProxy::getLootItemsByIds });
}

void MatchResultProxy::addRawMatchRewards(const Value& values)
{
    const auto id = readMember(values, "match_id").to<QString>();
    if (id.isEmpty())
        return;
    const auto result = make<MatchRewardVo>();
    m_mapper->mapData(result, values);
    const auto matches = find<MatchProxy>();
    result->match = matches->getMatchById(id);
    // Stored before the match is asked for, because `onMatchLoaded` finds the result only by the
    // match's id. A second result for the same id replaces the first.
    m_received.insert(id, result);
    matches->loadMatchById(id, true, true, Handler(this, &MatchResultProxy::onMatchLoaded));
}

void MatchResultProxy::onMatchLoaded(const Ref<MatchVO>& match)
{
    if (const auto result = m_received.value(match->id))
        add(result);
}

void MatchResultProxy::matchFinished(const Ref<MatchVO>& match)
{
    const auto told = m_received.value(match->id); // says more than the match's own record
    const auto result = told ? told : match->rewards;
    if (!result)
        return;
    result->match = match;
    add(result);
}

void MatchResultProxy::add(const Ref<MatchRewardVo>& result)
{
    const auto match = result->match.lock();
    // Set even if the result is held back or dropped below; until then `confirmResult` does
    // nothing.
    m_hasAnyResult = true;
    // The server and the end of the replay may both bring a result for one match. Only the first
    // is queued, and none after it was confirmed.
    if (m_confirmed->contains(match) || std::ranges::any_of(m_queue, ofMatch(match)))
        return;
    const bool isOver = match->isFinished || match->isCanceled;
    // Nothing is lost here: the replay takes its match off the active ones before it calls
    // `matchFinished`, which comes back with the result.
    if (!isOver || find<MatchSimulationProxy>()->activeMatches()->contains(match))
        return; // until `matchFinished`
    m_queue.push_back(result);
    send(MatchDefines::INFO_MATCH_RESULT_AVAILABLE, result);
}

void MatchResultProxy::confirmResult(const Ref<MatchVO>& match)
{
    if (!m_hasAnyResult)
        return;
    std::erase_if(m_queue, ofMatch(match));
    m_confirmed->add(match);
    m_received.remove(match->id);
    for (const auto& half : elements<HalfTimeVo>(match->halftimes))
        for (const auto& segment : *half->segments) // nobody watches it any more
            std::erase_if(segment->moves->items, [](const auto& move) { return !hurtsSomebody(*move); });
    // It was announced when it came in; telling it again lets several results be shown one after
    // the other.
    if (!m_queue.empty())
        send(MatchDefines::INFO_MATCH_RESULT_AVAILABLE, m_queue.front());
}

Standing MatchResultProxy::getFinalStanding(const Ref<MatchVO>& match) const
{
    return { match->teamPointsA, match->teamPointsB };
}

std::optional<Standing> MatchResultProxy::getHalftimeStanding(const Ref<MatchVO>& match) const
{
    return match->halftimeStanding();
}
