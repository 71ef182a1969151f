/*
 * Checks what masks, rectangles, filters, colour changes and kept pictures do to painted pixels,
 * and that hit tests and sizes agree with them. Trees are painted into an image of 64 by 64, where
 * single points are read. NodeEffects supplies a red block of 20 by 20 in a container without a
 * stage. KeptPictures compares a scene that is painted after each change with a new one that got
 * the same changes unseen. Spare pictures and colour matrices are then tested by themselves.
 */
#include "runtime/display/Bitmap.h"
#include "runtime/display/Painting.h"
#include "runtime/display/SparePicture.h"
#include "runtime/display/Sprite.h"
#include "runtime/display/Stage.h"

#include <gtest/gtest.h>

namespace {

constexpr uint32_t RED = 0xFF0000, GREEN = 0x00FF00, BLUE = 0x0000FF;

Ref<Sprite> block(uint32_t color, const QRectF& box = { 0, 0, 20, 20 })
{
    const auto block = make<Sprite>();
    block->canvas().fill(color).rectangle(box);
    return block;
}

/// The colour at a point of the tree, 0xRRGGBB on black.
uint32_t at(const Ref<Node>& tree, int x, int y)
{
    // The pixel comes with its alpha byte, 0xFFFF0000 for red, which has to go before it can equal
    // RED.
    return paintToImage(*tree, { 64, 64 }, Qt::black).pixel(x, y) & 0xFFFFFF;
}

/// The largest difference of any byte; pictures drawn through others are rounded more often.
int difference(const QImage& a, const QImage& b)
{
    int largest = 0;
    // The size of the first picture limits the loop, so both must have the same size and format.
    for (qsizetype i = 0; i < a.sizeInBytes(); ++i)
        largest = std::max(largest, std::abs(a.constBits()[i] - b.constBits()[i]));
    return largest;
}

// GoogleTest makes a new one for each test, so no effect set on the node reaches the next test.
struct NodeEffects : testing::Test {
    const Ref<Container> root = make<Container>();
    const Ref<Sprite> node = block(RED);
    NodeEffects() { root->add(node); }
};

} // namespace

TEST_F(NodeEffects, aMaskIsAWindowForWhatIsSeenAndHit)
{
    // The mask hangs in another container, whose place counts: moved by 5, it covers x from 5 to
    // 15. So 10 is seen, while 2 and 17 are within the node but outside the mask. The mask's own
    // green isn't painted.
    const auto elsewhere = make<Container>();
    const auto mask = block(GREEN, { 0, 0, 10, 20 });
    root->add(elsewhere);
    elsewhere->setX(5);
    elsewhere->add(mask);
    node->setMask(mask);
    EXPECT_EQ(at(root, 2, 10), 0u);
    EXPECT_EQ(at(root, 10, 10), RED);
    EXPECT_EQ(at(root, 17, 10), 0u);
    EXPECT_FALSE(root->hitTest({ 2, 10 }));
    EXPECT_EQ(root->hitTest({ 10, 10 }), node);

    elsewhere->setX(0);
    EXPECT_EQ(at(root, 2, 10), RED);
    // A mask without area hides everything; it doesn't count as no mask. Its height must also come
    // back from a scale of zero.
    mask->setHeight(0);
    EXPECT_EQ(at(root, 2, 10), 0u);
    EXPECT_FALSE(root->hitTest({ 2, 10 }));
    mask->setHeight(20);
    EXPECT_EQ(at(root, 2, 10), RED);

    // Released, the mask is an ordinary node again and covers the red block, as its container was
    // added later.
    node->setMask(nullptr);
    EXPECT_EQ(at(root, 2, 10), GREEN);
}

TEST_F(NodeEffects, aScrollRectangleShiftsAndLimitsTheContent)
{
    const auto inner = block(BLUE, { 0, 0, 5, 5 });
    inner->setPosition(12, 12);
    node->add(inner);
    node->setX(3);
    // The content's point (10, 10) moves to the node's own place at x 3. The inner block goes from
    // 12 to 3 + 12 - 10 = 5 across and to 2 down. The window ends at x 3 + 8 = 11, so 12 is empty
    // although the shifted red would reach 13.
    node->setScrollRect(QRectF(10, 10, 8, 6));
    EXPECT_EQ(at(root, 3, 0), RED);
    EXPECT_EQ(at(root, 6, 3), BLUE);
    EXPECT_EQ(at(root, 12, 3), 0u);
    EXPECT_EQ(node->width(), 8);
    // The inner block would reach down to 7 but is cut at 6, and the size follows the cut.
    EXPECT_EQ(root->height(), 6);
    EXPECT_EQ(root->hitTest({ 6, 3 }), inner);
    EXPECT_FALSE(root->hitTest({ 12, 3 }));
    EXPECT_EQ(inner->toGlobal({}), QPointF(5, 2));
}

