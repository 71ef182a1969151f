#pragma once

#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/tournament/model/vo/TournamentRoundVo.h"
#include "modules/tournament/model/vo/TournamentVos.h"

/// The matches of one group in one season, and the table that follows from them.
class TournamentMatchScheduleProxy : public Proxy {
public:
    static constexpr auto NAME = "TournamentMatchResultProxy";
    using Matches = List<Ref<MatchVO>>;
    using Table = List<Ref<TournamentStatisticsVo>>;

    TournamentMatchScheduleProxy()
        : Proxy(NAME)
    {
    }

    /// What was loaded before can be read until the new schedule is there. None only forgets the group.
    void loadMatchesResultByTournament(const Ref<TournamentInstanceVo>& instance);

    /// The group last asked for; may be none.
    const Ref<TournamentInstanceVo>& tournamentInstance() const { return m_instance; }
    Ref<Matches> getScheduledMatchesByDay(int day) const;
    /// The numbers of all match days, ascending.
    const Ref<List<int>>& matchDays() const { return m_matchDays; }
    /// The last one of which a first half is over; 1 before that.
    int currentMatchDay() const { return m_currentMatchDay; }

private:
    Ref<TournamentInstanceVo> m_instance;
    std::vector<Ref<TournamentRoundVo>> m_rounds;
    Ref<List<int>> m_matchDays = make<List<int>>();
    int m_currentMatchDay = 1;
};
