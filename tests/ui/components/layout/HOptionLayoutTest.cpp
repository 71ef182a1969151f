/*
 * Turns a ring of options by finger and by code, and checks where it comes to rest. The layout
 * places the pool's renderers; when a finger brings another item to the middle, the layout's
 * signal reports it and the fixture answers with setSelection. Motion runs on the shared Clock, so
 * the tests advance it by hand before they look at places.
 */
#include "ui/components/layout/HOptionLayout.h"
#include "ui/components/Rows.h"

#include <gtest/gtest.h>

namespace {

using Look = HOptionLayout::Look;

/// A ring of items 0, 1, 2... on an area of 555 x 200.
struct CarouselTest : testing::Test, OnStage {
    CarouselTest()
    {
        stage.add(area);
        layout->selectionChangedSignal.add([this](const Value& item) {
            told.push_back(item.to<int>());
            layout->setSelection(item);
        });
    }
    ~CarouselTest() override { layout->dispose(); }

    // The pool only grows, so after show(5) a call with 4 still hands over five renderers and
    // relies on count.
    void show(int count)
    {
        while (int(pool.size()) < count) {
            pool.push_back(make<Row>(80, 80));
            pool.back()->setData(int(pool.size()) - 1);
            area->add(pool.back()->displayObject());
        }
        layout->render(pool, count);
    }
    double x(int index) const { return pool[index]->displayObject()->x(); }
    double width(int index) const { return pool[index]->displayObject()->width(); }
    QString shown() const
    {
        QString text;
        for (const auto& renderer : pool)
            text += renderer->displayObject()->visible() ? 'x' : '.';
        return text;
    }
    // The middle is half of 555. While the ring moves there may be no item within 1 of it, which
    // gives -1.
    int middle() const
    {
        for (int i = 0; i < int(pool.size()); ++i)
            if (std::abs(x(i) + width(i) / 2 - 277.5) < 1)
                return i;
        return -1;
    }
    /// Drags so fast that it is a flick, or rests before the end.
    void turn(double way, bool isFlick)
    {
        input.press({ 277, 100 });
        input.move({ 500, 100 }, 1); // another finger doesn't count
        Clock::get().advance(40);
        Clock::get().advance(40);
        input.move({ 277 + way, 100 });
        // One tick of 40 ms before the release keeps the finger's speed; twelve, 480 ms, let it
        // fade.
        for (int i = 0; i < (isFlick ? 1 : 12); ++i)
            Clock::get().advance(40);
        input.release({ 277 + way, 100 });
    }

    Ref<Container> area = make<Container>();
    Ref<HOptionLayout> layout = make<HOptionLayout>(
        area, 555, 200, QSizeF(80, 80), 7, Look { .width = 140 }, Look { .width = 100 });
    Renderers pool;
    std::vector<int> told;
};

} // namespace

TEST_F(CarouselTest, standsOnARing)
{
    show(5);
    // The middle item is 140 wide: 277.5 - 70 = 207.5. The others are 100 wide with gaps of 7, so
    // item 1 stands on the left at 207.5 - 107 = 100.5 and item 4 on the right at 207.5 + 147 =
    // 354.5.
    const std::pair<double, double> places[]
        = { { 207.5, 140 }, { 100.5, 100 }, { -6.5, 100 }, { 461.5, 100 }, { 354.5, 100 } };
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(std::pair(x(i), width(i)), places[i]) << i;
    EXPECT_EQ(shown(), "xxxxx");
    show(4);
    EXPECT_EQ(shown().first(4), "xx.x") << "the last one would stand on both sides";
    EXPECT_TRUE(area->buttonMode());
    show(1);
    EXPECT_FALSE(area->buttonMode());
    show(0);
}

TEST_F(CarouselTest, turnsTheShortWayToItsSelection)
{
    show(5);
    layout->setSelection(4);
    Clock::get().advance(150);
    EXPECT_LT(x(0), 207.5) << "from 0 back to 4";
    layout->setSelection(1);
    Clock::get().advance(1000);
    EXPECT_EQ(middle(), 1) << "changed on its way";
    EXPECT_TRUE(told.empty());
}

TEST_F(CarouselTest, restsOnWhatWasDraggedToTheMiddle)
{
    show(5);
    int clicks = 0;
    pool[0]->displayObject()->on(PointerEvent::CLICK, [&](Event&) { ++clicks; });
    turn(8, false);
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(layout->animating());
    // 80 make one element, so 60 is 0.75 of one and rounds to the left neighbour, item 1. The 8
    // before were too short for a drag and stayed a click.
    turn(60, false);
    EXPECT_EQ(clicks, 1) << "a drag is no tap";
    Clock::get().advance(400);
    EXPECT_EQ(layout->selection(), 1);
    EXPECT_EQ(middle(), 1);
    turn(-60, false);
    Clock::get().advance(400);
    EXPECT_EQ(middle(), 0);
}

TEST_F(CarouselTest, rollsOnAfterAFlick)
{
    show(9);
    turn(-300, true); // 3.75 elements by the finger, one more by the flick
    Clock::get().advance(700);
    EXPECT_TRUE(layout->animating());
    Clock::get().advance(150);
    EXPECT_FALSE(layout->animating());
    // 4.75 elements round to 5, and the fifth item to the right of 0 in a ring of nine is 9 - 5 =
    // 4.
    EXPECT_EQ(middle(), 4);
    EXPECT_EQ(layout->selection(), 4);
}

TEST_F(CarouselTest, aFingerStopsARollingRing)
{
    show(9);
    turn(-300, true);
    Clock::get().advance(100);
    tap({ 277, 100 });
    Clock::get().advance(400);
    EXPECT_FALSE(layout->animating());
    EXPECT_EQ(layout->selection(), middle());
}

TEST_F(CarouselTest, aFullTurnDoesNotLeaveAnotherOneSelected)
{
    show(3);
    // 160 are two elements and the flick adds a third, so with three items the ring ends where it
    // started.
    turn(-160, true);
    Clock::get().advance(2000);
    EXPECT_EQ(layout->selection(), middle());
}

TEST_F(CarouselTest, mayUndoTheScaleOfItsContainer)
{
    area->setScale(2);
    const auto unscaled = make<HOptionLayout>(area, 555, 200, QSizeF(80, 80), 0,
        Look { .scaleX = 1, .scaleY = 1 }, Look { .scaleX = 0.8, .scaleY = 0.8 }, true);
    // Fills the pool through the fixture's layout; the second layout then places the same
    // renderers anew.
    show(3);
    unscaled->render(pool, 3);
    EXPECT_NEAR(pool[0]->displayObject()->scaleX(), 0.47, 1e-9);
    EXPECT_NEAR(pool[1]->displayObject()->scaleX(), 0.47 * 0.8, 1e-9);
    unscaled->dispose();
}
