/*
 * Holds the seasons the team has joined and tells listeners whenever that list may have changed. A
 * full load replaces the list, while server events add or remove single seasons; both go through
 * the records in m_seasons. After a load or an added season the start timers are renewed before
 * the list is sorted and announced. Joining and leaving just send a request, and m_askedFor
 * bridges the time until the server event arrives.
 */
#include "modules/tournament/model/TournamentProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/tournament/TournamentDefines.h"

TournamentProxy::TournamentProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>(QHash<QString, QString> { { "time", "startTimestamp" } }))
{
}

void TournamentProxy::loadPendingTournaments(const Ref<TeamVO>& team, const Value& answerTo)
{
    // answerTo travels with the request and comes back as the second argument of setTournaments().
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_TOURNAMENTS, make<Dict>(Dict { { "team", team->id } })),
        Handler(this, &TournamentProxy::setTournaments), {}, { answerTo });
}

void TournamentProxy::setTournaments(const Ref<ResponseVo>& response, const Value& answerTo)
{
    // Set even if the answer holds no list, so that a team without seasons counts as known. The
    // badge offers no open season before that.
    m_isLoaded = true;
    if (!response->data.is<AnyList>())
        return tellSeasons();
    m_joined = make<List<Ref<TournamentVo>>>(m_seasons.fill(response->data, *m_mapper));
    for (const auto& season : *m_joined)
        watchStart(season);
    sortByStart();
    // Has to follow the sorting, since it takes the last season of the list as the latest.
    adjustCanceled();
    tellSeasons();
    answer(answerTo, m_joined);
}

/// Who plays on isn't taken for someone who declined; whose only season is over has to join the next one
/// first.
void TournamentProxy::adjustCanceled()
{
    // Two joined seasons send the id of the later one with canceled false; a single finished one
    // sends its own id with true. With no season, or a single one still unfinished, nothing is
    // sent.
    const bool playsOn = m_joined->size() > 1;
    if (playsOn || (m_joined->size() == 1 && m_joined->at(0)->isFinished))
        send(TournamentDefines::CMD_SET_CANCELED_TOURNAMENT,
            make<Dict>(Dict { { "id", m_joined->items.back()->id }, { "canceled", !playsOn } }));
}

void TournamentProxy::addRawTournament(const Value& record)
{
    const auto id = readMember(record, "tournament_id").to<QString>();
    if (id.isEmpty())
        return;
    const auto season = m_seasons.get(id);
    // A season that is already known gets the new values in its record, so an event can also move
    // its start.
    m_mapper->mapData(season, record);
    season->id = id; // the event may have one of its own
    if (!m_joined)
        m_joined = make<List<Ref<TournamentVo>>>();
    if (!m_joined->contains(season))
        m_joined->add(season);
    watchStart(season); // which may have been put off
    sortByStart();
    tellSeasons();
}

void TournamentProxy::removeRawTournament(const QString& id)
{
    if (m_joined)
        std::erase_if(m_joined->items, [&](const auto& season) { return season->id == id; });
    m_seasons.remove(id);
    tellSeasons();
}

Ref<TournamentVo> TournamentProxy::getNextTournament() const
{
    const double now = find<SuperTimerProxy>()->serverTime();
    // The list is sorted by start, so the first hit is the nearest. An unknown start is NAN, which
    // compares as false and is passed over.
    for (const auto& season : m_joined ? m_joined->items : std::vector<Ref<TournamentVo>>())
        if (season->startTimestamp > now)
            return season;
    return {};
}

void TournamentProxy::watchStart(const Ref<TournamentVo>& season)
{
    const auto timers = find<SuperTimerProxy>();
    // The season itself is the key of its timer. Without the removal, a season that was put off
    // would also be announced at its old start.
    timers->removeTimerByContent(season);
    if (season->startTimestamp > timers->serverTime())
        timers->addTimeout(season->startTimestamp, season, Handler(this, &TournamentProxy::tellSeasons));
}

/// Those without a known start come first.
void TournamentProxy::sortByStart()
{
    // NAN compares as false with every number and would give the sort no valid order, hence the 0.
    std::ranges::stable_sort(*m_joined, {},
        [](const auto& season) { return std::isnan(season->startTimestamp) ? 0 : season->startTimestamp; });
}

void TournamentProxy::tellSeasons() { send(TournamentDefines::INFO_UPCOMMING_TOURNAMENT_UPDATE, m_joined); }

void TournamentProxy::joinTournament(const QString& seasonId, const Ref<TeamVO>& team)
{
    const bool isUnderWay
        = !find<CommunicatorRequestProxy>()->underWay(CommunicatorApiDefines::JOIN_TOURNAMENT).empty();
    // The exchange stores the new id in any case. A repeat is dropped just while a join is under
    // way; another season, or the same one after the request has ended, is sent.
    if (std::exchange(m_askedFor, seasonId) == seasonId && isUnderWay)
        return; // "Yes" was tapped again before the answer
    request(CommunicatorApiDefines::JOIN_TOURNAMENT, seasonId, team);
}

void TournamentProxy::leaveTournament(const QString& seasonId, const Ref<TeamVO>& team)
{
    // Otherwise hasAskedFor() would stay true, and joining again could be swallowed as a repeated
    // tap.
    m_askedFor.clear();
    request(CommunicatorApiDefines::LEAVE_TOURNAMENT, seasonId, team);
}

void TournamentProxy::request(const char* url, const QString& seasonId, const Ref<TeamVO>& team)
{
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(url,
        make<Dict>(Dict { { "team", team->id }, { "tournament", seasonId },
            { "userServer", find<UserDataProxy>()->myUser()->userServerId } })));
}
