// How items come onto the grid, move, grow and leave it, and what the backend is told of that.

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemCategoryProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/griddata/model/snapper/GroundSnapper.h"
#include "common/griddata/model/snapper/StadionPartSnapper.h"
#include "common/griddata/model/validator/GamePositionValidator.h"
#include "common/griddata/model/validator/GroundPositionValidator.h"
#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "modules/gui/GuiDefines.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/locale/Texts.h"

using namespace CommunicatorApiDefines;
using GridDataDefines::TEMP_GROUP_NAME;

namespace {

/// Asks the engine to let the player carry an item, with the rules for where such an item may go.
Ref<IsoEngineObjectNotificationVO> carrying(
    const GridItemInstanceProxy& items, const Ref<GameItemInstanceVO>& instance, bool godMode)
{
    // The ordinary rules come first and the tags then replace them, so each later test wins over
    // the earlier ones.
    const auto request = make<IsoEngineObjectNotificationVO>();
    request->object = instance;
    request->godMode = godMode;
    request->positionValidator = make<GamePositionValidator>();
    if (items.isItemInstanceWithTag(instance, GameDataDefines::ITEM_TAG_GROUND)) {
        // Ground brings its own validator as well as a snapper, while the stadium test below
        // changes the snapper only. A kind with both tags would keep the ground validator and snap
        // like a stadium part.
        request->positionValidator
            = make<GroundPositionValidator>(items.find<IsoEngineProxy>(), items.find<ItemProxy>());
        request->positionSnapper = make<GroundSnapper>();
    }
    if (items.isItemInstanceWithTag(instance, GameDataDefines::ITEM_TAG_STADION_ELEMENT))
        request->positionSnapper = make<StadionPartSnapper>(items.find<IsoEngineItemInstanceProxy>());
    return request;
}

/// An item, and then all that stands on it.
std::vector<Ref<IsoEngineObjectVO>> stackFrom(
    const Ref<GameItemInstanceVO>& item, const IsoEngineGridProxy& grid)
{
    // Cells are searched one by one and the finds merged without duplicates. An item on two cells
    // with the stacks [ground, item, lamp] and [item, lamp, flag] gives [item, lamp, flag].
    std::vector<Ref<IsoEngineObjectVO>> found;
    item->eachCell([&](int x, int y) {
        const CellStack* stack = grid.getContentAt(x, y);
        if (!stack)
            return;
        // The search begins at the item itself, so what lies beneath it stays out. A cell whose
        // stack lacks the item yields end() and adds nothing.
        for (auto above = std::ranges::find(*stack, item); above != stack->end(); ++above)
            if (std::ranges::find(found, *above) == found.end())
                found.push_back(*above);
    });
    return found;
}

Ref<IsoEngineItemInstanceGroupNotificationVO> aboutGroup(const Ref<GameItemInstanceGroupVO>& group)
{
    const auto request = make<IsoEngineItemInstanceGroupNotificationVO>();
    request->groupId = group->id;
    request->group = group;
    return request;
}

/// Ends the group that was made for a move, if it is one. What the player had taken.
Ref<GameItemInstanceVO> endMoveGroup(const Notifier& sender, const Ref<IsoEngineObjectVO>& object)
{
    // Only the temporary group is dissolved. Any other group stays as it is, though its base
    // object is still what the caller gets.
    if (const auto group = object.as<GameItemInstanceGroupVO>(); group && group->id == TEMP_GROUP_NAME)
        sender.send(IsoEngineDefines::CMD_DISSOLVE_GROUP, aboutGroup(group));
    return GameItemInstanceGroupVO::baseOf(object).as<GameItemInstanceVO>();
}

/// Puts a part of the stadium that has grown onto what it fits on.
void fitStadiumPart(const Notifier& finder, const Ref<GameItemInstanceVO>& part)
{
    // The snapper is asked while the part still stands at its old place. The part must then leave
    // its cells before the position changes, and may be entered again only afterwards.
    const auto grid = finder.find<IsoEngineGridProxy>()->grid();
    const auto engine = finder.find<IsoEngineProxy>();
    const QPointF place
        = StadionPartSnapper(finder.find<IsoEngineItemInstanceProxy>()).snapPosition(part, grid);
    engine->removeObjectFromGrid(part, true); // it can be moved off its cells only
    // The snapper decides x and y only, so the height is carried over.
    part->position = { place.x(), place.y(), part->position.z };
    engine->addObjectToGrid(part);
    // The sprite counts from the grid's origin: with the origin at (100, 50), the place (3, 4)
    // puts it at (103, 54).
    if (part->sprite)
        part->sprite->setPosition(grid->origin.x() + place.x(), grid->origin.y() + place.y());
}

/// The backend's cell of an item.
QPoint cellOf(const GameItemInstanceVO& instance, const GridVO& grid)
{
    // Positions here count from the middle of the grid, the backend's cells don't. With the middle
    // at (20, 20), the position (-3, 5) becomes the cell (17, 25).
    return instance.position.flat().toPoint() + grid.middle();
}

// An empty orientation is sent as "N", so that the requests for placing, moving and growing carry
// an angle in any case.
QString angleOf(const GameItemInstanceVO& instance)
{
    return instance.orientation.isEmpty() ? "N" : instance.orientation;
}

} // namespace

