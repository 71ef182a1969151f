/*
 * Checks where CircleLayout puts and turns its elements, at once with render() and over time with
 * fadeIn().
 */
#include "modules/gridactions/view/ui/CircleLayout.h"
#include "runtime/display/Sprite.h"
#include "runtime/time/Clock.h"
#include "ui/components/AbstractRenderer.h"

#include <gtest/gtest.h>

TEST(CircleLayoutTest, elementsAppearAroundTheCircle)
{
    struct Hand : AbstractRenderer, IRotatable {
        Hand()
            : AbstractRenderer(make<Sprite>())
        {
        }
        // Whole degrees keep rounding errors out of the comparison.
        void setRotation(double radians) override { degrees = int(std::lround(radians * 180 / M_PI)); }
        int degrees = -1;
    };
    const Renderers hands { make<Hand>(), make<Hand>(), make<Hand>(), make<Hand>() };
    const auto layout = make<CircleLayout>(100);
    layout->render(hands);
    const auto place = [&](int i) {
        const auto node = hands[i]->displayObject();
        return QPoint(int(std::lround(node->x())), int(std::lround(node->y())));
    };
    // Four elements stand 90 degrees apart, clockwise from the top: the last one is at 3 * 90 =
    // 270.
    EXPECT_EQ(place(0), QPoint(0, -100));
    EXPECT_EQ(place(1), QPoint(100, 0));
    EXPECT_EQ(hands[3].as<Hand>()->degrees, 270);

    layout->fadeIn();
    EXPECT_FALSE(hands[1]->displayObject()->visible());
    // The last one starts from the top and has reached its place after 600 ms.
    EXPECT_EQ(place(3), QPoint(0, -100));
    Clock::get().advance(600);
    EXPECT_TRUE(hands[2]->displayObject()->visible());
    EXPECT_EQ(place(3), QPoint(-100, 0));
}
