/*
 * Paints one picture that shows the display code's effects side by side, for checking by eye. The
 * gallery builds its whole scene in its constructor: most cells hold a fresh copy of the same
 * badge with one effect on it, so that they can be compared. A helper puts each under its caption
 * in the next free cell, row by row. The main function then paints the scene into an image without
 * a display and saves it.
 */
#include "runtime/display/Bitmap.h"
#include "runtime/display/Painting.h"
#include "runtime/display/Sprite.h"

#include <QGuiApplication>

namespace {

// Pixels each way for a cell. The picture has 8 by 5 of them, 1200 by 750.
constexpr double CELL = 150;

struct Caption : Node {
    explicit Caption(const QString& text)
        : text(text)
    {
    }
    void drawSelf(QPainter& painter) const override
    {
        painter.setPen(QColor(0x33, 0x41, 0x55));
        // The point is the start of the text's base line, so the letters stand above y = 10.
        painter.drawText(QPointF(0, 10), text);
    }
    QString text;
};

/// A small scene with round and straight edges, on which an effect shows.
Ref<Sprite> badge()
{
    // Built anew with each call, so an effect set on one badge doesn't show on another.
    const auto badge = make<Sprite>();
    badge->canvas()
        .fill(Gradient {
            Gradient::Kind::Linear, { 0, 0, 80, 80 }, { { 0x2E9E5B, 1, 0 }, { 0x0F5F3A, 1, 255 } }, M_PI_2 })
        .roundedRectangle({ 0, 0, 80, 80 }, 18, 18)
        .fill(0xFFFFFF)
        .ellipse({ 16, 16, 48, 48 })
        .ellipse({ 24, 24, 32, 32 });
    const auto star = make<Shape>();
    QPolygonF corners;
    // Ten corners, 36 degrees apart, lie in turn 14 and 6 from the centre. The first points
    // straight up.
    for (int i = 0; i < 10; ++i)
        corners << QPointF(0, i % 2 ? -6 : -14) * QTransform().rotate(i * 36);
    star->canvas().fill(0xFFC53D).line(1, 0x9A5B00).polygon(corners);
    // The star is drawn around its own origin, so this puts it in the middle of the 80 by 80
    // badge.
    star->setPosition(40, 40);
    badge->add(star);
    return badge;
}

class Gallery : public Sprite {
public:
    Gallery()
    {
        // Covers the whole picture, including cells that stay empty.
        canvas().fill(0xEEF2F6).rectangle({ 0, 0, 8 * CELL, 5 * CELL });

        show("shapes", badge());

        const auto glowing = badge();
        glowing->setFilters({ make<GlowFilter>(GlowFilter::Style {
            .color = 0xFF0000, .alpha = 0.95, .blurX = 10, .blurY = 10, .strength = 10, .quality = 2 }) });
        show("glow", glowing);

        const auto shadow = badge();
        // The same filter as the glow; black and the offset of (4, 6) make it a shadow.
        shadow->setFilters({ make<GlowFilter>(GlowFilter::Style {
            .color = 0, .alpha = 0.6, .blurX = 8, .blurY = 8, .quality = 3, .offset = { 4, 6 } }) });
        show("shadow", shadow);

        const auto blurred = badge();
        blurred->setFilters({ make<BlurFilter>(8, 8, 3) });
        show("blur", blurred);

        const auto red = badge();
        red->setFilters({ make<ColorMatrixFilter>(ColorMatrix().turnHue(-120).saturate(1.5)) });
        show("colour matrix", red);

        const auto grey = badge();
        // A filter and a colour transform on one node show how the two work together; the caption
        // gives the order to look for.
        grey->setFilters({ make<ColorMatrixFilter>(ColorMatrix::grey()) });
        grey->setColorTransform(ColorTransform::brightness(0.8));
        show("grey, then x 0.8", grey);

        const auto tinted = badge();
        tinted->setColorTransform(ColorTransform::tint(0x3355CC));
        show("tint", tinted);

        const auto faded = badge();
        faded->setAlpha(0.4);
        show("alpha", faded);

        const auto masked = badge();
        const auto window = make<Shape>();
        window->canvas().fill(0).ellipse({ -35, -35, 70, 70 });
        // Qt applies these steps to a point from last to first: turned, flattened, then moved. The
        // circle of 70 becomes an ellipse 70 wide and 42 high around (40, 40), the middle of the
        // badge.
        window->setTransform(QTransform().translate(40, 40).scale(1, 0.6).rotate(30));
        const auto both = make<Container>();
        // The badge and its mask share a container, so both positions count from the same origin.
        both->add(masked);
        both->add(window);
        masked->setMask(window);
        show("mask", both);

        const auto scrolled = badge();
        scrolled->setScrollRect(QRectF(20, 20, 50, 40));
        show("scroll rectangle", scrolled);

        const auto clipped = badge();
        // The same rectangle as in the cell before, so that the two ways of cutting can be
        // compared, here with a rotation as well.
        clipped->setClipRect(QRectF(20, 20, 50, 40));
        clipped->setRotation(0.2);
        show("clip rectangle", clipped);

        const auto gradients = make<Sprite>();
        // The first gradient is laid out for a height of 80 but fills only 38, so just its upper
        // part shows. The second has the size of its rectangle.
        gradients->canvas()
            .fill({ Gradient::Kind::Radial, { 0, 0, 100, 80 }, { { 0, 0, 300 }, { 0, 0.6, 255 } } })
            .rectangle({ 0, 0, 100, 38 })
            .fill(
                { Gradient::Kind::Radial, { 0, 42, 100, 38 }, { { 0xFFE08A, 1, 0 }, { 0xE2572B, 1, 128 } } })
            .rectangle({ 0, 42, 100, 38 });
        show("radial gradients", gradients);

        const auto tile = make<BitmapData>(24, 24);
        // The badge of 80 becomes 24 pixels wide and fills the tile exactly, without a gap at the
        // seams.
        tile->draw(*badge(), QTransform::fromScale(0.3, 0.3));
        const auto tiled = make<Sprite>();
        // The pattern is shifted by half a tile, which shows that the fill follows its own
        // transform and not just the shape's corner.
        tiled->canvas()
            .fill(*tile, QTransform::fromTranslate(-12, 0))
            .polygon({ { { 50, 0 }, { 100, 40 }, { 50, 80 }, { 0, 40 } } });
        show("tiled bitmap", tiled);

        const auto lines = make<Sprite>();
        // The rectangle lies on half pixels, so its line of width 1 covers whole pixels, from 10
        // to 11, and stays sharp. The thick path before it has a straight piece and a curve.
        lines->canvas()
            .line(3, 0xC0392B)
            .moveTo(0, 0)
            .lineTo(40, 60)
            .curveTo(100, 80, 90, 0)
            .line(1, 0x222222)
            .rectangle({ 10.5, 10.5, 60, 40 });
        show("lines", lines);

        const auto photo = make<BitmapData>(80, 80);
        // Here the tint is given for the drawing into the pixels, not set on a node.
        photo->draw(*badge(), {}, ColorTransform::tint(0));
        const auto silhouette = make<Bitmap>(photo);
        show("drawn into a bitmap", silhouette);

        const auto pixels = make<BitmapData>(16, 16);
        // The badge shrinks to 16 pixels and is shown five times as large, at 80 again. Without
        // smoothing, each pixel should show as a block of 5 by 5.
        pixels->draw(*badge(), QTransform::fromScale(0.2, 0.2));
        const auto coarse = make<Bitmap>(pixels);
        coarse->setSmooth(false);
        coarse->setScale(5);
        show("not smooth", coarse);
    }

private:
    void show(const QString& title, const Ref<Node>& node)
    {
        const auto cell = make<Container>();
        // The count gives the column by its remainder and the row by whole division, before CELL
        // makes it a double. The eleventh cell, with a count of 10, is in column 2 and row 1, at
        // (320, 170).
        cell->setPosition(m_count % 8 * CELL + 20, m_count / 8 * CELL + 20);
        cell->add(make<Caption>(title));
        // The offset below the caption belongs to a container of its own, so the node's position,
        // rotation and scale stay as the caller set them.
        const auto place = make<Container>();
        place->setPosition(10, 25);
        place->add(node);
        cell->add(place);
        add(cell);
        ++m_count;
    }
    int m_count = 0;
};

} // namespace

int main(int argc, char** argv)
{
    // Must come before the application, which reads it when it is made.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    const QString file = application.arguments().value(1, "gallery.png");
    // Made after the application, because drawing the captions needs Qt's fonts.
    const auto gallery = make<Gallery>();
    // The image has the size of the background rectangle.
    if (!paintToImage(*gallery, { int(8 * CELL), int(5 * CELL) }).save(file))
        qFatal("%s can't be written", qPrintable(file));
}
