/*
 * Plays drags out of a list with simulated mouse and touch input, then tests drop targets and the
 * waiting animation on their own. The fixture puts a drag behavior on the list and records its
 * drag and drop signals as text, so a test can compare the whole sequence. A drop behavior gets
 * the dropped item and point, either through the drag's signal or by a direct call, and answers
 * with a taken or a failed signal. Movements of the dragged view are checked after the clock has
 * been advanced.
 */
#include "common/ui/behaviors/DragBehavior.h"
#include "common/ui/behaviors/DropBehavior.h"
#include "common/ui/behaviors/PendingBehavior.h"
#include "support/Texts.h"
#include "ui/components/ListUi.h"
#include "ui/components/Rows.h"
#include "ui/components/layout/Columns.h"

#include <gtest/gtest.h>

namespace {

/// A list with rows of 100 x 50 at the left edge, and a view of 140 x 70 for what is dragged.
struct DragTest : testing::Test, OnStage {
    DragTest()
    {
        stage.resize({ 1280, 720 });
        stage.add(list->displayObject());
    }
    ~DragTest() override { list->dispose(); }

    // Replaces the behaviors of the list and fills it with ten numbers; the signals are connected
    // first, so nothing the drag tells is lost.
    void drags(const Ref<DragBehavior>& behavior)
    {
        drag = behavior;
        drag->dragSignal.add([this](const Value& item) { told << "drag " + item.toString(); });
        drag->dropSignal.add([this](const Value& item, QPointF at) {
            told << QString("drop %1 at %2 %3").arg(item.toString()).arg(at.x()).arg(at.y());
        });
        list->setBehaviors({ drag });
        list->setData(numbers(10));
    }
    // The top left corner of the dragged view, in the coordinates of its parent.
    QPointF corner() const { return { view->displayObject()->x(), view->displayObject()->y() }; }

    Ref<ListUi> list = make<ListUi>(
        make<Container>(), [] { return make<Row>(); }, make<VLayout>(), 100, 200);
    Ref<Row> view = make<Row>(140, 70);
    Ref<DragBehavior> drag;
    QStringList told;
};

} // namespace

TEST_F(DragTest, theViewFollowsTheFingerWhereItWasGrabbed)
{
    for (const auto mode : { Input::Mode::Mouse, Input::Mode::Touch }) {
        input.setMode(mode);
        told.clear();
        drags(make<DragBehavior>(view));
        input.press({ 50, 75 });
        EXPECT_EQ(view->data(), 1);
        // The view is centred on the finger: half of 140 x 70 taken from (50, 75) gives (-20, 40).
        // The same offset holds after the move, where (400, 300) gives (330, 265).
        EXPECT_EQ(corner(), QPointF(-20, 40));
        input.move({ 400, 300 });
        Clock::get().advance(40);
        EXPECT_EQ(corner(), QPointF(330, 265));
        input.release({ 500, 300 });
        EXPECT_FALSE(view->displayObject()->parent());
        EXPECT_EQ(told, QStringList({ "drag 1", "drop 1 at 500 300" }));
        EXPECT_EQ(list->scrollPosition(), QPointF()) << "the list stood still";
    }
}

TEST_F(DragTest, theViewIsAsLargeAsPopupsFromTheFirstDragOn)
{
    stage.resize({ 2730, 1536 });
    drags(make<DragBehavior>(view));
    // The second round shows that the scale is set anew and does not add up from drag to drag.
    for (int i = 0; i < 2; ++i) {
        input.press({ 50, 75 });
        EXPECT_EQ(view->displayObject()->scaleX(), 2);
        // At scale 2 the view covers 280 x 140, so its halves are 140 and 70.
        EXPECT_EQ(corner(), QPointF(50 - 140, 75 - 70));
        input.release({ 50, 75 });
    }
}

TEST_F(DragTest, whatAFingerHeldThatIsTakenAwayFallsOnNothing)
{
    drags(make<DragBehavior>(view));
    const auto drop = make<DropBehavior>(1000);
    list->setBehaviors({ drag, drop });
    // The drag passes its item and point straight on to the drop behavior, which looks for a
    // target there.
    drag->dropSignal.add(&*drop, &DropBehavior::drop);
    drop->dropSignal.add([this] { told << "taken"; });
    drop->dropFailedSignal.add([this](const Value& item) { told << item.toString() + " beside"; });
    input.press({ 50, 75 });
    input.move({ 60, 75 });
    // A cancelled drag still reports a drop, but one that finds no target, even though the reach
    // is 1000 and the finger was over the list.
    input.cancel(Input::MOUSE);
    EXPECT_EQ(told.last(), "1 beside");
    EXPECT_FALSE(view->displayObject()->parent());
}

