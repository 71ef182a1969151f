/*
 * Sets up loot and the action cards that are crafted from it. The startup command registers
 * catalogues and inventories as proxies, starts their loading and then binds the commands. Server
 * events and the client's own notifications end in the same inventory commands, which differ only
 * in the method they call and in how they find the record. Crafting goes through the card proxy
 * and then takes the used loot out of the inventory.
 */
#include "common/crafting/CraftingModule.h"

#include "common/communicator2/TakesEvent.h"
#include "common/crafting/CraftingDefines.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/crafting/model/ActionCardProxy.h"
#include "common/crafting/model/LootItemInventoryProxy.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/crafting/view/CraftingPopupMediator.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/popups/view/PopupMediator.h"

namespace {

// Inventories change by one copy: of the record in the body, or of the one that a server event names.

Ref<LootItemVo> lootOf(const Command& command, const Notification& notification)
{
    const auto item = notification.bodyAs<LootItemVo>();
    const Value id = readMember(notification.body, "values.loot_item_id");
    // The id counts only if the body is no record. It is looked up in the catalogue, which must
    // know the item by then.
    return item ? item : command.find<LootItemProxy>()->getLootItemById(id.toString());
}

Ref<ActionCardVo> cardOf(const Command& command, const Notification& notification)
{
    const auto card = notification.bodyAs<ActionCardVo>();
    // For an event whose values hold an action_card_id of 12, the cast above gives nothing and the
    // card is looked up as "12".
    const Value id = readMember(notification.body, "values.action_card_id");
    return card ? card : command.find<ActionCardProxy>()->getActionCardById(id.toString());
}

// `owner` needs no body, as only `decltype` looks at it: it yields the class that CHANGE belongs
// to, and that is the proxy to find. For `addLootItem` this is LootItemInventoryProxy.
template <auto CHANGE, auto RECORD_OF> class ChangesInventory : public Command {
    template <class Inventory, class Record> static Inventory* owner(void (Inventory::*)(const Ref<Record>&));

public:
    void execute(const Notification& notification) override
    {
        using Inventory = std::remove_pointer_t<decltype(owner(CHANGE))>;
        ((*find<Inventory>()).*CHANGE)(RECORD_OF(*this, notification));
    }
};

using AddLootItemToInventoryCommand = ChangesInventory<&LootItemInventoryProxy::addLootItem, lootOf>;
using RemoveLootItemFromInventoryCommand = ChangesInventory<&LootItemInventoryProxy::removeLootItem, lootOf>;
using AddActionCardToInventoryCommand = ChangesInventory<&ActionCardInventoryProxy::addActionCard, cardOf>;
using RemoveActionCardFromInventoryCommand
    = ChangesInventory<&ActionCardInventoryProxy::removeActionCard, cardOf>;
using CollectLootItemAfterMatchCommand = Calls<&LootItemInventoryProxy::collectLootItem>;

/// The loot leaves the inventory at once, not when the card is made.
class CraftLootItemsCommand : public Command {
public:
    // The body has to be a CraftingNotificationVo with a list of loot.
    void execute(const Notification& notification) override
    {
        const auto order = notification.bodyAs<CraftingNotificationVo>();
        find<ActionCardProxy>()->craftActionCard(
            order->lootItems, order->actionCard, order->withPremiumMoney);
        // The list may name an item twice; then `removeLootItem` is called twice for it.
        for (const auto& item : *order->lootItems)
            find<LootItemInventoryProxy>()->removeLootItem(item);
    }
};

// Both ways of crafting run the same command. The flag in the body decides about premium money,
// not the notification's name.
constexpr CommandRow COMMANDS[] {
    { CraftingDefines::CMD_COLLECT_LOOT_ITEM, command<CollectLootItemAfterMatchCommand> },
    { CraftingDefines::CMD_CRAFT_LOOT_ITEMS, command<CraftLootItemsCommand> },
    { CraftingDefines::CMD_CRAFT_LOOT_ITEMS_WITH_PREMIUM, command<CraftLootItemsCommand> },
};

// `registerServerEvents` registers these commands as well, so they don't belong in COMMANDS, too.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::LOOT_ITEM_ADDED, CraftingDefines::CMD_ADD_LOOT_ITEM,
        command<AddLootItemToInventoryCommand> },
    { CommunicatorEventDefines::LOOT_ITEM_REMOVED, CraftingDefines::CMD_REMOEVE_LOOT_ITEM,
        command<RemoveLootItemFromInventoryCommand> },
    { CommunicatorEventDefines::ACTION_CARD_ADDED, CraftingDefines::CMD_ADD_ACTION_CARD,
        command<AddActionCardToInventoryCommand> },
    { CommunicatorEventDefines::ACTION_CARD_REMOVED, CraftingDefines::CMD_REMOVE_ACTION_CARD,
        command<RemoveActionCardFromInventoryCommand> },
};

class CraftingStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto loot = make<LootItemProxy>();
        const auto ownLoot = make<LootItemInventoryProxy>();
        const auto cards = make<ActionCardProxy>();
        const auto stash = make<ActionCardInventoryProxy>();
        // All four are registered before the first one loads, so that each can be found from then
        // on.
        core()->registerProxy(loot);
        core()->registerProxy(ownLoot);
        core()->registerProxy(cards);
        core()->registerProxy(stash);
        // Answered in this order: each names records of those before it.
        loot->loadAllLootItems();
        ownLoot->loadLootItemInventory();
        cards->loadAllActionCards();
        stash->loadActionCardInventory();

        core()->registerCommands(COMMANDS);
        // Needs a CommunicatorEventProxy in the core by now, just as the next step needs the
        // PopupMediator.
        registerServerEvents(*core(), EVENTS);
        find<PopupMediator>()->mapMediator<CraftingPopupMediator>(
            CraftingDefines::INFO_LOOT_ITEM_CRAFTING_REQUIRED);
    }
};

} // namespace

// Hands out the class, not an object; the command itself stays private to this file.
const Class* CraftingModule::getStartupCommand() const { return &Class::of<CraftingStartupCommand>(); }
