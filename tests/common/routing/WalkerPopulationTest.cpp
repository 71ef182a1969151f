/*
 * Checks how many walkers the population command creates for the fans of the player's own team.
 * The modules are started before the grounds, and the number of routing cells is checked before
 * any walker is counted. Each case sets the fans on the team object, sends the command and reads
 * the count from the walker proxy.
 */
#include "common/griddata/Grounds.h"
#include "common/routing/RoutingModule.h"
#include "common/routing/RoutingModuleDefines.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "common/routing/model/WalkerProxy.h"
#include "modules/popups/PopupModule.h"
#include "modules/team/TeamModule.h"
#include "modules/team/model/TeamProxy.h"

namespace {

struct WalkerPopulationTest : GroundsTest { };

} // namespace

TEST_F(WalkerPopulationTest, fansOfTheOwnTeamWalkOverTheRoads)
{
    make<RoutingModule>(RoutingModule::NAME, "test")->startup();
    const auto popups = make<PopupModule>("test");
    popups->startup();
    make<TeamModule>(TeamModule::NAME, "test")->startup();
    const auto walkers = core->proxy<WalkerProxy>();
    start();
    EXPECT_GT(core->proxy<RoutingModuleProxy>()->getNumRoutingCells(), 10);

    const auto team = core->proxy<TeamProxy>()->getTeamById(grids->myGrid()->teamId);
    const auto adjust = [&] { core->send(RoutingModuleDefines::CMD_UPDATE_WALKER_POPULATION); };
    for (const auto& [fans, count] :
        { std::pair(0, 1), { 849, 2 }, { 850, 3 }, { 5'000, 7 }, { 125'000, 20 }, { 2'000'000'000, 20 } }) {
        team->fans = fans;
        // Without this, the walkers of the previous case would count towards the next.
        walkers->clear();
        adjust();
        EXPECT_EQ(walkers->numWalkers(), count) << fans;
    }
    // The loop leaves 20 walkers and two are taken away; one command then brings 18 to only 19,
    // although it filled an empty population at once.
    walkers->removeWalker(walkers->getRandomWalker());
    walkers->removeWalker(walkers->getRandomWalker());
    adjust();
    EXPECT_EQ(walkers->numWalkers(), 19) << "one after the other";
    team->fans = 0;
    adjust();
    EXPECT_EQ(walkers->numWalkers(), 19) << "they have to walk out";
}
