/*
 * Checks colours as numbers and as paint: their split into RGB and HSL, the distance between two
 * of them, and the tinting of display objects, read back from a painted pixel.
 */
#include "ui/utils/Colors.h"
#include "runtime/clip/Clip.h"
#include "support/Pictures.h"
#include "ui/components/Rows.h"

#include <gtest/gtest.h>

TEST(Colors, areTakenApart)
{
    EXPECT_EQ(colorToRgb(0x123456), (std::array { 18, 52, 86 }));
    EXPECT_EQ(rgbToColor({ 18, 52, 86 }), 0x123456u);
    // Hue runs in degrees, the other two from 0 to 1. Grey gets hue 0. For 0xFF0080 the hue is 360
    // - 60 * 128 / 255, about 329.88.
    const std::pair<uint32_t, std::array<double, 3>> cases[] = { { 0x808080, { 0, 0, 128 / 255.0 } },
        { 0xFFFF00, { 60, 1, 0.5 } }, { 0xFF0080, { 330 - 30 / 255.0, 1, 0.5 } },
        { 0x00FF00, { 120, 1, 0.5 } }, { 0x0000FF, { 240, 1, 0.5 } } };
    for (const auto& [color, hsl] : cases)
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(rgbToHsl(colorToRgb(color))[i], hsl[i], 0.01) << std::hex << color;
}

TEST(Colors, differAsEyesSeeIt)
{
    constexpr uint32_t RED = 0xFF0000, OTHER_RED = 0xE5484D, AMBER = 0xF2A900, NAVY = 0x1D5A9E,
                       SKY = 0x3A8FD9;
    // The scale runs from 0 for equal colours to 1 between black and white.
    EXPECT_EQ(colorDistance(RED, RED), 0);
    EXPECT_NEAR(colorDistance(0x000000, 0xFFFFFF), 1, 1e-6);
    EXPECT_LT(colorDistance(RED, OTHER_RED), 0.1);
    EXPECT_GT(colorDistance(NAVY, SKY), 0.15);
    EXPECT_GT(colorDistance(RED, AMBER), 0.2);
}

TEST(Colors, greenPicturesTakeAnyColour)
{
    const auto clip = make<Clip>();
    const auto box = make<Sprite>();
    box->canvas().fill(0x00C800).rectangle({ 0, 0, 10, 10 });
    clip->add(box);
    const auto tinted = [&](uint32_t color) {
        // The result is false for a clip that was tinted and true when there is none, as checked
        // below.
        EXPECT_FALSE(applyColor(clip, color));
        return pictures::painted(clip, { 10, 10 }).pixelColor(5, 5);
    };
    const QColor red = tinted(0xFF0000), white = tinted(0xFFFFFF), black = tinted(0);
    EXPECT_GT(red.red(), 2 * std::max(red.green(), red.blue()));
    EXPECT_GT(white.red(), 200);
    EXPECT_NEAR(white.red(), white.green(), 2);
    EXPECT_LT(black.green(), 30);
    EXPECT_TRUE(applyColor({}, 0xFF0000));
    // Three tints in a row leave one filter: a new one takes the place of the last.
    EXPECT_EQ(clip->filters().size(), 1u);

    applyColorToGpuDisplayObject(box, 0xFF0000, true);
    EXPECT_TRUE(box->cached());
    EXPECT_EQ(box->filters().size(), 1u);
    applyColorToGpuDisplayObject({}, 0xFF0000);
}
