#include "modules/tournament/model/TournamentMatchScheduleProxy.h"

#include "modules/tournament/TournamentDefines.h"

void TournamentStatisticsVo::describe(Description& d) { d.fields<TournamentStatisticsVo>(); }

void TournamentMatchScheduleProxy::loadMatchesResultByTournament(const Ref<TournamentInstanceVo>& instance)
{
    m_instance = instance;
}

Ref<TournamentMatchScheduleProxy::Matches> TournamentMatchScheduleProxy::getScheduledMatchesByDay(int) const
{
    return make<Matches>();
}
