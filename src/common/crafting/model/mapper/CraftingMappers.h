#pragma once

#include "data/mapper/ConventionMapper.h"

class LootItemProxy;

/// Fills a LootItemVo.
class LootItemMapper : public ConventionMapper { };

/// Fills an ActionCardVo.
class ActioncardMapper : public ConventionMapper {
public:
    explicit ActioncardMapper(const Ref<LootItemProxy>& lootItems);
};
