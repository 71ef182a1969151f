/*
 * Keeps the registered resources, times their activities and tells whether there is room for more.
 * Each activity gets a timer whose notification leads back to resourceActivityFinished(), which
 * takes the activity off its resource and calls the handler given at registration. The questions
 * about room rest on getServed(), which corrects the known activities by the requests that are
 * still under way, so that a site just ordered already counts as taken.
 */
#include "modules/resources/model/ResourceProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/vo/GameItemVO.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "common/timer/SuperTimerProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "runtime/app/Errors.h"

namespace {

// Counts only the activities the resource already has, not the orders under way. A maximum of 0 is
// full from the start.
bool isFull(const Ref<ResourceVO>& resource)
{
    return int(resource->activities.size()) >= resource->maxActivities;
}

} // namespace

ResourceProxy::ResourceProxy()
    : Proxy(NAME)
{
}

// Registering

void ResourceProxy::addResource(
    const Ref<ResourceVO>& resource, const Handler& handler, const QString& reference)
{
    if (!resource)
        return;
    // Adding a resource again replaces its entry and handler instead of doubling them, and clears
    // the timers of its present activities.
    removeResource(resource);
    m_registered.push_back({ resource, handler });
    if (!reference.isEmpty())
        m_byReference.insert(reference, resource);
    // This comes last because an activity that is due ends at once, and its handler is looked up
    // in m_registered.
    setActivityTimers(resource);
}

void ResourceProxy::removeResource(const Ref<ResourceVO>& resource)
{
    if (!resource)
        return;
    // Timers are found by the activity object they carry, so this works only while the list still
    // holds the objects they were started with.
    for (const auto& activity : resource->activities)
        find<SuperTimerProxy>()->removeTimerByContent(activity);
    std::erase_if(m_registered, [&](const Registered& entry) { return entry.resource == resource; });
}

// Activities

/// Those that are due end at once and leave the resource.
void ResourceProxy::setActivityTimers(const Ref<ResourceVO>& resource)
{
    // The loop walks a copy, since an activity that is due is erased from the resource's own list
    // while its timer is being started.
    for (const auto& activity : std::vector(resource->activities))
        startTimer(activity);
}

void ResourceProxy::activateMissingActivities(const Ref<ResourceVO>& resource)
{
    // Again a copy, for the same reason. Activities whose progress the timers already know are
    // left alone, so they don't get a second timer.
    for (const auto& activity : std::vector(resource->activities))
        if (!find<SuperTimerProxy>()->getProgressByContent(activity))
            startTimer(activity);
}

void ResourceProxy::startTimer(const Ref<ActivityVO>& activity)
{
    const auto timer = make<SuperTimerVO>();
    timer->content = activity;
    timer->notificationOrCallback = ResourceDefines::CMD_RESOURCE_ACTIVITY_FINISHED;
    timer->startTime = activity->startTime;
    timer->endTime = activity->endTime;
    // Other timers that are due end with it, and may fail.
    guarded("starting a timer", [&] { find<SuperTimerProxy>()->addTimer(timer); });
}

void ResourceProxy::resourceActivityFinished(const Ref<ActivityVO>& activity)
{
    // The activity holds its resource weakly; if that is gone, there is no list to correct and
    // nobody to tell.
    const auto resource = activity->resource.lock();
    if (!resource)
        return;
    // The activity leaves the list before the handler is called, so the handler already sees the
    // free place. A resource that isn't registered loses the activity too, just without a call.
    std::erase(resource->activities, activity);
    const auto entry = std::ranges::find(m_registered, resource, &Registered::resource);
    if (entry != m_registered.end())
        entry->handler(resource, activity);
}

// Looking up

ResourceProxy::Resources ResourceProxy::ofType(const QString& type) const
{
    Resources found;
    for (const auto& [resource, handler] : m_registered)
        if (resource->type == type)
            found.push_back(resource);
    return found;
}

std::vector<Ref<IsoEngineItemInstanceVO>> ResourceProxy::getServed(const QString& type) const
{
    std::vector<Ref<IsoEngineItemInstanceVO>> served;
    // An activity without a location adds an empty entry. It stays in the list because hasRoom()
    // counts entries, and it is why the loop below checks a building before reading its id.
    for (const auto& resource : ofType(type))
        for (const auto& activity : resource->activities)
            served.push_back(activity->location.lock());
    const auto channel = find<CommunicatorRequestProxy>();
    const auto placed = find<IsoEngineItemInstanceProxy>();
    if (!channel || !placed)
        return served;
    const auto isNeededFor = [&](const IsoEngineItemInstanceVO& building) {
        const auto item = building.item.as<GameItemVO>();
        return item && item->initialState
            && std::ranges::any_of(item->initialState->resourceRequirements,
                [&](const auto& requirement) { return requirement->type == type; });
    };
    // The oldest first: the latest decides whether its building needs one.
    for (const auto& sent : channel->underWay()) {
        const bool isOrder = sent->url == CommunicatorApiDefines::PLACE_ITEM
            || sent->url == CommunicatorApiDefines::LEVELUP_ITEM;
        const bool isEnd = sent->url == CommunicatorApiDefines::CHANGE_STATE
            && truth(readMember(sent->parameters, "withPremiumMoney")); // else it is emptied
        if (!isOrder && !isEnd)
            continue;
        // The first entry of what the request is about is taken as the building's id, so these
        // requests must carry one.
        const QString id = sent->about.front().to<QString>();
        // Erasing before adding keeps a building from counting twice and moves it to the end. With
        // A and B served, a level-up of A gives B, A; ending A for premium money gives just B.
        std::erase_if(served, [&](const auto& building) { return building && building->id == id; });
        const auto building = placed->getItemInstanceById(id);
        if (isOrder && building && isNeededFor(*building))
            served.push_back(building);
    }
    return served;
}

// Room is counted over all resources of the type together: maxima of 1 and 2 with two buildings
// served leave room, with three they don't.
bool ResourceProxy::hasRoom(const QString& type) const
{
    int most = 0;
    for (const auto& resource : ofType(type))
        most += resource->maxActivities;
    return most > int(getServed(type).size());
}

/// The first requirement with room decides, and so does the first that nothing can serve.
bool ResourceProxy::isResourceAvailable(const Requirements& requirements) const
{
    for (const auto& requirement : requirements) {
        if (ofType(requirement->type).empty())
            return false;
        if (hasRoom(requirement->type))
            return true;
    }
    // With requirements given, this point is reached only if each type is known but full, so the
    // answer is no.
    return requirements.empty();
}

ResourceProxy::Resources ResourceProxy::getMissingResources(const Requirements& requirements) const
{
    Resources full;
    // A resource with a free place of its own is still listed if the orders under way use up the
    // room of its type. One that can never run anything is left out, and one whose type is
    // required twice appears twice.
    for (const auto& requirement : requirements)
        for (const auto& resource : ofType(requirement->type))
            if (resource->maxActivities > 0 && (isFull(resource) || !hasRoom(requirement->type)))
                full.push_back(resource);
    return full;
}

// The times are compared for exact equality, so the caller must pass an end time taken over
// unchanged from an activity, in milliseconds.
Ref<ResourceVO> ResourceProxy::getResourceWithEndTime(double endTime, const QStringList& types) const
{
    for (const auto& [resource, handler] : m_registered)
        for (const auto& activity : resource->activities)
            if (activity->endTime == endTime && types.contains(activity->type))
                return resource;
    return {};
}
