#include "modules/match/MatchModule.h"

#include "modules/match/controller/MatchCommands.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "runtime/mvc/Core.h"

namespace {

class MatchStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto core = this->core();
        core->registerProxy(make<MatchProxy>());
        core->registerProxy(make<MatchSimulationProxy>());
        core->registerProxy(make<MatchScheduleProxy>());
        core->registerProxy(make<MatchResultProxy>());
        // Views get the module, the body of this notification, as their container.
        registerMatchCommands(*core);
    }
};

} // namespace

const Class* MatchModule::getStartupCommand() const { return &Class::of<MatchStartupCommand>(); }
