/*
 * Keeps the player's stash in step with the server: a load replaces its entries, and single cards
 * are added or removed in between. Entries hold the same card objects as ActionCardProxy, so that
 * catalogue has to be loaded first, or its lookup gives none. Each change ends in tell(), which
 * sends the list itself, not a copy.
 */
#include "common/crafting/model/ActionCardInventoryProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/match/model/vo/MatchVO.h"

void ActionCardInventoryProxy::loadActionCardInventory()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_ACTIONCARD_INVENTORY),
        Handler(this, &ActionCardInventoryProxy::setStash));
}

void ActionCardInventoryProxy::setStash(const Ref<ResponseVo>& response)
{
    ConventionMapper mapper;
    // Swaps the id for the catalogue's shared object, as Inventory finds an entry by identity.
    mapper.addDataProvider(
        "action_card_id", "actionCard", { &*find<ActionCardProxy>(), &ActionCardProxy::getActionCardById });
    m_stash.entries()->items.clear(); // of events that were quicker, which the answer counts too
    for (const Value& source : elements(response->data)) {
        const auto entry = make<InventoryActionCardVo>();
        mapper.mapData(entry, source);
        m_stash.entries()->add(entry);
    }
    tell();
}

void ActionCardInventoryProxy::addActionCard(const Ref<ActionCardVo>& card)
{
    if (!m_stash.add(card))
        return;
    tell();
    find<CommunicatorRequestProxy>()->renew(CommunicatorApiDefines::GET_ACTIONCARD_INVENTORY);
}

void ActionCardInventoryProxy::removeActionCard(const Ref<ActionCardVo>& card)
{
    if (!m_stash.remove(card))
        return;
    tell();
    find<CommunicatorRequestProxy>()->renew(CommunicatorApiDefines::GET_ACTIONCARD_INVENTORY);
}

int ActionCardInventoryProxy::getInventoryAmount(
    const Ref<InventoryActionCardVo>& entry, const Ref<Matches>& matches) const
{
    // Each comparison below counts as 0 or 1, so a copy that is set takes one off: 3 owned and one
    // set in each of two matches leave 1. Without matches the full count is free.
    int free = entry->count;
    if (matches)
        for (const auto& match : *matches)
            for (const auto& card : elements<ActionCardVo>(match->actioncards))
                free -= card == entry->actionCard;
    return free;
}

void ActionCardInventoryProxy::tell() const
{
    send(CraftingDefines::INFO_ACTION_CARD_INVENTORY_UPDATED, getActionCardInventory());
}
