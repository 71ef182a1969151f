#pragma once

#include "common/communicator2/Requests.h"
#include "common/crafting/model/Inventory.h"
#include "common/crafting/model/vo/LootItemVo.h"
#include "runtime/mvc/Proxy.h"

class MatchVO;

/// The loot that the player owns.
class LootItemInventoryProxy : public Proxy {
public:
    static constexpr auto NAME = "LootItemInventoryProxy";
    using Loot = Inventory<&LootInventoryItemVo::lootItem>;

    LootItemInventoryProxy()
        : Proxy(NAME)
    {
    }

    void loadLootItemInventory();
    /// Takes what a match has left. It comes by server events.
    void collectLootItem(const Ref<MatchVO>& match);
    /// The list lives.
    const Ref<Loot::Entries>& getLootInventory() const { return m_loot.entries(); }
    int getInventoryCount(const Ref<LootItemVo>& item) const { return m_loot.count(item); }
    void addLootItem(const Ref<LootItemVo>& item);
    void removeLootItem(const Ref<LootItemVo>& item);

private:
    void setLoot(const Ref<ResponseVo>& response);
    void tell() const;

    Loot m_loot;
};
