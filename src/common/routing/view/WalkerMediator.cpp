/*
 * Gives each announced walker a view and moves the views on every frame. A view that has crossed
 * its cell has CMD_MOVE_WALKER sent for its walker, and INFO_WALKER_MOVED then sets it on the next
 * road and starts it again. Besides this, changes of the roads or the grid and a timer ask for the
 * population to be adjusted.
 */
#include "common/routing/view/WalkerMediator.h"

#include "common/griddata/model/GridDataProxy.h"
#include "common/routing/RoutingModuleDefines.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "common/routing/view/ui/WalkerUi.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "runtime/core/Random.h"
#include "tessaly/display/IsoScene.h"

using namespace RoutingModuleDefines;

WalkerMediator::WalkerMediator()
    : Mediator(NAME)
{
    hear(INFO_WALKER_ADDED, { this, &WalkerMediator::add });
    hear(INFO_WALKER_MOVED, { this, &WalkerMediator::move });
    hear(INFO_WALKER_REMOVED, { this, &WalkerMediator::remove });
    hear(RoutingModuleProxy::INFO_ROUTING_CHANGED, { this, &WalkerMediator::adjustPopulation });
    hear(GridDataProxy::INFO_GRID_UPDATE, { this, &WalkerMediator::adjustPopulation });
    m_respawnTimer->tickSignal.add(this, &WalkerMediator::respawn);
}

void WalkerMediator::onRegister()
{
    m_respawnTimer->start();
    Clock::get().onFrame(this, &WalkerMediator::update);
}

void WalkerMediator::onRemove()
{
    Clock::get().offFrame(this, &WalkerMediator::update);
    m_respawnTimer->stop();
    for (const auto& view : std::exchange(m_views, {}))
        view->dispose();
}

void WalkerMediator::add(const Ref<WalkerVO>& walker)
{
    const auto view = make<WalkerUi>(find<IsoEngineProxy>()->options()->gridCellSize, walker);
    view->completeSignal.add(this, &WalkerMediator::crossed);
    m_views.push_back(view);
    // The walker's first INFO_WALKER_MOVED came before there was a view, so that step is made up
    // for here. The view must already be in the list, where move() looks for it.
    move(walker);
    send(IsoEngineDefines::CMD_FORCE_RENDER);
}

/// One that is just being added has no view yet.
void WalkerMediator::move(const Ref<WalkerVO>& walker)
{
    const auto view = viewOf(walker);
    if (!view)
        return;
    // Null if the road has no such sprite; the view then stands on no road.
    const auto road = walker->currentPathCell->itemInstance->sprite.as<IsoEngineItemInstanceUi>();
    view->standOn(road);
    view->walk();
    // A road that carries somebody for the first time finds its place among the buildings.
    if (const auto scene = road ? road->parent().as<IsoScene>() : nullptr; scene && scene->isInvalidated())
        send(IsoEngineDefines::CMD_FORCE_RENDER);
}

void WalkerMediator::remove(const Ref<WalkerVO>& walker)
{
    if (const auto view = viewOf(walker)) {
        std::erase(m_views, view);
        view->dispose();
    }
}

void WalkerMediator::crossed(const Ref<WalkerUi>& view) { send(CMD_MOVE_WALKER, view->walker()); }

void WalkerMediator::update()
{
    // A view that finishes its cell can cause remove() to change m_views during this loop. The
    // copy also keeps such a view alive until its update() has returned.
    const auto views = m_views; // some may come to their end
    for (const auto& view : views)
        view->update();
}

void WalkerMediator::respawn()
{
    // The next tick comes after 1 to 3 seconds: a random number of 0.5 gives 2000 ms.
    m_respawnTimer->setDelay(1000 + randomNumber() * 2000);
    adjustPopulation();
}

void WalkerMediator::adjustPopulation() { send(CMD_UPDATE_WALKER_POPULATION); }

// Null for a walker without a view, which callers must expect.
Ref<WalkerUi> WalkerMediator::viewOf(const Ref<WalkerVO>& walker) const
{
    const auto found = std::ranges::find(m_views, walker, &WalkerUi::walker);
    return found == m_views.end() ? Ref<WalkerUi>() : *found;
}
