/*
 * Connects the shop to the core. The startup command registers the proxies, the server events, the
 * popup's mediator and the commands. The arrival of the item list then sets off the loading of
 * categories and stock, and later stock events from the backend go through one command template
 * into the InventoryProxy.
 */
#include "modules/shop/ShopModule.h"

#include "common/communicator2/TakesEvent.h"
#include "common/gamedata/GameDataDefines.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/controller/BuyItemCommand.h"
#include "modules/shop/model/InventoryProxy.h"
#include "modules/shop/model/ShopProxy.h"
#include "modules/shop/view/ShopMediator.h"

namespace {

using SetExpirationTimeCommand = Calls<&ShopProxy::setExpirationTime>;
using SetBuyablePackagesCommand = Calls<&ShopProxy::setBuyablePackages>;

/// The catalogue of items is there.
class LoadShopCommand : public Command {
public:
    void execute(const Notification&) override
    {
        find<ShopProxy>()->fetchShopCategories();
        find<InventoryProxy>()->fetchInventory();
    }
};

/// The backend tells of one piece, or of the whole stock.
template <void (InventoryProxy::*CHANGE)(const Value&)> class ChangeInventoryCommand : public Command {
public:
    // A list replaces the whole stock, whichever of the two events brought it; only a single piece
    // goes to the method given as CHANGE. A body that is no EventVo is ignored.
    void execute(const Notification& notification) override
    {
        const auto event = notification.bodyAs<EventVo>();
        if (!event)
            return;
        const auto inventory = find<InventoryProxy>();
        if (event->values.is<AnyList>())
            inventory->setInventory(event->values);
        else
            ((*inventory).*CHANGE)(event->values);
    }
};
using AddInventoryItemCommand = ChangeInventoryCommand<&InventoryProxy::addItem>;
using RemoveInventoryItemCommand = ChangeInventoryCommand<&InventoryProxy::removeItem>;

constexpr CommandRow COMMANDS[] {
    { GameDataDefines::INFO_ITEM_LIST_LOADED, command<LoadShopCommand> },
    { ShopDefines::CMD_SET_EXPIRATION_TIME, command<SetExpirationTimeCommand> },
    { ShopDefines::CMD_SET_BUYABLE_PACKAGES, command<SetBuyablePackagesCommand> },
    { ShopDefines::CMD_BUY_ITEM, command<BuyItemCommand> },
};

// Each row names the backend's event, the notification it is passed on as, and the command that
// handles it.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::INVENTORY_ITEM_ADDED, ShopDefines::CMD_ADD_INVENTORY_ITEM,
        command<AddInventoryItemCommand> },
    { CommunicatorEventDefines::INVENTORY_ITEM_REMOVED, ShopDefines::CMD_REMOVE_INVENTORY_ITEM,
        command<RemoveInventoryItemCommand> },
};

class ShopStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        // The proxies come first, because the commands registered below look them up when they
        // run.
        core()->registerProxy(make<ShopProxy>());
        core()->registerProxy(make<InventoryProxy>());
        registerServerEvents(*core(), EVENTS);
        // Opening the shop needs no command of its own: the popup mediator ties the notification
        // to the ShopMediator.
        find<PopupMediator>()->mapMediator<ShopMediator>(ShopDefines::INFO_SHOP_REQUIRED);
        core()->registerCommands(COMMANDS);
    }
};

} // namespace

const Class* ShopModule::getStartupCommand() const { return &Class::of<ShopStartupCommand>(); }
