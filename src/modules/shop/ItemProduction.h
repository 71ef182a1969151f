#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"

// What one run of an item's best production brings, such as `&RewardVo::contracts`, and how long it takes.
// Zero if it produces nothing of that kind.
int getRewardAmount(const GameItemVO& item, int RewardVo::*kind);
double getProductionDuration(const GameItemVO& item, int RewardVo::*kind); // ms
