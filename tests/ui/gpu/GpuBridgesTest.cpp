/*
 * Checks the GPU counterparts of classic display objects: a drawing copied into a texture, a
 * component tree built from JSON and an atlas, a text field and a tap gesture. Results are read as
 * sizes, as counted signals or as painted pixels, where pictures::letters gives one letter for a
 * pixel, a dot for an empty one and a slash between lines.
 */
#include "runtime/data/Json.h"
#include "runtime/gpu/TextureAtlas.h"
#include "support/Pictures.h"
#include "support/Texts.h"
#include "ui/components/Rows.h"
#include "ui/gpu/FlashToGpuDisplayObject.h"
#include "ui/gpu/GeneratedGpuUi.h"
#include "ui/gpu/GpuTextField.h"
#include "ui/gpu/TabGesture.h"

#include <gtest/gtest.h>

TEST(FlashToGpuDisplayObject, showsWhatTheClassicObjectShowed)
{
    const auto sprite = make<Sprite>();
    sprite->canvas().fill(0xFF0000).rectangle({ -2, -1, 4, 2 });
    const auto image = make<FlashToGpuDisplayObject>(sprite);
    // The drawing starts at (-2, -1), so this position brings its corner to pixel (0, 0). The
    // image keeps the sprite's origin: the later square, drawn at (0, 0), appears at (2, 1).
    image->setPosition(2, 1);
    EXPECT_EQ(pictures::letters(pictures::painted(image, { 5, 3 })), "rrrr./rrrr./.....");
    sprite->canvas().clear().fill(0x0000FF).rectangle({ -2, -1, 4, 2 });
    const auto texture = image->texture();
    image->update();
    // New content of the same size goes into the same texture object.
    EXPECT_EQ(image->texture(), texture);
    EXPECT_EQ(pictures::letters(pictures::painted(image, { 5, 3 })), "bbbb./bbbb./.....");

    sprite->canvas().clear();
    image->update();
    EXPECT_EQ(pictures::letters(pictures::painted(image, { 5, 3 })), "...../...../.....");
    sprite->canvas().fill(0x00FF00).rectangle({ 0, 0, 2, 2 });
    image->update(false);
    EXPECT_EQ(pictures::letters(pictures::painted(image, { 5, 3 })), "...../..gg./..gg.");
    image->texture()->root().restore();
    image->dispose();
    image->dispose();
}

TEST(FlashToGpuDisplayObject, shrinksWhatIsTooLargeForATexture)
{
    // Both sizes are halved: 4097 / 2 = 2048.5 becomes 2048 pixels. Doubled again that is 4096,
    // hence the tolerance of 1 for the width.
    for (const auto& [size, pixels] :
        { std::pair { QSizeF(3000, 1000), QSizeF(1500, 500) }, { QSizeF(4097, 10), QSizeF(2048, 5) } }) {
        const auto image = make<FlashToGpuDisplayObject>(Row::box(size.width(), size.height()));
        EXPECT_EQ(image->texture()->size(), pixels);
        EXPECT_NEAR(image->width(), size.width(), 1);
        EXPECT_EQ(image->height(), size.height());
    }
    const auto part = make<FlashToGpuDisplayObject>(Row::box(300, 300), QRectF(10, 10, 20, 30));
    EXPECT_EQ(part->texture()->size(), QSizeF(20, 30));
}

TEST(GeneratedGpuUi, buildsWhatTheLayoutSays)
{
    // The image's pixels are left unset, as only sizes and properties are compared here.
    const auto atlas = make<gpu::TextureAtlas>(make<gpu::Texture>(QImage(8, 8, QImage::Format_ARGB32)),
        readJson(R"({"subtextures":[{"n":"ball.png","x":0,"y":0,"w":4,"h":8}]})"));
    const auto build = [&](const char* children, bool doubleScale = false) {
        return make<GeneratedGpuUi>(
            readJson(QString(R"({"type":"Component","children":[%1]})").arg(children)), atlas, doubleScale);
    };
    const auto card = build(R"(
        {"type":"Quad","color":"#3a8fd9","alpha":0.5,"transform":{"x":1.5,"y":2.4,"width":30,"height":20}},
        {"type":"Image","name":"image","texture":"ball.png","transform":{"x":0,"y":0,"scaleX":2,"scaleY":0.5}},
        {"type":"Component","name":"reward","transform":{"x":5,"y":5,"scaleX":2.5,"scaleY":2.5},"children":[
            {"type":"Textfield","name":"label","fontFace":"Lato","fontSize":12.5,"fontColor":"#ffffff",
             "lineType":"single line","transform":{"x":0,"y":0,"width":80.9,"height":98.15}}]})");
    const auto quad = card->childAt(0).as<gpu::Quad>();
    EXPECT_EQ(quad->color(), 0x3A8FD9u);
    EXPECT_EQ(quad->alpha(), 0.5);
    // Places are rounded to whole pixels, 1.5 up to 2 and 2.4 down to 2.
    EXPECT_EQ(QPointF(quad->x(), quad->y()), QPointF(2, 2));
    EXPECT_EQ(card->child("image")->width(), 8);
    EXPECT_EQ(card->child("image")->height(), 4);
    const auto label = card->child<GpuTextField>("reward.label");
    // The layout gives no text, so the field shows its own name.
    EXPECT_EQ(label->text(), "label");
    EXPECT_EQ(label->height(), 98);
    EXPECT_EQ(card->child("reward")->scaleX(), 2.5);
    // doubleScale shows the 4 pixels of ball.png 8 wide.
    EXPECT_EQ(build(R"({"type":"Image","texture":"ball.png"})", true)->childAt(0)->width(), 8);
    EXPECT_THROW(build(R"({"type":"Image","texture":"bat.png"})"), Error);
}

TEST(GpuTextField, breaksLinesOnlyWhenToldTo)
{
    const auto text = make<GpuTextField>(60, 100, "one two three four five", "Lato", 20);
    // The height of a single line, since nothing breaks before multiline is set, although five
    // words of size 20 don't fit into 60.
    const double line = text->textBounds().height();
    text->setMultiline(true);
    EXPECT_GT(text->textBounds().height(), 2 * line);
}

TEST(TabGesture, aTapEndsWhereItBegan)
{
    const auto target = make<Container>();
    const auto gesture = make<TabGesture>(target);
    int taps = 0;
    gesture->tabSignal.add([&] { ++taps; });
    using Phase = gpu::Touch::Phase;
    // Began is tested first and Ended goes to the last point, so a way needs at least two points
    // to be a whole touch.
    const auto touch = [&](const std::vector<QPointF>& way) {
        for (size_t i = 0; i < way.size(); ++i) {
            const Phase phase = i == 0 ? Phase::Began : i + 1 < way.size() ? Phase::Moved : Phase::Ended;
            gpu::TouchEvent event({ { 0, phase, way[i], way[i], target } }, false);
            target->dispatch(event);
        }
    };
    // The end counts, not the way: this touch strays by 30 but ends 10 from its start, while the
    // next ends 25 away and is no tap.
    touch({ { 100, 100 }, { 130, 100 }, { 110, 100 } });
    EXPECT_EQ(taps, 1);
    touch({ { 100, 100 }, { 100, 125 } });
    EXPECT_EQ(taps, 1);
    gesture->disable();
    touch({ { 100, 100 }, { 100, 100 } });
    EXPECT_EQ(taps, 1);
    gesture->enable();
    touch({ { 100, 100 }, { 100, 100 } });
    EXPECT_EQ(taps, 2);
    gesture->dispose();
}
