/*
 * Replays running matches by the server's time. `startMatch` loads a match, and each answer passes
 * through `onMatchUpdated`, which sets timers for the moves not yet told and plans the next
 * request, until the match is finished or canceled. `onMatchFinished` then ends the replay and
 * hands the match to `MatchResultProxy`. `m_replays` remembers what was announced, since answers
 * repeat segments. The questions of views are worked out from the halves, segments and moves told
 * so far, compared with the current server time.
 */
#include "modules/match/model/MatchSimulationProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/model/vo/ActionCardVo.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/TrackingProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/LineupValuesProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "runtime/app/Errors.h"

#include <ranges>

namespace {

constexpr double END_DELAY = 7000; // ms between the news of a match's end and that of its replay
constexpr double LOAD_PAUSE = 1000; // ms before a match is asked for again that has nothing new
constexpr double LONGEST_PAUSE = 90'000; // ms; nothing else asks what time it is while a match goes on
constexpr double HEALING_TIME = 180'000; // ms

/// The first half's last one; none without any.
Ref<SegmentVo> endOfFirstHalf(const MatchVO& match)
{
    const auto half = match.halftimes ? match.halftimes->at(0) : Ref<HalfTimeVo>();
    return half && !half->segments->isEmpty() ? half->segments->items.back() : Ref<SegmentVo>();
}

/// None if nobody was.
Ref<PlayerVo> injuredIn(const MatchEventVo& event)
{
    if (event.type != MatchDefines::MATCH_EVENT_TYPE_INJURED)
        return {};
    // An event that names a passive player means that one was hurt; the active player counts only
    // without one.
    return event.passivePlayer ? event.passivePlayer : event.activePlayer;
}

/// Null if nobody got one.
const char* cardIn(const MatchEventVo& event)
{
    static constexpr std::pair<int, const char*> CARDS[] {
        { MatchDefines::MATCH_EVENT_TYPE_CARD_YELLOW, CardVo::YELLOW },
        { MatchDefines::MATCH_EVENT_TYPE_CARD_RED, CardVo::RED },
        { MatchDefines::MATCH_EVENT_TYPE_CARD_YELLOW_RED, CardVo::YELLOW_RED },
    };
    const auto found = std::ranges::find(CARDS, event.type, &std::pair<int, const char*>::first);
    return found == std::end(CARDS) ? nullptr : found->second;
}

bool hasCard(const Ref<PlayerVo>& player, const QString& type, const MatchVO& match)
{
    // The match id is compared too, since a player's cards can stem from other matches.
    return player && std::ranges::any_of(elements<CardVo>(player->cardsData), [&](const auto& card) {
        return card->matchId == match.id && card->type == type;
    });
}

} // namespace

// The replay

/// Whatever goes wrong where it is heard, the match goes on.
void MatchSimulationProxy::announce(const QString& name, const Value& body) const
{
    guarded("a running match", [&] { send(name, body); });
}

void MatchSimulationProxy::startMatch(const Ref<MatchVO>& match)
{
    if (m_active->contains(match))
        throw Error("match allready started");
    // Added before the news goes out, so that whoever hears it finds the match among the active
    // ones.
    m_active->add(match);
    match->halftimes = {}; // what an earlier view of it has left
    announce(MatchDefines::INFO_MATCH_STARTED, match);
    find<MatchProxy>()->loadMatchById(
        match->id, true, true, Handler(this, &MatchSimulationProxy::onMatchUpdated));
    // Polling stays off until `onMatchFinished` has taken the last active match away.
    find<CommunicatorRequestProxy>()->stopEventPolling();
}

