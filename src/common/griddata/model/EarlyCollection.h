#pragma once

#include "common/gamedata/model/vo/StateVo.h"

/// Whether an item may go on to what follows its running state at that server time. A production needn't have
/// ended: it is enough that it ran for some minutes and has made something.
bool canBeCollected(const Ref<StateInstanceVo>& running, double serverTime);
