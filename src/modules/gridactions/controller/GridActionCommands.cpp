/*
 * Carries out what players choose for an item. A choice arrives as CMD_APPLY_GRID_ACTION and goes
 * to GridActionsProxy, which checks it and sends the notification of the action; that leads back
 * to one of the commands here. They pass the item on to its proxy, ask the player first, or open a
 * dialog. Other commands change or cancel the mode and tell the queue what has been confirmed. The
 * type TYPE_CHEATED marks what testers send, and some commands then skip their questions or pass
 * the mark on.
 */
#include "modules/gridactions/controller/GridActionCommands.h"

#include "common/communicator2/TakesEvent.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gridactions/controller/ActionLevelUpItemInstanceCommand.h"
#include "modules/gridactions/controller/custom/FriendActionCommands.h"
#include "modules/gridactions/model/GridActionQueueProxy.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/team/TeamDefines.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"

namespace {

// The mode

class ChangeActionModeCommand : public Command {
public:
    void execute(const Notification& n) override
    {
        if (!n.body.isText())
            return;
        // The interaction ends while the old mode is still current. Whoever hears of the new mode
        // comes after that.
        send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
        // A name that belongs to no mode raises an error in the proxy. So do the names of custom
        // actions, which depend on a building and can't be set as modes.
        find<GridActionsProxy>()->setActionModeByName(
            n.body.toString(), n.type == GridActionsDefines::TYPE_CHEATED);
    }
};

class CancelActionCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto actions = find<GridActionsProxy>();
        // Of the modes in GridActionsProxy, moving and placing can be cancelled. In the others the
        // event leaves both the mode and the engine's interaction alone.
        if (!actions->currentActionMode()->cancelable)
            return;
        send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
        actions->setDefaultActionMode();
    }
};

// Actions on an item

/// A command for one item on the grid.
class ItemActionCommand : public Command {
public:
    // Final, so that unpacking the body and reading the tester's mark stay in one place. The body
    // has to be a GridActionNotificationVo; subclasses may count on it.
    void execute(const Notification& n) final
    {
        const auto action = n.bodyAs<GridActionNotificationVo>();
        run(*action, n.type == GridActionsDefines::TYPE_CHEATED);
    }

protected:
    virtual void run(const GridActionNotificationVo& action, bool isCheating) = 0;

    Ref<GridItemInstanceProxy> items() const { return find<GridItemInstanceProxy>(); }
};

class ApplyGridActionCommand : public ItemActionCommand {
    void run(const GridActionNotificationVo& action, bool) override
    {
        // The action may be empty; the proxy then picks the one that a plain tap on the item would
        // mean. If the item doesn't allow it, the proxy throws.
        find<GridActionsProxy>()->applyGridAction(
            action.itemInstance, action.action, action.withPremiumMoney);
    }
};

class ItemInstanceInteractionConfirmedCommand : public Command {
public:
    void execute(const Notification& n) override
    {
        // The queue compares the id with the action that ran last and ignores other items, so
        // confirmations of things that were never queued do no harm.
        if (const auto item = n.bodyAs<GameItemInstanceVO>())
            find<GridActionQueueProxy>()->confirmAction(item->id);
    }
};

/// Collects, or leads the item's state on.
class ActionSelectItemInstanceCommand : public ItemActionCommand {
    void run(const GridActionNotificationVo& action, bool) override
    {
        // The state needs at least one that follows, as the first is used unchecked. Its resources
        // alone are tested, even where several follow.
        const auto& next = action.itemInstance->stateInstance->state->nextStates;
        if (!find<ResourceProxy>()->isResourceAvailable(next.front().lock()->resourceRequirements))
            return tellPlayer(*this, _("ressource is missing"));
        // A single next state is set at once; with two or more the player has to select one. The
        // body is the bare item here, without the action around it.
        send(next.size() > 1 ? GridDataDefines::INFO_ITEM_INSTANCE_STATE_SELCTION_REQUIRED
                             : GridDataDefines::CMD_SET_ITEM_INSTANCE_NEXT_STATE,
            action.itemInstance);
    }
};

class ActionMoveItemInstanceCommand : public ItemActionCommand {
    void run(const GridActionNotificationVo& action, bool isCheating) override
    {
        items()->initObjectMove(action.itemInstance, isCheating);
    }
};

class ActionStoreItemInstanceCommand : public ItemActionCommand {
    void run(const GridActionNotificationVo& action, bool) override
    {
        items()->storeItemInstance(action.itemInstance);
    }
};

