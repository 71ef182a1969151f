/*
 * Tests ListUi and the scroll bar that works with it. The list is 100 by 120 and its rows are 50
 * high, so ten rows are 500 high and 380 of that has to be scrolled. The factory writes down each
 * row it makes, which lets the tests see reuse, places and visibility. Scrolling by wheel and by
 * scrollTo() is animated, so the clock is moved on before a place is checked. In the last tests,
 * signals tie list and bar together in both directions.
 */
#include "ui/components/ListUi.h"
#include "support/Texts.h"
#include "ui/components/Rows.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/layout/Columns.h"

#include <gtest/gtest.h>

namespace {

/// Writes down what it is applied to and removed from.
struct Journal : IBehavior {
    void applyTo(const Ref<IRenderer>& renderer) override { lines << "+" + renderer->data().toString(); }
    void removeFrom(const Ref<IRenderer>& renderer) override { lines << "-" + renderer->data().toString(); }
    // Hands over the lines and starts afresh, so each check sees what is new.
    QString take() { return std::exchange(lines, {}).join(' '); }
    QStringList lines;
};

struct ListUiTest : testing::Test, OnStage {
    ListUiTest() { stage.add(container); }
    ~ListUiTest() override { list->dispose(); }

    Row& row(int index) const { return *made[index]; }
    // The place as seen in the list: the content moves up when it is scrolled, so row 2 at 100
    // with the content at -100 gives 0.
    double top(int index) const { return row(index).displayObject()->y() + content().y(); }
    // Needs a first row that is still in the display.
    const Node& content() const { return *made.front()->displayObject()->parent(); }
    // One letter for each row in the order of making: a dot if it is out of the display, x if it
    // can be seen, o if it is hidden.
    QString shown() const
    {
        QString text;
        for (const auto& row : made)
            text += !row->displayObject()->parent() ? '.' : row->displayObject()->visible() ? 'x' : 'o';
        return text;
    }

    Ref<Container> container = make<Container>();
    std::vector<Ref<Row>> made;
    // Declared after the rows that its factory adds to.
    Ref<ListUi> list = make<ListUi>(
        container, [this] { return made.emplace_back(make<Row>()); }, make<VLayout>(), 100, 120);
};

} // namespace

TEST_F(ListUiTest, usesRenderersAgain)
{
    const auto journal = make<Journal>();
    list->setBehaviors({ journal });
    list->setData(numbers(3));
    EXPECT_EQ(journal->take(), "+0 +1 +2");
    EXPECT_EQ(shown(), "xxx");
    list->setData(make<List<>>(std::initializer_list<Value> { 0, 7 }));
    // Row 0 keeps its equal item and is left alone by the behaviors. Row 1 gets 7 and row 2 is put
    // aside.
    EXPECT_EQ(journal->take(), "+7 -2");
    EXPECT_EQ(row(0).rendered, 2) << "an item may have changed";
    EXPECT_EQ(shown(), "xx.");
    list->setData({});
    EXPECT_EQ(shown(), "...");
    list->setReverse(true);
    list->setData(numbers(3));
    EXPECT_EQ(row(0).data(), 2);
    EXPECT_EQ(made.size(), 3u);
    journal->take();
    list->setBehaviors({});
    EXPECT_EQ(journal->take(), "-2 -1 -0");
}

TEST_F(ListUiTest, scrollsByWheelAndDragging)
{
    std::vector<double> overflow;
    list->contentOverflowChangeSignal.add([&](double, double y, double, double step) {
        overflow = { y, step };
    });
    list->setData(numbers(10));
    // 500 - 120 = 380 is out of sight, and one row is 50 / 380 of that way.
    EXPECT_EQ(overflow, (std::vector { 380., 50 / 380. }));
    EXPECT_EQ(shown(), "xxxooooooo");

    input.turnWheel({ 50, 110 }, -2);
    Clock::get().advance(600);
    EXPECT_EQ(top(2), 0);
    drag({ 50, 100 }, { 50, 60 });
    EXPECT_EQ(top(2), 0) << "not farther than a trembling finger moves";
    int clicks = 0;
    row(3).displayObject()->on(PointerEvent::CLICK, [&](Event&) { ++clicks; });
    drag({ 50, 100 }, { 900, 50 });
    EXPECT_EQ(top(3), 0) << "all the way, also outside the list";
    // Moves the content down by 45, so row 3 is under the pointer at both ends, at 0 to 50 and
    // then at 45 to 95. This is still no click, but the tap at 60 is one.
    drag({ 50, 40 }, { 50, 85 });
    EXPECT_EQ(clicks, 0);
    tap({ 50, 60 });
    EXPECT_EQ(clicks, 1);
    drag({ 50, 100 }, { 50, -5000 });
    // The list stops at its end: 450 - 380 = 70.
    EXPECT_EQ(top(9), 70);
    EXPECT_EQ(shown(), "oooooooxxx");
}

