#include "modules/gui/view/GridLoaderMediator.h"

#include "common/gamedata/GameState.h"
#include "common/griddata/GridDataDefines.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/popups/model/PopupProxy.h"
#include "runtime/gpu/Layer.h"
#include "runtime/time/Clock.h"
#include "ui/assets/AssetLoader.h"

GridLoaderMediator::GridLoaderMediator(const Value& module)
    : Mediator(NAME, module)
{
    hear(UserDataDefines::INFO_CHANGING_CURRENT_USER, { this, &GridLoaderMediator::close });
    hear(GridDataDefines::INFO_GRID_CONTENT_CHANGED, { this, &GridLoaderMediator::waitForFiles });
    hear(GuiDefines::INFO_RESIZE, { this, &GridLoaderMediator::resize });
}

void GridLoaderMediator::onRemove()
{
    if (m_curtain)
        m_curtain->dispose();
}

void GridLoaderMediator::close()
{
    const bool isFirstClub = !find<UserDataProxy>()->currentUser();
    if (m_curtain || isFirstClub)
        return;
    m_curtain = make<GridLoaderUi>();
    resize();
    m_curtain->fadeIn();
    gpu::Layer::current()->stage().add(m_curtain->displayObject());
    send(GuiDefines::INFO_CURTAIN_CLOSES);
    send(GuiDefines::INFO_FADE_OUT);
    core()->observe(GuiDefines::INFO_FADE_IN, hudReturns()); // after all parts of the HUD
}

/// A dialog that closes meanwhile brings it back.
void GridLoaderMediator::keepHudAway() { send(GuiDefines::INFO_FADE_OUT); }

void GridLoaderMediator::resize()
{
    if (m_curtain)
        m_curtain->resize(GuiDefines::width, GuiDefines::height);
}

/// The new grounds are there, but for their pictures. Those may have come before, so that nothing tells of
/// them.
void GridLoaderMediator::waitForFiles()
{
    if (!m_curtain || m_curtain->isOpening())
        return;
    Clock::get().onFrame(this, &GridLoaderMediator::watchFiles);
    watchFiles();
}

void GridLoaderMediator::watchFiles()
{
    if (AssetLoader::instance().numFilesLeft() > 0)
        return;
    send(GuiDefines::INFO_CURTAIN_OPENS); // first: making a live match would take from the movement
    Clock::get().offFrame(this, &GridLoaderMediator::watchFiles);
    m_curtain->fadeOut({ this, &GridLoaderMediator::opened });
}

void GridLoaderMediator::opened()
{
    std::exchange(m_curtain, nullptr)->dispose();
    core()->stopObserving(GuiDefines::INFO_FADE_IN, hudReturns());
    if (!GameState::isGameStateWithMenu()) // a live match has the screen for itself
        return;
    if (!find<PopupProxy>()->gpuPopupIsOpen) // else it comes when that closes
        send(GuiDefines::INFO_FADE_IN);
    send(GuiDefines::INFO_GRIDLOADER_FADE_OUT_COMPLETE);
}
