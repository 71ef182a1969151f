/*
 * Plays a player's fingers and wheel on the isometric view, sends it notifications and checks
 * where things end up on the screen. The driver makes whole gestures and lets time pass, which
 * coasting and zooming need; application.input() gives single presses and moves where a test must
 * step in between. cell() tells where a cell lies on the screen at the moment. heard() hands over
 * the notifications since its last call and forgets them, so a bare heard() clears the list. Later
 * tests add objects and carry one as a ghost.
 */
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/View.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/match/MatchDefines.h"
#include "runtime/core/Mistakes.h"
#include "support/Texts.h"

using namespace IsoEngineDefines;
using testing::ElementsAre;

TEST_F(EngineViewTest, followsAFingerAndCoastsToAStop)
{
    const QPointF start = cell(0, 0);
    EXPECT_EQ(start, QPointF(500, 300));
    driver.drag(QPointF(500, 300), QPointF(600, 330));
    const QPointF released = cell(0, 0);
    EXPECT_GE(released.x(), 600);
    EXPECT_EQ(heard().count("INFO_VIEW_PANNED"), 1); // by letting go
    // heard() was emptied by the count above, so this waits for a second notification, sent once
    // the coasting has ended.
    EXPECT_TRUE(driver.waitUntil([&] { return heard().contains("INFO_VIEW_PANNED"); }, 3000));
    const QPointF stopped = cell(0, 0);
    EXPECT_GT(stopped.x(), released.x() + 20);
    driver.wait(500);
    EXPECT_EQ(cell(0, 0), stopped);
}

TEST_F(EngineViewTest, staysOnAMatchThatBeginsDuringAPan)
{
    auto& input = application.input();
    driver.drag(QPointF(500, 300), QPointF(600, 330));
    // Must end the coasting at once, or the pan would carry the view away from the match.
    core->send(MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START);
    const QPointF coasting = cell(0, 0);
    driver.wait(500);
    EXPECT_EQ(cell(0, 0), coasting);

    input.press({ 500, 300 });
    input.move({ 600, 300 });
    core->send(MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START);
    const QPointF held = cell(0, 0);
    // The finger that was down when the match began no longer moves the view, even with a new move
    // of 100 pixels.
    input.move({ 700, 300 });
    input.release({ 700, 300 });
    driver.wait(500);
    EXPECT_EQ(cell(0, 0), held);
}

TEST_F(EngineViewTest, coastsAsFarHoweverOftenAFingerIsRead)
{
    // Moves a finger 20 pixels a frame for six frames, read once or several times in each: with 5
    // readings, 30 moves of 4 pixels. The speed stays the same, so the view must coast about as
    // far. Returns the way made after letting go.
    const auto coasted = [&](int readings) {
        auto& input = application.input();
        QPointF finger(300, 300);
        input.press(finger);
        for (int i = 0; i < 6 * readings; ++i) {
            driver.wait(1000 / Clock::get().frameRate() / readings);
            input.move(finger += QPointF(20.0 / readings, 0));
        }
        input.release(finger);
        const double released = cell(0, 0).x();
        driver.wait(3000);
        return cell(0, 0).x() - released;
    };
    const double once = coasted(1);
    EXPECT_GT(once, 100);
    EXPECT_NEAR(coasted(5), once, 0.2 * once);
}

TEST_F(EngineViewTest, staysWhereAFingerThatRestedLetsGo)
{
    auto& input = application.input();
    input.press({ 500, 300 });
    // The first steps are under half a pixel, yet none may be lost: 60 pixels of finger must give
    // 60 of view.
    for (const double x : { 500.4, 500.8, 501.2, 560.0 })
        input.move({ x, 300 });
    // Long enough at rest for the speed of the last move to be forgotten, so nothing coasts.
    driver.wait(60);
    input.release({ 560, 300 });
    driver.wait(500);
    EXPECT_EQ(cell(0, 0), QPointF(560, 300));
}

