/*
 * Sends commands to a running engine and checks the messages, grid cells and sprites that come of
 * them. An object that is placed or moved first becomes a ghost held by `action`; it then settles
 * on the grid, or a cancel, a failure or another command ends the interaction. The tests rely on
 * the exact order of messages, so `heard()` is often called just to drop those of the preparation.
 * The last three tests need no engine and cover the id generator, the ordered map and the logger.
 */
#include "Engine.h"

#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/common/HashMap.h"
#include "isoengine/common/IsoEngineGUIDGenerator.h"
#include "isoengine/common/IsoEngineLogger.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineUnitProxy.h"
#include "runtime/gpu/Quad.h"
#include "support/Texts.h"

#include <gmock/gmock.h>

using namespace IsoEngineDefines;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

// The sizes matter to the tests below: a meadow covers 4 x 4 cells, a house a quarter of it and a
// hotel, 4 x 2, one half. A hotel therefore fits on a meadow only if it starts at the meadow's
// first column.
const auto MEADOW = itemKind("meadow", {}, { 4, 4, 0 });
const auto HOUSE = itemKind("house", { "meadow" }, { 2, 2, 2 });
const auto HOTEL = itemKind("hotel", { "meadow" }, { 4, 2, 3 });

/// Pulls everything there.
struct Corner : IPositionSnapper {
    QPointF snapPosition(const Ref<IsoEngineObjectVO>&, const Ref<IsoEngineGridVo>&) override
    {
        return { -9, -9 };
    }
};

Ref<IsoEngineUpgradeItemInstanceNotificationVO> upgrade(
    const Ref<IsoEngineItemInstanceVO>& from, const Ref<IsoEngineItemInstanceVO>& to)
{
    const auto made = make<IsoEngineUpgradeItemInstanceNotificationVO>();
    made->oldItemInstance = from;
    made->newItemInstance = to;
    return made;
}

} // namespace

TEST_F(EngineTest, aNewObjectIsPlacedOrGivenUp)
{
    add(MEADOW);
    const auto house = instanceOf(HOUSE, { 7, 7 });
    const auto placing = request(house);
    placing->positionSnapper = make<Corner>();
    core->send(CMD_INIT_NEW_OBJECT_PLACING, placing);
    EXPECT_THAT(heard(),
        ElementsAre("INFO_ACTION_GHOST_ADDED", "INFO_GHOST_ADDED", "INFO_ITEM_INSTANCE_SELECTED",
            "INFO_OBJECT_PLACE_STARTED"));
    // The house was made at (7, 7) and its snapper answers (-9, -9), yet the ghost has to appear
    // at (0, 0), where the meadow lies.
    EXPECT_EQ(house->position, Pt());
    EXPECT_EQ(house->sprite->parent(), view->ghostScene());

    core->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
    core->send(CMD_ADD_OBJECT, placing, TYPE_CONTINIOUSLY);
    // If the snapper were still in force, the house would get the position (-9, -9), and
    // `isPlaced` would not find it in that cell.
    action->snapObjectPosition(house); // nothing pulls it any more
    EXPECT_TRUE(isPlaced(house));
    EXPECT_THAT(heard(),
        ElementsAre("INFO_ACTION_GHOST_REMOVED", "INFO_OBJECT_UPDATED", "INFO_OBJECT_PLACE_FINISHED"));

    const auto second = instanceOf(HOUSE);
    core->send(CMD_INIT_NEW_OBJECT_PLACING, request(second));
    action->moveObjectTo(second, { 9, 9 }); // no meadow there
    heard();
    core->send(CMD_ADD_OBJECT, request(second));
    // A refused new object is given up entirely: it loses its sprite, nothing is held as a ghost,
    // and the engine still knows just the meadow and the first house.
    EXPECT_THAT(heard(), Contains("INFO_OBJECT_PLACE_FAILED"));
    EXPECT_FALSE(second->sprite || action->actionObject());
    EXPECT_EQ(engine->getAllObjects().size(), 2);
    EXPECT_THROW(core->send(CMD_ADD_OBJECT), Error);
}

