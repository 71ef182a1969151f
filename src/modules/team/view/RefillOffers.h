#pragma once

#include "modules/team/model/vo/TeamVO.h"
#include "runtime/mvc/Notifier.h"

// Questions whether the user wants to make up for premium money what players have lost.

void offerFreshness(const Notifier& asker, const Ref<Players>& players);
/// The morale is that of the whole team, of which so many players perform.
void offerMorale(const Notifier& asker, const Ref<TeamVO>& team, int players);
