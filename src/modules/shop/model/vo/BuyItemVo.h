#pragma once

#include "runtime/core/Value.h"

/// What the player has chosen in the shop.
class BuyItemVo : public Object {
public:
    explicit BuyItemVo(const Value& itemToBuy, bool isInventoryItem = false)
        : itemToBuy(itemToBuy)
        , isInventoryItem(isInventoryItem)
    {
    }

    const Value itemToBuy; // GameItemVO or BuyablePackageVO
    const bool isInventoryItem; // it lies in the player's stock
};
