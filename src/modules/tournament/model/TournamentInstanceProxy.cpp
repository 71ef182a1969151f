/*
 * Keeps the groups of the own team and tells which one is current. Records come from the answer to
 * a request or singly from server events, and the same mapper turns them into groups. Whether a
 * group is finished decides if it can be the current or the last one. The proxy has to be
 * registered before records arrive, as only then does the mapper learn to look up seasons.
 */
#include "modules/tournament/model/TournamentInstanceProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentProxy.h"

TournamentInstanceProxy::TournamentInstanceProxy()
    : Proxy(NAME)
    , m_mapper(make<ConventionMapper>(QHash<QString, QString> { { "competitor_data", "competitors" } }))
{
}

void TournamentInstanceProxy::onRegister()
{
    // A record holds only the id of its season; this puts the season itself into the group.
    m_mapper->addDataProvider(
        "tournament_id", "tournament", { &*find<TournamentProxy>(), &TournamentProxy::getTournamentById });
}

void TournamentInstanceProxy::loadTournamentInstance(const Value& team)
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_TOURNAMENT_INSTANCES,
            make<Dict>(Dict { { "team", readMember(team, "id") } }), RequestOptions { .hasPriority = true }),
        Handler(this, &TournamentInstanceProxy::setInstances));
}

void TournamentInstanceProxy::setInstances(const Ref<ResponseVo>& response)
{
    if (response->data.isNone())
        m_instances.clear();
    for (const Value& record : elements(response->data))
        add(record);
    // Both messages follow the mapping, so whoever asks for the competitors in response gets those
    // of the new groups.
    send(UserDataDefines::CMD_UPDATE_OPPONENTS_DATA);
    tellCurrent();
}

void TournamentInstanceProxy::addRawTournamentInstance(const Value& record)
{
    add(record);
    tellCurrent();
}

void TournamentInstanceProxy::add(const Value& record)
{
    m_mapper->mapData(m_instances.emplace_back(make<TournamentInstanceVo>()), record);
}

Ref<TournamentInstanceVo> TournamentInstanceProxy::finishRawTournamentInstance(const Value& record)
{
    Ref<TournamentInstanceVo> finished;
    for (const auto& instance : m_instances)
        if (instance->id == readMember(record, "id").to<QString>()) {
            finished = instance;
            // Held before mapping, which can set another object, or none, for the record's
            // "tournament_id".
            const auto season = instance->tournament;
            m_mapper->mapData(instance, record);
            if (season && instance->tournament && instance->tournament->id == season->id)
                instance->tournament = season; // which knows its start, also if it was left in between
            // Set after mapping, so that the record can't undo it, and before tellCurrent(), which
            // then passes over this group.
            instance->isFinished = true;
        }
    // Such a group exists for the caller and the notification only; getLastTournamentInstance()
    // won't find it.
    if (!finished) {
        finished = make<TournamentInstanceVo>();
        m_mapper->mapData(finished, record);
    }
    tellCurrent();
    send(TournamentDefines::INFO_TOURNAMENT_FINISHED, finished);
    return finished;
}

Ref<TournamentInstanceVo> TournamentInstanceProxy::getCurrentTournamentInstance() const
{
    // If several are unfinished, the one that came first counts.
    const auto current = std::ranges::find(m_instances, false, &TournamentInstanceVo::isFinished);
    return current == m_instances.end() ? Ref<TournamentInstanceVo>() : *current;
}

Ref<TournamentInstanceVo> TournamentInstanceProxy::getLastTournamentInstance() const
{
    // An unknown start counts as earliest. NaN itself would make each comparison false, and a
    // group without a date that came first could never be replaced.
    const auto start = [](const TournamentInstanceVo& instance) {
        const bool isKnown = instance.tournament && !std::isnan(instance.tournament->startTimestamp);
        return isKnown ? instance.tournament->startTimestamp : -INFINITY;
    };
    Ref<TournamentInstanceVo> last;
    // Starts of 100, 300 and 200 give the group with 300. If two are equal, the one that came
    // first stays.
    for (const auto& instance : m_instances)
        if (instance->isFinished && (!last || start(*instance) > start(*last)))
            last = instance;
    return last;
}

Ref<AnyList> TournamentInstanceProxy::currentCompetitors() const
{
    const auto current = getCurrentTournamentInstance();
    return current ? current->competitors : Ref<AnyList>();
}

// Also sent when no group is current, then with none as the body.
void TournamentInstanceProxy::tellCurrent()
{
    send(TournamentDefines::INFO_CURRENT_TOURNAMENT_UPDATE, getCurrentTournamentInstance());
}
