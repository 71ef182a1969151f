/*
 * Checks where the stage is placed in windows of different shapes.
 */
#include "runtime/app/Window.h"

#include <gtest/gtest.h>

TEST(Window, keepsBandsAboveAndBelowWhereItIsNarrow)
{
    struct Case {
        QSizeF window;
        QRectF stage;
    };
    // A window narrower than 4:3 gets bands: 960 wide allows 960 * 3 / 4 = 720, leaving (1040 -
    // 720) / 2 = 160 above and below.
    for (const Case& expected : {
             Case { { 1366, 768 }, { 0, 0, 1366, 768 } },
             Case { { 1024, 768 }, { 0, 0, 1024, 768 } },
             Case { { 960, 1040 }, { 0, 160, 960, 720 } },
             Case { { 683, 768 }, { 0, 127, 683, 513 } },
         })
        EXPECT_EQ(stagePlace(expected.window), expected.stage) << expected.window.width();
}
