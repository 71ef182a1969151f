/*
 * Checks a popup that grows with its message and scrolls once it can grow no further, along with
 * its buttons and the text scroller on its own. The popup stands in the middle of the stage, so
 * wheel and finger act at that point. Scroll positions are read from the visible rectangle of the
 * message and turned into lines, after the clock has given the movement time to finish.
 */
#include "common/ui/components/PopupUi.h"
#include "common/ui/components/TextScrollUi.h"
#include "runtime/display/Sprite.h"
#include "runtime/time/Clock.h"
#include "support/OnStage.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

QString lines(int count) { return QStringList(count, "line").join('\n'); }

struct PopupUiTest : testing::Test, OnStage {
    PopupUiTest()
    {
        stage.resize({ 1366, 768 });
        popup->displayObject()->setPosition(683, 384);
        stage.add(popup->displayObject());
    }
    ~PopupUiTest() override { popup->dispose(); }
    template <class T = Clip> Ref<T> part(const QString& name) const
    {
        return popup->displayObject()->need<T>(name);
    }
    /// The number of the topmost line that is seen, from 0.
    double scrolled()
    {
        Clock::get().advance(600);
        const auto message = part<TextField>("message");
        // Dividing by the height of a line turns pixels into lines; -1 means that the field has no
        // scroll rectangle, so nothing scrolls.
        return message->scrollRect() ? message->scrollRect()->y() / message->line(0).height : -1;
    }

    Ref<PopupUi> popup = make<PopupUi>();
};

} // namespace

TEST_F(PopupUiTest, growsWithItsTextAndThenScrolls)
{
    // Four lines fit in frame 1 and each further one adds ten frames: 5 lines give 11, and 19 give
    // 1 + 15 * 10 = 151, the largest size. Going from 30 back to 19 shows that the scroller
    // disappears again.
    for (const auto& [count, frame] : { std::pair { 0, 1 }, { 4, 1 }, { 5, 11 }, { 30, 151 }, { 19, 151 } }) {
        popup->setContent("", lines(count));
        EXPECT_EQ(popup->displayObject()->currentFrame(), frame);
        EXPECT_EQ(part("scroller")->visible(), count > 19);
        EXPECT_EQ(scrolled(), count > 19 ? 0 : -1);
    }
    const auto message = part<TextField>("message");
    EXPECT_LT(message->y() + message->height(), part("btnOk")->y());
}

TEST_F(PopupUiTest, wheelAndFingerScrollALongText)
{
    input.setMode(Input::Mode::Touch);
    popup->setContent("", lines(30));
    input.move({ 683, 384 });
    input.turnWheel({ 683, 384 }, -2);
    EXPECT_NEAR(scrolled(), 2, 0.01);
    input.turnWheel({ 683, 384 }, 9);
    EXPECT_EQ(scrolled(), 0);
    const double barTop = part("scroller")->y(), thumbTop = part("scroller.btnDrag")->y();
    input.press({ 683, 384 });
    // The first move only starts the drag; the text follows from 370 to 320, which is 50 and not
    // the 64 since the press.
    input.move({ 683, 370 });
    input.move({ 683, 320 });
    input.release({ 683, 320 });
    EXPECT_NEAR(scrolled(), 50 / part<TextField>("message")->line(0).height, 0.01);
    EXPECT_EQ(part("scroller")->y(), barTop);
    EXPECT_GT(part("scroller.btnDrag")->y(), thumbTop);
    popup->setContent("", lines(3));
    // A text that fits ignores the wheel.
    input.turnWheel({ 683, 384 }, -2);
    EXPECT_EQ(scrolled(), -1);
}

TEST_F(PopupUiTest, buttonsShowTheirLabelsAndTellThem)
{
    QStringList selected;
    popup->selectSignal.add([&](const QString& label) { selected << label; });
    // The labels belong to the buttons by position, and an empty one hides its button without
    // moving the next: "Later" stays on the third.
    popup->setButtons({ "Yes", "", "Later" });
    EXPECT_TRUE(part("btnOk")->visible() && part("btnIgnore")->visible());
    EXPECT_FALSE(part("btnCancel")->visible());
    tap(part("btnIgnore")->toGlobal({ 20, 20 }));
    EXPECT_EQ(selected, QStringList("Later"));

    const auto item = make<Shape>();
    item->canvas().fill(0).rectangle({ 0, 0, 50, 20 });
    popup->addPopupItem(item);
    // The item is 50 wide and keeps a gap of 10 to the left of the button; being 20 high, it is
    // centred on it with y + 10.
    EXPECT_EQ(item->x(), part("btnOk")->x() - 60);
    EXPECT_EQ(item->y() + 10, part("btnOk")->y() + part("btnOk")->height() / 2);
    popup->removePopupItem(item);
    EXPECT_FALSE(item->parent());
    popup->setButtons({});
    EXPECT_FALSE(part("btnOk")->visible());
}

TEST(TextScrollUi, movesALongTextInItsField)
{
    const auto field = make<TextField>(200, 100);
    field->setPosition(10, 20);
    const auto text = make<TextScrollUi>(field);
    std::vector<double> overflows;
    text->contentOverflowChangeSignal.add([&](double, double overflow) { overflows.push_back(overflow); });
    // With no text there is nothing to scroll, so this sets no rectangle.
    text->scrollTo(0, 1);
    EXPECT_FALSE(field->scrollRect());
    text->setData(lines(20));
    // The same text again leaves the overflow unchanged, so it is told only once.
    text->setData(lines(20));
    const double overflow = 20 * field->line(0).height - 100;
    EXPECT_EQ(overflows, std::vector<double>({ overflow }));
    text->scrollTo(0, 0.5);
    // Half of the overflow is cut to whole pixels, and the rectangle counts from the field's own
    // corner, not from its position at (10, 20).
    EXPECT_EQ(field->scrollRect(), QRectF(0, std::trunc(overflow / 2), 200, 100));
    text->setData("short");
    // A text shorter than the field has a negative overflow.
    EXPECT_LT(overflows.back(), 0);
    EXPECT_FALSE(field->scrollRect());
    text->setData(lines(20));
    // Disposing while a long text is scrollable gives the field its height of 100 back.
    text->dispose();
    EXPECT_EQ(field->height(), 100);
    EXPECT_EQ(text->contentOverflow(), QPointF());
}
