/*
 * Describes the fields of the season classes and of LeagueStepVo, which has its definition here
 * too; its rewards are declared without FIELD.
 */
#include "modules/tournament/model/vo/TournamentVos.h"

#include "modules/tournament/model/vo/LeagueStepVo.h"

void TournamentScheduleVo::describe(Description& d) { d.fields<TournamentScheduleVo>(); }
void TournamentVo::describe(Description& d) { d.fields<TournamentVo>(); }
void CompetitorVo::describe(Description& d) { d.fields<CompetitorVo>(); }
void TournamentInstanceVo::describe(Description& d) { d.fields<TournamentInstanceVo>(); }

void LeagueStepVo::describe(Description& d) { d.fields<LeagueStepVo>(); }