// Placing, moving and growing

QString GridItemInstanceProxy::limitReached(const Ref<GameItemVO>& item) const
{
    // The limits are tested from the item's own to those of its category, and the first one
    // reached gives the text. A limit of zero or less doesn't count as one. The comparison is >=
    // because the new item would come on top: with a limit of 2 and 2 placed, a third is refused.
    const double placed = find<IsoEngineItemInstanceProxy>()->getInstancesOfItemId(item->id).size();
    if (item->maxAmountOfThisItem > 0 && placed >= item->maxAmountOfThisItem)
        return _("You can only place one item of this kind");
    const auto status = find<ItemCategoryProxy>()->getItemCategoryLimitations(item);
    if (!status)
        return {};
    const auto& category = *status->category;
    if (category.maxAmountOfThisCategory > 0
        && status->currentAmountOfThisCategory >= category.maxAmountOfThisCategory)
        return StringUtils::replace(_("You can only place %1$s items of the categorie %2$s"),
            { category.maxAmountOfThisCategory, category.name });
    // The category has a second limit, on how many of the same item it may hold, which can be
    // reached while the category as a whole still has room.
    if (category.maxAmountOfThisItem > 0 && status->currentAmountOfThisItem >= category.maxAmountOfThisItem)
        return StringUtils::replace(
            _("You can place the item %1$s only %2$s times"), { item->name, category.maxAmountOfThisItem });
    return {};
}

// Starts the carrying only. The item enters m_instances, and the backend hears of it, in
// placeObject.
void GridItemInstanceProxy::initObjectPlacing(
    const Ref<GameItemInstanceVO>& object, const Ref<PlacingOptionsVo>& options, bool godMode)
{
    const auto request = carrying(*this, object, godMode);
    request->placingOptions = options;
    send(IsoEngineDefines::CMD_INIT_NEW_OBJECT_PLACING, request);
}

void GridItemInstanceProxy::initObjectMove(const Ref<GameItemInstanceVO>& object, bool godMode)
{
    send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION); // a group that is carried has the same name
    const auto request = carrying(*this, object, godMode);
    // The stack contains the item itself, so more than one entry means that something stands on
    // it. All of it then travels as one temporary group, with the item as the base by which
    // endMoveGroup finds it again. The validator and snapper were chosen for the base before the
    // group takes its place in the request.
    if (const auto stack = stackFrom(object, *find<IsoEngineGridProxy>()); stack.size() > 1) {
        const auto group = make<GameItemInstanceGroupVO>();
        group->id = TEMP_GROUP_NAME;
        group->baseObject = object;
        group->objects = stack;
        send(IsoEngineDefines::CMD_ADD_GROUP, aboutGroup(group));
        request->object = group;
    }
    send(IsoEngineDefines::CMD_INIT_MOVE_OBJECT, request);
}

void GridItemInstanceProxy::cancelInteraction(const Ref<IsoEngineObjectVO>& object)
{
    // The group has to be ended first, as the test below is about the item that was its base. An
    // item that was only being moved is still on the grid and keeps its timers and resource.
    const auto instance = endMoveGroup(*this, object);
    if (instance && !isOnGrid(instance))
        forget(instance); // it was to be placed
}

