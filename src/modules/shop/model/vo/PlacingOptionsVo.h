#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"

/// What placing one bought or stored item costs.
class PlacingOptionsVo : public Object {
public:
    double standardMoney = 0;
    double premiumMoney = 0;
    double money = 0;
    bool isInventory = false; // it comes out of the player's stock
    Ref<GameItemVO> item;
};