TEST_F(EngineTest, aNewObjectIsInThePictureWhereverThePlayerLooks)
{
    // Turns the view to (9, 9), starts placing a house there and tells whether the camera stayed
    // where it was. The duration of 0 makes the camera jump, so its position can be read right
    // after the command. In both cases the house must end up inside the 1000 x 600 picture.
    const auto place = [&](const Ref<IPositionSnapper>& snapper) {
        const auto look = make<IsoEngineMoveViewToPositionNotificationVO>();
        look->column = look->row = 9;
        look->duration = 0;
        core->send(CMD_MOVE_VIEW_TO_POSITION, look);
        const Pt camera = module->ui->currentPt();
        const auto placing = request(instanceOf(HOUSE));
        placing->positionSnapper = snapper;
        core->send(CMD_INIT_NEW_OBJECT_PLACING, placing);
        const QPointF seen
            = view->getIScreenCoordinates(placing->object, IsoEngineCoordinatesDefines::BOTTOM_CENTER);
        EXPECT_TRUE(QRectF(0, 0, 1000, 600).contains(seen)) << seen.x() << ", " << seen.y();
        return module->ui->currentPt() == camera;
    };
    // Without a snapper the house appears where the camera already looks. With one it is drawn
    // towards the opposite corner of the grid, so the camera has to follow.
    EXPECT_TRUE(place({})) << "it comes to the player";
    EXPECT_FALSE(place(make<Corner>())) << "it has its place";
}

TEST_F(EngineTest, flatThingsAreSeenOnTheirGroundWhicheverCameFirst)
{
    const auto LAWN = itemKind("lawn", { "meadow" }, { 3, 3, 0 }),
               PATH = itemKind("path", { "lawn" }, { 2, 1, 0 });
    std::vector<Ref<IsoEngineItemInstanceVO>> objects;
    // The items come in reverse, path before lawn before meadow, so the first two arrive without
    // the parent they need; `force` gets them onto the grid regardless. The sprites must still be
    // ordered meadow, lawn, path.
    for (const auto& item : { PATH, LAWN, MEADOW }) {
        const auto loading = request(objects.emplace_back(instanceOf(item)));
        loading->force = true;
        core->send(CMD_ADD_OBJECT, loading);
    }
    const auto& shown = view->contentScene()->children();
    EXPECT_THAT(shown, ElementsAre(objects[2]->sprite, objects[1]->sprite, objects[0]->sprite));
    // The larger meadow replaces the lowest object. Its new sprite has to take the lowest place
    // too, or it would cover the lawn and the path.
    const auto park = instanceOf(itemKind("meadow", {}, { 5, 5, 0 }));
    core->send(CMD_UPGRADE_ITEM_INSTANCE, upgrade(objects[2], park));
    EXPECT_THAT(shown, ElementsAre(park->sprite, objects[1]->sprite, objects[0]->sprite));
}

TEST_F(EngineTest, groundPiecesLieBelowAllThatIsFlat)
{
    const auto GROUND = itemKind("Ground 5x5", {}, { 5, 5, 0 }), STREET = itemKind("street", {}, { 1, 1, 0 }),
               ROAD = itemKind("road", { "Ground 5x5" }, { 3, 1, 0 }),
               MARK = itemKind("mark", { "road" }, { 1, 1, 0 });
    STREET->uuid = IsoEngineCellProxy::STREET_UUID; // the one thing that a ground piece may stand on
    const auto addGround = [&](const Pt& position) {
        const auto ground = instanceOf(GROUND, position);
        ground->unlocksArea = true;
        core->send(CMD_ADD_OBJECT, request(ground));
        return ground;
    };
    // Renders the scene, then names the sprites in child order by looking up the object that owns
    // each of them.
    const auto order = [&] {
        view->contentScene()->render();
        QStringList ids;
        for (const auto& sprite : view->contentScene()->children())
            for (const auto& object : engine->getAllObjects())
                if (object->sprite == sprite)
                    ids << object->id;
        return ids;
    };
    addGround({});
    add(ROAD, { 1, 1 });
    // The road covers columns 1 to 3 of row 1, so the mark at (3, 1) shares no cell with the
    // street that follows at (1, 1). The order must still carry over: street below road, road
    // below mark, hence street below mark.
    add(MARK, { 3, 1 });
    add(STREET, { 1, 1 }); // below the road, and so below what lies on that elsewhere
    EXPECT_THAT(order(), ElementsAre("Ground 5x5", "street", "road", "mark"));

    // This ground covers columns -6 to -2 and touches nothing of the first one. After being lifted
    // and sent back, its sprite must return to the ground pieces at the bottom instead of staying
    // above the streets.
    const auto other = addGround({ -6, 0 });
    add(STREET, { -6, 0 });
    core->send(CMD_INIT_MOVE_OBJECT, request(other));
    core->send(CMD_CANCEL_CURRENT_INTERACTION);
    EXPECT_THAT(order(), ElementsAre("Ground 5x5", "Ground 5x5", "street", "road", "mark", "street"));
}

