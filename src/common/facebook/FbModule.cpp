#include "common/facebook/FbModule.h"

#include "common/facebook/FbProxy.h"
#include "common/facebook/SyncWithFacebookCommand.h"

namespace {

/// Hands a notification to the proxy.
template <auto OPERATION> class FbCommand : public Command {
public:
    void execute(const Notification&) override { OPERATION(*find<FbProxy>()); }
};

using FbUserLoginCommand = FbCommand<[](FbProxy& proxy) { proxy.login(); }>;
using VerifyFacebookSessionTokenCommand = FbCommand<[](FbProxy& proxy) { proxy.verifyLogin(); }>;
using FbUserLogoutCommand = FbCommand<[](FbProxy& proxy) { proxy.logout(); }>;
using FbResetUserLoginCommand = FbCommand<[](FbProxy& proxy) { proxy.reset(); }>;
using FbUserInviteCommand = FbCommand<[](FbProxy&) {}>;

class FbStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto proxy = make<FbProxy>();
        proxy->setStageRef(notification.bodyAs<FbModule>()->stage());
        const auto core = this->core();
        core->registerProxy(proxy);
        core->registerCommand<FbUserLoginCommand>(FbDefines::CMD_FACBOOK_USER_LOGIN);
        core->registerCommand<VerifyFacebookSessionTokenCommand>(
            FbDefines::CMD_VERIFY_FACEBOOK_SESSION_TOKEN);
        core->registerCommand<FbUserLogoutCommand>(FbDefines::CMD_FACEBOOK_USER_LOGOUT);
        core->registerCommand<FbResetUserLoginCommand>(FbDefines::CMD_FACEBOOK_RESET_USER_LOGIN);
        core->registerCommand<SyncWithFacebookCommand>(FbDefines::CMD_SYNC_WITH_FACEBOOK);
        core->registerCommand<FbUserInviteCommand>(FbDefines::CMD_FACBOOK_USER_INVITE);
    }
};

} // namespace

const Class* FbModule::getStartupCommand() const { return &Class::of<FbStartupCommand>(); }
