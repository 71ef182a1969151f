/*
 * Registers the ResourceProxy at startup and leads the notification that its timers send at the
 * end of an activity back to its resourceActivityFinished().
 */
#include "modules/resources/ResourceModule.h"

#include "modules/resources/model/ResourceProxy.h"

namespace {

using ActivityTimeoutCommand = Calls<&ResourceProxy::resourceActivityFinished>;

class ResourceStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<ResourceProxy>());
        core()->registerCommand<ActivityTimeoutCommand>(ResourceDefines::CMD_RESOURCE_ACTIVITY_FINISHED);
    }
};

} // namespace

const Class* ResourceModule::getStartupCommand() const { return &Class::of<ResourceStartupCommand>(); }