TEST_F(EngineTest, anObjectIsMovedOrGoesBack)
{
    const auto meadow = add(MEADOW), house = add(HOUSE);
    EXPECT_THROW(core->send(CMD_INIT_MOVE_OBJECT, request(meadow)), Error); // the house stands on it
    EXPECT_THAT(heard(), ElementsAre());
    EXPECT_TRUE(isPlaced(meadow) && isPlaced(house));

    const auto move = request(house);
    core->send(CMD_INIT_MOVE_OBJECT, move);
    // One drag takes several commands: `step` carries the new position, then the ghost is removed,
    // and the request that began the move finishes it. At (2, 1) the house covers columns 2 to 3
    // and rows 1 to 2, still on the meadow.
    const auto step = request(house);
    step->position = { 2, 1 };
    core->send(IsoEngineInternalDefines::CMD_MOVE_OBJECT, step);
    core->send(IsoEngineInternalDefines::CMD_REMOVE_ACTION_GHOST);
    core->send(IsoEngineInternalDefines::CMD_SET_OBJECT_POSITION, move);
    EXPECT_EQ(house->position, Pt(2, 1));
    EXPECT_TRUE(isPlaced(house));
    EXPECT_THAT(heard(),
        ElementsAre("INFO_ACTION_GHOST_ADDED", "INFO_GHOST_ADDED", "INFO_OBJECT_MOVE_STARTED",
            "INFO_OBJECT_MOVING", "INFO_ACTION_GHOST_REMOVED", "INFO_OBJECT_MOVE_FINISHED"));

    core->send(CMD_INIT_MOVE_OBJECT, move);
    // No meadow lies at (-8, 0), so the cancel has to restore (2, 1), the last place where the
    // house was set down. The second cancel and the late step must add no message.
    step->position = { -8, 0 };
    core->send(IsoEngineInternalDefines::CMD_MOVE_OBJECT, step);
    heard();
    core->send(CMD_CANCEL_CURRENT_INTERACTION);
    core->send(CMD_CANCEL_CURRENT_INTERACTION);
    core->send(IsoEngineInternalDefines::CMD_MOVE_OBJECT, step); // nothing is dragged any more
    EXPECT_EQ(house->position, Pt(2, 1));
    EXPECT_TRUE(isPlaced(house));
    EXPECT_THAT(
        heard(), ElementsAre("INFO_OBJECT_MOVING", "INFO_ACTION_GHOST_REMOVED", "INFO_OBJECT_MOVE_FAILED"));
}

TEST_F(EngineTest, aGroupThatCarriesSomethingBeyondIsNotMoved)
{
    // The hall covers columns -2 to 1 and so lies across both meadows, which meet between columns
    // -1 and 0. The sign stands at its far end, above the meadow that is not in the group. Looking
    // just at the cells of the grouped meadow would miss it; the check has to follow the hall's
    // whole footprint.
    const auto HALL = itemKind("hall", { "meadow" }, { 4, 1, 1 }), SIGN = itemKind("sign", { "hall" });
    add(MEADOW, { -4, 0 });
    const auto meadow = add(MEADOW), hall = add(HALL, { -2, 0 });
    add(SIGN, { -2, 0 });
    const auto grouping = make<IsoEngineItemInstanceGroupNotificationVO>();
    grouping->group = make<IsoEngineItemInstanceGroupVO>();
    grouping->group->objects = { meadow, hall }; // all that stands on the meadow, but not the sign
    core->send(CMD_ADD_GROUP, grouping);
    heard();
    core->send(CMD_INIT_MOVE_OBJECT, request(grouping->group));
    // Unlike the lift of a single meadow with a house on it, this refusal is reported as a message
    // and does not throw.
    EXPECT_THAT(heard(), ElementsAre("INFO_OBJECT_MOVE_FAILED"));
    EXPECT_FALSE(action->actionObject());
    core->send(CMD_DISSOLVE_GROUP, grouping);
    EXPECT_TRUE(isPlaced(meadow) && isPlaced(hall));
}

