/*
 * Fills a resource from two sources: the item behind its target gives the capacity and the type,
 * the owner's record gives the running activities.
 */
#include "modules/resources/model/mapper/ResourceMapper.h"

#include "common/griddata/model/vo/GameItemInstanceVO.h"

void ResourceMapper::fill(const Ref<ResourceVO>& resource, const Value& record) const
{
    // A target that isn't an item instance, such as a footballer, ends up with a maximum of 0 and
    // an empty type.
    const auto instance = resource->target.lock().as<GameItemInstanceVO>();
    const auto item = instance ? instance->gameItem() : Ref<GameItemVO>();
    const auto properties = item ? item->additionalProperties : Ref<AdditionalItemProperties>();
    resource->maxActivities = properties ? properties->maxActivities : 0;
    resource->type = properties ? properties->activityType : QString();

    // The list is rebuilt with new objects, so timers tied to the old activities can't be found
    // through it afterwards.
    resource->activities.clear();
    for (const auto& source : elements<Dict>(readMember(record, "active_activities_data"))) {
        const auto activity = make<ActivityVO>();
        // The record counts in seconds, the activity in milliseconds: 1500 becomes 1500000.
        activity->startTime = readNumber(source->get("started_timestamp")) * 1000;
        activity->endTime = readNumber(source->get("finished_timestamp")) * 1000;
        activity->type = source->get<QString>("type");
        activity->resource = resource;
        const QString location = readMember(source, "data.flash_id").to<QString>();
        if (!location.isEmpty())
            activity->location = m_itemById(location);
        resource->activities.push_back(activity);
    }
}
