/*
 * Adds the two conversions that an action card needs beyond its plain fields: loot ids become the
 * catalogue's items, and move types become a list of texts.
 */
#include "common/crafting/model/mapper/CraftingMappers.h"

#include "common/crafting/model/LootItemProxy.h"
#include "data/mapper/MappingUtil.h"

ActioncardMapper::ActioncardMapper(const Ref<LootItemProxy>& lootItems)
{
    addDataProvider(
        "needed_loot_item_ids", "requiredLootItems", { &*lootItems, &LootItemProxy::getLootItemsByIds });
    addDataProvider("move_types", "moveTypes", [](const Value& types) {
        const auto texts = MappingUtil::parseTexts(types);
        return make<List<QString>>(std::vector(texts.begin(), texts.end()));
    });
}
