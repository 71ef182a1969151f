#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"

// What the grid's model asks of features that are built on it. Each is looked up by its name in the core, and
// may be missing.

class IConnections {
public:
    static constexpr auto NAME = "PathfinderProxy";
    static constexpr auto INFO_ROUTING_CHANGED = "RoutingModuleProxy.INFO_ROUTING_CHANGED"; // the roads have

    virtual ~IConnections() = default;
    /// Whether the roads lead to all that the item's state needs.
    virtual bool checkConnectionRequirements(const Ref<GameItemInstanceVO>& instance) = 0;
};

class IRewards {
public:
    static constexpr auto NAME = "RewardProxy";

    virtual ~IRewards() = default;
    /// A reward for it that comes later is still shown where it stood.
    virtual void itemInstanceRemoved(const Ref<GameItemInstanceVO>& instance) = 0;
};

class IMetaIcons {
public:
    static constexpr auto NAME = "GridDataMetaIconMediator";

    virtual ~IMetaIcons() = default;
    /// Shows the icon that the item has now, or none.
    virtual void updateMetaIcon(const Ref<GameItemInstanceVO>& instance) = 0;
};
