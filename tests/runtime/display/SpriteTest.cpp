/*
 * Checks how drawings, bitmaps and gradients turn into pixels, sizes and hits. Sprites are drawn
 * through their canvas and then hit, measured or painted into an image. BitmapData is changed in
 * place by draw, apply and paste, and a Bitmap that shows it follows its state.
 */
#include "runtime/display/Sprite.h"
#include "runtime/display/Bitmap.h"
#include "runtime/display/Painting.h"

#include <gtest/gtest.h>

TEST(Sprite, isHitByTheOutlineOfItsDrawing)
{
    const auto sprite = make<Sprite>();
    // The fills are fully transparent and still count for hits. Within one fill the second
    // rectangle cuts a hole; a new fill starts a shape of its own, so the polygon inside the hole
    // is hit again.
    sprite->canvas()
        .fill(0, 0)
        .rectangle({ 0, 0, 30, 30 })
        .rectangle({ 10, 10, 10, 10 }) // a hole
        .fill(0, 0)
        .polygon({ { { 14, 14 }, { 16, 14 }, { 16, 16 }, { 14, 16 } } }) // something in it
        .endFill()
        .line(4, 0xFF0000)
        .moveTo(0, 40)
        .lineTo(30, 40);
    // The line at y 40 is 4 wide and covers 38 to 42. So 41 hits it, while 35 falls between it and
    // the rectangle's end at 30.
    const std::pair<QPointF, bool> cases[] = { { { 5, 5 }, true }, { { 12, 12 }, false },
        { { 15, 15 }, true }, { { 15, 41 }, true }, { { 15, 35 }, false } };
    for (const auto& [point, hit] : cases)
        EXPECT_EQ(bool(sprite->hitTest(point)), hit) << point.x() << ", " << point.y();
    EXPECT_EQ(sprite->height(), 42);
    sprite->canvas().clear();
    EXPECT_EQ(sprite->height(), 0);
}

TEST(Sprite, keepsTheLastColorOfAGradientBeyondItsEnd)
{
    const auto sprite = make<Sprite>();
    sprite->canvas()
        .fill({ Gradient::Kind::Radial, { 0, 0, 40, 20 }, { { 0, 0, 300 }, { 0, 1, 255 } } })
        .rectangle({ 0, 0, 40, 20 });
    const QImage picture = paintToImage(*sprite, { 40, 20 });
    EXPECT_EQ(picture.pixelColor(20, 10).alpha(), 0);
    // The point lies outside the ellipse that fits the box: (18.5 / 20)² + (8.5 / 10)² is about
    // 1.58, more than 1. It has to take the opaque last colour.
    EXPECT_EQ(picture.pixelColor(1, 1).alpha(), 255);
}

TEST(BitmapData, takesTheContentOfANodeWithoutItsOwnPlaceAndAlpha)
{
    const auto node = make<Sprite>();
    node->canvas().fill(0x00FF00).rectangle({ 0, 0, 10, 10 });
    node->setPosition(50, 50);
    node->setAlpha(0.1);
    node->setVisible(false);
    const auto data = make<BitmapData>(20, 20);
    // The node's place, its alpha and its being invisible are all left out; the given transform
    // alone puts it at x 10 to 20. Taking out the green leaves black that is still opaque.
    data->draw(*node, QTransform::fromTranslate(10, 0), ColorTransform { .greenFactor = 0 });
    EXPECT_EQ(data->image().pixelColor(5, 5), QColor(0, 0, 0, 0));
    EXPECT_EQ(data->image().pixelColor(15, 5), QColor(0, 0, 0, 255));

    const QImage before = data->copy({ 10, 0, 10, 10 });
    // The area reaches past the bitmap and is cut at its edge. It begins at 12, so 11 stays black
    // while 15 is brightened.
    data->apply(*make<ColorMatrixFilter>(ColorMatrix().brighten(100)), { 12, 0, 100, 100 });
    EXPECT_EQ(data->image().pixelColor(11, 5), QColor(0, 0, 0));
    EXPECT_EQ(data->image().pixelColor(15, 5), QColor(100, 100, 100));
    data->paste(before, { 10, 0 });
    EXPECT_EQ(data->copy({ 10, 0, 10, 10 }), before);

    const auto bitmap = make<Bitmap>(data);
    data->dispose();
    // Drawing into disposed data does nothing, and the bitmap that shows it shrinks to no width.
    data->draw(*node);
    EXPECT_EQ(bitmap->width(), 0);
}

TEST(Bitmap, keepsThinLinesWhereItIsShownMuchSmaller)
{
    QImage lines(64, 64, QImage::Format_RGB32);
    lines.fill(Qt::black);
    for (int x = 0; x < lines.width(); x += 8)
        for (int y = 0; y < lines.height(); ++y)
            lines.setPixelColor(x, y, Qt::white);
    const auto bitmap = make<Bitmap>(lines);
    // Each painted pixel stands for 8 columns, one white and seven black, so it should be about
    // 255 / 8 = 31. Picking single columns would give 0 or 255 and lose the lines or thicken them.
    bitmap->setScale(1.0 / 8);
    const QImage picture = paintToImage(*bitmap, { 8, 8 });
    for (int x = 0; x < 8; ++x)
        EXPECT_NEAR(picture.pixelColor(x, 4).red(), 255 / 8, 3) << x;
}