TEST_F(ListUiTest, inTouchModeASecondFingerDoesntDisturbTheFirst)
{
    input.setMode(Input::Mode::Touch);
    list->setData(numbers(10));
    input.press({ 50, 110 });
    input.press({ 20, 10 }, 1);
    input.move({ 20, 90 }, 1);
    input.move({ 50, 60 });
    input.release({ 20, 90 }, 1);
    // The first finger has gone from 110 to 10, which is two rows. What the second one did adds
    // nothing.
    input.move({ 50, 10 });
    EXPECT_EQ(top(2), 0);
    input.release({ 50, 10 });
    input.move({ 50, 110 });
    EXPECT_EQ(top(2), 0);
}

TEST_F(ListUiTest, aListThatLeftTheStageWhileItWasDraggedCanBeUsedAgain)
{
    list->setData(numbers(10));
    input.press({ 50, 100 });
    input.move({ 50, 50 });
    stage.removeAll();
    input.release({ 50, 50 });
    stage.add(container);
    int clicks = 0;
    row(1).displayObject()->on(PointerEvent::CLICK, [&](Event&) { ++clicks; });
    // The drag had moved the list by one row, so row 1 is at the top and under this tap.
    tap({ 50, 20 });
    EXPECT_EQ(clicks, 1);
    drag({ 50, 100 }, { 50, 50 });
    EXPECT_EQ(top(2), 0);
}

TEST_F(ListUiTest, aListStaysWhereItIsWhenTheFingerIsTakenAway)
{
    list->setData(numbers(10));
    input.press({ 50, 100 });
    input.move({ 50, 50 });
    input.cancel(Input::MOUSE);
    EXPECT_EQ(top(1), 0);
    int clicks = 0;
    row(1).displayObject()->on(PointerEvent::CLICK, [&](Event&) { ++clicks; });
    tap({ 50, 20 });
    EXPECT_EQ(clicks, 1);
}

TEST_F(ListUiTest, aShortListStaysAtItsTop)
{
    list->setData(numbers(2));
    input.turnWheel({ 50, 110 }, 3);
    drag({ 50, 10 }, { 50, 110 });
    list->setHeight(60);
    EXPECT_EQ(top(0), 0) << "also once it has become too long";
    list->setHeight(120);
    drag({ 50, 110 }, { 50, 10 });
    input.turnWheel({ 50, 110 }, -3);
    // Far past the end, which is 1, but there is nothing to scroll.
    list->scrollTo(0, 5);
    Clock::get().advance(600);
    EXPECT_EQ(top(0), 0);
}

TEST_F(ListUiTest, keepsItsPlaceWhileTheNumberOfElementsStays)
{
    list->setData(numbers(10));
    // NAN leaves the horizontal place as it is.
    list->jumpTo(NAN, 1);
    list->setData(numbers(10));
    EXPECT_EQ(top(9), 70);
    list->setAutoReset(false);
    // Eleven rows are 550 high, so the end is now at 430 and the last row again stands at 500 -
    // 430 = 70.
    list->setData(numbers(11));
    Clock::get().advance(600);
    EXPECT_EQ(top(10), 70) << "a list at its end follows it";
    list->setAutoReset(true);
    list->setData(numbers(12));
    EXPECT_EQ(top(0), 0);
}

TEST_F(ListUiTest, layingOutAgainLeavesOutWhatIsNotShown)
{
    list->setData(numbers(10));
    list->setData(numbers(3));
    list->reLayout();
    // Three rows of 50. The seven put aside must not count.
    EXPECT_EQ(list->contentSize().y(), 150);
}

TEST_F(ListUiTest, showsAgainOnlyWhatItHid)
{
    list->setData(numbers(10));
    // Hidden by somebody else, so scrolling away and back must not show it.
    row(1).displayObject()->setVisible(false);
    list->jumpTo(0, 1);
    list->jumpTo(0, 0);
    EXPECT_EQ(shown(), "xoxooooooo");
}

