/*
 * Paints textures, atlas entries, images, batches and triangles into small pictures and compares
 * their pixels, mostly as letters with a slash between rows. The atlas tests build their sheet and
 * its JSON description through one helper. The drawing tests cover moved corners, repeated
 * textures and the joints between white tiles, where a gap would show up as another letter. Hits
 * are compared with what was painted.
 */
#include "runtime/data/Json.h"
#include "runtime/gpu/Image.h"
#include "runtime/gpu/QuadBatch.h"
#include "runtime/gpu/TextureAtlas.h"
#include "support/Pictures.h"

#include <gmock/gmock.h>

using namespace gpu;
using namespace pictures;
using testing::HasSubstr;

namespace {

// Scale is the number of sheet pixels for one unit of size, so 0.5 makes a picture twice as large
// as its pixels.
Ref<TextureAtlas> atlas(const QImage& pixels, const char* entries, double scale = 1)
{
    return make<TextureAtlas>(make<Texture>(pixels, scale),
        readJson(QString(R"({"subtextures":[%1]})").arg(entries)), "sprites.json");
}

QImage white(int size)
{
    QImage image(size, size, QImage::Format_RGB32);
    image.fill(Qt::white);
    return image;
}

} // namespace

TEST(TextureAtlas, showsEachPictureAsItWasBeforeItWasPacked)
{
    // The numbers describe a picture as it lies in the sheet. Trimmed puts its 2 x 1 pixels at (1,
    // 2) of a 4 x 4 frame, since fX and fY are negative offsets. Turned takes rgb/wwb and shows it
    // a quarter turn counter-clockwise, so the last column bb becomes the first row. Both has its
    // frame of 4 x 2 turned along with the pixels, which makes it 2 x 4.
    const auto pictures = atlas(fromLetters("rgb /wwb /    "), R"(
        { "n": "plain", "x": 1, "y": 0, "w": 2, "h": 2, "fX": 0, "fY": 0, "fW": 2, "fH": 2 },
        { "n": "trimmed", "x": 0, "y": 0, "w": 2, "h": 1, "fX": -1, "fY": -2, "fW": 4, "fH": 4, "r": false },
        { "n": "turned", "x": 0, "y": 0, "w": 3, "h": 2, "fX": 0, "fY": 0, "fW": 3, "fH": 2, "r": true },
        { "n": "both", "x": 0, "y": 0, "w": 3, "h": 1, "fX": -1, "fY": 0, "fW": 4, "fH": 2, "r": true })");
    const std::pair<const char*, const char*> cases[] = {
        { "plain", "gb/wb" },
        { "trimmed", "..../..../.rg./...." },
        { "turned", "bb/gw/rw" },
        { "both", "b./g./r./.." },
    };
    for (const auto& [name, rows] : cases) {
        const auto texture = pictures->texture(name);
        EXPECT_EQ(texture->size(), QSizeF(fromLetters(rows).size())) << name;
        EXPECT_EQ(letters(painted(make<Image>(texture), texture->size().toSize())), rows) << name;
    }
}

TEST(TextureAtlas, halfTheResolutionLooksAsLarge)
{
    const auto half = atlas(fromLetters("rg/bw"), R"({ "n": "a", "x": 1, "y": 0, "w": 1, "h": 2 })", 0.5);
    EXPECT_EQ(half->texture("a")->size(), QSizeF(2, 4));
    const auto image = make<Image>(half->texture("a"));
    image->setSmoothing(false);
    EXPECT_EQ(letters(painted(image, { 3, 4 })), "gg./gg./ww./ww.");
}

TEST(TextureAtlas, findsPicturesByNameAndFramesInOrder)
{
    const auto pictures = atlas(fromLetters("rgb"), R"(
        { "n": "run_2", "x": 2, "y": 0, "w": 1, "h": 1 }, { "n": "run_1", "x": 1, "y": 0, "w": 1, "h": 1 },
        { "n": "stand", "x": 0, "y": 0, "w": 1, "h": 1 })");
    // A single picture needs its whole name, while a list takes the beginning of one and comes
    // sorted by name, not in the order of the description.
    EXPECT_FALSE(pictures->texture("run"));
    EXPECT_EQ(pictures->textures("run"),
        (std::vector<Ref<Texture>> { pictures->texture("run_1"), pictures->texture("run_2") }));
    EXPECT_EQ(pictures->textures().size(), 3u);
}

TEST(TextureAtlas, saysWhatIsWrongWithADescription)
{
    const std::pair<const char*, const char*> cases[] = {
        { "[]", "sprites.json has no list \"subtextures\"" },
        { R"({"subtextures":[7]})", "subtexture 0 is no record" },
        { R"({"subtextures":[{"n":"a","x":0,"y":0,"w":1,"h":1},{"x":1}]})",
            "subtexture 1 has no name \"n\"" },
        { R"({"subtextures":[{"n":"a","x":0,"y":0,"w":"wide","h":1}]})", "has no usable number \"w\"" },
        { R"({"subtextures":[{"n":"a","x":0,"y":0,"w":9,"h":1}]})", "lies outside the picture" },
        { R"({"subtextures":[{"n":"a","x":0,"y":0,"w":1,"h":1,"fW":1e99}]})", "has no usable number \"fW\"" },
    };
    for (const auto& [json, message] : cases)
        try {
            make<TextureAtlas>(make<Texture>(fromLetters("r")), readJson(json), "sprites.json");
            ADD_FAILURE() << "accepted " << json;
        } catch (const FormatError& error) {
            EXPECT_THAT(error.what(), HasSubstr(message));
        }
}

