/*
 * Listens to the engine's notifications about placing, moving, removing and upgrading, and passes
 * them on to the proxies that keep the game's own data. A dropped item takes one of several ways:
 * a message about a missing building site, a question about premium money, removal, or placement,
 * after which the next piece may follow. For the two popups the outcome travels as a command with
 * its data, so nothing about an open question is kept here. Upgrades pause the old building's
 * timer and let it run on if they fail. The proxies found in onRegister() are shared by the
 * handlers, so it has to run before the first notification arrives.
 */
#include "common/griddata/view/GridDataApplicationMediator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridCompanions.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/GridDataModule.h"
#include "common/griddata/model/BusySite.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/snapper/StadionPartSnapper.h"
#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/common/IsoEngineGUIDGenerator.h"
#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/gridactions/GridActionsDefines.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/resources/model/ResourceProxy.h"
#include "modules/shop/model/InventoryProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/locale/Texts.h"

// Only subscribes. The proxies are looked up later, in onRegister(), since the handlers need them
// and the constructor doesn't.
GridDataApplicationMediator::GridDataApplicationMediator(const Ref<GridDataModule>& module)
    : Mediator(NAME, module)
{
    using Self = GridDataApplicationMediator;
    // The true sent here is taken back by the false in dropped() or interactionFailed(), so each
    // new way of ending a placement has to send it too.
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_STARTED,
        { this, [this] { send(GridDataDefines::CMD_TOOGLE_ITEM_PLACING, true); } });
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, { this, &Self::dropped });
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_FAILED, { this, &Self::interactionFailed });
    hear(IsoEngineDefines::INFO_OBJECT_MOVE_FINISHED, { this, &Self::moved });
    hear(IsoEngineDefines::INFO_OBJECT_MOVE_FAILED, { this, &Self::interactionFailed });
    hear(IsoEngineDefines::INFO_OBJECT_REMOVED, { this, &Self::removed });
    hear(IsoEngineDefines::INFO_ITEM_PREPARED_FOR_LEVELUP, { this, &Self::upgradeWaits });
    hear(IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADED, { this, &Self::handleItemInstanceUpgraded });
    hear(IsoEngineDefines::INFO_ITEM_INSTANCE_UPGRADE_FAILED, { this, &Self::upgradeFailed });
    hear(IsoEngineDefines::INFO_GHOST_ADDED, { this, &Self::ghostAdded });
    hear(PopupDefines::INFO_OPEN_POPUP, { this, &Self::popupOpened });
    hear(IConnections::INFO_ROUTING_CHANGED, { this, &Self::roadsChanged });
    hear(GridDataDefines::INFO_GRID_CONTENT_CHANGED, { this, &Self::gridLoaded });
}

// These four are used without a null check afterwards, so they must be registered before this
// mediator. Helpers that may be absent, such as the icons or the rewards, are looked up at each
// use and tested.
void GridDataApplicationMediator::onRegister()
{
    m_instances = find<GridItemInstanceProxy>();
    m_items = find<ItemProxy>();
    m_resources = find<ResourceProxy>();
    m_timers = find<SuperTimerProxy>();
}

// Placing

/// The engine also tells of all objects that it adds by itself: those were placed before.
void GridDataApplicationMediator::dropped(
    const Ref<IsoEngineObjectNotificationVO>& placing, const QString& type)
{
    // Sent ahead of the early return, so that the placing mode also ends when the object turns out
    // to be none of ours to handle.
    send(GridDataDefines::CMD_TOOGLE_ITEM_PLACING, false);
    const auto instance = GameItemInstanceGroupVO::baseOf(placing->object).as<GameItemInstanceVO>();
    if (placing->placedBefore || !instance)
        return;
    const auto item = instance->gameItem();
    // The site comes first: without one there is no point in asking for premium money, and nothing
    // may reach placeObject().
    if (!m_resources->isResourceAvailable(item->initialState->resourceRequirements))
        return tellMissingSite(instance);
    // A piece from the inventory is not asked about, whatever its premium price is.
    if (item->staticPurchaseRequirements->premiumMoney > 0 && !placing->placingOptions->isInventory)
        return askForPremium(placing, instance);
    if (placing->placingOptions->isInventory && isUsedUp(item)) // it would be bought without a question
        return m_instances->removeItemInstance(instance->id);

    // The whole dragged object is handed over, not just its base, so that a group keeps what
    // stands on it. The cast drops any fraction of the price.
    m_instances->placeObject(placing->object, placing->placingOptions, placing->godMode,
        int(placing->placingOptions->premiumMoney));
    // Has to come before placeNext(), or the change to the default mode would follow the start of
    // the next placement instead of preceding it.
    send(GridActionsDefines::CMD_ACTION_MODE_CHANGE, GridActionsDefines::DEFAULT_MODE_ACTION);
    // An empty answer from limitReached() means that there is room for one more. Pieces from the
    // inventory then depend on the stock, others on the purse: with one piece left in stock the
    // placing goes on, with none it ends here.
    if (type == IsoEngineDefines::TYPE_CONTINIOUSLY && m_instances->limitReached(item).isEmpty()
        && (placing->placingOptions->isInventory ? !isUsedUp(item) : canAffordAnother(item)))
        placeNext(placing, item);
}

