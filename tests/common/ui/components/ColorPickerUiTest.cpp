/*
 * Checks the colour palette and the picker that opens it. Pickers are built from a library clip
 * and put on the stage, because opening and closing depend on real taps, on the picker itself, on
 * another one or on empty ground. Whether a palette is open is read from the visibility of its
 * clip, and chosen colours arrive through the select signal.
 */
#include "common/ui/components/ColorPickerUi.h"
#include "runtime/clip/ClipLibrary.h"
#include "ui/components/Rows.h"

#include <gtest/gtest.h>

namespace {

struct ColorPickerUiTest : testing::Test, OnStage {
    Ref<ColorPickerUi> add(double x)
    {
        const auto picker = make<ColorPickerUi>(ClipLibrary::shared().make("ColorPicker"));
        picker->displayObject()->setPosition(x, 200);
        stage.add(picker->displayObject());
        return picker;
    }
    static bool isOpen(const Ref<ColorPickerUi>& picker)
    {
        return picker->displayObject()->need("colorList")->visible();
    }
    void tapButton(const Ref<ColorPickerUi>& picker) { tap(picker->displayObject()->toGlobal({ 20, 20 })); }
};

} // namespace

TEST_F(ColorPickerUiTest, hasFortyColors)
{
    const auto colors = createColorPalette();
    ASSERT_EQ(colors.size(), 40u);
    // The places fit rows of eight: four steps up to the full colour, then four from there towards
    // white, so red stands at both 3 and 4. The greys start at 32 in sevenths: place 36 is 4 * 255
    // / 7, cut to 145 or 0x91.
    for (const auto& [place, color] :
        { std::pair { 0, 0x3F0000u }, { 3, 0xFF0000u }, { 4, 0xFF0000u }, { 13, 0x3FFF3Fu },
            { 23, 0xBFBFFFu }, { 25, 0x7F7F00u }, { 32, 0u }, { 36, 0x919191u }, { 39, 0xFFFFFFu } })
        EXPECT_EQ(colors[place], color) << place;
}

TEST_F(ColorPickerUiTest, opensOnePaletteAtATime)
{
    stage.resize({ 1000, 600 });
    const auto first = add(300), second = add(700);
    std::vector<uint32_t> told;
    first->selectSignal.add([&](uint32_t color) { told.push_back(color); });
    EXPECT_EQ(first->color(), 0x3F0000u);

    tapButton(first);
    EXPECT_TRUE(isOpen(first));
    tapButton(second);
    EXPECT_FALSE(isOpen(first));
    EXPECT_TRUE(isOpen(second));
    // A tap on empty ground closes the palette, just as one on another picker does.
    tap({ 950, 550 });
    EXPECT_FALSE(isOpen(second));
    tapButton(first);
    tapButton(first);
    EXPECT_FALSE(isOpen(first));

    tapButton(first);
    tap(first->displayObject()->need("colorList.list")->toGlobal({ 38, 12 })); // on the second colour
    EXPECT_FALSE(isOpen(first));
    EXPECT_EQ(first->color(), 0x7F0000u);
    // Setting the colour from code is told like a choice by hand, hence two entries.
    first->setColor(0x123456);
    EXPECT_EQ(told, (std::vector<uint32_t> { 0x7F0000, 0x123456 }));
    tapButton(first);
    // Leaving the stage closes an open palette.
    first->displayObject()->removeFromParent();
    EXPECT_FALSE(isOpen(first));
}