TEST_F(DragTest, whatCannotBeDraggedScrolls)
{
    // The third argument decides which items may be dragged, here all but 1; the fourth makes the
    // value that is told on dropping, while the drag signal still carries the plain item.
    drags(make<DragBehavior>(
        view, nullptr, [](const Value& item) { return !(item == 1); },
        [](const Value& item) { return Value("card " + item.toString()); }));
    input.press({ 50, 75 });
    input.move({ 50, 0 });
    input.release({ 50, 0 });
    EXPECT_TRUE(told.isEmpty());
    EXPECT_GT(list->scrollPosition().y(), 0);

    // Back at the top, the point (50, 25) lies on item 0 again. The tap while disabled leaves no
    // trace in the record, so both entries come from the second tap.
    list->jumpTo(0, 0);
    drag->disable();
    tap({ 50, 25 });
    drag->enable();
    tap({ 50, 25 });
    EXPECT_EQ(told, QStringList({ "drag 0", "drop card 0 at 50 25" }));
}

TEST_F(DragTest, aDragOutlivesItsRowButNotItsScreen)
{
    drags(make<DragBehavior>(view));
    input.press({ 50, 75 });
    // The row loses its data in the middle of the drag, but the drag has kept item 1 and still
    // reports it.
    list->setData({});
    input.release({ 300, 300 });
    EXPECT_EQ(told.last(), "drop 1 at 300 300");

    list->setData(numbers(2));
    input.press({ 50, 75 });
    // Taking the behavior off the list ends the drag and removes the view; the release that
    // follows must cope with a drag that is already over.
    list->setBehaviors({});
    drag = nullptr;
    EXPECT_FALSE(view->displayObject()->parent());
    input.release({ 300, 300 });
}

TEST_F(DragTest, withoutAViewTheRendererItselfIsDragged)
{
    drags(make<DragBehavior>(nullptr));
    // Remembered before the press, because the row then leaves the list for the stage and is
    // recognised by identity from there on.
    const auto row = stage.hitTest({ 50, 75 });
    input.press({ 50, 75 });
    EXPECT_EQ(row->parent(), &stage);
    input.move({ 300, 300 });
    Clock::get().advance(40);
    EXPECT_EQ(stage.hitTest({ 300, 300 }), row);
    input.release({ 300, 300 });
    EXPECT_EQ(stage.hitTest({ 50, 75 }), row) << "back in its list";
}

TEST_F(DragTest, theNearestTargetTakesWhatIsDropped)
{
    const auto drop = make<DropBehavior>(100);
    std::vector<Ref<Row>> targets;
    for (const double x : { 400, 600, 900 }) {
        const auto& target = targets.emplace_back(make<Row>(100, 100));
        target->setData(x);
        target->displayObject()->setPosition(x, 300);
        stage.add(target->displayObject());
        // Applying the behavior twice must not count twice: each drop below is told once.
        drop->applyTo(target);
        drop->applyTo(target);
    }
    // A target without data still takes drops and is told as null.
    targets[1]->setData({});
    // Off the stage, this target no longer takes anything, so the last point, in its middle, falls
    // beside.
    targets[2]->displayObject()->removeFromParent();
    drop->dropSignal.add([this](const Value& item, const Value& target) {
        told << item.toString() + " on " + target.toString();
    });
    drop->dropFailedSignal.add([this](const Value& item) { told << item.toString() + " beside"; });
    // The reach of 100 widens each target on all sides, with the left and top edges included and
    // the right and bottom ones not. The first target covers x from 300 and y from 200, so (300,
    // 200) just hits, whereas 800 and 500 are just outside the second. Between the two, 550 is
    // equally far from both and goes to the one applied first.
    for (const QPointF point : { QPointF(300, 200), { 549, 350 }, { 550, 350 }, { 551, 350 }, { 800, 350 },
             { 650, 500 }, { 950, 350 } }) {
        const bool isTaken = drop->drop("card", point);
        EXPECT_EQ(isTaken, !told.last().endsWith("beside"));
    }
    EXPECT_EQ(told,
        QStringList({ "card on 400", "card on 400", "card on 400", "card on null", "card beside",
            "card beside", "card beside" }));
    // (350, 350) lies within reach of the first target only, as that of the second starts at x =
    // 500.
    drop->removeFrom(targets[0]);
    EXPECT_FALSE(drop->drop("card", { 350, 350 }));
}

TEST(PendingBehavior, showsTheAnimationWhileAnyViewWaits)
{
    const auto parent = make<Container>();
    const auto animation = make<Clip>();
    parent->add(animation);
    const auto pending = make<PendingBehavior>(animation);
    // The behavior takes the animation off its parent at once, but remembers the parent to put it
    // back when a view waits.
    EXPECT_FALSE(animation->parent());
    const auto first = make<Row>(), second = make<Row>();
    pending->applyTo(first);
    pending->applyTo(second);
    EXPECT_EQ(animation->parent(), parent);
    EXPECT_TRUE(animation->isPlaying());
    first->setData(1);
    EXPECT_TRUE(animation->parent());
    second->setData(1);
    EXPECT_FALSE(animation->parent());
    EXPECT_FALSE(animation->isPlaying());
    // A view whose data is taken away waits again, and removing it from the behavior ends that
    // wait as well.
    first->setData({});
    EXPECT_TRUE(animation->parent());
    pending->removeFrom(first);
    EXPECT_FALSE(animation->parent());
}
