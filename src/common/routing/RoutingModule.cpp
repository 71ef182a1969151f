/*
 * Starts and cleans up the routing module and brings the number of walkers towards what the own
 * team's fans call for. The startup command registers proxies, then mediators, then the commands
 * for walkers. With the low memory family active it stops before the walkers' mediator and
 * commands.
 */
#include "common/routing/RoutingModule.h"

#include "common/routing/RoutingModuleDefines.h"
#include "common/routing/model/PathfinderProxy.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "common/routing/model/WalkerProxy.h"
#include "common/routing/view/RoutingModuleApplicationMediator.h"
#include "common/routing/view/WalkerMediator.h"
#include "modules/main/MainDefines.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/mvc/Core.h"

using namespace RoutingModuleDefines;

namespace {

using MoveWalkerCommand = Calls<&WalkerProxy::setNextPathStep>;

// Changes the number by one in each run, so that walkers come and go singly; only when there are
// none are all added at once. With 5 wanted, 7 present means that one is asked to leave, 3 that
// one is added, and 0 that five are.
class AdjustWalkerPopulationCommand : public Command {
public:
    void execute(const Notification&) override
    {
        const auto walkers = find<WalkerProxy>();
        const int present = walkers->numWalkers(), wanted = wantedWalkers();
        if (present > wanted)
            walkers->askWalkerToLeave(walkers->getRandomWalker());
        else if (present > 0 && present < wanted)
            walkers->addWalker();
        else if (present == 0)
            for (int i = 0; i < wanted; ++i)
                walkers->addWalker();
    }

private:
    int wantedWalkers() const
    {
        const auto teams = find<TeamProxy>();
        const auto team = teams ? teams->myTeam() : nullptr;
        // Without a team, or without fans, one walker is still wanted.
        if (!team || team->fans <= 0)
            return 1;
        // The rows must rise in fans, as the first larger border decides: 849 fans give 2 walkers,
        // 850 give 3.
        for (const auto& [fans, walkers] : WALKER_BORDERS)
            if (team->fans < fans)
                return walkers;
        // From 125000 fans on no border is larger, and the last row's 20 holds.
        return std::end(WALKER_BORDERS)[-1].walkers;
    }
};

constexpr CommandRow WALKER_COMMANDS[] {
    { CMD_MOVE_WALKER, command<MoveWalkerCommand> },
    { CMD_UPDATE_WALKER_POPULATION, command<AdjustWalkerPopulationCommand> },
};

class RoutingModuleStartupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->registerProxy(make<RoutingModuleProxy>());
        core()->registerProxy(make<PathfinderProxy>());
        core()->registerProxy(make<WalkerProxy>());
        core()->registerMediator(make<RoutingModuleApplicationMediator>());
        if (MainDefines::LOW_MEMORY_FAMILY_ACTIVE)
            return; // nobody walks there
        core()->registerMediator(make<WalkerMediator>());
        core()->registerCommands(WALKER_COMMANDS);
    }
};

class RoutingModuleCleanupCommand : public Command {
public:
    void execute(const Notification&) override
    {
        core()->removeMediator(RoutingModuleApplicationMediator::NAME);
        core()->removeProxy(RoutingModuleProxy::NAME);
    }
};

} // namespace

const Class* RoutingModule::getStartupCommand() const { return &Class::of<RoutingModuleStartupCommand>(); }
const Class* RoutingModule::getCleanupCommand() const { return &Class::of<RoutingModuleCleanupCommand>(); }
