#pragma once

#include "Call.h"

/// The league: thirteen steps, on which clubs play their seasons in groups of eight.
namespace localbackend {

/// The rules of all steps, from the highest down, as the game gets them.
const Json& leagueSteps();
/// Those of the step that a club plays on.
const Json& leagueStepOf(const Player& club);

/// How strong footballers mostly are in this club's league. Who has no club yet begins in the lowest.
int usualStrength(const World&, const Player& club);

/// Lets the neighbours' season begin, and that of a running club which has just come.
void openLeague(Call&);
/// When the next season's first matches begin.
std::int64_t nextFirstKickOff(Call&);
/// While nobody plays, seasons rest: of the match days that were missed one is played, the others wait.
void postponeMatchDays(Call&);

} // namespace localbackend
