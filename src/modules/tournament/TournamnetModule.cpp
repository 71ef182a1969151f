/*
 * Supplies the command that sets the module up. It registers the proxies, then the mediator and
 * the commands, and at last starts to load the levels and the schedule. That order matters, since
 * the later steps look up what the earlier ones registered.
 */
#include "modules/tournament/TournamnetModule.h"

#include "modules/tournament/controller/TournamentCommands.h"
#include "modules/tournament/model/LeagueStepProxy.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "modules/tournament/model/TournamentMatchScheduleProxy.h"
#include "modules/tournament/model/TournamentProxy.h"
#include "modules/tournament/model/TournamentScheduleProxy.h"
#include "modules/tournament/view/TournamentParticipationMediator.h"

namespace {

class TournamentStartupCommand : public Command {
public:
    void execute(const Notification& notification) override
    {
        const auto core = this->core();
        core->registerProxy(make<TournamentProxy>());
        core->registerProxy(make<TournamentScheduleProxy>());
        // Must follow TournamentProxy, which its onRegister() finds to resolve the season of a
        // group.
        core->registerProxy(make<TournamentInstanceProxy>()); // looks up the seasons
        core->registerProxy(make<TournamentMatchScheduleProxy>());
        core->registerProxy(make<LeagueStepProxy>());
        core->registerMediator(make<TournamentParticipationMediator>(notification.bodyAs<Container>()));
        registerTournamentCommands(*core);
        // Both loads need their proxy to be registered already.
        find<LeagueStepProxy>()->loadLeagueSteps();
        find<TournamentScheduleProxy>()->loadSchedule();
    }
};

} // namespace

const Class* TournamnetModule::getStartupCommand() const { return &Class::of<TournamentStartupCommand>(); }
