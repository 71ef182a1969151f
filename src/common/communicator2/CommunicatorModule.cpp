#include "common/communicator2/CommunicatorModule.h"

#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorEventProxy.h"
#include "common/communicator2/CommunicatorRequestProxy.h"

namespace {

class DispatchEventCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        find<CommunicatorEventProxy>()->dispatchEvent(notification.bodyAs<EventVo>());
    }
};

class StopAllRequestsCommand : public Command {
public:
    void execute(const Notification&) override { find<CommunicatorRequestProxy>()->stopAllRequests(); }
};

class StartAsyncUpdatesCommand : public Command {
public:
    void execute(const Notification&) override { find<CommunicatorRequestProxy>()->startEventPolling(); }
};

class CommunicatorStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        UrlLoader::setIdleTimeout(CommunicatorDefines::CONNECTION_TIMEOUT);
        const auto core = this->core();
        core->registerProxy(make<CommunicatorEventProxy>());
        core->registerProxy(make<CommunicatorRequestProxy>());
        core->registerCommand<DispatchEventCommand>(CommunicatorDefines::CMD_DISPATCH_EVENT);
        core->registerCommand<StopAllRequestsCommand>(CommunicatorDefines::CMD_STOP_REQUESTS);
        core->registerCommand<StartAsyncUpdatesCommand>(CommunicatorDefines::CMD_START_ASYNC_UPDATES);
    }
};

} // namespace

const Class* CommunicatorModule::getStartupCommand() const
{
    return &Class::of<CommunicatorStartupCommand>();
}
