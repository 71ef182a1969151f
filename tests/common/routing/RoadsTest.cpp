/*
 * Lays roads and fences on a small grid and checks the network made from them: how tiles are drawn
 * and joined, which ways are found and how walkers move. Tiles go through the engine's own
 * commands, so the routing module learns of them as it does in the game. lay() and place() build
 * the map, sell(), carry() and drop() change it, and joined() and seen() read the network and the
 * pictures. Walkers are mostly moved step by step with setNextPathStep(), without waiting for time
 * to pass.
 */
#include "common/gamedata/model/ItemProxy.h"
#include "common/gamedata/view/factory/CustomItemInstanceUiFactory.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/routing/RoutingModule.h"
#include "common/routing/RoutingModuleDefines.h"
#include "common/routing/model/PathfinderProxy.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "common/routing/model/WalkerProxy.h"
#include "common/routing/view/ui/PathRenderer.h"
#include "common/routing/view/ui/WalkerUi.h"
#include "common/timer/SuperTimerProxy.h"
#include "isoengine/Engine.h"
#include "support/Files.h"
#include "support/Texts.h"

using namespace RoutingModuleDefines;
using testing::ElementsAre;

namespace {

/// Roads and fences on the engine's grid, drawn as the game draws them.
struct RoadsTest : EngineTest {
    RoadsTest()
    {
        // A picture is as wide as the place of its name in the list.
        QStringList pictures;
        // Road and fence pictures with the same sides get the same width, from 1 for "N" to 15 for
        // "N_E_S_W". seen() reads this width back, so it tells the sides but not the kind.
        for (const QString kind : { "road", "fence" })
            for (const QString& sides : KINDS)
                pictures << QString(R"({"n":"%1_Pending_%2.png","x":0,"y":0,"w":%3,"h":1})")
                                .arg(kind, sides)
                                .arg(KINDS.indexOf(sides) + 1);
        // The walker's pictures: eight directions with 20 steps each.
        for (int rotation = 0; rotation < 360; rotation += 45)
            for (int step = 1; step <= 20; ++step)
                pictures << QString(R"({"n":"p%1_%2.png","x":0,"y":0,"w":2,"h":2})").arg(rotation).arg(step);
        const QString atlas = "static/images/items/tiny/sprites";
        Files::files[atlas + ".json"] = R"({"subtextures":[)" + pictures.join(',') + "]}";
        Files::files[atlas + ".png"] = "rrrrrrrrrrrrrrrr/rrrrrrrrrrrrrrrr";

        // The factory has to be known before the first tile is placed, because it makes the
        // sprites that seen() looks into.
        view->registerUiFactory(
            make<CustomItemInstanceUiFactory>(make<ItemProxy>(), engine), Class::of<GameItemInstanceVO>());
        // Timer and items are registered before the module starts. The three routing proxies can
        // be fetched only afterwards, since the module brings them along.
        core->registerProxy(make<SuperTimerProxy>());
        core->registerProxy(items);
        make<RoutingModule>(RoutingModule::NAME, "engine")->startup();
        network = core->proxy<RoutingModuleProxy>();
        paths = core->proxy<PathfinderProxy>();
        walkers = core->proxy<WalkerProxy>();
        core->observe(RoutingModuleProxy::INFO_ROUTING_CHANGED, [this](const Notification&) { ++changes; });
    }

