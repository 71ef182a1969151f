/*
 * Drives a carousel of numbered options through its data, its arrows and a drag, and watches both
 * the current selection and the notices sent by selectionSignal. The options are plain integers
 * shown as rows of fixed size, so a selection can be compared directly. Both tests run one
 * carousel through a sequence, in which each expectation depends on what was selected before.
 */
#include "modules/team/view/ui/OptionListUi.h"
#include "runtime/clip/ClipLibrary.h"
#include "ui/components/Rows.h"

#include <gtest/gtest.h>

namespace {

struct OptionListUiTest : testing::Test, OnStage {
    OptionListUiTest()
    {
        stage.resize({ 600, 300 });
        stage.add(skin);
        carousel->selectionSignal.add([this](const Value& option) { told.push_back(option.to<int>()); });
    }
    // The signal's handler writes to told, which is destroyed before the carousel because it is
    // declared after it. Disposing here happens while both still exist.
    ~OptionListUiTest() override { carousel->dispose(); }

    void show(std::vector<int> options) { carousel->setData(make<List<int>>(std::move(options))); }
    bool hasArrows() const { return skin->need("btnNext")->visible() && skin->need("btnPrev")->visible(); }
    int tapArrow(const char* name)
    {
        const auto bounds = skin->need(name)->bounds(&stage);
        tap(bounds.center());
        return carousel->selection().to<int>();
    }

    const Ref<Clip> skin = ClipLibrary::shared().make("EmblemCarousel");
    const Ref<OptionListUi> carousel = make<OptionListUi>(
        skin, [] { return make<Row>(100, 100); },
        OptionListUi::Ring {
            .size = { 372, 160 }, .option = { 100, 100 }, .others = { .scaleX = 0.5, .scaleY = 0.5 } });
    std::vector<int> told;
};

} // namespace

TEST_F(OptionListUiTest, keepsASelectionWhenTheOptionsChange)
{
    struct Case {
        std::vector<int> options;
        int selection;
        bool hasArrows;
    };
    // The rows apply in turn to the same carousel. An option that is still offered stays selected,
    // and an empty list keeps 7. When 7 vanishes from index 2, the new option at index 2 is taken,
    // which is 6; the last list has no index 2, so the first option is chosen.
    const Case cases[] {
        { { 1, 2, 3, 4, 5, 6 }, 1, true },
        { { 7 }, 7, false },
        { {}, 7, false },
        { { 1, 2, 7 }, 7, true },
        { { 4, 5, 6 }, 6, true }, // in its place
        { { 1, 2 }, 1, true },
    };
    for (const Case& c : cases) {
        show(c.options);
        EXPECT_EQ(carousel->selection().to<int>(), c.selection) << c.options.size();
        EXPECT_EQ(hasArrows(), c.hasArrows) << c.options.size();
    }
}

TEST_F(OptionListUiTest, playersTurnIt)
{
    show({ 1, 2, 3, 4 });
    // The next arrow goes backwards through the list and wraps from 1 to 4.
    EXPECT_EQ(tapArrow("btnNext"), 4);
    EXPECT_EQ(tapArrow("btnPrev"), 1);
    EXPECT_EQ(tapArrow("btnPrev"), 2);
    Clock::get().advance(400);
    Clock::get().advance(400);

    told.clear();
    const QPointF middle = skin->need<Container>("List")->toGlobal({ 186, 80 });
    input.press(middle);
    for (const int way : { 20, 60, 70, 80 }) {
        input.move(middle + QPointF(way, 0));
        Clock::get().advance(20);
    }
    input.release(middle + QPointF(80, 0));
    EXPECT_EQ(told, std::vector { 3 }) << "once, however long it is dragged";
    carousel->setSelection(3);
    // Selecting the current option again is told as well.
    EXPECT_EQ(told, (std::vector { 3, 3 }));
}