TEST(Image, followsNewPixelsOfItsTexture)
{
    const auto texture = make<Texture>(fromLetters("rr"));
    // The part covers the second pixel alone, so it goes from r to b when the root gets new
    // pixels. The revision has to change too, or whoever compares it would take the old picture
    // for the present one.
    const auto image = make<Image>(make<Texture>(*texture, Texture::Part { { 1, 0, 1, 1 }, {} }));
    const auto revision = image->revision();
    texture->root().upload(fromLetters("gb"));
    EXPECT_NE(image->revision(), revision);
    EXPECT_EQ(letters(painted(image, { 1, 1 })), "b");
}

TEST(Image, cornersShowOtherPointsOfTheTexture)
{
    const auto image = make<Image>(make<Texture>(fromLetters("rg/bw")));
    image->setSmoothing(false);
    image->setScale(2);
    // The corners go top left, top right, bottom left, bottom right, and 1 is the far edge of the
    // texture.
    const auto setPoints = [&](std::array<QPointF, 4> points) {
        for (int corner = 0; corner < 4; ++corner)
            image->setTexturePoint(corner, points[corner]);
    };
    setPoints({ QPointF(1, 0), { 1, 1 }, { 0, 0 }, { 0, 1 } }); // a quarter turn counter-clockwise
    EXPECT_EQ(letters(painted(image, { 4, 4 })), "ggww/ggww/rrbb/rrbb");
    setPoints({ QPointF(0, 0), { 2, 0 }, { 0, 1 }, { 2, 1 } }); // beyond 1 it repeats
    EXPECT_EQ(letters(painted(image, { 4, 4 })), "rgrg/rgrg/bwbw/bwbw");
}

TEST(Surface, cornersMakeAParallelogramThatIsHitWhereItIsSeen)
{
    const auto quad = make<Quad>(10, 10, 0xFF0000);
    const QPointF corners[] = { { 0, 0 }, { 20, 10 }, { -20, 10 }, { 0, 20 } };
    for (int corner = 0; corner < 4; ++corner)
        quad->setCorner(corner, corners[corner]);
    EXPECT_EQ(quad->bounds(), QRectF(-20, 0, 40, 20));
    quad->setX(20);
    const QImage seen = painted(quad, { 40, 20 });
    // A point is inside if |x - 20| / 20 + |y - 10| / 10 is below 1: (5, 10) gives 0.75 and is
    // hit, (2, 2) gives 1.7 and is not, though it lies within the bounds.
    for (const QPoint point : { QPoint(20, 10), { 5, 10 }, { 2, 2 }, { 37, 17 }, { 30, 7 } })
        EXPECT_EQ(bool(quad->hitTest(point)), qRed(seen.pixel(point)) > 128) << point.x();
}

TEST(QuadBatch, tilesJoinWithoutSeamsAtAnyScale)
{
    const auto tile = make<Image>(make<Texture>(white(7)));
    for (const bool smoothing : { false, true }) {
        const auto batch = make<QuadBatch>();
        tile->setSmoothing(smoothing);
        for (int i = 0; i < 100; ++i) {
            tile->setPosition(i % 10 * 7, i / 10 * 7);
            // One image is moved and added 100 times, so the batch must take its position at this
            // moment.
            batch->addImage(*tile);
        }
        batch->setPosition(-0.4, -0.3);
        for (double scale = 0.3; scale < 4; scale += 0.13) {
            batch->setScale(scale);
            // The batch reaches to 70 * scale less 0.4 for its shift. Looking at 68 * scale stays
            // inside even at 0.3, where 20 pixels are compared and 20.6 are covered.
            const int inside = int(68 * scale);
            EXPECT_EQ(letters(painted(batch, { inside, inside })), letters(white(inside)))
                << scale << smoothing;
        }
    }
}

TEST(Image, largeTilesJoinWithoutSeamsWhereverTheyLie)
{
    const auto tile = make<Texture>(white(100));
    const auto land = make<Container>();
    for (int i = 0; i < 4; ++i) {
        const auto part = make<Image>(tile);
        // The four tiles meet at (0, 0), which the position of land then puts near the middle of
        // the picture of 40 x 40.
        part->setPosition(i % 2 * 100 - 100, i / 2 * 100 - 100);
        land->add(part);
    }
    for (const double scale : { 0.45, 0.5, 0.9, 1.0, 1.7, 2.0 })
        for (double place = 20; place < 22; place += 0.125) {
            land->setScale(scale);
            land->setPosition(place, place);
            EXPECT_EQ(letters(painted(land, { 40, 40 })), letters(white(40))) << scale << ", " << place;
        }
}

TEST(Triangle, opacityRunsFromCornerToCorner)
{
    const auto ray = make<Triangle>(40, 100);
    ray->setCornerAlpha(Triangle::BASE_LEFT, 0);
    ray->setCornerAlpha(Triangle::BASE_RIGHT, 0);
    const QImage seen = painted(ray, { 40, 100 });
    // Opacity falls from 1 at the tip to 0 at the base. The centre of row 25 lies at 25.5 of 100,
    // which leaves 0.745 * 255 = 190.
    for (const int y : { 25, 50, 75 })
        EXPECT_NEAR(qRed(seen.pixel(20, y)), 255 * (99.5 - y) / 100, 2) << y;
    EXPECT_EQ(qRed(seen.pixel(2, 50)), 0);
    EXPECT_FALSE(ray->hitTest({ 2, 50 }));
    EXPECT_TRUE(ray->hitTest({ 20, 50 }));
}