TEST_F(ListUiTest, findsItemsInListsWithinIt)
{
    struct Group : Row {
        ItemPosition tryGetPosOf(const Value& item) override
        {
            return { item == "inner" && data() == 8, QPointF(0, 20) };
        }
    };
    const auto groups = make<ListUi>(make<Container>(), make<Group>, make<VLayout>(), 100, 120);
    groups->setData(numbers(10));
    groups->scrollToData("inner");
    // Row 8 begins at 400 and the item lies 20 below. The target is this 420 as a share of the
    // whole height.
    EXPECT_NEAR(groups->scrollPosition().y(), 420 / 500., 1e-9);
    EXPECT_EQ(groups->tryGetPosOf("inner").position, QPointF(0, 20));
    EXPECT_EQ(groups->tryGetPosOf(4).position, QPointF(0, 200));
    // What can't be found leaves the list where it is.
    groups->scrollToData("nowhere");
    groups->scrollToData({});
    EXPECT_NEAR(groups->scrollPosition().y(), 420 / 500., 1e-9);
    groups->dispose();
}

namespace {

struct VScrollBarUiTest : ListUiTest {
    VScrollBarUiTest()
    {
        // The bar looks for its parts by these names.
        for (const QString name : { "btnDrag", "btnUp" }) {
            const auto part = make<Clip>();
            part->setName(name);
            part->add(Row::box(20, 20));
            skin->add(part);
        }
        stage.add(skin);
        skin->setX(200);
        bar = make<VScrollBarUi>(skin, 120);
        list->contentOverflowChangeSignal.add(&*bar, &VScrollBarUi::setScrollArea);
        list->scrollSignal.add(&*bar, &VScrollBarUi::setScrollPosition);
        bar->scrollSignal.add(&*list, &ListUi::scrollTo);
    }
    // Runs before the destructor of the base, so the bar goes before the list.
    ~VScrollBarUiTest() override { bar->dispose(); }
    Node& thumb() { return *skin->need("btnDrag"); }

    Ref<Clip> skin = make<Clip>();
    Ref<VScrollBarUi> bar;
};

} // namespace

TEST_F(VScrollBarUiTest, followsItsListAndMovesIt)
{
    EXPECT_FALSE(thumb().visible());
    list->setData(numbers(10));
    EXPECT_TRUE(thumb().visible());
    list->jumpTo(0, 0.5);
    // The thumb is 20 high and has 120 - 20 = 100 to move in, so half of the way is 50.
    EXPECT_EQ(thumb().y(), 50);

    // The thumb is gripped 5 below its top, so a pointer at 80 puts it at 75. Moving sideways
    // doesn't matter.
    input.press({ 210, 55 });
    input.move({ 700, 80 });
    EXPECT_EQ(thumb().y(), 75);
    list->jumpTo(0, 0);
    EXPECT_EQ(thumb().y(), 75) << "it is held";
    input.move({ 210, 500 });
    input.release({ 210, 500 });
    Clock::get().advance(600);
    EXPECT_EQ(top(9), 70);
    bar->onMouseWheel(3);
    // Three steps take 0.06 off the 1 where the drag ended.
    EXPECT_NEAR(bar->scrollPosition(), 0.94, 1e-9);
    bar->setScrollPosition(0, 1.5);
    EXPECT_EQ(bar->scrollPosition(), 1);
    bar->setSize(10);
    EXPECT_FALSE(thumb().visible());
}

TEST_F(VScrollBarUiTest, showsOnlyWhatIsOfUse)
{
    bar->setScrollArea(0, 1, 0, 0);
    EXPECT_TRUE(thumb().visible());
    bar->setSize(40);
    bar->setScrollArea(0, 1, 0, 0);
    // Beside the arrow there are 40 - 20 = 20 left, as much as the thumb needs, so it couldn't
    // move.
    EXPECT_FALSE(thumb().visible()) << "no shorter than the room beside the arrow";
    // With this flag the whole skin is hidden unless there is something to scroll.
    const auto hiding = make<VScrollBarUi>(skin, 120, true);
    for (const double overflow : { 0.0, 1.0, -1.0 }) {
        hiding->setScrollArea(0, overflow, 0, 0);
        EXPECT_EQ(skin->visible(), overflow > 0);
    }
    EXPECT_THROW(VScrollBarUi(make<Clip>(), 120), ArgumentError);
}
