/*
 * Loads the matches of one group and works out its table. A load drops the old table and sends a
 * request; setMatches() stores the rounds and asks for the teams; calculate() runs once these are
 * loaded. It builds the table twice, with and without the current match day, to compare the ranks.
 * The steps share m_rounds and m_currentMatchDay, so each relies on the one before.
 */
#include "modules/tournament/model/TournamentMatchScheduleProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/mapper/TournamentRoundMapper.h"

#include <set>

namespace {

using Table = TournamentMatchScheduleProxy::Table;

// Goes through all matches in their stored order and can't be stopped early, which is why table()
// has loops of its own.
template <class Visit> void eachMatch(const std::vector<Ref<TournamentRoundVo>>& rounds, Visit visit)
{
    for (const auto& round : rounds)
        for (const auto& group : round->groups)
            for (const auto& match : group->matches)
                visit(match);
}

/// The line of a team; made when it first occurs.
Ref<TournamentStatisticsVo> lineOf(Table& table, const Ref<TeamVO>& team)
{
    const auto known = std::ranges::find(table, team, &TournamentStatisticsVo::team);
    if (known != table.end())
        return *known;
    const auto line = make<TournamentStatisticsVo>();
    line->team = team;
    table.add(line);
    return line;
}

// Called once for each side of a match, with the goals seen from that side. A side whose team
// isn't known is skipped.
void count(Table& table, const Ref<TeamVO>& team, const MatchVO& match, int goals, int goalsAgainst)
{
    if (!team)
        return;
    // The line is made before the check for a finished match, so a team that hasn't played yet is
    // in the table with zeros.
    const auto line = lineOf(table, team);
    if (!match.isFinished)
        return;
    line->goals += goals;
    line->goalsAgainst += goalsAgainst;
    line->wonMatches += goals > goalsAgainst;
    line->drawMatches += goals == goalsAgainst;
    line->lostMatches += goals < goalsAgainst;
    // A win gives 3 points; otherwise the comparison itself counts as 1 for a draw or 0 for a
    // defeat. After 2:1 the sides get 3 and 0, after 1:1 they get 1 each.
    line->points += goals > goalsAgainst ? 3 : goals == goalsAgainst;
}

} // namespace

void TournamentStatisticsVo::describe(Description& d) { d.fields<TournamentStatisticsVo>(); }

// Loading

void TournamentMatchScheduleProxy::loadMatchesResultByTournament(const Ref<TournamentInstanceVo>& instance)
{
    m_instance = instance;
    if (!instance)
        return;
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_TOURNAMENT_SCHEDULE,
            make<Dict>(Dict { { "tournamentInstance", instance->id } }),
            RequestOptions { .hasPriority = true }),
        Handler(this, &TournamentMatchScheduleProxy::setMatches), {}, { instance });
    // Takes the former table off the views while the new one loads.
    m_standings = nullptr;
    send(TournamentDefines::INFO_TOURNAMENT_RESULTS_UPDATE);
}

void TournamentMatchScheduleProxy::setMatches(
    const Ref<ResponseVo>& response, const Ref<TournamentInstanceVo>& instance)
{
    // If group A is asked for and then B, m_instance is B when the answer for A comes, and that
    // answer is dropped.
    if (m_instance && !(m_instance == instance)) // another group was asked for since
        return;
    const auto rounds = make<List<Ref<TournamentRoundVo>>>();
    TournamentRoundMapper(find<MatchProxy>()).mapData(rounds, response->data);
    m_rounds = rounds->items;
    // Comes after m_rounds has taken the matches, whose references keep them alive here whatever
    // MatchProxy lets go.
    find<MatchProxy>()->forgetPast();

    // A team plays in many matches but is asked for once; a side without a team is left out.
    const auto ids = make<List<QString>>();
    eachMatch(m_rounds, [&](const Ref<MatchVO>& match) {
        for (const auto& team : { match->teamA, match->teamB })
            if (team && !ids->contains(team->id))
                ids->add(team->id);
    });
    // The matches can be shown from here on, but there is no table before the teams are loaded.
    send(TournamentDefines::INFO_TOURNAMENT_RESULTS_UPDATE);
    find<TeamProxy>()->loadTeamsByIds(ids, Handler(this, &TournamentMatchScheduleProxy::calculate));
}

// The table

void TournamentMatchScheduleProxy::calculate()
{
    // The set yields each day once and in ascending order: 2, 1, 2 becomes 1, 2.
    std::set<int> days;
    m_currentMatchDay = 1;
    eachMatch(m_rounds, [&](const Ref<MatchVO>& match) {
        days.insert(match->matchday);
        // A day counts as begun when the first half of one of its matches is over. If that holds
        // for matches of days 1 to 3, the current day is 3; if for none, it stays 1.
        if (match->halftimes && !match->halftimes->isEmpty() && match->halftimes->at(0)->isFinished)
            m_currentMatchDay = std::max(m_currentMatchDay, match->matchday);
    });
    m_matchDays = make<List<int>>(std::vector(days.begin(), days.end()));

    m_standings = table(true);
    // Needs m_currentMatchDay, so it can't move above the loop that finds it.
    const auto earlier = table(false);
    for (int i = 0; i < m_standings->size(); ++i) {
        const auto line = m_standings->at(i);
        line->newRank = i + 1;
        const auto old = std::ranges::find(*earlier, line->team, &TournamentStatisticsVo::team);
        // Ranks count from 1, and 0 means that the team had no line before the current day. A team
        // at index 2 now and at index 0 earlier gets newRank 3 and oldRank 1.
        line->oldRank = old == earlier->end() ? 0 : int(old - earlier->begin()) + 1;
    }
    send(TournamentDefines::INFO_TOURNAMENT_RESULTS_UPDATE, m_standings);
}

Ref<Table> TournamentMatchScheduleProxy::table(bool withCurrentDay) const
{
    const auto table = make<Table>();
    for (const auto& round : m_rounds)
        for (const auto& group : round->groups)
            for (const auto& match : group->matches) {
                // Leaves this group only and goes on with the next. It relies on the matches of a
                // group being in order of their days, as the rest isn't looked at.
                if (!withCurrentDay && match->matchday >= m_currentMatchDay)
                    break;
                count(*table, match->teamA, *match, match->teamPointsA, match->teamPointsB);
                count(*table, match->teamB, *match, match->teamPointsB, match->teamPointsA);
            }
    // Highest first by points, then goal difference, then goals: 6 points, +2 and 5 goals stand
    // above 6 points, +2 and 4 goals. Teams equal in all three keep the order in which they first
    // occurred.
    std::ranges::stable_sort(*table, std::greater(), [](const Ref<TournamentStatisticsVo>& line) {
        return std::array { line->points, line->goals - line->goalsAgainst, line->goals };
    });
    return table;
}

// A day without matches gives an empty list, not none.
Ref<Matches> TournamentMatchScheduleProxy::getScheduledMatchesByDay(int day) const
{
    const auto matches = make<Matches>();
    eachMatch(m_rounds, [&](const Ref<MatchVO>& match) {
        if (match->matchday == day)
            matches->add(match);
    });
    return matches;
}
