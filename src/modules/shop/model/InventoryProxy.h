#pragma once

#include "modules/shop/model/vo/InventoryItemVo.h"
#include "runtime/mvc/Proxy.h"

/// The player's stock: items that are owned but don't stand on the grid. The backend alone changes it.
///
/// A piece is an item of the catalogue, or the backend's record of one: "item_id" and "count".
class InventoryProxy : public Proxy {
public:
    static constexpr auto NAME = "InventoryProxy";
    using Inventory = List<Ref<InventoryItemVo>>;

    InventoryProxy();

    void fetchInventory();
    /// A list of records, or an answer with one.
    void setInventory(const Value& records);
    /// Without a count there is one piece more, or one less.
    void addItem(const Value& told);
    void removeItem(const Value& told);

    /// What the backend has told. The list lives and is always the same.
    const Ref<Inventory>& getInventory() const { return m_inventory; }
    bool hasItem(const Value& piece) const;

    // Without the pieces that are just being placed: the backend will take them out.
    int getInventoryCountByItem(const Ref<GameItemVO>& item) const;
    Ref<Inventory> getPiecesAtHand() const;
    Ref<ItemInventoryInfoVo> getInventoryInformationsForItem(const Ref<GameItemVO>& item) const;

private:
    Ref<GameItemVO> itemOf(const Value& piece) const;
    Ref<InventoryItemVo> entryOf(const Ref<GameItemVO>& item) const;
    int beingPlaced(const GameItemVO& item) const;

    const Ref<Inventory> m_inventory = make<Inventory>();
};
