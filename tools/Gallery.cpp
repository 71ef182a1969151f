/*
 * Paints one large picture of sample cards that exercise the display tree: clips, filters,
 * colours, masks, texts, drawing, pixels and the textured classes. Each card is built by its own
 * function, and gallery() sets them out in a grid on a gradient. The program then either saves
 * that tree as an image or, with --compare, paints it a second time through OpenGL and reports how
 * many pixels differ. The clock is stepped by hand and the clip folder is added before the first
 * card is made, since the cards depend on both.
 */
#include "runtime/data/Json.h"
#include "runtime/display/Bitmap.h"
#include "runtime/display/Painting.h"
#include "runtime/display/Sprite.h"
#include "runtime/gpu/Animation.h"
#include "runtime/gpu/QuadBatch.h"
#include "runtime/gpu/TextField.h"
#include "runtime/gpu/TextureAtlas.h"
#include "runtime/time/Clock.h"
#include "tools/Card.h"

#include <QFile>
#include <QGuiApplication>
#include <QOffscreenSurface>
#include <QOpenGLContext>
#include <QOpenGLFramebufferObject>
#include <QOpenGLPaintDevice>

namespace {

constexpr double WIDTH = Card::SIZE.width(), HEIGHT = Card::SIZE.height(), GAP = 20;
// The grid has 4 * 3 = 12 places, one for each function listed in gallery(). Another card needs
// another row, or it lands below the background.
constexpr int COLUMNS = 4, ROWS = 3;
// Blanks that don't break keep the gap on one line, and markup doesn't fold them into one as it
// does with plain blanks. putIcons() searches for this exact run.
const QString ICON_ROOM(7, QChar::Nbsp);

Ref<Card> frames()
{
    const auto card = make<Card>("Clips on their frames", 4);
    for (const QString frame : { "_up", "_highlight", "_active", "_inactive" }) {
        const auto button = clip("ButtonGo", frame);
        button->setWidth(96);
        button->setHeight(48);
        const auto label = button->need<TextField>("label");
        label->setText("GO");
        card->show(frame, button);
    }
    // These frames are chosen by number, the ones above by label. Four of each fill the card's two
    // rows.
    for (const int frame : { 1, 6, 11, 13 }) {
        const auto badge = clip("LeagueBadge");
        badge->goToAndStop(frame);
        card->show(QString("frame %1").arg(frame), badge);
    }
    return card;
}

// Makes a new badge on each call, because the cards set filters, colours and alpha on the node
// itself.
Ref<Node> badge()
{
    const auto badge = clip("ClubBadge");
    badge->need("icon")->goToAndStop("star");
    badge->setScale(1.15);
    return badge;
}

Ref<Card> filters()
{
    const auto card = make<Card>("Filters", 4);
    // The same badge is shown under each setting, so that differences between the places come from
    // the filters alone.
    const auto show = [&](const QString& caption, const std::vector<Ref<Filter>>& filters) {
        const auto node = badge();
        node->setFilters(filters);
        card->show(caption, node);
    };
    const auto glow = [](const GlowFilter::Style& style) { return make<GlowFilter>(style); };
    show("none", {});
    show("glow", { glow({ .alpha = 0.95, .blurX = 10, .blurY = 10, .strength = 10, .quality = 2 }) });
    show("dark halo", { glow({ .color = 0, .blurX = 9, .blurY = 9 }) });
    show("shadow",
        { glow({ .color = INK, .alpha = 0.6, .blurX = 6, .blurY = 6, .quality = 2, .offset = { 6, 8 } }) });
    show("blur", { make<BlurFilter>(6, 6, 3) });
    show("hue", { make<ColorMatrixFilter>(ColorMatrix().turnHue(120).saturate(1.5)) });
    show("grey", { make<ColorMatrixFilter>(ColorMatrix::grey()) });
    // Two filters in one list, where order matters: a grey matrix that ran after the glow would
    // take the glow's colour too.
    show("grey + glow",
        { make<ColorMatrixFilter>(ColorMatrix::grey()),
            glow({ .color = 0xFFC04A, .blurX = 8, .blurY = 8, .strength = 3, .quality = 2 }) });
    return card;
}

Ref<Card> colors()
{
    const auto card = make<Card>("Colour transforms and alpha", 4);
    // Alpha goes to the node and not into the colour transform, so both ways of changing a node
    // are covered.
    const auto show = [&](const QString& caption, const ColorTransform& color, double alpha = 1) {
        const auto node = badge();
        node->setColorTransform(color);
        node->setAlpha(alpha);
        card->show(caption, node);
    };
    show("plain", {});
    show("x 0.8", ColorTransform::brightness(0.8));
    show("x 0.4", ColorTransform::brightness(0.4));
    show("black", ColorTransform::tint(0));
    show("one colour", ColorTransform::tint(0x3A8FD9));
    // Fields that aren't named keep their defaults. Here just the offsets change; in the next line
    // just two factors, which leaves the red.
    show("+ 80", { .redOffset = 80, .greenOffset = 80, .blueOffset = 80 });
    show("red alone", { .greenFactor = 0, .blueFactor = 0 });
    show("alpha 0.4", {}, 0.4);
    return card;
}

/// A view of the pitch, 100 x 76.
Ref<Sprite> photo()
{
    // The sky reaches down to 40, but the grass starts at 34 and covers its lower edge. Six
    // stripes of 7 end at 34 + 42 = 76, the full height. The quarter turn makes the gradient run
    // from top to bottom.
    const auto photo = make<Sprite>();
    photo->canvas()
        .fill({ Gradient::Kind::Linear, { 0, 0, 100, 40 }, { { 0x3A8FD9, 1, 0 }, { 0xCFEBFF, 1, 255 } },
            M_PI_2 })
        .rectangle({ 0, 0, 100, 40 });
    for (int i = 0; i < 6; ++i)
        photo->canvas().fill(i % 2 ? 0x4E9E63 : 0x7CC46A).rectangle({ 0, 34.0 + i * 7, 100, 7 });
    // The fill is ended first, so that the ellipse is an outline and leaves the stripes visible.
    photo->canvas()
        .endFill()
        .line(2, 0xFFFFFF, 0.9)
        .ellipse({ 25, 42, 50, 26 })
        .moveTo(50, 34)
        .lineTo(50, 76);
    const auto ball = icon("ball", 0.8);
    ball->setPosition(50, 50);
    photo->add(ball);
    return photo;
}

Ref<Card> masks()
{
    const auto card = make<Card>("Masks and windows", 4);
    // Picture and mask go into the same container, so the mask's position is given in the
    // coordinates in which the scaled picture stands. At 0.85 the picture is 85 x 64.6, which puts
    // its middle near (42, 32).
    const auto show = [&](const QString& caption, const Ref<Node>& mask) {
        const auto both = make<Container>();
        const auto seen = photo();
        seen->setScale(0.85);
        both->add(seen);
        both->add(mask);
        seen->setMask(mask);
        card->show(caption, both);
    };
    // The circle is drawn around its own origin, so its position is its middle and a change of
    // height keeps it there.
    const auto shape = [](double x, double y) {
        const auto shape = make<Shape>();
        shape->canvas().fill(0).ellipse({ -30, -30, 60, 60 });
        shape->setPosition(x, y);
        return shape;
    };
    show("circle", shape(42, 32));
    const auto folded = shape(42, 32);
    // Height 0 comes first on purpose: the second call must find its scale from the unscaled
    // height of 60, as nothing can be multiplied back up from a height of 0. The result is 28 /
    // 60, about half.
    folded->setHeight(0);
    folded->setHeight(28);
    show("folded to half", folded);
    const auto star = icon("star", 1.35);
    star->setPosition(42, 32);
    show("a clip", star);
    // The colour is black throughout and just the alpha falls, from 1 at stop 120 of 255 to 0 at
    // the rim. The mask therefore has to work by degrees and not as a hard outline.
    const auto soft = make<Shape>();
    soft->canvas()
        .fill({ Gradient::Kind::Radial, { 0, 0, 85, 65 }, { { 0, 1, 120 }, { 0, 0, 255 } } })
        .rectangle({ 0, 0, 85, 65 });
    show("soft", soft);

    // The windows from here on are rectangles set on the picture itself, without a mask node.
    const auto scrolled = photo();
    scrolled->setScrollRect(QRectF(30, 30, 60, 40));
    card->show("scroll rectangle", scrolled);
    const auto clipped = photo();
    clipped->setScale(0.8);
    clipped->setClipRect(QRectF(20, 20, 60, 50));
    card->show("clip rectangle", clipped);
    // The window is set before the scale and the turn. Once turned, its edges no longer run along
    // the pixel rows, so a plain upright rectangle can't stand for it.
    const auto turned = photo();
    turned->setClipRect(QRectF(20, 20, 60, 50));
    turned->setScale(0.8);
    turned->setRotation(-0.2);
    card->show("turned", turned);
    // The letters are the mask: the picture shows through the word.
    const auto word = text("<b>GOAL</b>", 34, { 120, 50 });
    word->setPosition(-4, 8);
    show("a text", word);
    return card;
}

/// Puts icons on the room that blanks leave for them.
void putIcons(Card& card, const Ref<TextField>& field, const QStringList& names)
{
    // Each search starts behind the last gap, so names and gaps pair up in reading order. There
    // must be at least as many gaps as names, since the box of a gap that isn't found is used
    // unchecked.
    int from = 0;
    for (const QString& name : names) {
        from = int(field->text().indexOf(ICON_ROOM, from));
        const QRectF room
            = *field->characterBox(from) | *field->characterBox(from + int(ICON_ROOM.size()) - 1);
        // Character boxes are in the field's coordinates, while the icon becomes a child of the
        // card. Mapping through the field's transform is right because the field is a direct child
        // of that card, already at its final position.
        const QPointF middle = field->transform().map(room.center());
        card.place(icon(name, 0.5), middle.x(), middle.y());
        from += int(ICON_ROOM.size());
    }
}

Ref<Card> markup()
{
    const auto card = make<Card>("Texts with markup and icons", 1);
    // The two gaps stand after the amounts 1.200 and 8, in the order of the names handed to
    // putIcons() below.
    const auto field = text("<b>Level up!</b> You are <font color='#B92D35'>1.200</font>" + ICON_ROOM
            + "short. Do you want to fill in with <font size='24' color='#3B9E2F'><b>8</b></font>" + ICON_ROOM
            + "?<br><br>"
            + "<i>Italic</i>, <u>underlined</u>, <a href='event:help'>a link</a> &amp; entities: 3 &lt; 5, "
              "\u20AC, \u00FCber, \u00E7a va, ma\u00F1ana",
        20, { WIDTH - 60, 190 });
    // The field is placed before the icons, which are positioned from where it stands and are
    // added on top of it.
    card->place(field, 30, 62);
    putIcons(*card, field, { "standard_money", "premium_money" });
    return card;
}

Ref<Card> lines()
{
    const auto card = make<Card>("Line breaks", 1);
    const QString words = "The stand is finished. 4.500 fans can watch the next match.";
    const char* const alignments[] = { "left", "center", "right" };
    // Three fields 124 wide, 132 apart, leave gaps of 8. The last ends at 26 + 264 + 124 = 414,
    // the same right edge as the single line below: 26 + 388.
    for (int i = 0; i < 3; ++i) {
        const auto field = text(QString("<p align='%1'>%2</p>").arg(alignments[i], words), 16, { 124, 118 });
        field->setBackgroundColor(0xFFFFFF);
        field->setBorderColor(0xE6DBC1);
        card->place(field, 26 + i * 132, 62);
    }
    // Made directly and not by text(), as this one is plain text, and word wrap isn't switched on.
    const auto single = make<TextField>(388, 34);
    single->setDefaultFormat(
        { .font = "Lato Black", .size = 24, .color = 0xFFFFFF, .align = TextAlign::Center });
    single->setShadow(0x0E3A66, 2);
    single->setText("ONE LINE WITH A SHADOW");
    single->setBackgroundColor(0x3A8FD9);
    card->place(single, 26, 200);
    return card;
}

/// A coin that turns: eight frames in one texture.
Ref<gpu::TextureAtlas> coin()
{
    // The sheet is a strip of 512 x 64 pixels, one square for each frame.
    constexpr int SIZE = 64, FRAMES = 8;
    const auto sheet = make<BitmapData>(SIZE * FRAMES, SIZE);
    QStringList entries;
    for (int i = 0; i < FRAMES; ++i) {
        // Eight steps cover half a turn. The cosine's absolute value is the visible width: 1 at
        // frame 0, about 0.71 at frame 2, nothing at frame 4. The ninth step would be full width
        // again, so the loop closes without a jump. The floor of 0.12 keeps the coin visible when
        // it stands on edge.
        const double width = std::cos(i * M_PI / FRAMES);
        // Scaling comes first, then the shift to the middle of the frame's square; frame 3 lands
        // at 64 * 3.5 = 224. The other order would scale the shift as well.
        sheet->draw(*clip("Icons", "premium_money"),
            QTransform::fromScale(1.1 * std::max(0.12, std::abs(width)), 1.1)
                * QTransform::fromTranslate(SIZE * (i + 0.5), SIZE / 2));
        entries << QString(R"({"n":"coin_%1","x":%2,"y":0,"w":%3,"h":%3})").arg(i).arg(i * SIZE).arg(SIZE);
    }
    // The atlas description is put together in memory to match the strip, so names and rectangles
    // must follow the drawing above.
    return make<gpu::TextureAtlas>(make<gpu::Texture>(sheet->image()),
        readJson(R"({"subtextures":[)" + entries.join(',') + "]}"), "coin.json");
}

Ref<Card> animation()
{
    const auto card = make<Card>("An animation from an atlas, every 100 ms", 4);
    const auto atlas = coin();
    for (int i = 0; i < 8; ++i) {
        const auto animation = make<gpu::Animation>(atlas->textures("coin_"), 10);
        // At 10 frames a second a frame lasts 100 ms. The extra millisecond steps past the
        // boundary, so that rounding can't decide the frame: 301 ms lies clearly in the fourth.
        animation->advance(i * 100 + 1);
        card->show(QString("%1 ms").arg(i * 100), animation);
    }
    return card;
}

// Paints the pitch into pixels of its own size, 100 x 76, and makes them a texture that the images
// of a card can share.
Ref<gpu::Texture> photoTexture()
{
    const auto pixels = make<BitmapData>(100, 76);
    pixels->draw(*photo());
    return make<gpu::Texture>(pixels->image());
}

Ref<Card> corners()
{
    using gpu::Image;
    const auto card = make<Card>("Images with free corners", 3);
    const auto texture = photoTexture();
    // Three corners are given and the fourth completes the parallelogram. On the ground it is (60,
    // 30) + (-60, 30) - (0, 0) = (0, 60), which makes a diamond.
    const auto image = [&](std::array<QPointF, 3> corners) {
        const auto image = make<Image>(texture);
        for (int i = 0; i < 3; ++i)
            image->setCorner(i, corners[i]);
        image->setCorner(Image::BOTTOM_RIGHT, corners[1] + corners[2] - corners[0]);
        return image;
    };
    card->show("on the ground", image({ QPointF(0, 0), { 60, 30 }, { -60, 30 } }));
    card->show("on a wall", image({ QPointF(0, 0), { 70, 35 }, { 0, 40 } }));
    // The first corner lies to the right of the second, so the picture is flipped; the fourth
    // comes out at (0, 68).
    card->show("mirrored", image({ QPointF(90, 0), { 0, 0 }, { 90, 68 } }));
    const auto repeated = image({ QPointF(0, 0), { 60, 30 }, { -60, 30 } });
    // Corner i takes column i % 2 and row i / 2. Texture points run from 0 to 3 in both
    // directions, and as 1 is the texture's full extent, the picture appears three times each way.
    for (int i = 0; i < 4; ++i)
        repeated->setTexturePoint(i, QPointF(i % 2, i / 2) * 3);
    card->show("repeated", repeated);
    const auto part = make<Image>(texture);
    // The points span 0.25 to 0.75 across and 0.4 to 0.9 down, so half of the width and half of
    // the height are seen.
    for (int i = 0; i < 4; ++i)
        part->setTexturePoint(i, QPointF(0.25 + i % 2 * 0.5, 0.4 + i / 2 * 0.5));
    card->show("a part", part);
    const auto fan = make<Container>();
    for (int i = 0; i < 5; ++i) {
        const auto triangle = make<gpu::Triangle>(40, 60, 0xF2870A);
        triangle->setCornerAlpha(gpu::Triangle::APEX, 0);
        // The pivot is the middle of the 40 wide triangle. Five turns from -1 to 1 in steps of 0.5
        // spread the fan evenly, and each blade fades towards its apex.
        triangle->setPivotX(20);
        triangle->setRotation((i - 2) * 0.5);
        fan->add(triangle);
    }
    card->show("triangles", fan);
    return card;
}

Ref<Card> bitmapFont()
{
    const auto card = make<Card>("A bitmap font", 1);
    // The font comes from the build folder and not from the sources, so the content must have been
    // built. Otherwise the error below ends the program through main().
    const QString file = BUILD_DIR "/content/app/assets/font/TitilliumText22L-XBold_All_100.";
    QFile description(file + "fnt");
    if (!description.open(QFile::ReadOnly))
        throw Error(description.fileName() + " is missing: build the target \"content\"");
    const auto page = make<gpu::Texture>(QImage(file + "png"));
    // Text fields find the font by the name that registering returns, so this must come before the
    // rows are made.
    const QString name = gpu::BitmapFont::registerFont(make<gpu::BitmapFont>(page, description.readAll()));
    const std::tuple<const char*, int, uint32_t> rows[] = { { "MATCH DAY 12", 46, 0x1D5A9E },
        { "Gr\u00FC\u00DFe aus dem Stadion", 28, INK }, { "small, but clear: 0123456789", 15, FAINT_INK } };
    double y = 58;
    // Each row is its letter size plus 20 high, and the next starts right below: y is 58, then
    // 124, then 172.
    for (const auto& [words, size, color] : rows) {
        card->place(make<gpu::TextField>(int(WIDTH) - 40, size + 20, words, name, size, color), 20, y);
        y += size + 20;
    }
    return card;
}

Ref<Card> drawing()
{
    const auto card = make<Card>("Drawn by the program", 4);
    // Each sample draws on the canvas of a new sprite, so no fill or line style carries over from
    // one to the next.
    const auto show = [&](const QString& caption, auto draw) {
        const auto sprite = make<Sprite>();
        draw(sprite->canvas());
        card->show(caption, sprite);
    };
    const QRectF box(0, 0, 80, 64);
    show("even-odd", [&](Canvas& c) {
        // The three outlines belong to one fill. Where two overlap the area is left open, and
        // where all three do it is filled again: a plate with a ring-shaped hole.
        c.fill(0x3B9E2F).roundedRectangle(box, 14, 14).ellipse({ 16, 8, 48, 48 }).ellipse({ 28, 20, 24, 24 });
    });
    show("linear", [&](Canvas& c) {
        c.fill({ Gradient::Kind::Linear, box,
                   { { 0xFFC04A, 1, 0 }, { 0xF2870A, 1, 128 }, { 0xB92D35, 1, 255 } }, M_PI / 4 })
            .rectangle(box);
    });
    show("radial", [&](Canvas& c) {
        c.fill({ Gradient::Kind::Radial, box, { { 0xFFE37A, 1, 0 }, { 0x3A8FD9, 1, 200 } } }).rectangle(box);
    });
    show("vignette", [&](Canvas& c) {
        c.fill(0x7CC46A).rectangle(box);
        // A second fill over the first: clear up to stop 140 of 255, then darkening to 0.6 at the
        // rim, so the green must show through.
        c.fill({ Gradient::Kind::Radial, box, { { 0, 0, 140 }, { 0, 0.6, 255 } } }).rectangle(box);
    });
    show("lines", [&](Canvas& c) {
        c.line(5, 0xE5484D)
            .moveTo(0, 60)
            .curveTo(10, 0, 40, 30)
            .curveTo(60, 50, 80, 4)
            .line(1, INK)
            .rectangle({ 0.5, 0.5, 79, 63 });
    });
    show("transparent", [&](Canvas& c) {
        // The circles are 44 wide but just 16 apart, so they overlap and the half transparent
        // colours have to mix.
        for (int i = 0; i < 3; ++i)
            c.fill(i == 0     ? 0xE5484D
                     : i == 1 ? 0x3B9E2F
                              : 0x3A8FD9,
                 0.5)
                .ellipse({ i * 16.0, i % 2 * 20.0, 44, 44 });
    });
    show("tiled", [&](Canvas& c) {
        const auto tile = make<BitmapData>(20, 20);
        tile->draw(
            *clip("Icons", "ball"), QTransform::fromScale(0.33, 0.33) * QTransform::fromTranslate(10, 10));
        // The pale shape is drawn first, because the tile is transparent around the ball. The
        // shape also reaches to x = -10, which shows how the tiles continue left of the origin.
        c.fill(0xE9F6E4).polygon({ { { 40, 0 }, { 90, 32 }, { 40, 64 }, { -10, 32 } } });
        c.fill(*tile).polygon({ { { 40, 0 }, { 90, 32 }, { 40, 64 }, { -10, 32 } } });
    });
    show("hairlines", [&](Canvas& c) {
        // Alpha climbs from 0.2 to 1 over nine lines. Each runs from 8i to 64 - 8i, so they all
        // cross at (40, 32).
        for (int i = 0; i < 9; ++i)
            c.line(1, INK, 0.2 + i * 0.1).moveTo(0, i * 8).lineTo(80, 64 - i * 8);
    });
    return card;
}

Ref<Card> bitmaps()
{
    const auto card = make<Card>("Pixels", 4);
    // The change is made to the pixels before they are wrapped for display. At 0.84 the pitch is
    // 84 x 63.84 and fills the 84 x 64 pixels.
    const auto show = [&](const QString& caption, auto change) {
        const auto data = make<BitmapData>(84, 64);
        data->draw(*photo(), QTransform::fromScale(0.84, 0.84));
        change(*data);
        card->show(caption, make<Bitmap>(data));
    };
    show("drawn", [](BitmapData&) {});
    // The rectangle covers the left 42 of 84 columns; the right half must keep its colours.
    show("a part greyed", [](BitmapData& d) {
        d.apply(*make<ColorMatrixFilter>(ColorMatrix::grey()), { 0, 0, 42, 64 });
    });
    show("copied", [](BitmapData& d) { d.paste(d.copy({ 28, 28, 28, 28 }), { 2, 2 }); });
    // Clears the picture first, as it already holds the pitch. Brightness 0 turns the icon black
    // but leaves its outline.
    show("silhouette", [](BitmapData& d) {
        d.clear();
        d.draw(*clip("Icons", "whistle"), QTransform::fromScale(1.1, 1.1) * QTransform::fromTranslate(42, 32),
            ColorTransform::brightness(0));
    });
    // Both places share these 16 x 16 pixels, enlarged four times to 64, so smoothing is the one
    // difference between them.
    const auto coarse = make<BitmapData>(16, 16);
    coarse->draw(*clip("Icons", "ball"), QTransform::fromScale(0.28, 0.28) * QTransform::fromTranslate(8, 8));
    for (const bool smooth : { true, false }) {
        const auto bitmap = make<Bitmap>(coarse);
        bitmap->setSmooth(smooth);
        bitmap->setScale(4);
        card->show(smooth ? "smooth" : "not smooth", bitmap);
    }
    // Tiles of 10.3 meet between pixels, at 10.3, 20.6 and so on. Edges smoothed for each tile
    // separately would let the background through there, so this shows whether the batch joins
    // them. There are 8 columns and 6 rows.
    const auto tiles = make<gpu::QuadBatch>();
    for (int i = 0; i < 48; ++i) {
        gpu::Quad tile(10.3, 10.3, 0x7CC46A);
        tile.setPosition(i % 8 * 10.3, i / 8 * 10.3);
        tiles->addImage(tile);
    }
    card->show("no seams", tiles);
    return card;
}

/// Clips, texts and a badge in a window that was scrolled half a row down.
Ref<Card> list()
{
    const auto card = make<Card>("A scrolled list", 1);
    const std::tuple<const char*, const char*, const char*> players[] = { { "_up", "Marco Silva", "71" },
        { "_active", "Jonas Weber", "84" }, { "_up", "\u00C9ric Dubois", "66" },
        { "_highlight", "Luis Ortega", "79" }, { "_inactive", "Tom Hughes", "58" } };
    const auto rows = make<Container>();
    for (const auto& [state, name, strength] : players) {
        const auto row = clip("ListRow", state);
        row->setWidth(360);
        row->setHeight(56);
        // The row isn't added yet, so the count is its index: 0, 62, 124. Rows 56 high leave gaps
        // of 6.
        row->setY(rows->size() * 62);
        const auto jersey = icon("jersey", 0.75);
        jersey->setPosition(34, 28);
        row->add(jersey);
        const auto label = text(QString("<b>%1</b>").arg(name), 19, { 200, 30 });
        label->setPosition(66, 14);
        row->add(label);
        const auto number = text(QString("<p align='right'>%1</p>").arg(strength), 24, { 60, 36 }, 0x3B9E2F);
        number->setTextFormat({ .font = "Lato Black" });
        number->setPosition(284, 11);
        row->add(number);
        rows->add(row);
    }
    // The window shows 31 to 215 of the list. It cuts the first row at the top and the fourth, at
    // 186 to 242, at the bottom; the fifth starts at 248 and stays outside.
    rows->setScrollRect(QRectF(0, 31, 360, 184));
    card->place(rows, 26, 62);
    const auto bar = clip("ScrollBar");
    bar->setScaleY(184.0 / 300);
    bar->need("btnDrag")->setY(31);
    card->place(bar, 388, 62);
    return card;
}

Ref<Container> gallery()
{
    const auto all = make<Sprite>();
    // With cards of 440 x 284 this makes 4 * 460 + 20 = 1860 by 3 * 304 + 20 = 932.
    const QRectF box(0, 0, COLUMNS * (WIDTH + GAP) + GAP, ROWS * (HEIGHT + GAP) + GAP);
    all->canvas()
        .fill({ Gradient::Kind::Linear, box, { { 0x8FD694, 1, 0 }, { 0x2E7D4F, 1, 255 } }, M_PI_2 })
        .rectangle(box);
    // The order here is the order on the picture, from left to right and then down.
    Ref<Card> (*const cards[])() = { frames, filters, colors, masks, markup, lines, drawing, bitmaps,
        animation, corners, bitmapFont, list };
    int place = 0;
    // Inside the loop, make is the card's function and hides the template of that name. Card 5
    // goes to column 1, row 1, at (480, 324).
    for (const auto& make : cards) {
        const auto card = make();
        card->setPosition(GAP + place % COLUMNS * (WIDTH + GAP), GAP + place / COLUMNS * (HEIGHT + GAP));
        all->add(card);
        ++place;
    }
    return all;
}

/// As the game's window paints it.
QImage paintWithGraphicsEngine(const Node& tree, QSize size)
{
    // Order matters: the context needs a surface to become current, and the picture and device
    // need the current context. Destroyed in reverse, they are gone before the context is.
    QOffscreenSurface surface;
    surface.create();
    QOpenGLContext context;
    if (!context.create() || !context.makeCurrent(&surface))
        throw Error("there is no graphics engine");
    // The stencil buffer is needed because Qt's OpenGL painter clips with it.
    QOpenGLFramebufferObject picture(size, QOpenGLFramebufferObject::CombinedDepthStencil);
    picture.bind();
    QOpenGLPaintDevice device(size);
    QPainter painter(&device);
    painter.setRenderHints(SMOOTH);
    tree.paint(painter, {}, 1);
    // Ends painting before the pixels are read back, so that what the painter still holds reaches
    // the picture.
    painter.end();
    return picture.toImage();
}

/// The part of the pixels that differ visibly.
double difference(const QImage& picture, const QImage& other)
{
    // A pixel counts once if red, green or blue is more than 30 apart: 100 against 130 passes, 100
    // against 131 counts. Alpha isn't compared. Both pictures must have the same size, and it must
    // not be empty.
    int different = 0;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x) {
            const QColor a = picture.pixelColor(x, y);
            const QColor b = other.pixelColor(x, y);
            different += std::abs(a.red() - b.red()) > 30 || std::abs(a.green() - b.green()) > 30
                || std::abs(a.blue() - b.blue()) > 30;
        }
    return double(different) / (picture.width() * picture.height());
}

} // namespace

