/*
 * Keeps the player's loot in step with the server, in the same way as the stash of action cards: a
 * load replaces the entries, single items come and go, and each change is told with the live list.
 * LootItemProxy must have its catalogue first, since entries are matched by the identity of its
 * objects. It also asks for the loot that a match has left.
 */
#include "common/crafting/model/LootItemInventoryProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/LootItemProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/match/model/vo/MatchVO.h"

void LootItemInventoryProxy::loadLootItemInventory()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_LOOTITEM_INVENTORY),
        Handler(this, &LootItemInventoryProxy::setLoot));
}

void LootItemInventoryProxy::setLoot(const Ref<ResponseVo>& response)
{
    ConventionMapper mapper;
    mapper.addDataProvider(
        "loot_item_id", "lootItem", { &*find<LootItemProxy>(), &LootItemProxy::getLootItemById });
    m_loot.entries()->items.clear(); // of events that were quicker, which the answer counts too
    for (const Value& source : elements(response->data)) {
        const auto entry = make<LootInventoryItemVo>();
        mapper.mapData(entry, source);
        // An entry stands for at least one copy. Inventory::remove drops it when the count reaches
        // exactly 0, so one that began at 0 would go to -1 and stay.
        if (entry->count > 0)
            m_loot.entries()->add(entry);
    }
    tell();
}

void LootItemInventoryProxy::collectLootItem(const Ref<MatchVO>& match)
{
    if (!match)
        throw Error("invalid match id");
    // Success needs no handler here. Each failure, whatever its cause, is told as expired loot,
    // with the match that the handler has kept.
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(
            CommunicatorApiDefines::COLLECT_LOOTITEMS_FOR_MATCH, make<Dict>(Dict { { "match", match->id } })),
        {}, Handler(this, [this, match] { send(CraftingDefines::INFO_LOOT_ITEM_EXPIRED, match); }));
}

void LootItemInventoryProxy::addLootItem(const Ref<LootItemVo>& item)
{
    if (!m_loot.add(item))
        return;
    tell();
    find<CommunicatorRequestProxy>()->renew(CommunicatorApiDefines::GET_LOOTITEM_INVENTORY);
}

void LootItemInventoryProxy::removeLootItem(const Ref<LootItemVo>& item)
{
    if (!m_loot.remove(item))
        return;
    tell();
    find<CommunicatorRequestProxy>()->renew(CommunicatorApiDefines::GET_LOOTITEM_INVENTORY);
}

void LootItemInventoryProxy::tell() const
{
    send(CraftingDefines::INFO_LOOT_ITEM_INVENTORY_UPDATED, getLootInventory());
}