/// Takes an answer in: sets timers for what it tells, and for the next one.
void MatchSimulationProxy::onMatchUpdated(const Ref<MatchVO>& match)
{
    const auto clock = find<SuperTimerProxy>();
    const double now = clock->serverTime();
    // The circle of requests ends here. Timers of moves set by earlier answers still run during
    // the delay, as the match stays active until `onMatchFinished`.
    if (match->isFinished || match->isCanceled) {
        clock->addDelay(END_DELAY, match, Handler(this, &MatchSimulationProxy::onMatchFinished));
        announce(MatchDefines::INFO_MATCH_UPDATED, match); // who was away hasn't seen its last goals
        return;
    }
    const auto current = getCurrentSegment(getCurrentHalftime(match));
    // Between the halves no segment is running. The first half's last one stands in, so that its
    // remaining moves are told and the break can be timed from its end.
    const auto shown = current ? current : endOfFirstHalf(*match);
    if (!shown) {
        // Nothing has been told of the play yet. A time that is already reached makes `planUpdate`
        // ask again after `LOAD_PAUSE`.
        planUpdate(now, match);
        return;
    }
    auto& replay = m_replays[match->id];
    for (int i = 0; i < shown->moves->size(); ++i) {
        const auto move = shown->moves->at(i);
        const QString place = shown->id + "/" + QString::number(i);
        // A move under way is still told: with a time of 10'000, a duration of 4'000 and a server
        // time of 12'000 it ends at 14'000, so it isn't skipped.
        if (!(move->time > 0) || move->time + move->duration < now || replay.moves.contains(place))
            continue; // in a segment without a start, over, or told
        // Added once for an answer, however many moves it brings. The list is held until the
        // replay is erased, because the timers below can outlast the answer they come from.
        if (replay.told.empty() || replay.told.back() != match->halftimes)
            replay.told.push_back(match->halftimes);
        // Filed under the move, not the match, so `updateMatch` doesn't remove it with the match's
        // timers. A repeated answer can set a second timer for the same place; `onMatchMove` lets
        // only the first through.
        clock->addTimeout(move->time, move, Handler(this, [=, this] { onMatchMove(move, place, match); }));
    }
    for (const auto& team : { match->teamA, match->teamB }) // an answer may come after what it tells
        markPlayers(team);

    // A running segment of known length is followed by a request at its end: started at 100'000
    // and lasting 30'000, at 130'000. Otherwise, with only one half told, the break comes next. In
    // the remaining cases the server is asked again after a short pause.
    if (current && current->duration > 0)
        planUpdate(current->startTimestamp + current->duration, match);
    else if (match->halftimes->size() == 1)
        planBreak(match, shown);
    else
        planUpdate(now, match);
    announce(MatchDefines::INFO_MATCH_UPDATED, match);
}

/// What would follow at once has to wait a moment, or an unfinished answer was asked for again and again.
void MatchSimulationProxy::planUpdate(double time, const Ref<MatchVO>& match)
{
    const auto clock = find<SuperTimerProxy>();
    const double left = time - clock->serverTime();
    // With 200'000 ms left it asks after 90'000, with 20'000 left after 20'000, and with nothing
    // left after 1000. A time that is not a number also ends in the short pause, as the comparison
    // fails.
    clock->addDelay(left > 0 ? std::min(left, LONGEST_PAUSE) : LOAD_PAUSE, match,
        Handler(this, &MatchSimulationProxy::updateMatch));
}

void MatchSimulationProxy::updateMatch(const Ref<MatchVO>& match)
{
    // Clears other timers of this match, so that only one chain of requests goes on for it.
    find<SuperTimerProxy>()->removeTimerByContent(match);
    if (match->isFinished) // somebody else has loaded it
        onMatchUpdated(match);
    else
        find<MatchProxy>()->reloadMatch(match, Handler(this, &MatchSimulationProxy::onMatchUpdated));
}

void MatchSimulationProxy::planBreak(const Ref<MatchVO>& match, const Ref<SegmentVo>& lastSegment)
{
    const auto clock = find<SuperTimerProxy>();
    const double begin = lastSegment->startTimestamp + lastSegment->duration;
    const double end = begin + match->pauseDuration;
    // Without a start the break can't be timed. The negated test also catches a value that is not
    // a number.
    if (!(begin > 0)) {
        planUpdate(begin, match);
        return;
    }
    clock->addTimeout(begin, match, Handler(this, &MatchSimulationProxy::onMatchHalftime));
    // A segment from 500'000 that lasts 30'000, with a pause of 60'000, gives a break from 530'000
    // to 590'000. Before 590'000 a timer waits for the restart. Later the restart is told at once,
    // and the server is asked every second or so until it tells more.
    if (end > clock->serverTime()) {
        clock->addTimeout(end, match, Handler(this, [this](const Ref<MatchVO>& match) {
            onMatchRestart(match);
            updateMatch(match);
        }));
        return;
    }
    onMatchRestart(match);
    planUpdate(end, match);
}