/// Sells the item, or knocks it down if nobody pays for it.
class ActionWreckItemInstanceCommand : public ItemActionCommand {
    void run(const GridActionNotificationVo& action, bool isCheating) override
    {
        const auto item = action.itemInstance;
        // Testers aren't asked, nor is anybody about items that carry the tag for instant
        // destruction. These go at once.
        if (isCheating || items()->isItemInstanceWithTag(item, GameDataDefines::ITEM_TAG_INSTANT_DESTROYABLE))
            return items()->wrackItemInstance(item, true, true);

        const GameItemVO& kind = *item->gameItem();
        const auto question = make<ConfirmationPopupVo>();
        // A price of 0 means that nobody pays. An item with a price of 250 is offered for sale at
        // 250, one with 0 is only knocked down.
        question->message = kind.sellStandardPrice
            ? StringUtils::replace(_("Do you want to sell %1$s for %2$s {standard_money}?"),
                { kind.name, NumberFormatter().format(kind.sellStandardPrice) })
            : StringUtils::replace(_("Do you want to knock %1$s down?"), { kind.name });
        // Until the player agrees, the item stays as it is. The removal is left to this command,
        // which gets the item wrapped and without an action.
        question->confirmNotification = GridDataDefines::CMD_HANDLE_ITEM_INSTANCE_REMOVED;
        question->confirmData = make<GridActionNotificationVo>(item);
        send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
    }
};

/// Opens what a building has a dialog of its own for.
class ActionCustomOverlayCommand : public ItemActionCommand {
    // A building with a new dialog needs a row here, and a row with the same tag and
    // CMD_CUSTOM_OVERLAY_ACTION among the actions of GridActionsProxy. Without the latter the
    // wheel doesn't offer it.
    static constexpr struct {
        const char* tag;
        const char* notification;
    } OVERLAYS[] {
        { GameDataDefines::ITEM_TAG_TRAINING_CENTER, TeamDefines::INFO_ITEM_INSTANCE_TRAININGS_REQUIRED },
    };

    void run(const GridActionNotificationVo& action, bool) override
    {
        const auto item = action.itemInstance;
        // The tag may also be the uuid of the item's kind. GridActionsProxy::isCustomActionOf
        // tests the same way, and both must agree, or an action would be offered that opens
        // nothing. The first row that fits wins.
        for (const auto& [tag, notification] : OVERLAYS)
            if (items()->isItemInstanceWithTag(item, tag) || (item->item && item->item->uuid == tag))
                return send(notification, item);
    }
};

// Each action in GridActionsProxy names the notification that does it. Those from
// GridActionsDefines need a row here, or choosing the action would reach no command of this
// module.
constexpr CommandRow COMMANDS[] {
    { GridDataDefines::CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED,
        command<ItemInstanceInteractionConfirmedCommand> },
    { GridActionsDefines::CMD_LEVELUP_ITEM_INSTANCE, command<ActionLevelUpItemInstanceCommand> },
    { GridActionsDefines::CMD_MOVE_ITEM_INSTANCE, command<ActionMoveItemInstanceCommand> },
    { GridActionsDefines::CMD_SELECT_ITEM_INSTANCE, command<ActionSelectItemInstanceCommand> },
    { GridActionsDefines::CMD_STORE_ITEM_INSTANCE, command<ActionStoreItemInstanceCommand> },
    { GridActionsDefines::CMD_REMOVE_ITEM_INSTANCE, command<ActionWreckItemInstanceCommand> },
    { GridActionsDefines::CMD_CUSTOM_OVERLAY_ACTION, command<ActionCustomOverlayCommand> },
    { GridActionsDefines::CMD_STADIUM_ACTION, command<StadionActionCommand> },
    { GridActionsDefines::CMD_BET_ACTION, command<BetActionCommand> },
    { GridActionsDefines::CMD_ACTION_MODE_CHANGE, command<ChangeActionModeCommand> },
    { GridActionsDefines::CMD_APPLY_GRID_ACTION, command<ApplyGridActionCommand> },
};

// Both events end in the same notification and command, so the key can't cancel a mode that the
// other way couldn't.
constexpr EventRow EVENTS[] {
    { CommunicatorEventDefines::CANCEL_CURRENT_ACTION, GridActionsDefines::CMD_ACTION_CANCELED,
        command<CancelActionCommand> },
    { CommunicatorEventDefines::CANCEL_CURRENT_ACTION_BY_KEY, GridActionsDefines::CMD_ACTION_CANCELED,
        command<CancelActionCommand> },
};

} // namespace

void registerGridActionCommands(Core& core)
{
    core.registerCommands(COMMANDS);
    registerServerEvents(core, EVENTS);
}
