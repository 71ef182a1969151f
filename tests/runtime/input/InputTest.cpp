/*
 * Sends presses, moves, releases and cancels through an Input into a stage with a panel and a
 * button, and compares the events that arrive and their order. The boxes have bounds but draw
 * nothing, and their listeners note an event at its target. A receiver stands for the second tree,
 * which gets a touch after the stage had its chance to stop it.
 */
#include "runtime/input/Input.h"

#include <QRegularExpression>
#include <gtest/gtest.h>

namespace {

struct Box : Container {
    explicit Box(const QString& name, QRectF box)
        : box(box)
    {
        setName(name);
    }
    QRectF ownBounds() const override { return box; }
    QRectF box;
};

struct Receiver : Object, TouchReceiver {
    void touch(Phase phase, int finger, QPointF, bool) override
    {
        // Writes the number of the phase and then the finger: "21" is phase 2, a move, of finger
        // 1.
        touches << QString::number(int(phase)) + QString::number(finger);
    }
    QStringList touches;
};

struct InputTest : testing::Test {
    void SetUp() override
    {
        stage->add(panel);
        panel->add(button);
        for (const auto type : { PointerEvent::MOUSE_DOWN, PointerEvent::MOUSE_UP, PointerEvent::CLICK,
                 PointerEvent::TOUCH_BEGIN, PointerEvent::TOUCH_END, PointerEvent::ROLL_OVER,
                 PointerEvent::ROLL_OUT })
            for (const auto& node : { panel, button })
                node->on(type, [this, type, node = node.get()](Event& event) {
                    // Events bubble, so the panel also hears those of the button; without this
                    // condition they would be noted twice.
                    if (event.target == node)
                        heard << node->name() + " " + type;
                });
    }
    void tap(QPointF position)
    {
        input->press(position);
        input->release(position);
    }

    Ref<Stage> stage = make<Stage>();
    Ref<Input> input = make<Input>(*stage);
    Ref<Box> panel = make<Box>("panel", QRectF(0, 0, 100, 100));
    Ref<Box> button = make<Box>("button", QRectF(10, 10, 20, 20));
    QStringList heard;
};

} // namespace

TEST_F(InputTest, aTapIsPressReleaseAndClickOnTheTopmostNode)
{
    tap({ 15, 15 });
    EXPECT_EQ(heard,
        QStringList(
            { "panel rollOver", "button rollOver", "button mouseDown", "button mouseUp", "button click" }));
}

TEST_F(InputTest, aDragThatSwitchedTheChildrenOffEndsWithoutClick)
{
    input->press({ 15, 15 });
    // From here on the panel is hit in place of the button, so press and release have different
    // targets and make no click.
    panel->setPointerChildren(false);
    heard.clear();
    input->release({ 15, 15 });
    EXPECT_EQ(heard, QStringList({ "panel mouseUp" }));
}

TEST_F(InputTest, inTouchModeTheTouchFamilyComesFirstAndAReleaseIsNeverLost)
{
    input->setMode(Input::Mode::Touch);
    input->press({ 15, 15 });
    // Switched off with the finger down: the mouse press was already sent, so its release and
    // click must still follow. The next tap makes touch events alone.
    input->setMapsTouchToMouse(false);
    input->release({ 15, 15 });
    heard.removeIf([](const QString& line) { return line.contains("roll"); });
    EXPECT_EQ(heard,
        QStringList({ "button touchBegin", "button mouseDown", "button touchEnd", "button mouseUp",
            "button click" }));
    heard.clear();
    tap({ 15, 15 });
    EXPECT_EQ(heard, QStringList({ "button touchBegin", "button touchEnd" }));
}

TEST_F(InputTest, aFingerThatTheSystemTakesAwayTapsNothing)
{
    QStringList ends;
    for (const auto type : { PointerEvent::TOUCH_END, PointerEvent::MOUSE_UP, PointerEvent::CLICK })
        stage->on(type, [&](PointerEvent& event) {
            ends << event.type + (event.stagePosition == PointerEvent::NOWHERE ? " nowhere" : "");
        });
    for (const auto mode : { Input::Mode::Mouse, Input::Mode::Touch })
        for (const QPointF place : { QPointF(15, 15), { 200, 15 } }) {
            input->setMode(mode);
            input->press(place);
            heard.clear();
            ends.clear();
            input->cancel(Input::MOUSE);
            EXPECT_EQ(ends.takeLast(), "mouseUp nowhere");
            // The truth value serves as the count, so the list has one entry in touch mode and
            // none in mouse mode.
            EXPECT_EQ(ends, QStringList(mode == Input::Mode::Touch, "touchEnd nowhere"));
            EXPECT_EQ(heard.filter(QRegularExpression("Up|End|click")), QStringList());
            EXPECT_FALSE(input->hovered());
            input->cancel(Input::MOUSE);
            // Neither cancel moves the pointer to NOWHERE; the last real place is kept.
            EXPECT_EQ(input->position(), place);
        }
}

TEST_F(InputTest, theSecondTreeGetsWhatNobodyStopped)
{
    const auto receiver = make<Receiver>();
    input->setReceiver(receiver);
    stage->on(PointerEvent::MOUSE_DOWN, [&](Event& event) {
        if (event.target != stage)
            event.stopImmediatePropagation();
    });
    input->press({ 15, 15 });
    EXPECT_TRUE(receiver->touches.isEmpty());
    // This place is outside the panel, so the target is the stage itself and the press goes on to
    // the receiver.
    input->press({ 200, 15 });
    input->press({ 300, 15 }, 1);
    input->move({ 310, 15 }, 1);
    EXPECT_EQ(receiver->touches, QStringList({ "10", "11", "21" }));
}

TEST_F(InputTest, aDraggedNodeStaysInItsLimits)
{
    input->press({ 15, 15 });
    input->startDrag(button, false, QRectF(0, 0, 50, 0));
    input->move({ 25, 40 });
    // The finger moved by (10, 25) since the press, and limits of height 0 keep y at 0. They bound
    // the position of the node, not its outline, which begins 10 further right.
    EXPECT_EQ(QPointF(button->x(), button->y()), QPointF(10, 0));
    input->move({ 500, 40 });
    EXPECT_EQ(button->x(), 50);
    input->press({ 20, 40 }, 1);
    input->move({ 25, 40 }, 1);
    EXPECT_EQ(button->x(), 50) << "another finger";
    input->stopDrag();
    input->move({ 20, 40 });
    EXPECT_EQ(button->x(), 50);
}