TEST_F(NodeEffects, aClipRectangleLeavesTheContentWhereItIs)
{
    // Unlike the scroll rectangle, this moves nothing: what was at x 12 is still there, and the
    // bounds begin at 10 and not at 0.
    node->setClipRect(QRectF(10, 0, 5, 20));
    EXPECT_EQ(at(root, 5, 5), 0u);
    EXPECT_EQ(at(root, 12, 5), RED);
    EXPECT_EQ(root->bounds(), QRectF(10, 0, 5, 20));
    EXPECT_FALSE(root->hitTest({ 5, 5 }));
}

TEST_F(NodeEffects, filtersComeBeforeColorsAndAlpha)
{
    // The great strength turns the soft edge of the blur into full green. The block begins at x
    // 20, so 18 lies in the glow and 10 is beyond its reach. The glow adds nothing to the measured
    // width.
    const auto glow
        = make<GlowFilter>(GlowFilter::Style { .color = GREEN, .blurX = 8, .blurY = 8, .strength = 20 });
    node->setPosition(20, 20);
    node->setFilters({ glow });
    EXPECT_EQ(at(root, 30, 30), RED);
    EXPECT_EQ(at(root, 18, 30), GREEN);
    EXPECT_EQ(at(root, 10, 30), 0u);
    EXPECT_EQ(root->width(), 20);

    // The glow turns blue as well, so the tint works on the filtered picture and not just on the
    // block.
    node->setColorTransform(ColorTransform::tint(BLUE));
    EXPECT_EQ(at(root, 18, 30), BLUE);
    node->setFilters({});
    EXPECT_EQ(at(root, 18, 30), 0u);
    // A node that is wholly transparent can still be hit.
    node->setAlpha(0);
    EXPECT_EQ(root->hitTest({ 30, 30 }), node);
}

TEST_F(NodeEffects, whatIsCachedFadesAsOne)
{
    root->add(block(GREEN));
    root->setAlpha(0.5);
    // Here the children fade one by one: red leaves 0x7F, and the half-seen green over it halves
    // that to 0x40. Cached, they are put together first, so the opaque green hides the red before
    // the whole fades.
    EXPECT_EQ(at(root, 5, 5), 0x407F00u);
    root->setCached(true);
    EXPECT_EQ(at(root, 5, 5), 0x007F00u);
}

namespace {

/// With pictures that are kept for each of the reasons there are: the stage, a hint, a filter, a mask.
struct Scene {
    Ref<Stage> stage = make<Stage>();
    Ref<BitmapData> data = make<BitmapData>(4, 4);
    Ref<Container> cached = make<Container>(), blurred = make<Container>();
    Ref<Bitmap> bitmap = make<Bitmap>(data);
    // The mask covers the whole picture at first, so it cuts nothing until the changes below move
    // and redraw it. Its colour doesn't show.
    Ref<Sprite> masked = block(RED), mask = block(0, { 0, 0, 64, 64 });

    Scene()
    {
        stage->resize({ 64, 64 });
        stage->add(cached);
        cached->add(masked);
        cached->add(blurred);
        blurred->add(bitmap);
        blurred->setPosition(30, 30);
        cached->setCached(true);
        blurred->setFilters({ make<BlurFilter>(2, 2) });
        masked->setMask(mask); // off the stage
    }
    QImage picture() const { return paintToImage(*stage, { 64, 64 }); }
};

} // namespace

