#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"

/// How many of an item lie in the player's stock.
class InventoryItemVo : public Object {
public:
    FIELDS_OF(InventoryItemVo)
    FIELD(int, count) = 0;
    FIELD(Ref<GameItemVO>, item); // none if the catalogue doesn't have it

    static void describe(Description& d) { d.fields<InventoryItemVo>(); }
};
