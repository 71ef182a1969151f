/*
 * Puts the request channel in place when the module starts. The startup command sets the loader's
 * idle timeout, registers the two proxies and binds three notifications to their methods, so that
 * other code can use the channel by notification.
 */
#include "common/communicator2/CommunicatorModule.h"

#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/CommunicatorRequestProxy.h"

namespace {

using DispatchEventCommand = Calls<&CommunicatorEventProxy::dispatchEvent>;
using StopAllRequestsCommand = Calls<&CommunicatorRequestProxy::stopAllRequests>;
using StartAsyncUpdatesCommand = Calls<&CommunicatorRequestProxy::startEventPolling>;

constexpr CommandRow COMMANDS[] {
    { CommunicatorDefines::CMD_DISPATCH_EVENT, command<DispatchEventCommand> },
    { CommunicatorDefines::CMD_STOP_REQUESTS, command<StopAllRequestsCommand> },
    { CommunicatorDefines::CMD_START_ASYNC_UPDATES, command<StartAsyncUpdatesCommand> },
};

class CommunicatorStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        UrlLoader::setIdleTimeout(CommunicatorDefines::CONNECTION_TIMEOUT);
        const auto core = this->core();
        // The request proxy looks this one up in its onRegister, so this one has to be registered
        // first.
        core->registerProxy(make<CommunicatorEventProxy>());
        core->registerProxy(make<CommunicatorRequestProxy>());
        core->registerCommands(COMMANDS);
    }
};

} // namespace

const Class* CommunicatorModule::getStartupCommand() const
{
    return &Class::of<CommunicatorStartupCommand>();
}
