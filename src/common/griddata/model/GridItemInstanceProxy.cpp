/*
 * Loads the items of the shown grid, keeps them, and applies what the backend and the player
 * change. Records wait in a queue that is worked off in slices, frame by frame; each is mapped to
 * an instance, entered with the resources and timers, and passed to the engine. An update takes
 * the instance out of those two, maps the new record and enters it again. An upgraded item waits
 * apart until the backend's update confirms it. clear has to run before the items of another grid
 * are loaded.
 */
#include "common/griddata/model/GridItemInstanceProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/GridCompanions.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/mapper/ItemInstanceMapper.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/resources/model/ResourceProxy.h"
#include "runtime/time/Clock.h"

namespace {

QString idOf(const Value& record) { return readMember(record, "flash_id").to<QString>(); }

/// One bad item mustn't cost the others.
template <class F> bool attempt(const char* what, const QString& item, F work)
{
    // Logs and swallows standard exceptions only. What the work changed before it failed stays
    // changed, so the result tells the caller whether to clean up.
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        Log::error(what + item + ": " + error.what());
        return false;
    }
}

} // namespace

GridItemInstanceProxy::GridItemInstanceProxy()
    : Proxy(NAME)
{
}

void GridItemInstanceProxy::onRegister()
{
    // Looked up once and kept, so these proxies have to be registered before this one.
    m_grids = find<GridDataProxy>();
    m_items = find<ItemProxy>();
    m_resources = find<ResourceProxy>();
    m_timers = find<SuperTimerProxy>();
    // During an upgrade two instances share an id. The new level comes first, so that resources
    // are tied to it and not to the one it replaces.
    const auto newest = [this](const QString& id) {
        const auto upgraded = m_upgraded.value(id);
        return upgraded ? upgraded : getItemInstanceByUid(id);
    };
    m_mapper = make<ItemInstanceMapper>(make<StateInstanceMapper>(m_timers), make<ResourceMapper>(newest));
}

// Loading may still be going on, and the clock would go on calling a proxy that has been removed.
void GridItemInstanceProxy::onRemove() { Clock::get().offFrame(this, &GridItemInstanceProxy::loadSome); }

// Loading

void GridItemInstanceProxy::loadGridItemInstances(const Ref<GridVO>& grid)
{
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(CommunicatorApiDefines::GET_ITEM_INSTANCES,
                                                      make<GetGridItemsParameters>(grid->id, userServer())),
        { this, &GridItemInstanceProxy::startLoading }, {}, { grid });
}

void GridItemInstanceProxy::startLoading(const Ref<ResponseVo>& response, const Ref<GridVO>& grid)
{
    // The player may have gone on to another grid before the answer came; its items mustn't land
    // there.
    if (!response->data || grid != m_grids->currentGrid())
        return;
    if (!response->data.is<AnyList>())
        throw InvalidResponseError(" " + response->request->url);
    // The list is emptied first, and show fills it again as the items come in. On a foreign grid
    // the resources of the player's own club stay registered.
    if (m_grids->isOwnGrid()) // what is still there comes again
        for (const auto& resource : std::exchange(m_ownResources, {}))
            m_resources->removeResource(resource);
    m_records.clear();
    // An update may have overtaken this answer, so the newest known record is queued for each
    // item.
    for (const Value& record : elements(response->data))
        m_records.push_back(find<CommunicatorRequestProxy>()->newest<GameItemInstanceVO>(record));
    // The first slice is measured from here, not from the last frame of an earlier load.
    m_lastFrame = Clock::get().now();
    Clock::get().onFrame(this, &GridItemInstanceProxy::loadSome);
}

/// Works for as long as the last frame took, but leaves time to draw.
void GridItemInstanceProxy::loadSome()
{
    constexpr double LONGEST = 25; // ms
    const double start = Clock::get().now();
    // After a frame of 16 ms the loading gets up to 16 ms, after one of 200 ms only 25. The time
    // is noted even while the catalogue is missing, so that waiting for it doesn't count.
    const double share = std::min(start - std::exchange(m_lastFrame, start), LONGEST);
    if (!m_items->isLoaded())
        return; // the catalogue is still under way
    while (!m_records.empty()) {
        const Value record = m_records.front();
        m_records.pop_front();
        // The time is checked only after an item that was worked on, so skipped records don't end
        // the slice, and each slice gets on by at least one record.
        if (load(record) && Clock::get().now() - start > share)
            break;
    }
    send(IsoEngineDefines::CMD_FORCE_RENDER);
    if (!m_records.empty())
        return;
    Clock::get().offFrame(this, &GridItemInstanceProxy::loadSome);
    // Set before the notification, so that its listeners already find the grid complete.
    m_isComplete = true;
    send(GridDataDefines::INFO_GRID_CONTENT_CHANGED);
}

