/*
 * Draws the surroundings for the current grid and passes them to the engine. A grid change starts
 * the rendering; the view's signal then triggers the handover, so the engine gets the picture only
 * once it is ready.
 */
#include "common/griddata/view/GridEnvironmentMediator.h"

#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/view/ui/GridEnvironmentUi.h"
#include "isoengine/IsoEngineDefines.h"
#include "runtime/app/Application.h"

namespace {

constexpr QRgb MEADOW = 0xFF7ABD69; // on an average of the pictures

} // namespace

GridEnvironmentMediator::GridEnvironmentMediator()
    : Mediator(NAME)
    , m_view(make<GridEnvironmentUi>())
{
    Application::get().background = MEADOW; // until the pictures are there
    m_view->environmentUpdatedSignal.add(this, &GridEnvironmentMediator::handOver);
    hear(GridDataProxy::INFO_CURRENT_GRID_CHANGED, { this, &GridEnvironmentMediator::follow });
}

void GridEnvironmentMediator::follow(const Ref<GridVO>& grid)
{
    // Only the usable width decides which surroundings are drawn.
    m_view->renderEnvironment(grid->usableWidth);
}

void GridEnvironmentMediator::handOver()
{
    send(IsoEngineDefines::CMD_SET_FIXED_ENVIRONMENT, m_view->displayObject());
}

void GridEnvironmentMediator::onRemove()
{
    // The background belongs to the whole application and would outlive this mediator.
    Application::get().background = Qt::black;
    m_view->dispose();
}