TEST_F(EngineTest, whateverComesUpSendsACarriedObjectBack)
{
    add(MEADOW);
    add(MEADOW, { -4, 0 });
    const auto carried = add(HOUSE);
    const std::pair<const char*, std::function<void()>> cases[] = {
        { "placing", [&] { core->send(CMD_INIT_NEW_OBJECT_PLACING, request(instanceOf(HOUSE))); } },
        { "adding",
            [&] {
                core->send(CMD_ADD_OBJECT, request(instanceOf(HOUSE, { 2, 2 })));
            } },
        { "upgrading",
            [&] {
                core->send(CMD_UPGRADE_ITEM_INSTANCE, upgrade(add(HOUSE, { -2, 0 }), instanceOf(HOUSE)));
            } },
    };
    for (const auto& [name, work] : cases) {
        // The cancel clears away what the previous case left in hand. The house is then carried to
        // (-4, 0), a valid place on the second meadow, so it can only come back to (0, 0) because
        // the next command interrupts the move.
        core->send(CMD_CANCEL_CURRENT_INTERACTION);
        core->send(CMD_INIT_MOVE_OBJECT, request(carried));
        action->moveObjectTo(carried, { -4, 0 });
        heard();
        work();
        EXPECT_EQ(carried->position, Pt()) << name;
        EXPECT_TRUE(isPlaced(carried)) << name;
    }
    // The carried house must be dealt with before the grid goes: its move is reported as failed
    // ahead of the messages about the sprites and the grid.
    core->send(CMD_INIT_MOVE_OBJECT, request(carried));
    heard();
    core->send(CMD_CLEAR_GRID);
    EXPECT_FALSE(action->actionObject() || carried->sprite);
    EXPECT_THAT(heard(),
        ElementsAre("INFO_OBJECT_MOVING", "INFO_ACTION_GHOST_REMOVED", "INFO_OBJECT_MOVE_FAILED",
            "INFO_UI_DISPOSED", "INFO_DISPOSED_UI", "INFO_GRID_CLEARED", "INFO_GRID_CLEARED"));
}

TEST_F(EngineTest, aBuildingGrowsWhereItStandsOrLooksForAPlace)
{
    add(MEADOW);
    const auto house = add(HOUSE), hotel = instanceOf(HOTEL);
    // At (0, 0) the hotel needs columns 0 to 3 and rows 0 to 1, which the meadow offers, so it
    // replaces the house at once.
    core->send(CMD_UPGRADE_ITEM_INSTANCE, upgrade(house, hotel));
    EXPECT_TRUE(isPlaced(hotel));
    EXPECT_FALSE(house->sprite);
    EXPECT_THAT(heard(),
        ElementsAre("INFO_OBJECT_REMOVED", "INFO_OBJECT_UPDATED", "INFO_OBJECT_PLACE_FINISHED",
            "INFO_ITEM_INSTANCE_UPGRADED"));

    // From (2, 2) the hotel would need columns 2 to 5, but the meadow ends at column 3. It
    // therefore becomes a ghost for the player to place, and the small house must return if that
    // is cancelled.
    const auto small = add(HOUSE, { 2, 2 }), big = instanceOf(HOTEL);
    core->send(CMD_UPGRADE_ITEM_INSTANCE, upgrade(small, big)); // it would reach beyond the meadow
    EXPECT_EQ(action->actionObject(), big);
    EXPECT_THAT(heard(), Contains("INFO_ITEM_PREPARED_FOR_LEVELUP"));
    EXPECT_EQ(big->position, Pt(2, 2));
    core->send(CMD_CANCEL_CURRENT_INTERACTION);
    EXPECT_TRUE(isPlaced(small));
    EXPECT_FALSE(big->sprite);
    EXPECT_THAT(heard(), Contains("INFO_ITEM_INSTANCE_UPGRADE_FAILED"));
    // The two are the meadow and the restored house; a trace of the hotel would make it three.
    EXPECT_EQ(engine->getObjectsAt(2, 2).size(), 2);
}