    // Adds an item through the engine and answers its file requests, so the sprite has its
    // pictures on return. The first tag also serves as the kind's id, so tiles of one kind share
    // it.
    Ref<GameItemInstanceVO> place(const QStringList& tags, int x, int y, Pt bounds = { 1, 1 })
    {
        const auto item = make<GameItemVO>();
        item->uuid = tags.first();
        item->tags = tags;
        item->bounds = bounds;
        // A new number for each instance, so that no two of them are taken for the same one.
        const auto instance = items->getItemInstanceByUid(QString::number(++count));
        instance->item = item;
        instance->bounds = bounds;
        instance->position = { double(x), double(y) };
        const auto placing = request(instance);
        placing->force = true;
        core->send(IsoEngineDefines::CMD_ADD_OBJECT, placing);
        Files::answer();
        return instance;
    }
    /// Rows of roads "#" and fences "+", the first one at position (0, 0).
    void lay(const QStringList& map)
    {
        // The column is x and the row is y. A dot leaves the cell empty, and signs other than "#"
        // and "." become fences.
        for (int y = 0; y < map.size(); ++y)
            for (int x = 0; x < map[y].size(); ++x)
                if (map[y][x] != '.')
                    place({ map[y][x] == '#' ? "road" : "fence" }, x, y);
    }
    /// The only one.
    Ref<WalkerVO> addWalker()
    {
        // The others are removed first, so a random choice can only return the new one.
        walkers->clear();
        walkers->addWalker();
        return walkers->getRandomWalker();
    }
    Ref<PathCellVO> cell(int x, int y) const { return network->getRoutingCellAt(x, y); }
    void sell(int x, int y)
    {
        // The item is taken from the routing cell, so there has to be a road or fence at this
        // position.
        core->send(IsoEngineDefines::CMD_REMOVE_OBJECT, request(cell(x, y)->itemInstance));
    }
    // Picks a tile up and holds it over another position without putting it down. The network
    // stays as it was until drop(), but the pictures already follow.
    void carry(const Ref<GameItemInstanceVO>& instance, int x, int y)
    {
        const auto move = request(instance);
        move->godMode = true;
        core->send(IsoEngineDefines::CMD_INIT_MOVE_OBJECT, move);
        action->moveObjectTo(instance, QPointF(x, y));
        // The sprite counts from the corner of the grid and the item from its origin, so the
        // origin is added. The sprite is moved by hand because moveObjectTo() gets only the item's
        // position.
        const QPointF cell = grid->grid()->origin + QPointF(x, y);
        instance->sprite->glideTo(cell.x(), cell.y());
    }
    void drop()
    {
        // Taken before the ghost is removed, as the second command needs the request of the
        // running action.
        const Value move = action->actionParams();
        core->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
        core->send(IsoEngineInternalDefines::CMD_SET_OBJECT_POSITION, move);
    }
    /// The sides on which the network joins a cell.
    QString joined(int x, int y) const
    {
        // The order of the letters is that of the neighbour list, which the tests expect as north,
        // east, south, west.
        QString sides;
        for (const auto& neighbor : cell(x, y)->neighborCells)
            sides += RoutingModuleProxy::getDirectionKey(cell(x, y), neighbor);
        return sides;
    }
    /// The sides to which the picture of a tile leads.
    static QString seen(const Ref<GameItemInstanceVO>& tile)
    {
        // A resting tile has its picture as the first child. A carried one has a container there,
        // with the tile as its last child.
        Ref<Node> picture = tile->sprite->container()->childAt(0);
        if (const auto carried = picture.as<Container>())
            picture = carried->childAt(carried->size() - 1);
        // The width is the place in the list plus one: a picture 5 wide is entry 4, "N_E".
        return KINDS[int(picture.as<gpu::Image>()->texture()->width()) - 1];
    }
    QString seen(int x, int y) const { return seen(cell(x, y)->itemInstance); }

    // The 15 ways to join at least one side, each named in the order north, east, south, west.
    // There is no entry for a lone tile, which borrows "N_S".
    static inline const QStringList KINDS { "N", "E", "S", "W", "N_E", "N_S", "N_W", "E_S", "E_W", "S_W",
        "N_E_S", "N_E_W", "N_S_W", "E_S_W", "N_E_S_W" };

    FilesAtHand served;
    Ref<GridItemInstanceProxy> items = make<GridItemInstanceProxy>();
    Ref<RoutingModuleProxy> network;
    Ref<PathfinderProxy> paths;
    Ref<WalkerProxy> walkers;
    int count = 0;
    int changes = 0;
};

} // namespace