void GridItemInstanceProxy::placeObject(const Ref<IsoEngineObjectVO>& object,
    const Ref<PlacingOptionsVo>& options, bool godMode, int premiumMoney)
{
    const auto instance = GameItemInstanceGroupVO::baseOf(object).as<GameItemInstanceVO>();
    if (!isOnGrid(instance))
        return; // the player has gone to another club before answering
    m_instances.add(instance);
    // The first state begins before the request is made. If it passes at once, that step is
    // silent, so no change of state reaches the backend ahead of the placing.
    beginFirstState(instance);

    const auto grid = m_grids->currentGrid();
    const QPoint cell = cellOf(*instance, *grid);
    // An item from the inventory has been paid for already, so it costs nothing here.
    const int price = options->isInventory ? 0 : toInt(options->standardMoney);
    request(godMode ? CHEAT_PLACE_ITEM : PLACE_ITEM,
        make<PlaceItemParameters>(instance->id, instance->item->id, grid->id, cell.x(), cell.y(),
            angleOf(*instance), userServer(), premiumMoney),
        { .hasPriority = true, .standardMoney = double(price) }, instance,
        { this, &GridItemInstanceProxy::undoPlacing });
    // Costs are shown as negative rewards, without waiting for the backend's answer: a price of
    // 500 and 20 fans give -500 money and +20 fans.
    send(GuiDefines::CMD_REWARD_RECIEVED,
        make<RewardVo>(instance, 0, -price, -toInt(options->premiumMoney), instance->gameItem()->fans));
}

/// The backend tells when the state really ends.
void GridItemInstanceProxy::beginFirstState(const Ref<GameItemInstanceVO>& instance)
{
    const auto first = instance->stateInstance;
    if (!first)
        return;
    // A lasting state gets its times and is marked as pending, but no timer is started. At a
    // server time of 10000 and with a duration of 5000 it ends at 15000. An automatic state
    // without duration is left at once, and any other one stays until something moves it on.
    if (first->state->duration > 0) {
        first->startTime = m_timers->serverTime();
        first->endTime = first->startTime + first->state->duration;
        first->pending = true;
    } else if (first->state->autoComplete)
        setNextState(instance, true);
}

void GridItemInstanceProxy::undoPlacing(
    const Ref<ResponseVo>& response, const Ref<GameItemInstanceVO>& instance)
{
    confirm(response, instance); // or the actions that wait for it would wait forever
    // The item may have left the grid before the error arrived. If it is still there it goes by
    // force, together with its timers, its resource and its entry in m_instances.
    if (isOnGrid(instance))
        remove(instance);
}

void GridItemInstanceProxy::moveObject(const Ref<IsoEngineObjectVO>& object, bool sendRequest, bool cheat)
{
    // Only the base is reported to the backend, even if a whole stack was carried. Without
    // sendRequest, ending the group is all that happens.
    const auto instance = endMoveGroup(*this, object);
    if (sendRequest)
        tellPlace(cheat ? CHEAT_MOVE_ITEM : MOVE_ITEM, instance, { .hasPriority = true });
}

void GridItemInstanceProxy::levelUpItemInstance(
    const Ref<GameItemInstanceVO>& oldInstance, const Ref<GameItemInstanceVO>& newInstance, int premiumMoney)
{
    newInstance->orientation = oldInstance->orientation;
    // The old item must be unregistered while the resource is still its own; afterwards the same
    // resource object is pointed at the new item and registered for that one.
    unregisterResource(oldInstance);
    if (const auto resource = oldInstance->resource) {
        newInstance->resource = resource;
        resource->target = newInstance;
        registerResource(newInstance);
    }
    // Without this, the timeout of the old item's state could still fire after the new item has
    // taken over.
    stopTimer(oldInstance->stateInstance);
    beginFirstState(newInstance);
    // Only a part that has become larger in one direction is fitted anew: from 4x2 to 4x3 it is,
    // from 4x2 to 4x2 it keeps its place.
    const Pt &before = oldInstance->bounds, &now = newInstance->bounds;
    if ((now.x > before.x || now.y > before.y)
        && isItemInstanceWithTag(newInstance, GameDataDefines::ITEM_TAG_STADION_ELEMENT))
        fitStadiumPart(*this, newInstance);
    // m_instances may still hold another object under this id. The new one is kept aside so that
    // removeItemInstance finds the item that really stands on the grid.
    if (findItemInstance(newInstance->id) != newInstance)
        m_upgraded.insert(newInstance->id, newInstance);
    tellPlace(LEVELUP_ITEM, newInstance,
        { .standardMoney = double(newInstance->gameItem()->staticPurchaseRequirements->standardMoney) },
        premiumMoney);
}

