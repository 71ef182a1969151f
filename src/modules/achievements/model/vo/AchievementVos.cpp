/*
 * Hands the fields declared in the header to each class's description.
 */
#include "modules/achievements/model/vo/AchievementVos.h"

void AchievementVo::describe(Description& d) { d.fields<AchievementVo>(); }

void AchievementInstanceVo::describe(Description& d) { d.fields<AchievementInstanceVo>(); }