TEST_F(RoadsTest, tilesAreDrawnJoinedToTheirKind)
{
    lay({ "##+", //
        "#.+" });
    // Roads join roads and fences join fences. The road at (1, 0) has a fence to the east, but its
    // picture leads only west.
    EXPECT_EQ(seen(0, 0), "E_S");
    EXPECT_EQ(seen(1, 0), "W");
    EXPECT_EQ(seen(0, 1), "N");
    EXPECT_EQ(seen(2, 0), "S");

    const auto corner = cell(0, 0)->itemInstance;
    // Held over (1, 1), the corner has roads to the north and west, and both turn towards it
    // although it hasn't been put down. The fence to the east is ignored.
    carry(corner, 1, 1);
    EXPECT_EQ(seen(corner), "N_W");
    EXPECT_EQ(seen(1, 0), "S");
    EXPECT_EQ(seen(0, 1), "E");
    // Breaking off has to restore the neighbours' pictures as well as the carried tile's own.
    core->send(IsoEngineDefines::CMD_CANCEL_CURRENT_INTERACTION);
    EXPECT_EQ(seen(0, 0), "E_S");
    EXPECT_EQ(seen(0, 1), "N");

    sell(0, 0); // it fades for a while
    EXPECT_EQ(seen(1, 0), "N_S") << "alone";
    EXPECT_EQ(seen(0, 1), "N_S");
}

TEST_F(RoadsTest, theNetworkFollowsTheGrid)
{
    lay({ ".#.", //
        "###", //
        "++." });
    // One change for each of the six tiles.
    EXPECT_EQ(changes, 6);
    // North, east and west are roads. The tile to the south is a fence and isn't joined.
    EXPECT_EQ(joined(1, 1), "NEW");
    EXPECT_EQ(joined(0, 2), "E");
    EXPECT_EQ(network->getNumRoutingCells(), 6);
    EXPECT_EQ(network->getAllRoutingCells("fence").size(), 2);

    // Called only to drop what has been heard so far, so that the next checks see new
    // notifications alone.
    heard();
    changes = 0;
    // Adding a tile that is already in the network is refused without any notification.
    EXPECT_FALSE(network->addRoutingCell(cell(1, 1)->itemInstance, true));
    EXPECT_THAT(heard(), ElementsAre());
    carry(cell(1, 0)->itemInstance, 2, 2);
    drop();
    EXPECT_EQ(joined(2, 2), "N");
    EXPECT_EQ(joined(1, 1), "EW");
    // A move is one removal and one addition, but the change of the whole network is announced
    // once, not twice.
    EXPECT_EQ(heard().filter("ROUTING").join(' '), "INFO_ROUTING_CELL_REMOVED INFO_ROUTING_CELL_ADDED");
    EXPECT_EQ(changes, 1);

    sell(1, 1);
    EXPECT_EQ(joined(0, 1), "");
    EXPECT_EQ(changes, 2);
    core->send(IsoEngineDefines::CMD_CLEAR_GRID);
    EXPECT_EQ(network->getNumRoutingCells(), 0);
}

TEST_F(RoadsTest, findsAShortestWay)
{
    // Lengths count cells, with both ends included. From (0, 0) to (4, 2) it is 4 steps right and
    // 2 down, so 7 cells. From (2, 3) the way has to go up to the first row and down again, which
    // makes 8.
    lay({ "#####+", //
        "#.#.#+", //
        "###.#.", //
        "..#..." });
    const struct {
        // No way is an empty one: between a road and a fence, or to a position without a tile.
        QPoint from, to;
        size_t length;
    } cases[] { { { 0, 0 }, { 0, 0 }, 1 }, { { 0, 0 }, { 4, 2 }, 7 }, { { 2, 3 }, { 4, 2 }, 8 },
        { { 4, 0 }, { 5, 0 }, 0 }, { { 5, 0 }, { 5, 1 }, 2 }, { { 0, 0 }, { 9, 9 }, 0 } };
    for (const auto& [from, to, length] : cases) {
        const auto way = paths->findPathFromAToB(cell(from.x(), from.y()), cell(to.x(), to.y()));
        ASSERT_EQ(way.size(), length) << from.x() << '/' << from.y();
        // Two cells in a row have to be neighbours, since a direction exists only between those.
        for (size_t i = 1; i < length; ++i)
            EXPECT_FALSE(RoutingModuleProxy::getDirectionKey(way[i - 1], way[i]).isNull());
        EXPECT_TRUE(way.empty() || way.back()->coordinates == to);
    }
}

