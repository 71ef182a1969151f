#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "modules/gridactions/model/vo/GridActionVO.h"

/// An action and the item that it is for: the body of every action's command.
class GridActionNotificationVo : public Object {
public:
    explicit GridActionNotificationVo(const Ref<GameItemInstanceVO>& itemInstance,
        const Ref<GridActionVO>& action = {}, int withPremiumMoney = 0)
        : itemInstance(itemInstance)
        , action(action)
        , withPremiumMoney(withPremiumMoney)
    {
    }

    Ref<GameItemInstanceVO> itemInstance;
    Ref<GridActionVO> action;
    int withPremiumMoney; // that the player pays for it
};