TEST_F(EngineViewTest, neverLooksPastItsSurroundings)
{
    for (const double zoom : { 1.0, 2.0, 0.5 }) {
        view->setCurrentZoom(zoom);
        for (const QPointF way : { QPointF(9000, 9000), { -9000, -9000 } }) {
            driver.drag(QPointF(500, 300), QPointF(500, 300) + way);
            driver.wait(3000);
            const auto& world = *view->mainContainer();
            // The surroundings as they lie on the screen; at a scale of 0.5 they measure 2048 by
            // 1408, still more than the view's 1000 by 600.
            const QRectF seen = world.globalTransform().mapRect(QRectF(-2048, -512, 4096, 2816));
            EXPECT_TRUE(seen.adjusted(-1e-6, -1e-6, 1e-6, 1e-6).contains(QRectF(0, 0, 1000, 600))) << zoom;
            // Dragging right and down brings their top left corner to the view's, the other way
            // their bottom right. Covering the view is not enough: it has to reach the corner,
            // within 4 pixels in all.
            const QPointF gap = way.x() > 0 ? seen.topLeft() : seen.bottomRight() - QPointF(1000, 600);
            EXPECT_LT(std::abs(gap.x()) + std::abs(gap.y()), 4) << zoom;
        }
    }
}

TEST_F(EngineViewTest, staysInItsSurroundingsWhenTheWindowGrows)
{
    core->send(INFO_ZOOM_LEVEL_CHANGE, make<Dict>(Dict { { "zoomFactor", 1 }, { "pan", false } })); // a match
    driver.wait(600);
    driver.drag(QPointF(500, 300), QPointF(9500, 9300));
    view->setSize(1600, 900);
    EXPECT_EQ(view->mainContainer()->toGlobal({ -2048, -512 }), QPointF());

    core->send(INFO_ZOOM_LEVEL_CHANGE, 0.1);
    driver.wait(600);
    application.stage().resize({ 5120, 1440 });
    // 4096 units must now cover 5120 pixels, so the view has to go to a scale of at least 1.25 by
    // itself, although it was zoomed out.
    view->setSize(5120, 1440);
    const QRectF seen = view->mainContainer()->globalTransform().mapRect(QRectF(-2048, -512, 4096, 2816));
    EXPECT_TRUE(seen.contains(QRectF(0, 0, 5120, 1440))) << "zoomed out before";
}

TEST_F(EngineViewTest, staysInItsSurroundingsWhenAPlayerZoomsAfterAMatch)
{
    core->send(INFO_ZOOM_LEVEL_CHANGE, make<Dict>(Dict { { "zoomFactor", 2 }, { "pan", false } }));
    driver.wait(600);
    driver.drag(QPointF(500, 300), QPointF(9500, 9300));
    driver.wait(3000);
    core->send(INFO_ZOOM_OUT);
    driver.wait(600);
    // Halving the size around the middle of the view would move this corner from (0, 0) to (250,
    // 150), so the zoom has to shift the world as well.
    EXPECT_EQ(view->mainContainer()->toGlobal({ -2048, -512 }), QPointF());
}

TEST_F(EngineViewTest, showsTheMiddleOfSurroundingsSmallerThanTheView)
{
    view->setSize(1000, 3000);
    core->send(INFO_ZOOM_LEVEL_CHANGED, 1);
    const double y = view->mainContainer()->y();
    // The surroundings are 2816 high and cannot fill 3000, so their middle, at -512 + 1408 = 896,
    // is put at half the height.
    EXPECT_NEAR(view->mainContainer()->toGlobal({ 0, -512 + 2816 / 2 }).y(), 1500, 1);
    core->send(INFO_ZOOM_LEVEL_CHANGED, 1);
    EXPECT_EQ(view->mainContainer()->y(), y);
}

TEST_F(EngineViewTest, zoomsAroundWheelFingersAndMiddle)
{
    const auto at = [&](int x, int y) { return cell(x, y).toPoint(); };
    // A tween that already moves the container must not pull the cell from under the wheel.
    Tween::to(view->zoomContainer, 0.5, { { "x", 500 }, { "y", 300 } }); // a match has just begun
    const QPointF wheel = cell(3, -2);
    application.input().turnWheel(wheel, 1);
    driver.wait(600);
    EXPECT_EQ(view->currentZoom(), 2);
    EXPECT_EQ(at(3, -2), wheel.toPoint());
    EXPECT_TRUE(heard().contains("INFO_ZOOM_LEVEL_CHANGED"));

    core->send(INFO_ZOOM_OUT);
    driver.wait(600);
    EXPECT_EQ(view->currentZoom(), 1);

    const QPointF between = cell(-2, 3);
    driver.pinch(between, 100, 150);
    EXPECT_DOUBLE_EQ(view->currentZoom(), 1.5);
    EXPECT_EQ(at(-2, 3), between.toPoint());
    EXPECT_EQ(heard().count("INFO_VIEW_ZOOMED"), 1) << "once for two fingers";
}

