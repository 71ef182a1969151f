/*
 * Keeps the player's stock as the backend reports it, and works out how many pieces are still free
 * to place. Records pass through itemOf, which finds their catalogue item, and entryOf then looks
 * up the stock entry by that item. One list object serves for the proxy's whole life: it is
 * emptied and refilled, and goes out with each notification. The counts handed out are lower than
 * the stored ones while requests to place an item are under way.
 */
#include "modules/shop/model/InventoryProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/gamedata/model/ItemProxy.h"
#include "modules/shop/ShopDefines.h"

namespace {

/// How many there are now; -1 if the record doesn't say it.
int countOf(const Value& piece)
{
    // A missing count must differ from 0: addItem and removeItem take -1 as "step by one", but a
    // given 0 as the new amount.
    const Value count = readMember(piece, "count");
    return count.isNone() ? -1 : readInteger(count);
}

} // namespace

InventoryProxy::InventoryProxy()
    : Proxy(NAME)
{
}

void InventoryProxy::fetchInventory()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_INVENTORY), { this, &InventoryProxy::setInventory });
}

void InventoryProxy::setInventory(const Value& records)
{
    const auto response = records.as<ResponseVo>();
    // The list is emptied in place, as others may hold it from getInventory or a notification.
    m_inventory->items.clear();
    for (const Value& record : elements(response ? response->data : records)) {
        const auto entry = make<InventoryItemVo>();
        entry->item = itemOf(record);
        // A record without a count is kept with 0 pieces, so hasItem finds it although there is
        // nothing to place.
        entry->count = std::max(0, countOf(record));
        m_inventory->add(entry);
    }
    send(ShopDefines::INFO_INVENTORY_LOADED, m_inventory);
}

void InventoryProxy::addItem(const Value& told)
{
    const Value piece = find<CommunicatorRequestProxy>()->newest<InventoryItemVo>(told);
    const auto item = itemOf(piece);
    const int count = countOf(piece);
    auto entry = entryOf(item);
    if (!entry) {
        entry = make<InventoryItemVo>();
        entry->item = item;
        m_inventory->add(entry);
    }
    // A given count replaces the old one. Without one, an entry of 2 becomes 3, and a new entry
    // goes from 0 to 1.
    entry->count = count >= 0 ? count : entry->count + 1;
    send(ShopDefines::INFO_INVENTORY_ITEM_ADDED, m_inventory);
    find<CommunicatorRequestProxy>()->renew(CommunicatorApiDefines::GET_INVENTORY);
}

void InventoryProxy::removeItem(const Value& told)
{
    const Value piece = find<CommunicatorRequestProxy>()->newest<InventoryItemVo>(told);
    const auto entry = entryOf(itemOf(piece));
    if (!entry)
        return;
    const int count = countOf(piece);
    entry->count = count >= 0 ? count : entry->count - 1;
    // An entry leaves the list with its last piece: from 2 to 1 it stays, from 1 to 0 it goes.
    if (entry->count < 1)
        m_inventory->remove(entry);
    send(ShopDefines::INFO_INVENTORY_ITEM_REMOVED, m_inventory);
    find<CommunicatorRequestProxy>()->renew(CommunicatorApiDefines::GET_INVENTORY);
}

bool InventoryProxy::hasItem(const Value& piece) const { return bool(entryOf(itemOf(piece))); }

int InventoryProxy::getInventoryCountByItem(const Ref<GameItemVO>& item) const
{
    int count = 0;
    for (const auto& entry : *m_inventory)
        if (entry->item == item)
            count += entry->count;
    // With 3 pieces in stock and 2 being placed, 1 is left. More requests than pieces give 0, not
    // a negative count. Without an item there are no requests to look for.
    return item ? std::max(0, count - beingPlaced(*item)) : count;
}

Ref<InventoryProxy::Inventory> InventoryProxy::getPiecesAtHand() const
{
    const auto pieces = make<Inventory>();
    for (const auto& entry : *m_inventory) {
        // New entries carry the reduced counts, so the stock itself keeps what the backend told.
        const auto left = make<InventoryItemVo>();
        left->item = entry->item;
        left->count = getInventoryCountByItem(entry->item);
        if (left->count > 0)
            pieces->add(left);
    }
    return pieces;
}

/// The backend takes whatever nobody pays premium money for out of the stock, as long as there is some.
int InventoryProxy::beingPlaced(const GameItemVO& item) const
{
    const auto requests = find<CommunicatorRequestProxy>()->underWay(CommunicatorApiDefines::PLACE_ITEM);
    // Each request counts as one piece.
    return int(std::ranges::count_if(requests, [&](const auto& request) {
        const auto placing = request->parameters.template as<PlaceItemParameters>();
        return placing && placing->item == item.id && !placing->withPremiumMoney;
    }));
}

Ref<ItemInventoryInfoVo> InventoryProxy::getInventoryInformationsForItem(const Ref<GameItemVO>& item) const
{
    const auto informations = make<ItemInventoryInfoVo>();
    // This looks at the stock as told, so it can be true while currentCount is 0 because the last
    // piece is being placed.
    informations->inInventory = hasItem(item);
    informations->currentCount = uint32_t(getInventoryCountByItem(item));
    return informations;
}

Ref<GameItemVO> InventoryProxy::itemOf(const Value& piece) const
{
    const auto item = piece.as<GameItemVO>();
    return item ? item : find<ItemProxy>()->getItemById(readMember(piece, "item_id").to<QString>());
}

Ref<InventoryItemVo> InventoryProxy::entryOf(const Ref<GameItemVO>& item) const
{
    const auto entry = std::ranges::find(*m_inventory, item, [](const auto& known) { return known->item; });
    return entry == m_inventory->end() ? Ref<InventoryItemVo>() : *entry;
}
