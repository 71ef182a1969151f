/*
 * Tests the overlays that hang above engine objects: they follow the camera, may keep presses from
 * the ground, and go when their object or stadium goes. The fixture puts the module on the stage,
 * starts it and only then takes the two mediators from the core; after that the tests drive them
 * with engine notifications. Overlay counts its destruct() calls, which shows whether a mediator
 * ended it or merely let it go.
 */
#include "common/userdata/UserDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/View.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/overlays/OverlaysModule.h"
#include "modules/overlays/view/ItemInstanceOverlayMediator.h"
#include "modules/overlays/view/ui/MetaIconOverlayUi.h"

namespace {

/// 100 x 40 around its point; tells of its end.
struct Overlay : AbstractItemInstanceOverlay {
    Overlay()
        : AbstractItemInstanceOverlay(make<Sprite>())
    {
        displayObject().as<Sprite>()->canvas().fill(0xFF0000).rectangle({ -50, -20, 100, 40 });
    }
    void destruct() override { ++destructed; }
    QPointF place() const { return { displayObject()->x(), displayObject()->y() }; }
    int destructed = 0;
};

/// The engine with two items, and the overlays above it.
struct OverlaysTest : EngineViewTest {
    OverlaysTest()
    {
        application.stage().add(module);
        module->startup();
        wheels = core->mediator<ItemInstanceOverlayMediator>(OverlaysDefines::GIRD_ACTION_MEDIATOR_NAME);
        icons = core->mediator<ItemInstanceOverlayMediator>(OverlaysDefines::META_ICON_MEDIATOR_NAME);
        first = add("first", { 0, 0 }, { 2, 2, 1 });
        second = add("second", { 5, 0 }, { 1, 1, 2 });
    }
    // The stage is the application's and not the fixture's, so what was added has to be taken off
    // again.
    ~OverlaysTest() override { application.stage().removeAll(); }

    QPointF top(const Ref<IsoEngineObjectVO>& object) const
    {
        return mediator->getIScreenCoordinates(object, IsoEngineCoordinatesDefines::TOP_CENTER);
    }
    void moveCamera(double x, double y)
    {
        view->pan(x, y);
        view->render();
        // Sent last, so that whoever places overlays on hearing it reads the camera's new
        // position.
        core->send(IsoEngineDefines::INFO_PANNING_VIEW);
    }
    /// Whether a press reaches what lies below the overlays.
    bool groundHears()
    {
        int heard = 0;
        const EventDispatcher::Listener listener = [&](Event&) { ++heard; };
        application.stage().on(PointerEvent::MOUSE_DOWN, listener);
        driver.tap(QPointF(900, 500));
        // The listener refers to the local count and must be off the stage before this returns.
        application.stage().off(PointerEvent::MOUSE_DOWN, listener);
        return heard > 0;
    }

    Ref<OverlaysModule> module
        = make<OverlaysModule>(OverlaysModule::NAME, core->key(), layer->root<GpuUi>()->isoEngineContainer);
    Ref<ItemInstanceOverlayMediator> wheels, icons;
    Ref<IsoEngineItemInstanceVO> first, second;
    Ref<Overlay> a = make<Overlay>(), b = make<Overlay>();
};

} // namespace

TEST_F(OverlaysTest, overlaysStayOverTheirObjects)
{
    wheels->addOverlay(first, a);
    wheels->addOverlay(second, b);
    const QPointF before = a->place();
    EXPECT_EQ(before, top(first));
    moveCamera(60, 20);
    EXPECT_NE(a->place(), before);
    EXPECT_EQ(a->place(), top(first));
    EXPECT_EQ(b->place(), top(second));

    moveCamera(-600, 0);
    // After the pan the object's top lies off the screen. The last argument holds the overlay at
    // the edge, x = 900, while y still follows the object; the next INFO_VIEW_MOVED puts it back
    // on its object.
    wheels->addOverlay(first, a, false, true);
    EXPECT_EQ(a->place(), QPointF(900, top(first).y())) << "kept on the screen at first";
    core->send(IsoEngineDefines::INFO_VIEW_MOVED);
    EXPECT_EQ(a->place(), top(first));
}

TEST_F(OverlaysTest, theGroundRestsWhileAnOverlayBlocks)
{
    wheels->addOverlay(first, a, true);
    wheels->addOverlay(second, b, true);
    EXPECT_FALSE(groundHears());
    // One blocking overlay is enough: the ground stays deaf until the second has gone too. With
    // false the overlay is removed but not destructed, unlike the one whose object is removed
    // below.
    wheels->removeOverlay(first, false);
    EXPECT_FALSE(groundHears());
    EXPECT_EQ(a->destructed, 0);
    const auto removed = make<IsoEngineObjectNotificationVO>();
    removed->object = second;
    core->send(IsoEngineDefines::INFO_OBJECT_REMOVED, removed);
    EXPECT_TRUE(groundHears());
    EXPECT_EQ(b->destructed, 1);
}

TEST_F(OverlaysTest, allGoWithTheirStadium)
{
    wheels->addOverlay(first, a, true);
    wheels->addOverlay(first, b);
    EXPECT_EQ(a->destructed, 1) << "an object has one overlay";
    core->send(UserDataDefines::INFO_CHANGING_CURRENT_USER);
    EXPECT_FALSE(wheels->getOverlay(first));
    EXPECT_EQ(b->destructed, 1);
    grid->clear();
    // The cleared grid no longer holds the object, so no overlay is kept for it.
    wheels->addOverlay(first, a);
    EXPECT_FALSE(wheels->getOverlay(first));
}

TEST_F(OverlaysTest, anIconTellsWhetherTheStorageIsFull)
{
    Ref<IsoEngineItemInstanceVO> selected;
    MetaIconOverlayUi::SelectSignal select;
    select.add([&](const Ref<IsoEngineItemInstanceVO>& instance) { selected = instance; });
    const auto icon = make<MetaIconOverlayUi>("standard_money", first, select);
    icons->addOverlay(first, icon);
    const auto picture = icon->displayObject();
    // Exactly one display object lies between the picture and the container. It is the one that
    // hide() makes invisible at the end.
    EXPECT_EQ(picture->parent()->parent(), module->container);
    const double fullWidth = picture->width();

    const auto progress = make<SuperTimerProgressVO>();
    progress->startTime = 1000;
    progress->endTime = 3000;
    // Of the 2000 between start and end 1000 remain, so the timer is halfway.
    progress->timeRemaining = 1000;
    view->setCurrentZoom(0.5);
    core->send(IsoEngineDefines::INFO_VIEW_MOVED);
    icon->setProgress(progress);
    const uint64_t drawn = picture->revision();
    icon->setProgress(progress);
    EXPECT_EQ(picture->revision(), drawn) << "drawn when it changes, not each time";
    // At zoom 0.5 the picture with its words would be half of fullWidth. Less than 0.4 therefore
    // means that the words are gone, and with nothing remaining the width returns to 0.5.
    EXPECT_LT(picture->width(), 0.4 * fullWidth) << "without the words, in the camera's zoom";
    progress->timeRemaining = 0;
    icon->setProgress(progress);
    EXPECT_NEAR(picture->width(), 0.5 * fullWidth, 1);

    // The icon stands above the object's top point, hence a tap 30 higher.
    driver.tap(top(first) - QPointF(0, 30));
    EXPECT_EQ(selected, first);
    icons->hide();
    EXPECT_FALSE(picture->parent()->visible());
}
