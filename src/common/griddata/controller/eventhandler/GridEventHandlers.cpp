/*
 * Handles changes to the grid and its items that come from two sides under the same notification
 * names. The backend's events carry an EventVo, the player's actions a notification object or the
 * bare instance, and the commands tell the two apart by that body. Plain updates go straight to
 * the proxies through TakesEvent. The table at the end ties each server event to its notification
 * and its command.
 */
#include "common/griddata/controller/eventhandler/GridEventHandlers.h"

#include "common/communicator2/TakesEvent.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridCompanions.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/validator/GamePositionValidator.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "runtime/mvc/Core.h"

namespace {

using HandleGridUpdateCommand = TakesEvent<&GridDataProxy::updateGrid>;
using HandleItemInstanceUpdateCommand = TakesEvent<&GridItemInstanceProxy::updateItemInstance>;

/// An item goes: the player has sold it or called its placing off, or the backend has taken it.
class HandleItemInstanceRemoveCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto items = find<GridItemInstanceProxy>();
        // The backend names the item only by its id, while the player's side brings the instance
        // itself.
        if (const auto event = notification.bodyAs<EventVo>()) {
            items->removeItemInstance(readMember(event->values, "flash_id").to<QString>());
            return;
        }
        const auto action = notification.bodyAs<GridActionNotificationVo>();
        // This command also serves a placing that was called off, and the notification's name is
        // all that tells the two cases apart. Only for the cancelled premium placement is the item
        // treated as not placed.
        const bool isPlaced = notification.name != GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD;
        items->wrackItemInstance(
            action ? action->itemInstance : notification.bodyAs<GameItemInstanceVO>(), isPlaced);
    }
};

/// The player pays the price of what has been placed. When the backend confirms it, there is nothing to do.
class HandlePremiumItemConfimedCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        // An event of the backend isn't an engine notification, so the cast gives nothing and the
        // command ends here.
        const auto placing = notification.bodyAs<IsoEngineObjectNotificationVO>();
        if (!placing)
            return;
        const auto instance = placing->object.as<GameItemInstanceVO>();
        // The price comes from the item's own purchase requirements, not from the notification.
        const int price = instance->gameItem()->staticPurchaseRequirements->premiumMoney;
        find<GridItemInstanceProxy>()->placeObject(instance, placing->placingOptions, false, price);
        // The icons are optional; without them the placing is complete all the same.
        if (const auto icons = find<IMetaIcons>())
            icons->updateMetaIcon(instance);
    }
};

/// Asks the engine to put an item's next level in its place. When the backend tells of a new level, an update
/// of the item tells the rest.
class HandleItemInstanceLevelUpCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        if (notification.body.is<EventVo>())
            return;
        const auto action = notification.bodyAs<GridActionNotificationVo>();
        // The upgrade may be asked for with a full action, which can bring premium money, or with
        // just the instance.
        const auto old = action ? action->itemInstance : notification.bodyAs<GameItemInstanceVO>();
        if (!old)
            throw ArgumentError("invalid instance to upgrade");
        // Compares the objects, not the ids: an item that was loaded anew under the same id is
        // another instance, and isn't upgraded from here.
        if (find<IsoEngineItemInstanceProxy>()->getItemInstanceById(old->id) != old)
            return; // it has left the grid while the player was asked
        const auto upgrade = make<IsoEngineUpgradeItemInstanceNotificationVO>();
        // The next level keeps the id, as it stands for the same item. It is made directly because
        // createInstanceOf would look the id up and map the new level onto the old instance.
        const auto next = make<GameItemInstanceVO>(old->id);
        // This also gives the new instance the bounds of the next level and its initial state.
        find<GridItemInstanceProxy>()->mapItemData(
            next, find<ItemProxy>()->getItemById(old->gameItem()->upgradeItemId));
        upgrade->oldItemInstance = old;
        upgrade->newItemInstance = next;
        upgrade->withPremium = action ? action->withPremiumMoney : 0;
        upgrade->positionValidator = make<GamePositionValidator>();
        send(IsoEngineDefines::CMD_UPGRADE_ITEM_INSTANCE, upgrade);
    }
};

// The removal command is bound twice, for a removed item and for a cancelled premium placement; it
// relies on the two names being different.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::REMOVE_ITEM_INSTANCE, GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_REMOVED,
        command<HandleItemInstanceRemoveCommand> },
    { CommunicatorEventDefines::LEVELUP_ITEM_INSTANCE, GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_LEVELUP,
        command<HandleItemInstanceLevelUpCommand> },
    { CommunicatorEventDefines::GRID_UPDATED, GridDataDefines::CMD_HANDEL_GRID_UPDATE,
        command<HandleGridUpdateCommand> },
    { CommunicatorEventDefines::UPDATE_ITEM_INSTANCE, GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_UPDATE,
        command<HandleItemInstanceUpdateCommand> },
    { CommunicatorEventDefines::CONFIRM_PREMIUM_ITEM_PLACEMENT,
        GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CONFIRMED,
        command<HandlePremiumItemConfimedCommand> },
    { CommunicatorEventDefines::CANCEL_PREMIUM_ITEM_PLACEMENT,
        GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD,
        command<HandleItemInstanceRemoveCommand> },
};

} // namespace

void registerGridEventHandlers(Core& core) { registerServerEvents(core, EVENTS); }