void MatchSimulationProxy::onMatchHalftime(const Ref<MatchVO>& match)
{
    // `std::exchange` sets the flag and returns the old one, so the news goes out once although
    // each answer during the break plans it again.
    if (!std::exchange(m_replays[match->id].halftime, true))
        announce(MatchDefines::INFO_MATCH_HALFTIME, match);
}

void MatchSimulationProxy::onMatchRestart(const Ref<MatchVO>& match)
{
    if (!std::exchange(m_replays[match->id].restart, true))
        announce(MatchDefines::INFO_MATCH_RESTART, match);
}

void MatchSimulationProxy::onMatchMove(
    const Ref<MoveVo>& move, const QString& place, const Ref<MatchVO>& match)
{
    // A timer can fire after the replay has ended. Testing the active matches first also keeps
    // `m_replays[...]` from creating a new record for such a match. The insertion fails if the
    // place was told before.
    if (!m_active->contains(match) || !m_replays[match->id].moves.insert(place).second)
        return;
    const auto clock = find<SuperTimerProxy>();
    for (const auto& event : elements<MatchEventVo>(move->events)) {
        // A highlight that is over gets no timers, but its event is still applied below.
        if (const double end = event->time + event->duration; end >= clock->serverTime()) {
            const auto tell = [&](double time, const char* name) {
                // Runs after this function has returned, so it copies the event and the name
                // instead of referring to them.
                clock->addTimeout(time, event, Handler(this, [=, this] { announce(name, event); }));
            };
            tell(event->time, MatchDefines::INFO_MATCH_HIGHLIGHT_STARTED);
            tell(end, MatchDefines::INFO_MATCH_HIGHLIGHT_FINISHED);
        }
        applyEvent(event, match);
    }
    // Comes after the events were applied, so that listeners find cards and injuries already
    // marked.
    announce(MatchDefines::INFO_MATCH_MOVE_OCCURED, move);
}

/// Cards and injuries are marked on the players.
void MatchSimulationProxy::applyEvent(const Ref<MatchEventVo>& event, const Ref<MatchVO>& match) const
{
    // Must come before the marks below, which change who can play.
    keepStrengths(*match);
    const auto players = find<PlayerProxy>();
    // `markPlayers` can bring the same event here again; the test keeps a player from getting the
    // card twice.
    if (const auto card = cardIn(*event); card && !hasCard(event->activePlayer, card, *match))
        players->addCardToPlayer(event->activePlayer, card, match);
    // Called for any event; the player is null unless somebody was hurt. The healing time counts
    // from now, not from the time of the event.
    players->addInjuryToPlayer(
        injuredIn(*event), find<SuperTimerProxy>()->serverTime() + HEALING_TIME, match);
}

/// Who is out leaves the line-up. Whoever looks later still sees how strong the guests began.
void MatchSimulationProxy::keepStrengths(const MatchVO& match) const
{
    for (const auto& team : { match.teamA, match.teamB })
        if (team)
            find<LineupValuesProxy>()->getValuesByTeam(team);
}

/// Who was hurt may have been healed since, which the player's record tells.
void MatchSimulationProxy::markPlayers(const Ref<TeamVO>& team)
{
    const auto lineups = find<LineUpProxy>();
    // Goes through a copy, so the loop stays valid if something called in it starts or ends a
    // replay.
    for (const auto& match : Matches(*m_active)) {
        if (match->isFinished)
            continue; // the records know all of it
        const auto events = elements<MatchEventVo>(getLastEvents(match));
        // `getLastEvents` gives the newest move first; turned round, earlier moves are caught up
        // with before later ones.
        for (const auto& event : std::views::reverse(events)) {
            const auto card = cardIn(*event);
            const auto player = card ? event->activePlayer : injuredIn(*event);
            if (!player || player->team.lock() != team)
                continue;
            // A missing card is caught up with. Otherwise the player leaves the line-up only if
            // neither test lets him play, so one who has been healed stays in it.
            if (card && !hasCard(player, card, *match))
                applyEvent(event, match);
            else if (!lineups->canPlay(player, match) && !lineups->canPlayerBeLinedUp(player)) {
                keepStrengths(*match);
                lineups->removePlayer(team, player);
            }
        }
    }
}