/// However the message closes, the item goes again; the backend has never heard of it.
void GridDataApplicationMediator::tellMissingSite(const Ref<GameItemInstanceVO>& instance)
{
    const auto popup = make<InfoPopupVo>();
    popup->headline = _("Attention");
    popup->message = BusySite(*this, *instance->gameItem()).message();
    // The same command as for a declined premium question, with the same kind of data, so both
    // cases are undone in one place.
    popup->confirmNotification = GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD;
    popup->confirmData = instance;
    send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

// The object is handed to placePremiumObject() before the question appears, and the answer decides
// what follows. Yes carries the whole placing, because the options and the mode are still needed
// for it; no carries just the instance that has to go.
void GridDataApplicationMediator::askForPremium(
    const Ref<IsoEngineObjectNotificationVO>& placing, const Ref<GameItemInstanceVO>& instance)
{
    m_instances->placePremiumObject(placing->object);
    const auto item = instance->gameItem();
    const auto question = make<ConfirmationPopupVo>();
    // The name fills %1$s and the formatted price %2$s, so a translation may change their order.
    question->message = StringUtils::replace(_("place %1$s for %2$s {premium_money} here?"),
        { item->name, NumberFormatter().format(item->staticPurchaseRequirements->premiumMoney) });
    question->npc = "security_female";
    question->confirmNotification = GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CONFIRMED;
    question->confirmData = placing;
    question->cancelNotification = GridDataDefines::CMD_HANDLE_PREMIUM_ITEM_PLACEMENT_CANCELD;
    question->cancelData = instance;
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
    // Doesn't wait for the answer: the player is back in the default mode while the question is
    // still open.
    send(GridActionsDefines::CMD_ACTION_MODE_CHANGE, GridActionsDefines::DEFAULT_MODE_ACTION);
}

// The new instance gets a fresh id but keeps the options and the god mode of the last one, so a
// series from the inventory stays one from the inventory.
void GridDataApplicationMediator::placeNext(
    const Ref<IsoEngineObjectNotificationVO>& placing, const Ref<GameItemVO>& item)
{
    const auto next = m_instances->createInstanceOf(item, IsoEngineGUIDGenerator::create());
    m_instances->initObjectPlacing(next, placing->placingOptions, placing->godMode);
}

/// Whether the stock has no piece of it left.
bool GridDataApplicationMediator::isUsedUp(const Ref<GameItemVO>& item) const
{
    // Without an inventory proxy nothing counts as used up, and the result is false.
    const auto stock = find<InventoryProxy>();
    return stock && stock->getInventoryCountByItem(item) < 1;
}

/// The level was enough for the one before.
bool GridDataApplicationMediator::canAffordAnother(const Ref<GameItemVO>& item) const
{
    // The purse's level is set to just what the item asks for, so that the level can't be what is
    // missing: for an item of level 12 the purse says 12. No missing requirements means that
    // another one can be bought.
    const auto purse = find<UserDataProxy>()->purse();
    purse->experienceLevel = item->staticPurchaseRequirements->level;
    const auto teams = find<TeamProxy>();
    return !m_items->getMissingItemPurchaseRequirements(item, purse, teams ? teams->myTeam() : Value());
}

// A popup would cover the grid in the middle of a placement, so the running interaction is
// cancelled; otherwise nothing happens.
void GridDataApplicationMediator::popupOpened()
{
    if (find<GridDataProxy>()->tooglePlacing)
        send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
}

// Moving and removing

void GridDataApplicationMediator::moved(const Ref<IsoEngineObjectNotificationVO>& move)
{
    // Move and highlight concern the object as a whole, but the icon belongs to a single item, so
    // the base is picked out of a group here.
    const auto object = GameItemInstanceGroupVO::baseOf(move->object);
    m_instances->moveObject(move->object, true, move->godMode);
    if (const auto icons = find<IMetaIcons>(); icons && object.as<GameItemInstanceVO>())
        icons->updateMetaIcon(object.as<GameItemInstanceVO>());
    switchHighlightOff(object);
}

// Serves failed placements and failed moves alike; cancelInteraction() gets the object as the
// engine sent it, group or not.
void GridDataApplicationMediator::interactionFailed(const Ref<IsoEngineObjectVO>& object)
{
    send(GridDataDefines::CMD_TOOGLE_ITEM_PLACING, false);
    m_instances->cancelInteraction(object);
}

void GridDataApplicationMediator::removed(const Ref<IsoEngineObjectNotificationVO>& removal)
{
    switchHighlightOff(removal->object);
    const auto instance = removal->object.as<GameItemInstanceVO>();
    if (const auto rewards = find<IRewards>(); rewards && instance)
        rewards->itemInstanceRemoved(instance);
}

// Only the target is filled in; the other fields keep their defaults. An object that belongs to a
// group passes the group on as target, since the two are highlighted together.
void GridDataApplicationMediator::switchHighlightOff(const Ref<IsoEngineObjectVO>& object) const
{
    const auto highlight = make<IsoEngineHighlightNotificationVO>();
    const auto group = object->group.lock();
    highlight->highlightTarget = group ? Ref<IsoEngineObjectVO>(group) : object;
    send(IsoEngineDefines::CMD_SET_HIGHLIGHT, highlight);
}

// Upgrades: while the player looks for a place for a bigger building, the old one's state stands still.

void GridDataApplicationMediator::upgradeWaits(const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade)
{
    const auto old = upgrade ? upgrade->oldItemInstance.as<GameItemInstanceVO>() : nullptr;
    if (!old)
        return;
    // The counterpart is playTimerByContent() in upgradeFailed(). If the one is changed, the other
    // must follow, or the old building's state would stand still for good.
    m_timers->pauseTimerByContent(old->stateInstance);
    old->initialPlacing = true; // if it comes back, it isn't heard, as when it was loaded
}

void GridDataApplicationMediator::upgradeFailed(const Ref<GameItemInstanceVO>& instance)
{
    if (instance)
        m_timers->playTimerByContent(instance->stateInstance);
}

// Unlike in upgradeWaits(), the notification is used unchecked and must not be null.
void GridDataApplicationMediator::handleItemInstanceUpgraded(
    const Ref<IsoEngineUpgradeItemInstanceNotificationVO>& upgrade)
{
    m_instances->levelUpItemInstance(upgrade->oldItemInstance.as<GameItemInstanceVO>(),
        upgrade->newItemInstance.as<GameItemInstanceVO>(), upgrade->withPremium);
}

// The grid

/// Parts of the stadium stand on what fits them, also while they are fitted as an upgrade.
void GridDataApplicationMediator::ghostAdded(const Ref<IsoEngineObjectVO>& ghost)
{
    // Works on the base, so that a part dragged together with its load is recognised by its own
    // tag and not by the group.
    const auto instance = GameItemInstanceGroupVO::baseOf(ghost).as<GameItemInstanceVO>();
    const auto item = instance ? instance->gameItem() : nullptr;
    if (item && ItemProxy::isItemWithStaticTag(item, GameDataDefines::ITEM_TAG_STADION_ELEMENT))
        find<IsoEngineActionProxy>()->setPositionSnapper(
            make<StadionPartSnapper>(find<IsoEngineItemInstanceProxy>()));
}

// A changed road can alter the icon of a building that needs a connection, so the icons of all
// instances with that tag are worked out anew.
void GridDataApplicationMediator::roadsChanged()
{
    if (const auto icons = find<IMetaIcons>())
        for (const auto& instance :
            m_instances->getItemInstancesByCategories({ GameDataDefines::ITEM_TAG_CONNECTION_REQUIRED }))
            icons->updateMetaIcon(instance);
}

/// The view begins in the middle of the stadium.
void GridDataApplicationMediator::gridLoaded()
{
    // This also reaches roadsChanged() above. It stands before the early return, so that a grid
    // without a stadium gets its connection icons as well.
    send(IConnections::INFO_ROUTING_CHANGED);
    QRectF stadium;
    // The rectangle starts out null and grows to enclose each part: one of 10x10 at (0, 0) and one
    // of 6x10 at (10, 0) give 16x10, whose middle is (8, 5).
    for (const auto& part :
        m_instances->getItemInstancesByCategories({ GameDataDefines::ITEM_TAG_STADION_BASE }))
        stadium |= QRectF(part->position.flat(), QSizeF(part->bounds.x, part->bounds.y));
    if (stadium.isEmpty())
        return;
    const auto view = make<IsoEngineMoveViewToPositionNotificationVO>();
    // The cast cuts towards zero, so a middle of 7.5 gives column 7 and one of -2.5 gives -2.
    view->column = int(stadium.center().x());
    view->row = int(stadium.center().y());
    view->duration = 0;
    send(IsoEngineDefines::CMD_MOVE_VIEW_TO_POSITION, view);
}