/// False for what isn't in the catalogue, or is there already.
bool GridItemInstanceProxy::load(const Value& record)
{
    const auto item = m_items->getItemById(readMember(record, "item_id").to<QString>());
    const QString id = idOf(record);
    if (!item || id.isEmpty())
        return false;
    // An entry without an item isn't loaded yet; a resource may have asked for the id before the
    // item's own record came.
    const auto instance = getItemInstanceByUid(id);
    if (instance->item)
        return false;
    // Needed by show, and it marks the id as loaded, so that a second record for it is skipped.
    instance->item = item;
    // An item that can't be shown is taken out again, in an attempt of its own as this may fail
    // too. It still counts as worked on.
    if (!attempt("item ", id, [&] { show(instance, record); }))
        attempt("removing item ", id, [&] { remove(instance); });
    return true;
}

void GridItemInstanceProxy::show(const Ref<GameItemInstanceVO>& instance, const Value& record)
{
    instance->initialPlacing = true;
    // The record goes first: mapItemData makes an initial state only if the record has brought
    // none.
    m_mapper->mapData(instance, record);
    mapItemData(instance, instance->gameItem());
    // Positions are counted from the middle of the grid from here on: with the middle at 20, 20 a
    // record's 5, 30 becomes -15, 10.
    const QPoint middle = m_grids->currentGrid()->middle();
    instance->position.x -= middle.x();
    instance->position.y -= middle.y();
    registerResource(instance);
    // Kept apart from the rest, so that a bad state costs the item its timer but not its place on
    // the grid.
    attempt("state of item ", instance->id, [&] { startTimer(instance->stateInstance); });
    if (findItemInstance(instance->id) != instance)
        return; // its time was over

    const auto placing = make<IsoEngineObjectNotificationVO>();
    placing->object = instance;
    placing->placedBefore = placing->godMode = true;
    send(IsoEngineDefines::CMD_ADD_OBJECT, placing);
}

/// The record as it is by now. What the player has changed meanwhile counts, though the backend hasn't
/// answered yet.
Value GridItemInstanceProxy::withNewChanges(const Value& told) const
{
    const auto channel = find<CommunicatorRequestProxy>();
    const Value newest = channel->newest<GameItemInstanceVO>(told);
    if (!newest.is<Dict>())
        return newest;
    // A copy is changed, so that the record from the channel stays as it was.
    const auto record = make<Dict>(*newest.as<Dict>());
    const QString id = idOf(record);
    // A state change of the player is still unanswered, so the states told here may be older than
    // the one shown.
    if (channel->isSentFor(CommunicatorApiDefines::CHANGE_STATE, id))
        record->remove("states");
    // If several moves are under way, the last in the list wins.
    for (const auto& move : channel->underWay(CommunicatorApiDefines::MOVE_ITEM, id))
        record->set("position_angle", readMember(move->parameters, "positionAngle"));
    if (const auto instance = findItemInstance(id); instance && instance->isDragged)
        record->remove("position_angle"); // it turns under the player's finger
    return record;
}

void GridItemInstanceProxy::updateItemInstance(const Value& told)
{
    const Value record = withNewChanges(told);
    const QString id = idOf(record);
    // While an upgrade waits, a record that names another item still tells of the old level and is
    // dropped. One that names the new item, or none, confirms the upgrade, and the new level takes
    // its place before the look-up below.
    if (const auto upgraded = m_upgraded.value(id)) {
        const QString kind = readMember(record, "item_id").to<QString>();
        if (!kind.isEmpty() && kind != upgraded->item->id)
            return; // how it was before
        m_instances.add(upgraded);
        m_upgraded.remove(id);
    }
    const auto instance = findItemInstance(id);
    if (!instance || !instance->item) {
        // It may be about to be shown, as it was before.
        std::ranges::replace_if(
            m_records, [&](const Value& old) { return idOf(old) == id; }, record);
        return;
    }
    // Read before and after the update. It compares the states, not their runs, so a state that
    // begins again counts as unchanged.
    const auto stateOf
        = [&] { return instance->stateInstance ? instance->stateInstance->state : Ref<StateVo>(); };
    const auto state = stateOf();
    const Pt position = instance->position;
    // Resource and timer are taken out before the mapping, which may put new objects in their
    // place; the old ones couldn't be found through the instance any more.
    unregisterResource(instance);
    stopTimer(instance->stateInstance);
    attempt("update of item ", id, [&] { m_mapper->mapData(instance, record); });
    // show has counted the position from the middle of the grid, so whatever the mapper writes
    // there is undone.
    instance->position = position;
    registerResource(instance);
    attempt("state of item ", id, [&] { startTimer(instance->stateInstance); });
    // Compared only after the timer was started, as a state whose time is already over may move on
    // at once.
    if (stateOf() != state)
        return send(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED, instance);
    send(IsoEngineDefines::INFO_OBJECT_UPDATED, instance);
    if (const auto icons = find<IMetaIcons>())
        icons->updateMetaIcon(instance); // its production may have begun anew
}

