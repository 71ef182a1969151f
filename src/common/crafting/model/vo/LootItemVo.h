#pragma once

#include "runtime/core/List.h"

/// A kind of loot, from the catalogue.
class LootItemVo : public Object {
public:
    FIELDS_OF(LootItemVo)
    FIELD(QString, id);
    FIELD(QString, rewardImageUrl); // flies to the HUD
    FIELD(QString, inventoryImageUrl);
    FIELD(QString, description);
    FIELD(QString, name);
    FIELD(int, maxAmount) = 0;
    FIELD(int, rareness) = 0; // see `CraftingDefines`
    // What a craft costs more where one is missing:
    FIELD(int, premiumMoney) = 0;
    FIELD(int, standardMoney) = 0;

    static void describe(Description& d);
};
using LootItems = List<Ref<LootItemVo>>;

/// How many of it a player owns.
class LootInventoryItemVo : public Object {
public:
    FIELDS_OF(LootInventoryItemVo)
    FIELD(Ref<LootItemVo>, lootItem);
    FIELD(int, count) = 0;

    static void describe(Description& d);
};

/// A place in the recipe of the card that is about to be crafted.
class LootItemSlotVo : public Object {
public:
    Ref<LootItemVo> lootItem;
    bool isUsed = false; // the player owns that copy
};
