/*
 * Signs a player in at the test backend and starts the modules and proxies that the team model
 * works with, in the order they depend on each other. The constructor returns once the grid and
 * the friends are there and, if the player has a club, its members too. Tests then work through
 * the three team proxies, and visit() switches between the grounds of players.
 */
#pragma once

#include "common/SignedIn.h"
#include "common/crafting/model/ActionCardInventoryProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "common/griddata/GridDataDefines.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataModule.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupModule.h"
#include "modules/resources/ResourceModule.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/TeamModule.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/notifications/TeamNotifications.h"
#include "runtime/data/Json.h"

using localbackend::Call;
using localbackend::Json;

/// A signed-in player whose club is on the screen, with all that the team's model needs.
struct TeamTest : BackendTest {
    explicit TeamTest(const char* world = "running club")
    {
        // The kind of world has to be set before signing in, so that the answers already come from
        // it.
        backend.edit([&](localbackend::World& all) { all.kind = world; });
        signIn(*this);
        popups->startup();
        make<AsyncUpdateModule>(AsyncUpdateModule::NAME, "test")->startup();
        make<ResourceModule>(ResourceModule::NAME, "test")->startup();
        make<UserDataModule>(UserDataModule::NAME, "test")->startup();
        core->registerProxy(make<ItemProxy>());
        const auto portal = make<PortalConfigurationProxy>();
        // The proxy shares this object, so a test can still set rates after the fixture is built.
        portal->setData(configuration);
        core->registerProxy(portal);
        core->registerProxy(grids);
        core->registerProxy(make<GridItemInstanceProxy>());
        core->registerProxy(make<ActionCardInventoryProxy>());
        make<TeamModule>(TeamModule::NAME, "test")->startup();
        // Connects grid and team: the change of grid is given the command that afterwards switches
        // the current team.
        core->observe(GridDataDefines::CMD_CHANGE_CURRENT_GIRD, [this](const Notification& notification) {
            grids->changeCurrentGrid(notification.bodyAs<UserDataVO>(), TeamDefines::CMD_CHANGE_CURRENT_TEAM);
        });
        core->send(MainProxy::INFO_FLASH_READY_CHANGED, true);
        // Available only now, since the team module registers these proxies when it starts.
        teams = core->proxy<TeamProxy>();
        players = core->proxy<PlayerProxy>();
        lineups = core->proxy<LineUpProxy>();
        waitUntil([&] { return grids->currentGrid() && core->proxy<FriendsProxy>()->getAllFriends(); });
        // A new player's grid has no team id, and waiting for a team would just run into the time
        // limit.
        if (!grids->myGrid()->teamId.isEmpty())
            waitUntil([&] { return teams->myTeam() && teams->myTeam()->members->size() > 0; });
    }

    /// Shows the grounds of a player, by default the own ones.
    void visit(const Ref<UserDataVO>& user = {})
    {
        const auto own = core->proxy<UserDataProxy>()->myUser();
        core->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, (user ? user : own)->id);
        // Waits for the grid alone. The current team may follow later, so tests that need it wait
        // for it themselves.
        waitUntil([&] { return grids->currentGrid()->userId == (user ? user : own)->id; });
    }
    Ref<UserDataVO> aFriend() { return core->proxy<FriendsProxy>()->getAllFriends()->at(0); }

    const Ref<ConfigurationVo> configuration = make<ConfigurationVo>(); // such as the rates of premium money
    const Ref<PopupModule> popups = make<PopupModule>("test");
    const Ref<GridDataProxy> grids = make<GridDataProxy>();
    // Null until the constructor body has started the team module.
    Ref<TeamProxy> teams;
    Ref<PlayerProxy> players;
    Ref<LineUpProxy> lineups;
};