TEST_F(EngineViewTest, countsZoomStepsFromWhatIsSeen)
{
    const double furthest = IsoEngineInternalDefines::MAX_ZOOM_OUT_FACTOR();
    driver.pinch({ 500, 300 }, 100, 400);
    EXPECT_EQ(view->currentZoom(), 2);
    // What is sent, with what body, and the zoom that follows. Each row starts from the result of
    // the one before: out three times from 1 stops at the furthest zoom, in twice from there gives
    // four times that, 2 at most. Not a number leaves the 1.3 as it was.
    const std::tuple<QStringList, Value, double> steps[] = {
        { { INFO_ZOOM_IN }, {}, 2 },
        { { INFO_ZOOM_OUT }, {}, 1 },
        { { INFO_ZOOM_OUT, INFO_ZOOM_OUT, INFO_ZOOM_OUT }, {}, furthest },
        { { INFO_ZOOM_IN, INFO_ZOOM_IN }, {}, std::min(4 * furthest, 2.0) },
        { { INFO_ZOOM_LEVEL_CHANGE }, 1.3, 1.3 },
        { { INFO_ZOOM_LEVEL_CHANGE }, std::numeric_limits<double>::quiet_NaN(), 1.3 },
        { { INFO_ZOOM_LEVEL_CHANGE }, 5, 2 },
        { { INFO_ZOOM_LEVEL_CHANGE }, 0.1, furthest },
    };
    for (const auto& [requests, body, zoom] : steps) {
        for (const QString& request : requests)
            core->send(request, body);
        driver.wait(600);
        EXPECT_DOUBLE_EQ(view->currentZoom(), zoom) << requests.join(' ');
    }
}

TEST_F(EngineViewTest, selectsWhatStandsOnATappedCell)
{
    const auto house = add("house", { 2, 1 }, { 2, 2, 1 });
    std::vector<Value> selected;
    core->observe(INFO_OBJECTS_SELECTED, [&](const Notification& n) { selected.push_back(n.body); });
    // The house covers cells 2 to 3 by 1 to 2, so this is its far corner.
    driver.tap(cell(3, 2));
    driver.tap(cell(0, 0));
    ASSERT_EQ(selected.size(), 2);
    EXPECT_THAT(selected[0].as<List<Ref<IsoEngineObjectVO>>>()->items, ElementsAre(house));
    EXPECT_TRUE(selected[1].isNone());

    auto& input = application.input();
    input.press(cell(3, 2));
    input.move(cell(3, 2) + QPointF(5, 5)); // a squared way of 50 is still a tap
    input.release(cell(3, 2));
    EXPECT_EQ(selected.size(), 3);

    ExpectedMistakes mistakes;
    core->observe(INFO_OBJECTS_SELECTED, [](const Notification&) { throw Error("it has gone"); });
    driver.tap(cell(3, 2));
    EXPECT_EQ(mistakes.told.size(), 1);
    EXPECT_TRUE(mistakes.told.join("").contains("it has gone"));
    // The first observer heard that tap too. Without its entry the count is 3 again, and neither
    // the pinch nor the tap that follows may raise it.
    selected.pop_back();

    driver.pinch(cell(3, 2), 100, 101);
    core->send(INFO_MOUSE_EVENTS_DISABLED);
    driver.tap(cell(3, 2));
    EXPECT_EQ(selected.size(), 3);
}

TEST_F(EngineViewTest, carriesTheGhostFromCellToCell)
{
    const auto house = add("house", { 0, 0 }, { 3, 3, 1 });
    const auto tree = add("tree", { 8, 0 }, { 1, 1, 1 });
    // Moves come as requests: the house changes its place when this answers one with
    // moveObjectTo().
    core->observe(IsoEngineInternalDefines::CMD_MOVE_OBJECT, [&](const Notification& n) {
        const auto step = n.bodyAs<IsoEngineObjectNotificationVO>();
        action->moveObjectTo(step->object, step->position);
    });
    const auto isRed = [&] { return !house->sprite->container()->filters().empty(); };

    action->setActionObject(house, {});
    EXPECT_EQ(house->sprite->parent(), mediator->ghostScene());
    EXPECT_TRUE(isRed());
    heard();
    driver.drag(cell(1, 1), cell(5, 5));
    EXPECT_EQ(house->position, Pt(4, 4));
    EXPECT_FALSE(isRed());
    EXPECT_FALSE(heard().contains("INFO_PANNING_VIEW"));
    driver.wait(100);
    // Cell 0 begins at 20 * 50, so cell 4 is at 24 * 50.
    EXPECT_EQ(house->sprite->isoBounds().left, 24 * 50);

    auto& input = application.input();
    for (const QString time : { "once", "again" }) {
        action->moveObjectTo(house, { 4, 0 });
        input.press(cell(4, 0));
        input.move(cell(4, 0) + QPointF(2, 1)); // a finger is never still
        EXPECT_EQ(house->position, Pt(4, 0)) << time;
        // The house, 3 by 3, is held by its middle: cell (8, 1) less (1, 1) gives (7, 0), on top
        // of the tree at (8, 0).
        input.move(cell(8, 1));
        EXPECT_EQ(house->position, Pt(7, 0)) << time;
        input.release(cell(8, 1));
    }
    EXPECT_TRUE(isRed()); // the tree is in its way

    const QPointF before = cell(0, 0);
    driver.drag(cell(-3, -3), cell(-4, -3));
    EXPECT_NE(cell(0, 0), before);

    action->clearActionObject(false, true);
    EXPECT_EQ(house->sprite->parent(), mediator->contentScene());
    EXPECT_FALSE(isRed());
    // Back at cell 0, where it was taken up.
    EXPECT_EQ(house->sprite->isoBounds().left, 20 * 50);
}

