#pragma once

#include "common/crafting/model/vo/LootItemVo.h"
#include "modules/gui/model/vo/SingleRewardVo.h"

/// An item of the catalogue as a reward; its type is "items".
class ItemRewardVo : public SingleRewardVo {
public:
    FIELDS_OF(ItemRewardVo)
    FIELD(Ref<GameItemVO>, item);

    static void describe(Description& d);
};

/// Loot as a reward; its type is "lootItems".
class LootItemRewardVo : public SingleRewardVo {
public:
    FIELDS_OF(LootItemRewardVo)
    FIELD(Ref<LootItemVo>, lootItem);

    static void describe(Description& d);
};