// The resources of the player's own club aren't touched: they count on while another grid is
// shown, until startLoading replaces them.
void GridItemInstanceProxy::clear()
{
    Clock::get().offFrame(this, &GridItemInstanceProxy::loadSome);
    m_records.clear();
    m_isComplete = false;
    m_timers->flushTimers<StateInstanceVo, GameItemInstanceVO>();
    m_instances.clear();
    m_upgraded.clear();
    send(IsoEngineDefines::CMD_CLEAR_GRID);
}

void GridItemInstanceProxy::registerResource(const Ref<GameItemInstanceVO>& instance)
{
    const auto resource = instance->resource;
    // Left out is a resource that neither offers activities nor has some running, and those of
    // foreign grids, which mustn't count for the player.
    if (!resource || (!resource->maxActivities && resource->activities.empty()) || !m_grids->isOwnGrid())
        return;
    m_resources->addResource(resource, {}, instance->id);
    m_ownResources.push_back(resource);
}

void GridItemInstanceProxy::unregisterResource(const Ref<GameItemInstanceVO>& instance)
{
    // Only what registerResource has entered is removed; for other instances this does nothing.
    if (std::erase(m_ownResources, instance->resource))
        m_resources->removeResource(instance->resource);
}

// Looking up

std::vector<Ref<GameItemInstanceVO>> GridItemInstanceProxy::getItemInstancesByCategories(
    const QStringList& tags) const
{
    std::vector<Ref<GameItemInstanceVO>> found;
    // An instance needs all the tags. With an empty list every instance is found, even one without
    // an item.
    for (const auto& instance : m_instances)
        if (std::ranges::all_of(tags,
                [&](const QString& tag) { return instance->item && instance->item->tags.contains(tag); }))
            found.push_back(instance);
    return found;
}

bool GridItemInstanceProxy::isItemInstanceWithTag(
    const Ref<GameItemInstanceVO>& instance, const QString& tag) const
{
    const QStringList own = instance->item ? instance->item->tags : QStringList();
    // On a foreign grid elements of the stadium carry no label, whatever their state adds.
    if (tag == GameDataDefines::ITEM_TAG_LABLED && own.contains(GameDataDefines::ITEM_TAG_STADION_ELEMENT)
        && !m_grids->isOwnGrid())
        return false;
    const auto state = instance->stateInstance ? instance->stateInstance->state : Ref<StateVo>();
    // What the state takes away wins over the item's own tags and over those that the state adds.
    if (state && state->deductionalTags.contains(tag))
        return false;
    return own.contains(tag) || (state && state->additionalTags.contains(tag));
}

Ref<GameItemInstanceVO> GridItemInstanceProxy::createInstanceOf(
    const Ref<GameItemVO>& item, const QString& id)
{
    // For an id that is already known this gives the existing instance, with the item mapped onto
    // it.
    const auto instance = getItemInstanceByUid(id);
    mapItemData(instance, item);
    return instance;
}

void GridItemInstanceProxy::mapItemData(const Ref<GameItemInstanceVO>& instance, const Ref<GameItemVO>& item)
{
    instance->item = item;
    instance->bounds = item->bounds;
    instance->unlocksArea = item->tags.contains(GameDataDefines::ITEM_TAG_GROUND);
    // A state that is already there, from a record or an earlier item, is kept.
    if (!instance->stateInstance && item->initialState)
        instance->stateInstance = item->initialState->createInstance(instance);
}

// Requests

QString GridItemInstanceProxy::userServer() const
{
    const auto user = find<UserDataProxy>()->currentUser();
    return user ? user->userServerId : QString();
}

void GridItemInstanceProxy::request(const QString& url, const Value& parameters, RequestOptions options,
    const Ref<GameItemInstanceVO>& toConfirm, const Handler& onError)
{
    // Marks the request with the item's id, by which withNewChanges finds what is still unanswered
    // for that item.
    options.about = { readMember(parameters, "flashId") };
    // Without an instance to confirm, a success is passed over in silence; errors still reach
    // their handler.
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(url, parameters, options),
        toConfirm ? Handler(this, &GridItemInstanceProxy::confirm) : Handler(), onError, { toConfirm });
}

void GridItemInstanceProxy::confirm(const Ref<ResponseVo>& response, const Ref<GameItemInstanceVO>& instance)
{
    // An answered move is no longer under way, so its place is noted with the channel; otherwise
    // an older record could bring the former one back.
    if (const auto move = response->request->parameters.as<MoveItemParameters>())
        find<CommunicatorRequestProxy>()->accepted<GameItemInstanceVO>(
            instance->id, { { "position_angle", move->positionAngle } });
    send(GridDataDefines::CMD_ITEM_INSTANCE_INTERACTION_CONFIRMED, instance);
}
