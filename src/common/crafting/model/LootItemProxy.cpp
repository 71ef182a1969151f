/*
 * Loads the catalogue of loot and looks items up by id, one at a time or as a list for a recipe.
 */
#include "common/crafting/model/LootItemProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/model/mapper/CraftingMappers.h"
#include "data/mapper/MappingUtil.h"

void LootItemProxy::loadAllLootItems()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_ALL_LOOTITEMS),
        Handler(this, &LootItemProxy::setLootItems));
}

void LootItemProxy::setLootItems(const Ref<ResponseVo>& response)
{
    LootItemMapper mapper;
    for (const Value& source : elements(response->data)) {
        const auto item = make<LootItemVo>();
        mapper.mapData(item, source);
        // Mapped first, as the id is the key. An object that was stored under the same id is
        // replaced, and references to it no longer equal what the lookup returns.
        m_byId.insert(item->id, item);
    }
}

Ref<LootItems> LootItemProxy::getLootItemsByIds(const Value& ids) const
{
    const auto items = make<LootItems>();
    // Repeated ids give the same object again, so a recipe keeps its length and order.
    for (const QString& id : MappingUtil::parseTexts(ids))
        items->add(getLootItemById(id));
    return items;
}