void MatchSimulationProxy::onMatchFinished(const Ref<MatchVO>& match)
{
    // Has to come first: `MatchResultProxy` holds back the result of a match that is still active.
    m_active->remove(match);
    if (m_active->isEmpty())
        find<CommunicatorRequestProxy>()->startEventPolling();
    announce(MatchDefines::INFO_MATCH_FINISHED, match);
    if (!match->isFriendly())
        find<TrackingProxy>()->trackFeatureUsage(make<TrackingVo>("Tournament", "MatchViewed"));
    find<MatchResultProxy>()->matchFinished(match);
    // Comes last, since listeners of the news above may still follow a move to its segment and
    // half, which this record keeps alive.
    m_replays.erase(match->id);
}

// Action cards

void MatchSimulationProxy::playActionCard(
    const Ref<ActionCardVo>& card, const Ref<MatchVO>& match, const Ref<TeamVO>& team)
{
    // Looked up before anything is changed, so an error leaves no card behind.
    const auto segment = getCurrentSegment(getCurrentHalftime(match));
    if (!segment)
        throw Error("no segment to play an action card in");
    // The card shows in the segment before the server has answered. The failure handler keeps this
    // very segment and clears it there, because another one may be current by then.
    if (team == match->teamA)
        segment->teamAActionCard = card;
    else if (team == match->teamB)
        segment->teamBActionCard = card;
    send(MatchDefines::INFO_ACTION_CARD_SELECTED, card);
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::PLAY_ACTIONCARD,
            make<Dict>(Dict { { "actionCard", card->id }, { "halftimeSegment", segment->id } })),
        Handler(this, [this, card] { send(MatchDefines::INFO_ACTION_CARD_ACCEPTED, card); }),
        Handler(this, [this, card, match, team, segment] {
            if (team == match->teamA)
                segment->teamAActionCard = {};
            else if (team == match->teamB)
                segment->teamBActionCard = {};
            send(MatchDefines::INFO_ACTION_CARD_REJECTED, card);
        }));
}

// What views ask

Ref<HalfTimeVo> MatchSimulationProxy::getCurrentHalftime(const Ref<MatchVO>& match) const
{
    const bool isKnown = match && match->halftimes && !match->halftimes->isEmpty();
    return isKnown ? match->halftimes->items.back() : Ref<HalfTimeVo>();
}

Ref<SegmentVo> MatchSimulationProxy::getCurrentSegment(const Ref<HalfTimeVo>& half) const
{
    // Only the last segment can be running; once it is finished there is none until an answer
    // brings the next.
    const bool isPlayed = half && !half->segments->isEmpty() && !half->segments->items.back()->isFinished;
    return isPlayed ? half->segments->items.back() : Ref<SegmentVo>();
}

double MatchSimulationProxy::getCurrentIngameTime(const Ref<MatchVO>& match) const
{
    const auto half = getCurrentHalftime(match);
    if (!half)
        return 0;
    if (half->isFinished)
        return half->ingameTime + MatchDefines::INGAME_DURATION;
    if (half->segments->isEmpty())
        return half->ingameTime;
    const SegmentVo& segment = *half->segments->items.back();
    double time = find<SuperTimerProxy>()->serverTime();
    // Play stands still during a move, so the length of each one that is over is taken off the
    // time. In a segment from 100'000 that lasts 60'000, with a move at 110'000 lasting 5'000, a
    // server time of 112'000 gives the move's own minute. At 125'000 the time becomes 120'000, and
    // a third of the segment has passed.
    for (const auto& move : *segment.moves)
        if (move->time < time) {
            if (time <= move->time + move->duration)
                return move->ingameTime; // the match stands still for its highlights
            time -= move->duration;
        }
    // Avoids dividing by zero while the segment's length isn't known.
    if (!(segment.duration > 0))
        return segment.ingameTime;
    const double passed = (time - segment.startTimestamp) / segment.duration;
    // A canceled match stops at the end of its last segment. In any other the minute may run on
    // past it until the next segment is told.
    return segment.ingameTime + (match->isCanceled ? std::min(passed, 1.) : passed) * segment.ingameDuration;
}