TEST_F(EngineViewTest, putsTheGhostDownWithATapOrGivesItUp)
{
    const auto tree = add("tree", { 5, 5 }, { 1, 1, 1 });
    // Mode, the ghost's place and what the tap must send, in order. In the last row the ghost
    // stands on the tree, so the tap gives the move up instead of placing it.
    const std::tuple<QString, Pt, QStringList> cases[] = {
        { IsoEngineModes::PLACE_OBJECT_ACTION, { 0, 0 },
            { "CMD_REMOVE_ITEM_INSTANCE_ACTION_GHOST", "CMD_ADD_OBJECT" } },
        { IsoEngineModes::MOVE_MODE_ACTION, { 0, 0 },
            { "CMD_REMOVE_ITEM_INSTANCE_ACTION_GHOST", "CMD_SET_ITEM_INSTANCE_POSITION" } },
        { IsoEngineModes::LEVELUP_MODE_ACTION, { 0, 0 },
            { "CMD_ADD_OBJECT", "INFO_ITEM_INSTANCE_UPGRADED" } },
        { IsoEngineModes::WRECK_MODE_ACTION, { 0, 0 }, {} },
        { IsoEngineModes::MOVE_MODE_ACTION, { 5, 5 }, { "CMD_CANCEL_CURRENT_INTERACTION" } },
    };
    for (const auto& [mode, position, expected] : cases) {
        const auto ghost = instanceOf(itemKind("house"), position);
        ghost->sprite = mediator->createUi(ghost);
        action->setActionMode(mode);
        action->setActionObject(ghost, make<IsoEngineUpgradeItemInstanceNotificationVO>(), false);
        heard();
        if (mode == IsoEngineModes::PLACE_OBJECT_ACTION) {
            // A tap right after the object was taken up is ignored; the one after 300 ms counts.
            driver.tap(cell(-4, 4));
            EXPECT_EQ(heard(), QStringList()) << "it was bought with a double tap";
        }
        driver.wait(300);
        driver.tap(cell(-4, 4));
        EXPECT_EQ(heard(), expected) << mode;
        action->clearActionObject(true);
    }
}

TEST_F(EngineViewTest, tellsWhereAnObjectIsSeen)
{
    using namespace IsoEngineCoordinatesDefines;
    const auto house = add("house", { 0, 0 }, { 2, 2, 1 });
    const QPointF corner = view->isoToLocal({ 1000, 1000 });
    for (const auto& [anchor, way] : { std::pair(ORIGIN_POINT, QPointF(0, 0)), { BOTTOM_CENTER, { 0, 50 } },
             { TOP_LEFT, { 0, -50 } }, { TOP_CENTER, { 0, 0 } }, { "elsewhere", { 0, 0 } } })
        EXPECT_EQ(mediator->getIScreenCoordinates(house, anchor), corner + way) << anchor;

    view->mainContainer()->setX(-503.7);
    // -3.7 is cut towards zero, not rounded down to -4; passing true keeps the fraction.
    EXPECT_EQ(mediator->getIScreenCoordinates(house).x(), -3);
    EXPECT_NEAR(mediator->getIScreenCoordinates(house, ORIGIN_POINT, true).x(), -3.7, 1e-9);
    EXPECT_THROW(mediator->createUi(make<IsoEngineObjectVO>()), ArgumentError);
}
