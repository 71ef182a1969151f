#pragma once

#include "runtime/core/Class.h"

/// A category of the shop, and how much of it may stand on one grid.
class ItemCategoryVo : public Object {
public:
    FIELDS_OF(ItemCategoryVo)
    FIELD(QString, id);
    FIELD(QString, name);
    FIELD(int, maxAmountOfThisCategory) = 0; // not above 0: any number
    FIELD(int, maxAmountOfThisItem) = 0; // of each item with all its levels

    static void describe(Description& d);
    QString toString() const override;
};

/// How much of an item and its category stands on the shown grid. What has no limit isn't counted.
class ItemCategoryLimitStatusVo : public Object {
public:
    Ref<ItemCategoryVo> category;
    int currentAmountOfThisCategory = 0;
    int currentAmountOfThisItem = 0;
};

/// How many of an item lie in the player's stock.
class ItemInventoryInfoVo : public Object {
public:
    bool inInventory = false;
    uint32_t currentCount = 0;
};
