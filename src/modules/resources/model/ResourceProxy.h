#pragma once

#include "common/gamedata/model/vo/RequirementVo.h"
#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "modules/resources/ResourceDefines.h"
#include "modules/resources/model/vo/ResourceVO.h"
#include "runtime/core/Handler.h"
#include "runtime/mvc/Proxy.h"

/// What can run only so many activities at once: the construction sites of the own club, and its footballers.
class ResourceProxy : public Proxy {
public:
    static constexpr auto NAME = "ResourceProxy";
    using Requirements = std::vector<Ref<ResourceRequirement>>;
    using Resources = std::vector<Ref<ResourceVO>>;

    ResourceProxy();

    /// The handler gets the resource and the activity whenever one ends. The reference finds the resource
    /// again, also after it was removed.
    void addResource(
        const Ref<ResourceVO>& resource, const Handler& handler = {}, const QString& reference = {});
    /// Do it before the resource gets other activities: theirs are the timers that end.
    void removeResource(const Ref<ResourceVO>& resource);
    void resourceActivityFinished(const Ref<ActivityVO>& activity);

    // What is ordered needs room, too.

    /// Whether one that is asked for has room; nothing asked for is always there.
    bool isResourceAvailable(const Requirements& requirements) const;
    /// The full ones that stand in the way.
    Resources getMissingResources(const Requirements& requirements) const;
    /// The buildings that such resources are at work on, or will be when the backend has heard of all orders;
    /// none for one that isn't known. The latest order comes last.
    std::vector<Ref<IsoEngineItemInstanceVO>> getServed(const QString& type) const;

    void setActivityTimers(const Ref<ResourceVO>& resource);
    void activateMissingActivities(const Ref<ResourceVO>& resource);
    /// The first with an activity of one of the types that ends at that very moment; none if there is none.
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
    struct Registered {
        Ref<ResourceVO> resource;
        Handler handler;
    };

    Resources ofType(const QString& type) const;
    bool hasRoom(const QString& type) const;
    void startTimer(const Ref<ActivityVO>& activity);

    std::vector<Registered> m_registered;
    QHash<QString, Ref<ResourceVO>> m_byReference;
};
