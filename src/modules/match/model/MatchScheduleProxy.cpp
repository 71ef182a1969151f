/*
 * Keeps the known matches and leads the own team's next one to its kick-off. Records come in
 * through `setMatches` and `matchScheduled`. From there `setUp` loads a match, `onMatchInit` sets
 * its timer, `kickOff` runs when it is due, and `begin` sends the start command and sets up the
 * match after it. Timers are filed under their match, so a later step can replace what an earlier
 * one has set.
 */
#include "modules/match/model/MatchScheduleProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/match/MatchDefines.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/team/model/TeamProxy.h"

// Taking matches in

void MatchScheduleProxy::loadSchedulesMatchesByTeam(const Ref<TeamVO>& team, const Value& answerTo)
{
    const auto user = find<UserDataProxy>()->myUser();
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_SCHEDULED_MATCHES,
            make<GetScheduledMatchesParameters>(team->id, user ? user->userServerId : QString())),
        Handler(this, &MatchScheduleProxy::setMatches),
        Handler(this,
            [this, team, answerTo] {
                // A failed request is repeated after half a second with the same arguments,
                // however often it fails, so `answerTo` hears nothing until one succeeds.
                find<SuperTimerProxy>()->addDelay(500, {},
                    Handler(this, [this, team, answerTo] { loadSchedulesMatchesByTeam(team, answerTo); }));
            }),
        { team, answerTo });
}

void MatchScheduleProxy::setMatches(
    const Ref<ResponseVo>& response, const Ref<TeamVO>& team, const Value& answerTo)
{
    const auto pending = make<Matches>();
    for (const auto& match : find<MatchProxy>()->createMatches(response->data)) {
        // Finished matches are announced below but neither kept nor part of the answer.
        if (!match->isFinished) {
            pending->add(match);
            keep(match);
            if (team == find<TeamProxy>()->myTeam())
                setUpAtKickOff(match);
        }
        send(MatchDefines::INFO_MATCH_SCHEDULED, match);
    }
    // Also for a foreign team: its next match is loaded and announced, but `onMatchInit` sets no
    // timer for it.
    if (const auto next = getNextMatchByTeam(team))
        setUp(next);
    answer(answerTo, pending);
}

void MatchScheduleProxy::matchScheduled(const Value& record)
{
    const auto match = find<MatchProxy>()->createMatch(record);
    // Has to come before the look-up below, which reads the kept matches.
    keep(match);
    send(MatchDefines::INFO_MATCH_SCHEDULED);
    if (isOwn(match) && !match->isFinished && getTimeUntillMatchStart(match) > 0)
        setUpAtKickOff(match);
    if (match == getNextMatchByTeam(find<TeamProxy>()->myTeam()))
        setUp(match);
}

void MatchScheduleProxy::keep(const Ref<MatchVO>& match)
{
    if (!m_matches)
        m_matches = make<Matches>();
    if (!m_matches->contains(match))
        m_matches->add(match);
}

void MatchScheduleProxy::scheduleMatch(const QString& teamId)
{
    find<CommunicatorRequestProxy>()->sendOnce(teamId,
        make<RequestVo>(CommunicatorApiDefines::SCHEDULE_MATCH, make<StartMatchParameters>(teamId)), {},
        Handler(this, [this] { send(MatchDefines::INFO_MATCH_SCHEDULE_FAILED); }));
}

// The own team's matches

void MatchScheduleProxy::setUpAtKickOff(const Ref<MatchVO>& match)
{
    if (match->startTimestamp > 0)
        find<SuperTimerProxy>()->addTimeout(
            match->startTimestamp, match, Handler(this, &MatchScheduleProxy::setUp));
}

void MatchScheduleProxy::setUp(const Ref<MatchVO>& match)
{
    if (isReplayed(match))
        return; // the replay has timers of its own for it
    // Replaces the timer of `setUpAtKickOff` or of an earlier round, so that the match doesn't
    // come due twice.
    find<SuperTimerProxy>()->removeTimerByContent(match);
    find<MatchProxy>()->loadMatchById(
        match->id, false, true, Handler(this, &MatchScheduleProxy::onMatchInit));
}

void MatchScheduleProxy::onMatchInit(const Ref<MatchVO>& match)
{
    send(MatchDefines::INFO_MATCH_UPDATED, match);
    // Asked again after `setUp`, as the replay may have started while the answer was on its way.
    if (!isOwn(match) || isReplayed(match))
        return;
    find<UserDataProxy>()->loadUsersByIds(match->owners());
    const auto clock = find<SuperTimerProxy>();
    // Another list of matches may have set a timer during the loading.
    clock->removeTimerByContent(match);
    if (match->startTimestamp > 0)
        clock->addTimeout(match->startTimestamp, match, Handler(this, &MatchScheduleProxy::kickOff));
}

/// Who has slept through it asks first: the match may have been put off meanwhile, or be over.
void MatchScheduleProxy::kickOff(const Ref<MatchVO>& match)
{
    constexpr double LATE = -5000; // ms
    // Three seconds after the start, -3000 is above -5000 and the match begins at once. Eight
    // seconds after it, -8000 isn't, and the match is loaded anew.
    if (getTimeUntillMatchStart(match) > LATE)
        return begin(match);
    find<MatchProxy>()->reloadMatch(match, Handler(this, [this](const Ref<MatchVO>& match) {
        // A match that was put off goes back to wait for its new start.
        getTimeUntillMatchStart(match) > 0 ? onMatchInit(match) : begin(match);
    }));
}

void MatchScheduleProxy::begin(const Ref<MatchVO>& match)
{
    if (isReplayed(match))
        return;
    // A match that is already over is only told as updated, with no replay.
    send(match->isFinished ? MatchDefines::INFO_MATCH_UPDATED : MatchDefines::CMD_START_MATCH, match);
    // The match just begun has no time left until its start, so the look-up passes over it and
    // finds the following one.
    if (const auto next = getNextMatchByTeam(find<TeamProxy>()->myTeam()))
        setUp(next);
}

bool MatchScheduleProxy::isOwn(const Ref<MatchVO>& match) const
{
    return match->hasTeam(find<TeamProxy>()->myTeam());
}

bool MatchScheduleProxy::isReplayed(const Ref<MatchVO>& match) const
{
    return find<MatchSimulationProxy>()->activeMatches()->contains(match);
}

// Looking up

Ref<Matches> MatchScheduleProxy::getNextMatchesByTeam(const Ref<TeamVO>& team) const
{
    if (!m_matches || !team)
        return {};
    const auto coming = make<Matches>();
    // Copied into a new list, so that sorting leaves the kept matches in the order of their
    // arrival.
    std::ranges::copy_if(*m_matches, std::back_inserter(coming->items),
        [&](const auto& match) { return match->hasTeam(team) && getTimeUntillMatchStart(match) > 0; });
    std::ranges::stable_sort(*coming, {}, &MatchVO::startTimestamp); // which later answers may move
    return coming;
}

Ref<MatchVO> MatchScheduleProxy::getNextMatchByTeam(const Ref<TeamVO>& team) const
{
    const auto coming = getNextMatchesByTeam(team);
    return coming ? coming->at(0) : Ref<MatchVO>();
}

double MatchScheduleProxy::getTimeUntillMatchStart(const Ref<MatchVO>& match) const
{
    // With a start at 1'000'000 and a server time of 940'000 this gives 60'000, one minute ahead.
    // The 0 for no match fails the callers' test for a positive time.
    return match ? match->startTimestamp - find<SuperTimerProxy>()->serverTime() : 0;
}
