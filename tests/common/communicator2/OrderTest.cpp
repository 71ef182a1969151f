/*
 * Plays a player who acts again before the server has answered, and checks that nothing is lost,
 * doubled or undone. The helpers of the fixture do what the player would do: they send the
 * engine's notifications or call the item proxy, then wait only briefly. The tests combine these
 * steps with answers held back by the backend, or hand them to play. Two of them end in
 * compareWithFreshStart, which needs the client's state to agree with what was stored.
 */
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/facebook/FbDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/BadLine.h"
#include "modules/shop/model/vo/PlacingOptionsVo.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "runtime/data/Json.h"

#include "localbackend/Catalogue.h"
#include "localbackend/Grounds.h"
#include "runtime/data/Digest.h"

namespace {

/// A player who is faster than the answers.
struct OrderTest : BadLine {
    // Asks the present core on each call, because signing out replaces the core and a kept proxy
    // would belong to the old one.
    Ref<GridItemInstanceProxy> items() { return core()->proxy<GridItemInstanceProxy>(); }
    void tap(const Ref<GameItemInstanceVO>& building)
    {
        // The notification takes a list of objects, even for a single building.
        core()->send(IsoEngineDefines::INFO_OBJECTS_SELECTED,
            make<List<Ref<IsoEngineObjectVO>>>(std::vector<Ref<IsoEngineObjectVO>> { building }));
        wait(200);
    }
    /// Cells where a tree can be put.
    std::vector<QPoint> meadow()
    {
        std::vector<QPoint> free;
        const auto grass = core()->proxy<IsoEngineGridProxy>();
        for (const auto& ground : core()->proxy<IsoEngineItemInstanceProxy>()->getInstancesOfItemId("ground"))
            ground->eachCell([&](int x, int y) {
                // The ground itself is one entry of its cell, so a count of 1 means that nothing
                // stands on it; a building there would make it 2.
                if (grass->getContentAt(x, y)->size() == 1)
                    free.emplace_back(x, y);
            });
        // This is a snapshot: a tree placed later doesn't remove its cell from the list. Callers
        // therefore ask once and take a different index for each tree.
        return free;
    }
    Ref<GameItemInstanceVO> placeTree(QPoint cell)
    {
        // The id is made here and not by the server, so the tree can be moved or looked up before
        // the placing is answered.
        const auto tree
            = items()->createInstanceOf(core()->proxy<ItemProxy>()->getItemById("tree"), randomUuid());
        const auto placing = make<IsoEngineObjectNotificationVO>();
        placing->object = tree;
        // The same options object is prepared by the item proxy below and travels with the
        // notification.
        placing->placingOptions = make<PlacingOptionsVo>();
        items()->initObjectPlacing(tree, placing->placingOptions.as<PlacingOptionsVo>());
        // The position has to be set before the command is sent, since the command carries only
        // the object and its options.
        tree->position = { double(cell.x()), double(cell.y()) };
        core()->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        core()->send(IsoEngineDefines::CMD_ADD_OBJECT, placing);
        // Far shorter than the delays of 4000 and more that the tests below set for placing, so
        // the next step comes while the request is still under way.
        wait(200);
        return tree;
    }
    /// Lets all buildings finish what they produce, and the player need little for the next level.
    std::vector<Ref<GameItemInstanceVO>> fullTills()
    {
        std::vector<Ref<GameItemInstanceVO>> tills;
        // The server's time is in milliseconds, the times of the states are in seconds.
        const auto second = int64_t(core()->proxy<SuperTimerProxy>()->serverTime() / 1000);
        backend.edit([&](localbackend::World& world) {
            constexpr int DAY = 24 * 60 * 60;
            auto& club = world.player(core()->proxy<UserDataProxy>()->myUser()->id.toStdString());
            // One point short of the next level: if that began at 500, the player would have 499,
            // and the first point collected would lift the level.
            club["user"]["experience_points"]
                = localbackend::pointsForLevel(club["user"]["experience_level"].get<int>() + 1) - 1;
            for (auto& [id, item] : club["items"].items()) {
                if (item["states"][0]["name"] != "Producing")
                    continue;
                // Moving all states back by the same day keeps the spans between them and lets a
                // production of up to a day be over.
                for (auto& state : item["states"])
                    state["time"] = state["time"].get<int64_t>() - DAY;
                // The client gets the record of the changed item at once, or it would go on
                // waiting for the old times. The text in between turns the backend's JSON into the
                // client's.
                items()->updateItemInstance(
                    readJson(localbackend::Grounds(club, second).record(item).dump()));
                // Looked up after the update, so that the list holds the instance the proxy now
                // knows under this id.
                tills.push_back(items()->findItemInstance(QString::fromStdString(id)));
            }
        });
        return tills;
    }
    void move(const Ref<GameItemInstanceVO>& piece, QPoint cell)
    {
        const auto engine = core()->proxy<IsoEngineProxy>();
        // The piece leaves the grid while it still has its old position and returns only with the
        // new one. Changing the position first would leave the grid and the piece at odds during
        // the removal.
        engine->removeObjectFromGrid(piece, true);
        piece->position = { double(cell.x()), double(cell.y()) };
        engine->addObjectToGrid(piece);
        items()->moveObject(piece);
        wait(200);
    }
};

} // namespace