TEST(KeptPictures, followEveryChange)
{
    // The changes add up, so their order matters; the one that takes a node away comes last. The
    // first does nothing and compares the untouched scenes.
    void (*const changes[])(Scene&) = {
        [](Scene&) {},
        [](Scene& s) { s.bitmap->setX(5); },
        [](Scene& s) { s.data->draw(*block(BLUE)); },
        [](Scene& s) { s.blurred->setX(10); },
        [](Scene& s) { s.blurred->setAlpha(0.5); },
        [](Scene& s) { s.mask->setX(7); },
        [](Scene& s) {
            // The mask was moved to 7 before, so what is left of the red block is x 7 to 12 and y
            // 0 to 5.
            s.mask->canvas().clear().fill(0).rectangle({ 0, 0, 5, 5 });
        },
        [](Scene& s) { s.cached->setScale(1.5); },
        [](Scene& s) { s.cached->setX(-500); },
        [](Scene& s) { s.cached->setX(-9); },
        [](Scene& s) {
            s.masked->canvas().fill(GREEN).rectangle({ 0, 0, 3, 3 });
        },
        [](Scene& s) { s.blurred->removeFromParent(); },
    };
    Scene scene;
    for (size_t count = 1; count <= std::size(changes); ++count) {
        // Gets all changes so far at once and is painted a single time, so no picture kept from an
        // earlier state can slip into the one to compare with.
        Scene unseen;
        for (size_t i = 0; i < count; ++i)
            changes[i](unseen);
        const QImage fresh = unseen.picture();
        changes[count - 1](scene);
        // Painting repeatedly covers both the making of a kept picture and its later use. The last
        // two paintings are followed by a call for room, after which kept pictures may be gone and
        // must be made again.
        for (int painting = 0; painting < 6; ++painting) {
            EXPECT_LE(difference(scene.picture(), fresh), 2)
                << "after change " << count - 1 << ", painting " << painting;
            if (painting > 3)
                SparePicture::makeRoom(0);
        }
    }
}

TEST(SparePicture, goesWhenRoomIsShortUnlessItWasJustSeen)
{
    const QImage image(100, 100, QImage::Format_RGB32); // 40 KB
    const SparePicture old(image), seen(image), young(image);
    // Nothing goes at this first call, even with no room at all, because the three pictures are
    // new since the call before.
    SparePicture::makeRoom(0);
    EXPECT_TRUE(old.isKept()) << "on the screen";
    // Taking the image counts as seeing it and protects it from the next call. Asking isKept
    // doesn't count.
    EXPECT_EQ(seen.image(), image);
    // Three pictures take 120,000 bytes, so one has to go for 80,000, and then another for 40,000.
    SparePicture::makeRoom(80'000);
    EXPECT_FALSE(old.isKept());
    EXPECT_TRUE(old.image().isNull());
    EXPECT_TRUE(seen.isKept() && young.isKept());
    SparePicture::makeRoom(40'000);
    EXPECT_TRUE(seen.isKept() && !young.isKept()) << "the longest unseen goes first";
}

TEST(ColorMatrix, worksOnStraightColors)
{
    // The format stores colours multiplied by alpha: at 51 of 255, a green of 200 is kept as 40.
    // The matrix has to work on the 200, so brightening by 55 gives 255 and not some multiple of
    // it.
    QImage picture(1, 1, QImage::Format_ARGB32_Premultiplied);
    const auto after = [&](const ColorMatrix& matrix, QColor before) {
        picture.fill(before);
        make<ColorMatrixFilter>(matrix)->apply(picture, 1);
        return picture.pixelColor(0, 0);
    };
    const QColor faint(0, 200, 0, 51);
    EXPECT_EQ(after(ColorMatrix(), faint), faint);
    EXPECT_EQ(after(ColorMatrix().brighten(55), faint), QColor(55, 255, 55, 51));
    // Green makes up about 0.715 of perceived brightness, and 0.715 * 255 is 182.
    EXPECT_EQ(after(ColorMatrix().saturate(0), Qt::green), QColor(182, 182, 182)); // as bright as it looks
    EXPECT_EQ(after(ColorMatrix().turnHue(77).saturate(3), QColor(90, 90, 90)), QColor(90, 90, 90));
    // A turn by -120 degrees brings green to red. The result is checked loosely, by red being more
    // than twice the others.
    const QColor red = after(ColorMatrix().turnHue(-120).saturate(1.5), QColor(0, 160, 0));
    EXPECT_GT(red.red(), 2 * std::max(red.green(), red.blue()));
}
