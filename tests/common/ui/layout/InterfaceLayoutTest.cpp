/*
 * Checks how nodes are scaled and placed when the stage changes its size, how they slide to a new
 * place, and when a view is laid out again. The fixture starts at 1366 x 768, where the scale is
 * 1, so expected places can be read as plain stage coordinates. A layout acts on its node only
 * while that is on the stage, and slides advance with the clock.
 */
#include "common/ui/layout/InterfaceLayout.h"
#include "common/ui/layout/StageResizeUtil.h"
#include "runtime/device/Device.h"
#include "runtime/display/Sprite.h"
#include "runtime/time/Clock.h"
#include "support/OnStage.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

using Layout = InterfaceLayout;

struct InterfaceLayoutTest : testing::Test, OnStage {
    InterfaceLayoutTest() { stage.resize({ 1366, 768 }); } // a scale of 1
    QPointF place() const { return { node->x(), node->y() }; }

    Ref<Shape> node = make<Shape>();
};

} // namespace

TEST_F(InterfaceLayoutTest, theScaleFollowsTheScreen)
{
    // The wider screens are scaled by height / 768, for example 1080 / 768 = 1.40625. The two 4:3
    // screens get 0.8 of that: 1536 / 768 * 0.8 = 1.6.
    for (const auto& [size, scale] : { std::pair { QSizeF(1024, 768), 0.8 }, { { 2048, 1536 }, 1.6 },
             { { 1920, 1080 }, 1.40625 }, { { 960, 640 }, 640 / 768.0 }, { { 1400, 900 }, 900 / 768.0 } }) {
        stage.resize(size);
        EXPECT_DOUBLE_EQ(getInterfaceScale(size.width(), size.height(), node), scale) << size.width();
    }
    EXPECT_EQ(getInterfaceScale(2048, 1536), 1);
}

TEST_F(InterfaceLayoutTest, keepsItsPlaceOnEveryStage)
{
    node->canvas().fill(0).rectangle({ 0, 0, 40, 20 });
    const auto corner
        = make<Layout>(node, QPointF(95, 95), Layout::ALIGN_RIGHT, Layout::ALIGN_BOTTOM, 20, 10);
    EXPECT_EQ(place(), QPointF());
    stage.add(node);
    // Both the position and the two numbers after the alignment are taken off the right and bottom
    // edges. At a scale of 1.6 they grow along: 95 becomes 152, 20 becomes 32 and 10 becomes 16.
    EXPECT_EQ(place(), QPointF(1366 - 95 - 20, 768 - 95 - 10));
    stage.resize({ 2048, 1536 });
    EXPECT_EQ(place(), QPointF(2048 - 152 - 32, 1536 - 152 - 16));
    EXPECT_EQ(node->scaleX(), 1.6);
    corner->dispose();
    // A disposed layout no longer reacts, so the node keeps the scale of the larger stage.
    stage.resize({ 1366, 768 });
    EXPECT_EQ(node->scaleX(), 1.6);

    // Without a position the drawn size of 40 x 20 counts: half of it is taken off the centre, and
    // the 5 is added.
    const auto middle = make<Layout>(node, std::nullopt, Layout::ALIGN_CENTER, Layout::ALIGN_CENTER, 5);
    EXPECT_EQ(place(), QPointF(683 - 20 + 5, 384 - 10)) << "measured";
}

TEST_F(InterfaceLayoutTest, slidesAtOneSpeedAndJumps)
{
    stage.add(node);
    QString told;
    const auto tell = [&](char letter) { return Callback<>([&told, letter] { told += letter; }); };
    const auto layout = make<Layout>(node, QPointF(), Layout::ALIGN_LEFT, Layout::ALIGN_TOP);
    // NAN leaves the speed to the layout, about 200 in half a second. At that speed the 40 upwards
    // are done long before the way to the right.
    layout->fadeTo({ 200, -40 }, NAN, tell('a'));
    Clock::get().advance(250);
    EXPECT_NEAR(node->x(), 100, 15);
    EXPECT_EQ(node->y(), -40);
    Clock::get().advance(300);
    EXPECT_EQ(node->x(), 200);
    EXPECT_EQ(told, "a");

    layout->fadeTo({ 0, 0 }, 2, tell('b'));
    // A speed of 0 jumps and calls back at once. It also drops the slide under way, so 'b' is
    // never told.
    layout->fadeTo({ 50, 0 }, 0, tell('c'));
    EXPECT_EQ(told, "ac");
    Clock::get().advance(1000);
    EXPECT_EQ(node->x(), 50) << "a jump ends the slide";

    stage.removeAll();
    // Off the stage the node stays put. Once it is back, it starts from the place set last and
    // slides on from there.
    layout->setTo({ 10, 0 });
    layout->fadeTo({ 30, 0 }, NAN, tell('d'));
    EXPECT_EQ(node->x(), 50);
    stage.add(node);
    EXPECT_EQ(node->x(), 10);
    Clock::get().advance(200);
    EXPECT_EQ(node->x(), 30);
    EXPECT_EQ(told, "acd");
    stage.resize({ 2732, 1536 });
    EXPECT_EQ(node->x(), 60) << "as far away on a larger screen";
}

TEST_F(InterfaceLayoutTest, laysOutWhateverChanges)
{
    const auto view = make<Container>();
    int calls = 0;
    const auto util = make<StageResizeUtil>(view, [&](double width) {
        ++calls;
        EXPECT_EQ(width, stage.stageWidth());
        // Adding a child is itself a change that asks for a layout, so this would run without end
        // if changes made during the call counted.
        view->add(make<Shape>());
    });
    stage.add(view);
    EXPECT_EQ(calls, 1);
    stage.resize({ 1000, 500 });
    view->add(node);
    // One call each for the arrival on the stage, the new size and the added child.
    EXPECT_EQ(calls, 3);
    stage.removeAll();
    const int before = calls;
    stage.resize({ 1366, 768 });
    view->removeAll();
    EXPECT_EQ(calls, before);
    stage.add(view);
    stage.resize({ 1000, 500 });
    EXPECT_EQ(calls, before + 2) << "a view may come again";
}
