#include "modules/main/IsoEngineModuleMediator.h"

#include "common/griddata/GridDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "modules/gui/GuiDefines.h"
#include "runtime/time/Tween.h"

namespace {

/// What a touch on the grid does has changed. Body: a record with the action's `name`.
constexpr auto INFO_CURRENT_ACTION_MODE_CHANGED = "GridActionsProxy::INFO_CURRENT_ACTION_MODE_CHANGED";

} // namespace

QStringList IsoEngineModuleMediator::interests() const
{
    return { GuiDefines::INFO_RESET_SIZE, IsoEngineDefines::INFO_INIT_ISO_ENGINE_MODULE_FINISHED,
        INFO_CURRENT_ACTION_MODE_CHANGED, GuiDefines::INFO_RESIZE,
        GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED };
}

void IsoEngineModuleMediator::handle(const Notification& notification)
{
    if (notification.name == GuiDefines::INFO_RESET_SIZE)
        resetSize();
    else if (notification.name == IsoEngineDefines::INFO_INIT_ISO_ENGINE_MODULE_FINISHED)
        configure();
    else if (notification.name == GuiDefines::INFO_RESIZE)
        fitScreen();
    else if (notification.name == GridDataDefines::INFO_ITEM_INSTANCE_STATE_CHANGED)
        send(IsoEngineDefines::INFO_OBJECT_UPDATED, notification.body);
    else if (const Value mode = readMember(notification.body, "name"); mode.isText())
        send(IsoEngineDefines::CMD_SET_ACTION_MODE, mode);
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

void IsoEngineModuleMediator::fitScreen() { isoEngine()->ui->setSize(GuiDefines::width, GuiDefines::height); }

void IsoEngineModuleMediator::resetSize()
{
    const auto& ui = isoEngine()->ui;
    ui->zoomAround(ui->zoomCoords()); // from where the last zoom was
    Tween::to(ui->zoomContainer, 0.5, { { "x", GuiDefines::width / 2 }, { "y", GuiDefines::height / 2 } },
        { .onEnd = { this, &IsoEngineModuleMediator::fitScreen } });
}