Standing MatchSimulationProxy::getCurrentStanding(const Ref<MatchVO>& match) const
{
    Standing standing {};
    for (const auto& event : elements<MatchEventVo>(getLastEvents(match)))
        if (event->type == MatchDefines::MATCH_EVENT_TYPE_GOAL && event->team) {
            standing[0] += event->team == match->teamA;
            standing[1] += event->team == match->teamB;
        }
    return standing;
}

std::optional<Standing> MatchSimulationProxy::getHalftimeStanding(const Ref<MatchVO>& match) const
{
    const auto first = match && match->halftimes ? match->halftimes->at(0) : Ref<HalfTimeVo>();
    // Stricter than the method of the same name in `MatchResultProxy`, which doesn't wait for the
    // half to be finished.
    return first && first->isFinished ? match->halftimeStanding() : std::nullopt;
}

Ref<MatchEvents> MatchSimulationProxy::getLastEvents(const Ref<MatchVO>& match, int limit) const
{
    if (!match || !match->halftimes)
        return {};
    const auto latest = make<MatchEvents>();
    const double now = find<SuperTimerProxy>()->serverTime();
    for (const auto& half : std::views::reverse(match->halftimes->items))
        for (const auto& segment : std::views::reverse(half->segments->items))
            for (const auto& move : std::views::reverse(segment->moves->items)) {
                // Answers can tell moves ahead of their time; these stay hidden until they begin.
                if (!(move->time <= now))
                    continue;
                for (const auto& event : elements<MatchEventVo>(move->events)) {
                    // The limit counts events, not moves. With a limit of 3 and two events in each
                    // move, the result holds both of the newest move and the first of the one
                    // before.
                    if (latest->size() >= limit)
                        return latest;
                    latest->add(event);
                }
            }
    return latest;
}

std::vector<Ref<PlayerVo>> MatchSimulationProxy::getSuspendedPlayers(
    const Ref<MatchVO>& match, const Ref<TeamVO>& team) const
{
    std::vector<Ref<PlayerVo>> suspended;
    // A team that doesn't play in the match has no list, and so nobody is suspended.
    const auto booked = !match || !team ? Ref<Players>()
        : team == match->teamA          ? match->cardTeamAPlayer
        : team == match->teamB          ? match->cardTeamBPlayer
                                        : Ref<Players>();
    for (const auto& player : elements<PlayerVo>(booked)) {
        const auto suspends = [&](const Ref<CardVo>& card) {
            // A single yellow card doesn't suspend, any other type does, but only if it was given
            // in this match.
            return card->matchId == match->id && card->type != CardVo::YELLOW;
        };
        // The list may name a player more than once; he is added only the first time.
        if (player->cardsData && std::ranges::any_of(*player->cardsData, suspends)
            && std::ranges::find(suspended, player) == suspended.end())
            suspended.push_back(player);
    }
    return suspended;
}

std::vector<Ref<PlayerVo>> MatchSimulationProxy::getInjuredPlayers(
    const Ref<MatchVO>& match, const Ref<Players>& players) const
{
    const auto events = elements<MatchEventVo>(getLastEvents(match));
    const auto isInjured = [&](const Ref<PlayerVo>& player) {
        // Either source is enough: the player's own record, if it belongs to this match, or an
        // injury among the events so far.
        return (match && player->injuriesData && player->injuriesData->matchId == match->id)
            || std::ranges::any_of(events, [&](const auto& event) { return injuredIn(*event) == player; });
    };
    std::vector<Ref<PlayerVo>> injured;
    std::ranges::copy_if(elements<PlayerVo>(players), std::back_inserter(injured), isInjured);
    return injured;
}