void GridItemInstanceProxy::tellPlace(const QString& url, const Ref<GameItemInstanceVO>& instance,
    const RequestOptions& options, int premiumMoney)
{
    // The position is read now, so it must be final before the call. That is why
    // levelUpItemInstance fits a stadium part first.
    const QPoint cell = cellOf(*instance, *m_grids->currentGrid());
    request(url,
        make<MoveItemParameters>(
            instance->id, cell.x(), cell.y(), angleOf(*instance), userServer(), premiumMoney),
        options, instance);
}

// Leaving the grid

void GridItemInstanceProxy::storeItemInstance(const Ref<GameItemInstanceVO>& instance)
{
    // If something stands on the item, the error leaves takeAway before anything has changed and
    // no request is made. A second call for the same item sends nothing either.
    if (takeAway(instance))
        request(
            UNPLACE_ITEM, make<UnplaceItemParameters>(instance->id, userServer()), { .hasPriority = true });
}

void GridItemInstanceProxy::wrackItemInstance(
    const Ref<GameItemInstanceVO>& instance, bool sendRequest, bool cheat)
{
    // takeAway stands first in the condition because the item has to go even when the backend
    // isn't to be told.
    if (takeAway(instance) && sendRequest)
        request(cheat ? CHEAT_REMOVE_ITEM : REMOVE_ITEM,
            make<RemoveItemParameters>(instance->id, userServer()), { .hasPriority = true });
}

/// False if it has gone already.
bool GridItemInstanceProxy::takeAway(const Ref<GameItemInstanceVO>& instance)
{
    if (!isOnGrid(instance))
        return false;
    // This check must precede forget: when it throws, the item still has its timers, its resource
    // and its entry.
    find<IsoEngineGridProxy>()->checkRemoval({ instance });
    forget(instance);
    const auto removal = make<IsoEngineObjectNotificationVO>();
    removal->object = instance;
    send(IsoEngineDefines::CMD_REMOVE_OBJECT, removal);
    // Takes back the fans that placeObject announced: 20 gained then are -20 now.
    if (const int fans = instance->gameItem()->fans; fans > 0)
        send(GuiDefines::CMD_REWARD_RECIEVED, make<RewardVo>(instance, 0, 0, 0, -fans));
    return true;
}

void GridItemInstanceProxy::removeItemInstance(const QString& id)
{
    // A record that still waits would otherwise bring the item back after its removal.
    std::erase_if(
        m_records, [&](const Value& record) { return readMember(record, "flash_id").toString() == id; });
    // The upgraded item has precedence, as it can differ from the one in m_instances under the
    // same id. An instance without a kind is an empty one that was made by a lookup, so there is
    // nothing on the grid to remove.
    if (const auto instance = m_upgraded.value(id, findItemInstance(id)); instance && instance->item)
        remove(instance);
}

/// Whatever stands on it. Nobody is told.
void GridItemInstanceProxy::remove(const Ref<GameItemInstanceVO>& instance)
{
    forget(instance);
    const auto removal = make<IsoEngineObjectNotificationVO>();
    removal->object = instance;
    removal->force = true;
    send(IsoEngineDefines::CMD_REMOVE_OBJECT, removal);
}

/// All but its place on the grid.
void GridItemInstanceProxy::forget(const Ref<GameItemInstanceVO>& instance)
{
    // Timers are found by their content, and that can be the item or its state, so both have to be
    // cleared.
    m_timers->removeTimerByContent(instance);
    stopTimer(instance->stateInstance);
    unregisterResource(instance);
    // Both removals go by id, so an upgraded item and the older object under the same id disappear
    // together.
    m_upgraded.remove(instance->id);
    m_instances.remove(instance->id);
}

bool GridItemInstanceProxy::isOnGrid(const Ref<GameItemInstanceVO>& instance) const
{
    // Compares the object and not just the id, since after a level-up or a change of club another
    // object can stand under the same id.
    return find<IsoEngineItemInstanceProxy>()->getItemInstanceById(instance->id) == instance;
}
