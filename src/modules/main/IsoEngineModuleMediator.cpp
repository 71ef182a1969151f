/*
 * Passes the game's events on to the engine and fits its view to the screen. When the engine
 * reports that it is ready, configure() sets the size and sends the highlight colours. Changed
 * item instances and action modes are sent on under the engine's own notifications.
 */
#include "modules/main/IsoEngineModuleMediator.h"

#include "common/griddata/GridDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/gui/GuiDefines.h"
#include "runtime/time/Tween.h"

IsoEngineModuleMediator::IsoEngineModuleMediator(const QString& name, const Ref<ModuleCore>& module)
    : ModuleHolder(name, module)
{
    hear(IsoEngineDefines::INFO_INIT_ISO_ENGINE_MODULE_FINISHED,
        { this, &IsoEngineModuleMediator::configure });
    hear(GuiDefines::INFO_RESIZE, { this, &IsoEngineModuleMediator::fitScreen });
    hear(GuiDefines::INFO_RESET_SIZE, { this, &IsoEngineModuleMediator::resetSize });
    hear(GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED,
        { this, [this](const Value& instance) { send(IsoEngineDefines::INFO_OBJECT_UPDATED, instance); } });
    hear(GridActionsProxy::INFO_CURRENT_ACTION_MODE_CHANGED,
        { this, [this](const Value& action) {
             // An action whose name isn't text isn't passed on, so the engine keeps its mode.
             if (const Value mode = readMember(action, "name"); mode.isText())
                 send(IsoEngineDefines::CMD_SET_ACTION_MODE, mode);
         } });
}

void IsoEngineModuleMediator::configure()
{
    fitScreen();
    const auto options = make<IsoEngineConfigurationVO>();
    options->highlightColorFreeCell = GuiDefines::HIGHLIGHT_COLOR_CELL_FREE;
    options->highlightColorNotFreeCell = GuiDefines::HIGHLIGHT_COLOR_CELL_NOT_FREE;
    options->highlightColorMouseOver = GuiDefines::HIGHLIGHT_COLOR_MOUSE_OVER_ITEM;
    send(IsoEngineDefines::CMD_SET_OPTIONS, options);
}

// MainApplicationMediator writes the new size to GuiDefines before it sends INFO_RESIZE, so these
// values are current.
void IsoEngineModuleMediator::fitScreen() { isoEngine()->ui->setSize(GuiDefines::width, GuiDefines::height); }

void IsoEngineModuleMediator::resetSize()
{
    const auto& ui = isoEngine()->ui;
    ui->zoomAround(ui->zoomCoords()); // from where the last zoom was
    // Glides to the middle in half a second, to 960 and 540 on a screen of 1920 by 1080;
    // fitScreen() follows at the end.
    Tween::to(ui->zoomContainer, 0.5, { { "x", GuiDefines::width / 2 }, { "y", GuiDefines::height / 2 } },
        { .onEnd = { this, &IsoEngineModuleMediator::fitScreen } });
}
