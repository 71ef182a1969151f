#pragma once

#include "runtime/clip/Clip.h"

/// Shows the best of a team's league wins on a badge: records with `wins` and `leagueStep`, 1 being the
/// highest league. A team without wins has no badge; without a list it stays as it is.
void checkLeagueProgressAndSetStars(const Ref<Clip>& badge, const Value& progress);
