#include "modules/popups/PopupModule.h"

#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/popups/view/ConfirmationPopupMediator.h"
#include "modules/popups/view/InfoPopupMediator.h"
#include "modules/popups/view/PopupMediator.h"

namespace {

class AddOpenPopupCommand : public Command {
public:
    void execute(const Notification& n) override { find<PopupProxy>()->addOpenPopup(n.bodyAs<Node>()); }
};

class RemoveOpenPopupCommand : public Command {
public:
    void execute(const Notification& n) override { find<PopupProxy>()->removeOpenPopup(n.bodyAs<Node>()); }
};

class SetCurrentPopupObjectCommand : public Command {
public:
    void execute(const Notification& n) override { find<PopupProxy>()->setCurrentPopupObject(n.body); }
};

class ToggleGpuPopupOpenCommand : public Command {
public:
    void execute(const Notification& n) override { find<PopupProxy>()->gpuPopupIsOpen = truth(n.body); }
};

class PopupStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        using namespace PopupDefines;
        core()->registerProxy(make<PopupProxy>());
        core()->registerCommand<AddOpenPopupCommand>(CMD_ADD_OPEN_POPUP_OBJECT);
        core()->registerCommand<RemoveOpenPopupCommand>(CMD_REMOVE_OPEN_POPUP_OBJECT);
        core()->registerCommand<SetCurrentPopupObjectCommand>(CMD_SET_CURRENT_POPUP_OBJECT);
        core()->registerCommand<ToggleGpuPopupOpenCommand>(CMD_TOGGLE_GPU_POPUP_OPEN);

        const auto manager = make<PopupMediator>(notification.bodyAs<PopupModule>());
        core()->registerMediator(manager);
        manager->mapMediator<ConfirmationPopupMediator>(INFO_CONFIRMATION_REQUIRED);
        manager->mapMediator<InfoPopupMediator>(INFO_MESSAGE_OCCURED);
    }
};

} // namespace

const Class* PopupModule::getStartupCommand() const { return &Class::of<PopupStartupCommand>(); }
