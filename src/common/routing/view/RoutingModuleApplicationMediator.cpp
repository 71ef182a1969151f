#include "common/routing/view/RoutingModuleApplicationMediator.h"

#include "common/routing/RoutingModuleDefines.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "common/routing/model/WalkerProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"

RoutingModuleApplicationMediator::RoutingModuleApplicationMediator()
    : Mediator(NAME)
{
    using Self = RoutingModuleApplicationMediator;
    hear(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, { this, &Self::placed });
    hear(IsoEngineDefines::INFO_OBJECT_REMOVED, { this, &Self::removed });
    hear(IsoEngineDefines::INFO_OBJECT_MOVE_FINISHED, { this, &Self::moved });
    hear(IsoEngineDefines::INFO_GRID_CLEARED, { this, &Self::cleared });
    hear(RoutingModuleDefines::INFO_ROUTING_CELL_REMOVED, { this, &Self::redrawNeighbors });
}

void RoutingModuleApplicationMediator::onRegister() { m_network = find<RoutingModuleProxy>(); }

/// All that come with a grid are announced together, once it is loaded.
void RoutingModuleApplicationMediator::placed(const Ref<IsoEngineObjectNotificationVO>& placing)
{
    const auto instance = placing->object.as<GameItemInstanceVO>();
    if (instance && !m_network->getItemInstanceRoutingTag(instance).isNull())
        m_network->addRoutingCell(instance, !placing->placedBefore);
}

void RoutingModuleApplicationMediator::removed(const Ref<IsoEngineObjectNotificationVO>& removal)
{
    m_network->removeRoutingCell(removal->object.as<GameItemInstanceVO>());
}

/// Roads also move along with the piece of ground on which they lie.
void RoutingModuleApplicationMediator::moved() { m_network->followMoves(); }

/// Some may still have been placed after the player left for another club.
void RoutingModuleApplicationMediator::cleared()
{
    find<WalkerProxy>()->clear();
    m_network->clear();
}

/// At once, while the one that was taken away still fades.
void RoutingModuleApplicationMediator::redrawNeighbors(const Ref<PathCellVO>& cell)
{
    for (const auto& neighbor : cell->neighborCells)
        if (const auto sprite = neighbor->itemInstance->sprite)
            sprite->update();
}