TEST_F(OrderTest, whatIsCollectedFromFiveTillsCountsAndLiftsTheLevelOnce)
{
    // Counts the runs of the body, because one level-up is expected for each run, however many
    // play makes.
    int lines = 0;
    play([&] {
        ++lines;
        listen({ UserDataDefines::INFO_USER_LEVEL_UP });
        // The first till already reaches the next level; the other four must add their points
        // without announcing it again.
        const auto tills = fullTills();
        for (size_t i = 0; i < 5; ++i)
            tap(tills.at(i));
    });
    EXPECT_EQ(heard.count("INFO_USER_LEVEL_UP"), lines);
}

TEST_F(OrderTest, aPieceStandsWhereItWasPutLast)
{
    play([&] {
        const auto cells = meadow();
        const auto tree = placeTree(cells.at(0));
        move(tree, cells.at(1));
        move(tree, cells.at(2));
        // Collecting and tearing down follow each other closely, so the second request may leave
        // before the first is answered.
        const auto till = fullTills().at(0);
        tap(till);
        items()->wrackItemInstance(till);
    });
}

/// The answer to the placing tells of the team as it was when the tree was placed.
TEST_F(OrderTest, whoWasTakenOutOfTheLineUpOrSoldStaysOut)
{
    const auto lineups = core()->proxy<LineUpProxy>();
    const auto team = core()->proxy<TeamProxy>()->myTeam();
    const auto lineup = lineups->getTempLineupByTeam(team);
    // Two different players are needed: the last but one is sold, the last only leaves the
    // line-up.
    const auto leaving = lineup->players->at(lineup->players->size() - 2);
    core()->proxy<PlayerProxy>()->healPlayers(leaving, 100);
    // Only the answer is late. The backend handles the placing at once, so its answer describes
    // the team before the changes below.
    backend.misbehave({ .path = "grid/PlaceItem", .answerDelay = 4000 });
    placeTree(meadow().at(0));
    wait(100);
    lineups->removePlayerFromZoneInstance(team, lineup->players->at(lineup->players->size() - 1));
    lineups->applyTempLineup();
    core()->proxy<TransferMarketProxy>()->sellPlayer(leaving);
    compareWithFreshStart();
}

/// The grounds are loaded anew, and would lack what isn't placed yet.
TEST_F(OrderTest, whoComesHomeOrSignsOutFindsWhatWasPlacedBefore)
{
    // Holds back both placings long enough for the visit to a friend and the return to happen
    // first.
    backend.misbehave({ .path = "grid/PlaceItem", .times = 2, .delay = 12'000 });
    const auto cells = meadow();
    placeTree(cells.at(0));
    placeTree(cells.at(1));
    const auto users = core()->proxy<UserDataProxy>();
    const auto me = users->myUser();
    for (const auto& host : { core()->proxy<FriendsProxy>()->getAllFriends()->at(0), me }) {
        // Each change has to be complete before the next one is sent, or the visit might be
        // skipped.
        core()->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, host);
        waitFor([&] { return users->currentUser() == host; });
    }
    // Proves that the grounds were loaded while both placings were still open; otherwise the
    // comparison would show nothing about them.
    EXPECT_EQ(
        core()->proxy<CommunicatorRequestProxy>()->underWay(CommunicatorApiDefines::PLACE_ITEM).size(), 2);
    compareWithFreshStart();

    backend.misbehave({ .path = "grid/PlaceItem", .times = 2, .delay = 4000 });
    // Keeps the ids and not the objects, since the objects belong to the core that is about to go.
    const QStringList trees { placeTree(cells.at(2))->id, placeTree(cells.at(3))->id };
    const auto run = core();
    run->send(FbDefines::CMD_FACEBOOK_USER_LOGOUT);
    // The old core is held in run, so the comparison tells when a new one has taken its place. The
    // grounds must be there too before the trees are looked for.
    waitFor([&] { return core() != run && hasGrounds(); });
    for (const QString& tree : trees)
        EXPECT_TRUE(items()->findItemInstance(tree));
}
