#pragma once

#include "common/gamedata/model/vo/RequirementVo.h"
#include "modules/resources/model/vo/ResourceVO.h"
#include "runtime/core/Handler.h"
#include "runtime/mvc/Proxy.h"

namespace ResourceDefines {
constexpr auto CMD_RESOURCE_ACTIVITY_FINISHED
    = "ResourceDefines::CMD_RESOURCE_ACTIVITY_FINISHED"; // body: ActivityVO
constexpr auto REQUIREMENT_CONSTRUCTING = "constructing";
constexpr auto REQUIREMENT_TEAM = "team";
} // namespace ResourceDefines

/// What can run only so many activities at once: the construction sites of the own club, and its footballers.
class ResourceProxy : public Proxy {
public:
    static constexpr auto NAME = "ResourceProxy";
    using Requirements = std::vector<Ref<ResourceRequirement>>;
    using Resources = std::vector<Ref<ResourceVO>>;

    ResourceProxy();

    /// The handler gets the resource and the activity whenever one ends. The reference finds the resource
    /// again.
    void addResource(
        const Ref<ResourceVO>& resource, const Handler& handler = {}, const QString& reference = {});
    void removeResource(const Ref<ResourceVO>& resource);
    void resourceActivityFinished(const Ref<ActivityVO>& activity);

    /// Whether one that is asked for has room; nothing asked for is always there.
    bool isResourceAvailable(const Requirements& requirements) const;
    /// The full ones that stand in the way.
    Resources getMissingResources(const Requirements& requirements) const;

    void setActivityTimers(const Ref<ResourceVO>& resource);
    void activateMissingActivities(const Ref<ResourceVO>& resource);
    Ref<ResourceVO> getResourceWithEndTime(double endTime, const QStringList& types) const;
    bool resourceOfRefObjectAdded(const QString& reference) const
    {
        return m_byReference.contains(reference);
    }
    Ref<ResourceVO> getResourceByRedObject(const QString& reference) const
    {
        return m_byReference.value(reference);
    }

private:
    Resources m_resources;
    std::map<const ResourceVO*, Handler> m_handlers;
    QHash<QString, Ref<ResourceVO>> m_byReference;
};