int main(int count, char** arguments)
{
    // Comparing needs a platform with OpenGL, so the offscreen one is chosen just for saving. That
    // must happen before the application object is made, which reads the variable.
    const bool compares = count > 1 && std::string_view(arguments[1]) == "--compare";
    if (!compares)
        qputenv("QT_QPA_PLATFORM", "offscreen"); // also on a machine without a display
    const QGuiApplication application(count, arguments);
    // Time stands still unless stepped, so the picture doesn't depend on how long painting takes.
    Clock::get().stepByHand();
    ClipLibrary::shared().addFolder(SOURCE_DIR "/content/clips");
    try {
        const auto tree = gallery();
        const QSize size = tree->bounds().size().toSize();
        const QImage picture = paintToImage(*tree, size);
        if (compares) {
            const double part = difference(picture, paintWithGraphicsEngine(*tree, size));
            std::printf("%.3f %% of the pixels differ\n", part * 100);
            // The limit is a share, 0.002 or 0.2 percent: about 3467 of 1860 x 932 pixels. The
            // exit code tells a calling script the outcome.
            return part < 0.002 ? 0 : 1; // slanted edges of the second tree do
        }
        // Without an argument the picture goes to gallery.png in the current folder.
        const QString file = application.arguments().value(1, "gallery.png");
        if (!picture.save(file))
            throw Error(file + " can't be written");
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