TEST_F(EngineTest, aRemovedObjectFadesUnlessSomethingStandsOnIt)
{
    const auto meadow = add(MEADOW), house = add(HOUSE);
    EXPECT_THROW(core->send(CMD_REMOVE_OBJECT, request(meadow)), Error);
    EXPECT_TRUE(isPlaced(meadow));

    // The sprite is kept here because removal clears `house->sprite` at once, while the sprite
    // itself stays in the scene until it has faded.
    const auto sprite = house->sprite;
    core->send(CMD_INIT_MOVE_OBJECT, request(house)); // even if the player holds it
    heard();
    core->send(CMD_REMOVE_OBJECT, request(house));
    EXPECT_THAT(heard(), Contains("INFO_OBJECT_REMOVED"));
    EXPECT_FALSE(house->sprite || action->actionObject());
    EXPECT_TRUE(sprite->hasParent());
    driver.wait(600);
    EXPECT_FALSE(sprite->hasParent());

    // A forced removal skips the fading, so the sprite has left its parent as soon as the command
    // returns.
    const auto removal = request(meadow);
    removal->force = true;
    const auto ground = meadow->sprite;
    core->send(CMD_REMOVE_OBJECT, removal);
    EXPECT_FALSE(ground->hasParent());
    EXPECT_TRUE(engine->getAllObjects().empty());
}

TEST_F(EngineTest, theCameraJumpsOrGlidesToAPosition)
{
    const auto request = make<IsoEngineMoveViewToPositionNotificationVO>();
    request->column = 2;
    request->duration = 0;
    core->send(CMD_MOVE_VIEW_TO_POSITION, request);
    // Cell (12, 10) starts at (600, 500) in grid pixels. The projection takes the difference for
    // x, 600 - 500 = 100, and half the sum for y, 1100 / 2 = 550.
    EXPECT_EQ(module->ui->currentPt(), Pt(100, 550)); // of cell (12, 10)
    EXPECT_THAT(heard(), ElementsAre("INFO_VIEW_MOVED"));

    // The duration counts in seconds here, while `wait` counts in milliseconds: after 500 the
    // glide must still be running, and after 1100 it must have ended.
    request->column = -2;
    request->duration = 1;
    core->send(CMD_MOVE_VIEW_TO_POSITION, request);
    driver.wait(300);
    application.input().turnWheel({ 900, 100 }, 1); // the player zooms meanwhile
    driver.wait(200);
    EXPECT_THAT(heard(), Not(Contains("INFO_VIEW_MOVED")));
    driver.wait(600);
    // Zooming changes the scale, so the target is measured on the screen: the corner of cell (8,
    // 10) must have reached the middle of the picture, (500, 300), within 3 pixels.
    const QPointF corner = module->ui->isoToLocal({ 8 * 50, 10 * 50 });
    EXPECT_LT((corner - QPointF(500, 300)).manhattanLength(), 3) << corner.x() << ", " << corner.y();
    EXPECT_EQ(heard().count("INFO_VIEW_MOVED"), 1);

    core->send(CMD_CLEAR_GRID);
    core->send(CMD_MOVE_VIEW_TO_POSITION, request);
    EXPECT_THAT(heard(), Not(Contains("INFO_VIEW_MOVED"))) << "there is nothing to look at";
}

TEST_F(EngineTest, spritesAreMadeAnewAfterTheyWereDisposed)
{
    const auto meadow = add(MEADOW, { 3, 3 });
    // Disposing takes the sprites but leaves the objects on the grid, which is what lets the
    // restore build them again in the same places.
    core->send(CMD_DISPOSE_UI);
    EXPECT_FALSE(meadow->sprite);
    EXPECT_EQ(view->contentScene()->numChildren(), 0);
    core->send(CMD_RESTORE_UI);
    EXPECT_TRUE(isPlaced(meadow));
    EXPECT_THAT(heard(), ElementsAre("INFO_UI_DISPOSED", "INFO_UI_RESTORED"));
    // A render request may come with no body, an object, a scene or a value of no use; the test
    // passes if none of them throws.
    for (const Value& body : { Value(), Value(meadow), Value(view->ghostScene()), Value("nonsense") })
        core->send(CMD_FORCE_RENDER, body);
}

TEST_F(EngineTest, theCountryLiesBelowTheGrid)
{
    const Ref<Node> grass = make<gpu::Quad>(10, 10), sea = make<gpu::Quad>(10, 10);
    core->send(CMD_SET_FIXED_ENVIRONMENT, grass);
    // A later environment goes below the earlier one. Removing it a second time must change
    // nothing.
    core->send(CMD_SET_FIXED_ENVIRONMENT, sea);
    EXPECT_THAT(module->ui->backgroundContainer()->children(), ElementsAre(sea, grass));
    core->send(CMD_REMOVE_FIXED_ENVIRONMENT, sea);
    core->send(CMD_REMOVE_FIXED_ENVIRONMENT, sea);
    EXPECT_THAT(module->ui->backgroundContainer()->children(), ElementsAre(grass));
}

