/*
 * Keeps track of the one season that is open for joining, driven by timers. A loaded season is
 * shown until its closing time; then close() withdraws it and loads the next. If the loaded season
 * has already closed, nothing is shown and the backend is asked again later.
 */
#include "modules/tournament/model/TournamentScheduleProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/tournament/TournamentDefines.h"

void TournamentScheduleProxy::loadSchedule()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_NEXT_TOURNAMENT),
        Handler(this, &TournamentScheduleProxy::setSchedule), { this, [this] { show({}); } });
}

void TournamentScheduleProxy::setSchedule(const Ref<ResponseVo>& response)
{
    constexpr double SHORTEST_PAUSE = 60'000;
    if (response->data.isNone()) {
        show({});
        return;
    }
    const auto season = make<TournamentScheduleVo>();
    ConventionMapper({ { "time", "startTimestamp" } }).mapData(season, response->data);
    const auto config = find<PortalConfigurationProxy>()->config();
    const auto timers = find<SuperTimerProxy>();
    const double now = timers->serverTime();
    // With a start at 10,000,000 and an offset of 3,600,000 it closes at 6,400,000. Without a
    // configuration it closes at its start.
    const double closing = season->startTimestamp - (config ? config->tournamentOffset : 0);
    if (closing > now) {
        timers->addTimeout(closing, season, Handler(this, &TournamentScheduleProxy::close));
        show(season);
    } else { // there is no other before this one has started
        // The pause keeps a start that has already passed from causing one request after another.
        // fmax also ignores a NAN start, which leads to a new try after 60 seconds.
        timers->addTimeout(std::fmax(season->startTimestamp, now + SHORTEST_PAUSE), season,
            Handler(this, &TournamentScheduleProxy::loadSchedule));
        show({});
    }
}

void TournamentScheduleProxy::close(const Ref<TournamentScheduleVo>& season)
{
    // The timer may belong to a season that a later load has replaced; it must not close the
    // current one.
    if (!(season == m_open))
        return;
    show({});
    loadSchedule();
}

void TournamentScheduleProxy::show(const Ref<TournamentScheduleVo>& season)
{
    // Stored before sending, so that listeners who call getNextSchedule() already get the new
    // state.
    m_open = season;
    send(TournamentDefines::INFO_TOURNAMENT_SCHEDULE_UPDATE, season);
}
