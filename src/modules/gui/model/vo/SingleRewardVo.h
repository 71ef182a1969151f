#pragma once

#include "common/gamedata/model/vo/RewardVo.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"

/// One kind of a reward, or a share of it that flies to its counter by itself.
class SingleRewardVo : public Object {
public:
    FIELDS_OF(SingleRewardVo)
    FIELD(QString, type, .converted()); // such as "standardMoney"
    FIELD(double, amount) = NAN;
    Ref<RewardVo> base; // that it is a share of; may be none
    Ref<GameItemInstanceVO> itemInstance; // that it pops out of; may be none

    static void describe(Description& d);
};