TEST_F(RoadsTest, itemsNeedTheirConnections)
{
    // The road runs from the shop, which covers columns 1 and 2, to the stadium at column 6. The
    // map has no bus stop, so a need for one can't be met.
    lay({ "...###", //
        "...#.." });
    place({ "stadium_area" }, 6, 0, { 2, 2 });
    const auto shop = place({ "shop" }, 1, 0, { 2, 2 });
    shop->stateInstance = make<StateInstanceVo>();
    // A need without a question mark has to be met in any case. Of those with one, a single met
    // need is enough, but there has to be one: "stadium_area bus_stop?" fails for that reason.
    const std::pair<QString, bool> cases[] { { "", true }, { "stadium_area", true }, { "bus_stop", false },
        { "bus_stop?", false }, { "bus_stop? stadium_area?", true }, { "bus_stop stadium_area?", false },
        { "stadium_area bus_stop?", false } };
    for (const auto& [requirements, isMet] : cases) {
        const auto state = shop->stateInstance->state = make<StateVo>();
        // Skipping empty parts makes the empty text a state without needs, which is always met.
        for (const QString& tag : requirements.split(' ', Qt::SkipEmptyParts))
            state->connectionRequirements.push_back(
                make<ConnectionRequirement>(tag.section('?', 0, 0), tag.endsWith('?')));
        EXPECT_EQ(paths->checkConnectionRequirements(shop), isMet) << requirements;
    }
    shop->stateInstance->state->connectionRequirements
        = { make<ConnectionRequirement>("stadium_area", false) };
    // The tile at (4, 0) is the only link between the two ends of the road.
    sell(4, 0);
    EXPECT_FALSE(paths->checkConnectionRequirements(shop));
}

TEST_F(RoadsTest, strollsTurnBackOnlyAtDeadEnds)
{
    lay({ "#.##.###" });
    // Writes a way as its column numbers. They aren't separated, which works because the columns
    // have one digit.
    const auto columns = [](const PathCells& way) {
        QString columns;
        for (const auto& cell : way)
            columns += QString::number(cell->coordinates.x());
        return columns;
    };
    // A lone tile is repeated, a pair is walked to and fro, and a row of three is walked to its
    // end. These ways stop well below the limit of 10.
    for (const auto& [x, way] : { std::pair(0, "000"), { 2, "2323" }, { 5, "567" } })
        EXPECT_EQ(columns(paths->findRandomPath(cell(x, 0), 10)), way);
    // A limit of 1 leaves only the cell where the way begins.
    EXPECT_EQ(columns(paths->findRandomPath(cell(5, 0), 1)), "5");
}