TEST_F(EngineTest, aUnitIsSeenWhereItWalks)
{
    // The fixture registers its sprite factory for item instances, so the unit is given a bare
    // sprite of its own, made for cells of 50.
    struct UnitUi : IIsoEngineObjectUi {
        UnitUi()
            : IIsoEngineObjectUi(50)
        {
        }
        void update() override { }
        void setHighlight(bool) override { }
    };
    const auto walk = make<IsoEngineUnitNotificationVo>();
    walk->unit = make<IsoEngineUnitVO>();
    walk->unit->sprite = make<UnitUi>();
    walk->path = { { 0, 4 } };
    walk->duration = 1000;
    engine->addObject(walk->unit);
    core->send(CMD_MOVE_UNIT, walk);
    // The path leads from (0, 0) to (0, 4), straight along the rows, hence a quarter turn.
    EXPECT_DOUBLE_EQ(walk->unit->heading(), M_PI / 2);
    driver.wait(500);
    // Half of the 1000 milliseconds brings the unit to row 2, which is cell row 12 and so y = 600.
    // After the stop it must stay there, and the stop itself counts as the one finished move.
    EXPECT_NEAR(walk->unit->sprite->y(), 12 * 50, 10);
    core->send(CMD_STOP_UNIT, walk);
    driver.wait(1000);
    EXPECT_NEAR(walk->unit->sprite->y(), 12 * 50, 10);
    EXPECT_EQ(heard().count("INFO_UNIT_MOVE_FINISHED"), 1);
}

TEST_F(EngineTest, anEndedModuleLeavesNothingBehind)
{
    module->dispose();
    EXPECT_FALSE(core->hasProxy(IsoEngineProxy::NAME) || core->hasMediator(IsoEngineMediator::NAME)
        || core->hasCommand(CMD_ADD_OBJECT));
}

TEST(EngineIds, differInOneMoment)
{
    const QString id = IsoEngineGUIDGenerator::create();
    EXPECT_TRUE(QRegularExpression("^[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}$").match(id).hasMatch()) << id;
    // Two ids made in direct succession must differ, so the time alone cannot be their source.
    EXPECT_NE(id, IsoEngineGUIDGenerator::create());
}

TEST(EngineMap, keepsTheOrderOfItsKeys)
{
    // The values show the size at the time of each call: z = 1, b = 2, a = 3, and the repeated b
    // gets 4 but keeps its slot. A key that is removed and put again, like z, moves to the end.
    HashMap<int> map;
    for (const char* key : { "z", "b", "a", "b" })
        map.put(key, map.size() + 1);
    map.remove("z");
    map.put("z", 7);
    EXPECT_THAT(map.getKeys(), ElementsAre("b", "a", "z"));
    EXPECT_THAT(map.getValues(), ElementsAre(4, 3, 7));
    EXPECT_EQ(map.getKey(3), "a");
    // Resetting keeps the keys and sets the other values to 0, whereas clearing removes the other
    // keys as well.
    map.resetAllExcept("a");
    EXPECT_THAT(map.getValues(), ElementsAre(0, 3, 0));
    map.clearAllExcept("a");
    EXPECT_TRUE(map.size() == 1 && map.getValue("a") == 3 && !map.containsKey("b"));
}

TEST(EngineLog, tellsListenersTextsAsTheyAre)
{
    // The listener stays registered after the test, so it shares ownership of the list; a
    // reference to a local would dangle at the next logged line.
    const auto lines = std::make_shared<QStringList>(); // nobody can stop listening
    IsoEngineLogger::addEventListener(IsoEngineLoggerEvent::LOG, [lines](IsoEngineLoggerEvent& event) {
        *lines << QString::number(event.data.level) + event.data.message;
    });
    IsoEngineLogger::logError("broken");
    IsoEngineLogger::logInfo({});
    // The digit in front is the level, 5 for an error and 3 for information, and a null string
    // arrives as the word "null".
    EXPECT_THAT(*lines, ElementsAre("5broken", "3null"));
}
