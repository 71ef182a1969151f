#include "modules/match/model/vo/MatchVO.h"

void MatchVO::describe(Description& d) { d.fields<MatchVO>(); }
