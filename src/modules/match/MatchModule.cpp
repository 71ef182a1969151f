/*
 * Wires the matches into the core when the module starts. MatchModule only names the startup
 * command; its execute() registers the proxies, then the mediators of the views in the module's
 * container, and finally the commands that look the proxies up by type. The notification that runs
 * it has to carry that container as its body.
 */
#include "modules/match/MatchModule.h"

#include "modules/match/MatchDefines.h"
#include "modules/match/controller/MatchCommands.h"
#include "modules/match/model/MatchProxy.h"
#include "modules/match/model/MatchResultProxy.h"
#include "modules/match/model/MatchScheduleProxy.h"
#include "modules/match/model/MatchSimulationProxy.h"
#include "modules/match/view/MatchMediator.h"
#include "modules/match/view/MatchProgressMediator.h"
#include "modules/match/view/MatchResultMediator.h"
#include "modules/match/view/MatchTimerMediator.h"
#include "modules/popups/view/PopupMediator.h"
#include "runtime/mvc/Core.h"

namespace {

class MatchStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto core = this->core();
        core->registerProxy(make<MatchProxy>());
        core->registerProxy(make<MatchSimulationProxy>());
        core->registerProxy(make<MatchScheduleProxy>());
        core->registerProxy(make<MatchResultProxy>());
        const auto module = notification.bodyAs<Container>(); // holds the views
        core->registerMediator(make<MatchTimerMediator>(module));
        core->registerMediator(make<MatchProgressMediator>(module));
        core->registerMediator(make<MatchMediator>(module));
        // The result mediator isn't made here, only tied to its notification. PopupMediator must
        // already be registered.
        core->mediator<PopupMediator>()->mapMediator<MatchResultMediator>(
            MatchDefines::INFO_MATCH_RESULT_AVAILABLE);
        registerMatchCommands(*core);
    }
};

} // namespace

const Class* MatchModule::getStartupCommand() const { return &Class::of<MatchStartupCommand>(); }
