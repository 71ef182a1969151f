/*
 * Sets the module up in the core and takes the actions out again at cleanup. Starting registers
 * the queue, the actions and the wheel first, then the commands that look them up when they run.
 * GridActionsProxy finds the proxies of the grid and its items as it registers, so those have to
 * be in the core before this module starts.
 */
#include "modules/gridactions/GridActionsModule.h"

#include "common/griddata/GridDataDefines.h"
#include "modules/gridactions/controller/GridActionCommands.h"
#include "modules/gridactions/model/GridActionQueueProxy.h"
#include "modules/gridactions/model/GridActionsProxy.h"
#include "modules/gridactions/view/GridActionWheelMediator.h"
#include "modules/gui/view/UpgradePopupMediator.h"
#include "modules/popups/view/PopupMediator.h"

namespace {

class GridActionsStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<GridActionQueueProxy>());
        core()->registerProxy(make<GridActionsProxy>());
        core()->registerMediator(make<GridActionWheelMediator>());
        registerGridActionCommands(*core());
        // ActionLevelUpItemInstanceCommand sends this notification with an UpgradePopupVo.
        find<PopupMediator>()->mapMediator<UpgradePopupMediator>(
            GridDataDefines::INFO_UPGRADE_POPUP_REQUIRED);
    }
};

class GridActionsCleanupCommand : public Command {
public:
    void execute(const Notification&) override { core()->removeProxy(GridActionsProxy::NAME); }
};

} // namespace

const Class* GridActionsModule::getStartupCommand() const { return &Class::of<GridActionsStartupCommand>(); }
const Class* GridActionsModule::getCleanupCommand() const { return &Class::of<GridActionsCleanupCommand>(); }
