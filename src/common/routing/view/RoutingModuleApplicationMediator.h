/*
 * Translates what the engine announces about objects on the grid into changes of the road network,
 * and redraws the neighbours of a road that was removed.
 */
#pragma once

#include "runtime/mvc/Mediator.h"

class IsoEngineObjectNotificationVO;
class PathCellVO;
class RoutingModuleProxy;

/// Keeps the network in step with what stands on the grid.
class RoutingModuleApplicationMediator : public Mediator {
public:
    static constexpr auto NAME = "RoutingModuleApplicationMediator";

    RoutingModuleApplicationMediator();

protected:
    void onRegister() override;

private:
    void placed(const Ref<IsoEngineObjectNotificationVO>& placing);
    void removed(const Ref<IsoEngineObjectNotificationVO>& removal);
    void moved();
    void cleared();
    void redrawNeighbors(const Ref<PathCellVO>& cell);

    // Set in onRegister(); the handlers use it without a check.
    Ref<RoutingModuleProxy> m_network;
};
