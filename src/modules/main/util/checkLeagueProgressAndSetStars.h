#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/List.h"

/// Shows a team's best league success on its badge, whose frames are the three steps of leagues, the highest
/// one in three grades. A team without wins has no badge. Entries: records with `leagueStep` and `wins`;
/// without a list the badge stays as it is.
void checkLeagueProgressAndSetStars(const Ref<Clip>& badge, const Ref<AnyList>& leagueProgress);
