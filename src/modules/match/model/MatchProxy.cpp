/*
 * Keeps one shared record per match id and fills it from the backend's answers. loadMatchById()
 * and reloadMatch() send a Load through request(); onLoaded() maps the answer with createMatch()
 * and either answers at once or queues the match for its teams. Only the front of that queue is
 * worked on: teamA, then teamB, then finishFirst(), which answers the askers and starts the next
 * entry. Failed requests and unreadable answers go back to request() through a timer, with the
 * same Load carrying their state.
 */
#include "modules/match/model/MatchProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "modules/match/model/MatchTimeline.h"
#include "modules/match/model/mapper/MatchDataMapper.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/app/Errors.h"

namespace {

constexpr double TEAMS_WITHIN = 20'000; // ms that both teams of a match have to come

}

MatchProxy::MatchProxy()
    : Proxy(NAME)
{
}

void MatchProxy::onRegister()
{
    // The mapper takes four other proxies here, so these must be registered before this one.
    m_mapper = make<MatchDataMapper>(
        find<TeamProxy>(), find<PlayerProxy>(), *this, find<LootItemProxy>(), find<ActionCardProxy>());
}

// Looking up

Ref<MatchVO> MatchProxy::getMatchById(const QString& id)
{
    return id.isEmpty() ? Ref<MatchVO>() : m_matches.get(id);
}

Ref<MatchVO> MatchProxy::createMatch(const Value& told)
{
    const Value record = find<CommunicatorRequestProxy>()->newest<MatchVO>(told);
    const auto match = getMatchById(readMember(record, "id").to<QString>());
    if (!match)
        throw Error("a match without an id: " + record.toString());
    m_mapper->mapData(match, record);
    linkMatchElements(*match);
    return match;
}

std::vector<Ref<MatchVO>> MatchProxy::createMatches(const Value& records)
{
    std::vector<Ref<MatchVO>> matches;
    for (const Value& record : elements(records))
        try {
            matches.push_back(createMatch(record));
        } catch (const Error& error) {
            Log::error("a match of a list: " + error.message());
        }
    return matches;
}

void MatchProxy::forgetPast()
{
    const auto own = find<TeamProxy>()->myTeam();
    // Gathered first, since the loop below changes m_matches. The references are weak so that this
    // list keeps nothing alive: after remove(), lock() succeeds only if somebody else holds the
    // match, which is then put back.
    std::vector<Weak<MatchVO>> past;
    for (const auto& match : m_matches)
        if (match->isFinished && match->halftimes && !match->hasTeam(own))
            past.push_back(match);
    for (const auto& match : past) {
        m_matches.remove(match->id);
        if (const auto held = match.lock())
            m_matches.add(held);
    }
}

// Loading

void MatchProxy::loadMatchById(const QString& id, bool reload, bool withTeams, const Value& answerTo)
{
    if (id.isEmpty())
        throw Error("invalid match id given");
    if (const auto known = m_matches.find(id); known && !reload) {
        if (withTeams)
            loadTeams(known, answerTo);
        else
            answer(answerTo, known);
        return;
    }
    const auto load = make<Load>();
    load->id = id;
    load->withTeams = withTeams;
    load->answerTo = answerTo;
    load->pause = 500;
    request(load);
}

void MatchProxy::reloadMatch(const Ref<MatchVO>& match, const Value& answerTo)
{
    const auto load = make<Load>();
    load->id = match->id;
    load->answerTo = answerTo;
    load->pause = 200;
    request(load);
}

void MatchProxy::request(const Ref<Load>& load)
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_MATCHES, make<Dict>(Dict { { "matches", load->id } }),
            RequestOptions { .hasPriority = true }),
        Handler(this, &MatchProxy::onLoaded), Handler(this, &MatchProxy::onLoadFailed), { load });
}

void MatchProxy::onLoaded(const Ref<ResponseVo>& response, const Ref<Load>& load)
{
    Ref<MatchVO> match;
    try {
        const auto records = elements(response->data);
        // An empty list becomes an empty record, which createMatch() refuses, so the match is
        // asked for again as after an unreadable answer.
        match = createMatch(records.empty() ? Value() : records.front());
    } catch (const Error& error) {
        // Whoever waits for a running match has to get it some time.
        Log::error("match " + load->id + ": " + error.message());
        // Not counted against the retries: the pauses grow from 1000 to 2000 and 4000 ms, and so
        // on for as long as the answers can't be read.
        requestIn(load->longerPause, load);
        load->longerPause *= 2;
        return;
    }
    if (load->withTeams)
        loadTeams(match, load->answerTo);
    else
        answer(load->answerTo, match);
}

