/*
 * Registers the proxy that keeps announced changes, and the command by which a timer that has run
 * out hands its update to the proxy's handleUpdateTimeout.
 */
#include "modules/asyncupdate/AsyncUpdateModule.h"

#include "modules/asyncupdate/AsyncUpdateProxy.h"

namespace {

using AsyncUpdateTimeoutCommand = Calls<&AsyncUpdateProxy::handleUpdateTimeout>;

class AsyncUpdateStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<AsyncUpdateProxy>());
        core()->registerCommand<AsyncUpdateTimeoutCommand>(AsyncUpdateDefines::CMD_ASYNC_UPDATE_TIMEOUT);
    }
};

} // namespace

const Class* AsyncUpdateModule::getStartupCommand() const { return &Class::of<AsyncUpdateStartupCommand>(); }
