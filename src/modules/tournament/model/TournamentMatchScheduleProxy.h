#pragma once

#include "common/communicator2/Requests.h"
#include "modules/tournament/model/vo/TournamentRoundVo.h"
#include "modules/tournament/model/vo/TournamentVos.h"
#include "runtime/mvc/Proxy.h"

/// The matches of one group in one season, and the table that follows from them.
class TournamentMatchScheduleProxy : public Proxy {
public:
    static constexpr auto NAME = "TournamentMatchResultProxy";
    using Table = List<Ref<TournamentStatisticsVo>>;

    TournamentMatchScheduleProxy()
        : Proxy(NAME)
    {
    }

    /// What was loaded before can be read until the new schedule is there. None only forgets the group.
    void loadMatchesResultByTournament(const Ref<TournamentInstanceVo>& instance);

    /// The group last asked for; may be none.
    const Ref<TournamentInstanceVo>& tournamentInstance() const { return m_instance; }
    /// None while it loads.
    const Ref<Table>& standings() const { return m_standings; }
    Ref<Matches> getScheduledMatchesByDay(int day) const;
    /// The numbers of all match days, ascending.
    const Ref<List<int>>& matchDays() const { return m_matchDays; }
    /// The last one of which a first half is over; 1 before that.
    int currentMatchDay() const { return m_currentMatchDay; }

private:
    void setMatches(const Ref<ResponseVo>& response, const Ref<TournamentInstanceVo>& instance);
    void calculate();
    /// With all matches, or without those of the current match day and later ones.
    Ref<Table> table(bool withCurrentDay) const;

    Ref<TournamentInstanceVo> m_instance;
    std::vector<Ref<TournamentRoundVo>> m_rounds;
    Ref<Table> m_standings;
    Ref<List<int>> m_matchDays = make<List<int>>();
    int m_currentMatchDay = 1;
};