TEST_F(RoadsTest, walkersFindTheirWayWhateverIsSold)
{
    // On a single tile there is no next cell to walk to, so no walker is added.
    place({ "road" }, 0, 0);
    walkers->addWalker();
    EXPECT_EQ(walkers->numWalkers(), 0);
    // Together with the tile already at (0, 0) this makes a closed ring without dead ends.
    lay({ ".####", //
        "#...#", //
        "#####" });
    const auto walker = addWalker();
    for (int i = 0; i < 200; ++i) {
        const auto before = walker->currentPathCell;
        // The side for leaving is set before the step and has to match the step then taken. The
        // side of arrival is seen from the new cell, so leaving to the east means arriving from
        // the west.
        const QString out = walker->endPosition;
        walkers->setNextPathStep(walker);
        const QString back = RoutingModuleProxy::getDirectionKey(walker->currentPathCell, before);
        ASSERT_FALSE(back.isNull());
        EXPECT_EQ(out, RoutingModuleProxy::getDirectionKey(before, walker->currentPathCell));
        EXPECT_EQ(walker->startPosition, back);
    }

    // The walker has already chosen this cell. Another tile at the same position is a new cell, so
    // the walker must not go on with the old one.
    const QPoint next = walker->nextPathCell->coordinates;
    sell(next.x(), next.y());
    place({ "road" }, next.x(), next.y()); // another one
    for (int i = 0; i < 20; ++i) {
        walkers->setNextPathStep(walker);
        EXPECT_TRUE(network->contains(walker->currentPathCell));
    }
    for (const auto& road : network->getAllRoutingCells())
        sell(road->coordinates.x(), road->coordinates.y());
    // With the whole network gone, a few steps have to be enough for the walker to be removed.
    for (int i = 0; i < 3; ++i)
        walkers->setNextPathStep(walker);
    EXPECT_EQ(walkers->numWalkers(), 0) << "there is nowhere to go";
}

TEST_F(RoadsTest, whoIsAskedToLeaveWalksToAWayOut)
{
    lay({ "########" });
    const auto walker = addWalker();
    // The request has to outlast the hundred steps without a way out, since it isn't repeated once
    // there is one.
    walkers->askWalkerToLeave(walker);
    for (int i = 0; i < 100; ++i)
        walkers->setNextPathStep(walker);
    EXPECT_EQ(walkers->numWalkers(), 1) << "there is none yet";
    // Lengthens the row of cells 0 to 7 by one, and its second tag makes it a way out.
    place({ "road", "walker_spawn_point" }, 8, 0);
    // The limit keeps the test from running on if the walker never leaves.
    for (int i = 0; i < 100 && walkers->numWalkers(); ++i)
        walkers->setNextPathStep(walker);
    EXPECT_EQ(walkers->numWalkers(), 0);
    EXPECT_EQ(walker->currentPathCell, cell(8, 0));
}

TEST_F(RoadsTest, walkersAreSeenOnTheirRoads)
{
    lay({ "####" });
    const auto walker = addWalker();
    Files::answer();
    // The first child of a tile's sprite is the tile's picture, so a walker is there only if a
    // second child exists. The cell is looked up on each call, as the walker changes tiles.
    const auto figure = [&]() -> Ref<WalkerUi> {
        const auto sprite = walker->currentPathCell->itemInstance->sprite;
        const auto& shown = sprite->container()->children();
        return shown.size() > 1 ? shown.back().as<WalkerUi>() : nullptr;
    };
    const auto first = walker->currentPathCell;
    ASSERT_TRUE(figure());
    EXPECT_GT(first->itemInstance->sprite->height(), 0) << "else buildings behind it would hide the walker";
    const QPointF place(figure()->x(), figure()->y());
    driver.wait(300);
    EXPECT_NE(QPointF(figure()->x(), figure()->y()), place);
    EXPECT_EQ(figure()->size(), 1);

    // Noted before the sale, because sell() needs the position. The walker stands on this very
    // tile when it is sold.
    const auto road = first->coordinates;
    sell(road.x(), road.y());
    // Here time really passes, and the walker needs some to reach the next tile. Its figure has to
    // come along complete, though its former tile has gone.
    ASSERT_TRUE(driver.waitUntil([&] { return walker->currentPathCell != first; }, 20'000));
    ASSERT_TRUE(figure());
    EXPECT_EQ(figure()->size(), 1) << "it didn't end with its road";
    // This reference keeps the figure alive after clear(), so it can still be asked whether it
    // hangs on a tile.
    const auto last = figure();
    walkers->clear();
    EXPECT_FALSE(last->parent());
}
