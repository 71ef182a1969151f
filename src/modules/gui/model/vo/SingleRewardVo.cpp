#include "modules/gui/model/vo/SingleRewardVo.h"

void SingleRewardVo::describe(Description& d) { d.fields<SingleRewardVo>(); }