void MatchProxy::onLoadFailed(const Ref<ResponseVo>& response, const Ref<Load>& load)
{
    // With 3 retries the first three failures each lead to another request, and the fourth, at -1,
    // is reported.
    if (--load->retries >= 0)
        requestIn(load->pause, load);
    else
        send(CommunicatorDefines::INFO_REQUEST_FAILED, response);
}

void MatchProxy::requestIn(double pause, const Ref<Load>& load)
{
    find<SuperTimerProxy>()->addDelay(pause, load, Handler(this, &MatchProxy::request));
}

// Teams, of one match after the other

/// Whoever asks again for a match of others gets what is on its way. The own team's begin with the latest
/// line-ups.
void MatchProxy::loadTeams(const Ref<MatchVO>& match, const Value& answerTo)
{
    // An entry without askers is the one that finishFirst() is just handing over; joining it would
    // leave the new asker without an answer.
    const auto known = std::ranges::find_if(
        m_queue, [&](const auto& entry) { return entry->match == match && !entry->askers.empty(); });
    if (known != m_queue.end() && !match->hasTeam(find<TeamProxy>()->myTeam())) {
        (*known)->askers.push_back(answerTo);
        return;
    }
    const auto entry = make<MatchInitQueueVo>();
    entry->match = match;
    entry->askers = { answerTo };
    m_queue.push_back(entry);
    // With more than one entry a load is under way, and finishFirst() will get to this one.
    if (m_queue.size() == 1)
        startFirst();
}

void MatchProxy::startFirst()
{
    const auto entry = m_queue.front();
    // One timer covers both teams and carries the entry, by which finishFirst() can remove it.
    find<SuperTimerProxy>()->addDelay(TEAMS_WITHIN, entry, Handler(this, &MatchProxy::finishFirst));
    loadTeam(&MatchVO::teamA, entry);
}

void MatchProxy::loadTeam(Ref<TeamVO> MatchVO::*side, const Ref<MatchInitQueueVo>& entry)
{
    const Handler onTeam(this, [this, side, entry](const Ref<TeamVO>& team) {
        (*entry->match).*side = team;
        // The answer for teamA starts teamB; the one for teamB ends the entry, unless the timer
        // has already done so and the entry is no longer in front.
        if (side == &MatchVO::teamA)
            loadTeam(&MatchVO::teamB, entry);
        else if (!m_queue.empty() && m_queue.front() == entry) // else the match couldn't wait any longer
            finishFirst(entry);
    });
    // A side without a team skips the request but takes the same path, so that the chain doesn't
    // stop.
    if (const auto team = (*entry->match).*side)
        find<TeamProxy>()->loadTeamById(team->id, true, onTeam);
    else
        onTeam(team);
}

/// Hands the match over with its teams as they are known.
void MatchProxy::finishFirst(const Ref<MatchInitQueueVo>& entry)
{
    // If the teams came in time, the timer is still running; left alone, it would later pop an
    // entry that isn't its own.
    find<SuperTimerProxy>()->removeTimerByContent(entry);
    for (const Value& asker : std::exchange(entry->askers, {}))
        guarded("a match that got its teams", [&] { answer(asker, entry->match); });
    // Popped after the answers: an asker that calls loadTeams() meanwhile finds the queue occupied
    // and doesn't start a second load beside the one started here.
    m_queue.pop_front();
    if (!m_queue.empty())
        startFirst();
}

// Action cards

Ref<List<Ref<ActionCardVo>>> MatchProxy::getChosenCards(const Ref<MatchVO>& match) const
{
    // A choice that was sent goes before the cards noted in the match, which change only once it
    // is accepted.
    const auto sent = find<CommunicatorRequestProxy>()->lastSent<List<Ref<ActionCardVo>>>(
        CommunicatorApiDefines::SELECT_ACTIONCARDS_FOR_MATCH, match);
    return sent ? sent : match->actioncards;
}

void MatchProxy::setActionCardsForNextMatch(
    const Ref<List<Ref<ActionCardVo>>>& cards, const Ref<MatchVO>& match)
{
    if (!match)
        throw Error("no next match given");
    const auto ids = make<List<QString>>();
    // Empty slots and cards without an id aren't sent, though the match later keeps the list with
    // them.
    for (const auto& card : *cards)
        if (card && !card->id.isEmpty())
            ids->add(card->id);
    const auto channel = find<CommunicatorRequestProxy>();
    channel->sendRequest(make<RequestVo>(CommunicatorApiDefines::SELECT_ACTIONCARDS_FOR_MATCH,
                             make<Dict>(Dict { { "action_cards", ids }, { "match", match->id } }),
                             RequestOptions { .about = { cards, match } }),
        Handler(this,
            [channel, ids, cards, match] {
                channel->accepted<MatchVO>(match->id, { { "action_cards", ids } });
                match->actioncards = cards;
            }),
        Handler([] {})); // refused: it has begun, with the cards that it had
}
