/*
 * Starts the popup layer: it registers the record of open popups, the commands that write to it,
 * and the mediator that manages views. Two notifications are then mapped to the dialogs that
 * answer them, one for questions and one for messages.
 */
#include "modules/popups/PopupModule.h"

#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/PopupProxy.h"
#include "modules/popups/view/ConfirmationPopupMediator.h"
#include "modules/popups/view/InfoPopupMediator.h"
#include "modules/popups/view/PopupMediator.h"

namespace {

using AddOpenPopupCommand = Calls<&PopupProxy::addOpenPopup>;
using RemoveOpenPopupCommand = Calls<&PopupProxy::removeOpenPopup>;
using SetCurrentPopupObjectCommand = Calls<&PopupProxy::setCurrentPopupObject>;

// A class of its own, because the flag is a plain field and the other commands are bound to
// methods of the proxy.
class ToggleGpuPopupOpenCommand : public Command {
public:
    void execute(const Notification& n) override { find<PopupProxy>()->gpuPopupIsOpen = truth(n.body); }
};

constexpr CommandRow COMMANDS[] {
    { PopupDefines::CMD_ADD_OPEN_POPUP_OBJECT, command<AddOpenPopupCommand> },
    { PopupDefines::CMD_REMOVE_OPEN_POPUP_OBJECT, command<RemoveOpenPopupCommand> },
    { PopupDefines::CMD_SET_CURRENT_POPUP_OBJECT, command<SetCurrentPopupObjectCommand> },
    { PopupDefines::CMD_TOGGLE_GPU_POPUP_OPEN, command<ToggleGpuPopupOpenCommand> },
};

class PopupStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        using namespace PopupDefines;
        // The proxy comes before the commands, since they look it up when they run and the flag's
        // command uses the result without a check.
        core()->registerProxy(make<PopupProxy>());
        core()->registerCommands(COMMANDS);

        const auto manager = make<PopupMediator>(notification.bodyAs<PopupModule>());
        core()->registerMediator(manager);
        // Only requests to show something are mapped. Notifications that end a message are heard
        // by the `InfoPopupMediator` itself, and without one there is no message to end.
        manager->mapMediator<ConfirmationPopupMediator>(INFO_CONFIRMATION_REQUIRED);
        manager->mapMediator<InfoPopupMediator>(INFO_MESSAGE_OCCURED);
    }
};

} // namespace

const Class* PopupModule::getStartupCommand() const { return &Class::of<PopupStartupCommand>(); }
