/*
 * Sets up the sign-in module: the startup command registers one FbProxy and the table that ties
 * notification names to commands. The commands hold no state and mostly just call the proxy.
 */
#include "common/facebook/FbModule.h"

#include "common/facebook/FbProxy.h"
#include "common/facebook/SyncWithFacebookCommand.h"

namespace {

class FbUserLoginCommand : public Command {
public:
    // Passes no callbacks, so a successful sign-in goes on to the backend.
    void execute(const Notification&) override { find<FbProxy>()->login(); }
};

using VerifyFacebookSessionTokenCommand = Calls<&FbProxy::verifyLogin>;
using FbUserLogoutCommand = Calls<&FbProxy::logout>;
using FbResetUserLoginCommand = Calls<&FbProxy::reset>;

class FbUserInviteCommand : public Command {
public:
    void execute(const Notification&) override { }
};

constexpr CommandRow COMMANDS[] {
    { FbDefines::CMD_FACBOOK_USER_LOGIN, command<FbUserLoginCommand> },
    { FbDefines::CMD_VERIFY_FACEBOOK_SESSION_TOKEN, command<VerifyFacebookSessionTokenCommand> },
    { FbDefines::CMD_FACEBOOK_USER_LOGOUT, command<FbUserLogoutCommand> },
    { FbDefines::CMD_FACEBOOK_RESET_USER_LOGIN, command<FbResetUserLoginCommand> },
    { FbDefines::CMD_SYNC_WITH_FACEBOOK, command<SyncWithFacebookCommand> },
    { FbDefines::CMD_FACBOOK_USER_INVITE, command<FbUserInviteCommand> },
};

class FbStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto proxy = make<FbProxy>();
        // Has to come before registerProxy, because onRegister starts the work that later hands
        // the stage to the sign-in service.
        proxy->setStageRef(notification.bodyAs<FbModule>()->stage());
        const auto core = this->core();
        core->registerProxy(proxy);
        // Follows the proxy's registration, as the commands look the proxy up when they run.
        core->registerCommands(COMMANDS);
    }
};

} // namespace

const Class* FbModule::getStartupCommand() const { return &Class::of<FbStartupCommand>(); }
