/*
 * Records outlines in a list of layers and paints them when asked. `fill` and `line` open layers;
 * the drawing calls then add the same outline to the open area and to the open lines, and are
 * without effect on the picture if neither is open. Each outline raises the revision, which
 * `paint` hands to the kept picture together with the means to draw it anew. Bounds and pointer
 * tests read the same layers.
 */
#include "runtime/display/Canvas.h"

#include "runtime/display/Bitmap.h"

#include <QPainter>

namespace {

QColor colorOf(uint32_t rgb, double alpha)
{
    QColor color = QColor::fromRgb(rgb);
    color.setAlphaF(float(std::clamp(alpha, 0.0, 1.0)));
    return color;
}

} // namespace

QBrush Gradient::brush() const
{
    // Drawn over the box from -1 to 1 and brought to its place from there.
    QGradient gradient = kind == Kind::Linear ? QGradient(QLinearGradient(-1, 0, 1, 0))
                                              : QGradient(QRadialGradient(QPointF(), 1));
    // The platform's gradient keeps only one stop at a place, so each has to lie a little beyond the one
    // before.
    constexpr double APART = 1.0 / 512; // finer than that, the steps of its colour table swallow one
    // Goes from the last stop to the first. Each place is pushed below the one after it, but not
    // under `i * APART`, which leaves room for the stops still to come. Two stops at ratio 0 end
    // up at 0 and 1/512; two at 255 at 511/512 and 1.
    double next = 1 + APART;
    for (int i = int(stops.size()) - 1; i >= 0; --i) {
        next = std::clamp(stops[i].ratio / 255.0, i * APART, next - APART);
        gradient.setColorAt(next, colorOf(stops[i].color, stops[i].alpha));
    }
    QBrush brush(gradient);
    // The last call acts first on a point: it is turned within the unit box, then stretched, then
    // moved. For a box of 100 by 50 at the origin and no angle, (1, 0) lands at (100, 25), the
    // middle of the right edge.
    brush.setTransform(QTransform()
                           .translate(box.center().x(), box.center().y())
                           .scale(box.width() / 2, box.height() / 2)
                           .rotateRadians(angle));
    return brush;
}

Canvas& Canvas::clear()
{
    m_layers.clear();
    // The old indexes would point into a list that is now empty.
    m_area = m_lines = -1;
    m_pen = Qt::NoPen;
    m_position = {};
    changed();
    return *this;
}

void Canvas::changed()
{
    ++m_revision;
    m_owner.changed();
}

int Canvas::begin(const QBrush& brush, const QPen& pen)
{
    // Nothing to paint with, so no layer; `add` skips the -1. A colour of alpha 0 still has a
    // solid style and does get one.
    if (brush.style() == Qt::NoBrush && pen.style() == Qt::NoPen)
        return -1;
    // Starting at the present position lets a `lineTo` go on from there after a change of fill or
    // line.
    Layer& layer = m_layers.emplace_back(QPainterPath(m_position), brush, pen);
    layer.path.setFillRule(Qt::OddEvenFill);
    return int(m_layers.size()) - 1;
}

Canvas& Canvas::fill(const QBrush& brush)
{
    m_area = begin(brush, Qt::NoPen);
    m_lines = begin(Qt::NoBrush, m_pen); // lines lie on the area that they belong to
    return *this;
}

Canvas& Canvas::fill(uint32_t color, double alpha) { return fill(QBrush(colorOf(color, alpha))); }

Canvas& Canvas::fill(const BitmapData& tile, const QTransform& place)
{
    QBrush brush(tile.image());
    brush.setTransform(place);
    return fill(brush);
}

Canvas& Canvas::line(const QPen& pen)
{
    m_pen = pen;
    // The open area stays as it is: later outlines still go into it, but get the new pen.
    m_lines = begin(Qt::NoBrush, m_pen);
    return *this;
}

Canvas& Canvas::line(double thickness, uint32_t color, double alpha)
{
    return line(QPen(colorOf(color, alpha), thickness, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
}

template <class Outline> Canvas& Canvas::add(Outline outline)
{
    for (const int layer : { m_area, m_lines })
        if (layer >= 0)
            outline(m_layers[layer].path);
    changed();
    return *this;
}

Canvas& Canvas::moveTo(double x, double y)
{
    // Remembered even if no layer is open, for the path of the next one. Boxes and ellipses leave
    // it alone.
    m_position = { x, y };
    return add([&](QPainterPath& path) { path.moveTo(x, y); });
}

Canvas& Canvas::lineTo(double x, double y)
{
    m_position = { x, y };
    return add([&](QPainterPath& path) { path.lineTo(x, y); });
}

Canvas& Canvas::curveTo(double controlX, double controlY, double x, double y)
{
    m_position = { x, y };
    return add([&](QPainterPath& path) { path.quadTo(controlX, controlY, x, y); });
}

Canvas& Canvas::rectangle(const QRectF& box)
{
    return add([&](QPainterPath& path) { path.addRect(box); });
}

Canvas& Canvas::roundedRectangle(const QRectF& box, double radiusX, double radiusY)
{
    return add([&](QPainterPath& path) { path.addRoundedRect(box, radiusX, radiusY); });
}

Canvas& Canvas::ellipse(const QRectF& box)
{
    return add([&](QPainterPath& path) { path.addEllipse(box); });
}

Canvas& Canvas::polygon(const QPolygonF& corners)
{
    return add([&](QPainterPath& path) {
        path.addPolygon(corners);
        // Without this, the lines would lack the edge from the last corner back to the first.
        path.closeSubpath();
    });
}

QRectF Canvas::Layer::bounds() const
{
    if (path.isEmpty())
        return {};
    // Half of the pen lies on either side of the path, so a width of 4 adds 2 all around.
    const double around = pen.style() == Qt::NoPen ? 0 : pen.widthF() / 2;
    // A curve stays within its control points: the box may be too large for it, but not too small.
    return path.controlPointRect().adjusted(-around, -around, around, around);
}

QRectF Canvas::bounds() const
{
    QRectF all;
    for (const Layer& layer : m_layers)
        all |= layer.bounds();
    return all;
}

bool Canvas::contains(QPointF point) const
{
    return std::ranges::any_of(m_layers, [&](const Layer& layer) {
        // The cheap test comes first, as building a stroke's outline costs far more.
        if (!layer.bounds().contains(point))
            return false;
        return layer.pen.style() == Qt::NoPen
            ? layer.path.contains(point)
            : QPainterPathStroker(layer.pen).createStroke(layer.path).contains(point);
    });
}

bool Canvas::Layer::isPlainBox() const
{
    // A path with nothing but a start paints nothing and so doesn't stand in the way of the
    // others.
    if (path.isEmpty())
        return true;
    // One rectangle is a move and four lines, five elements. Two rectangles in one layer have more
    // and don't pass.
    if (pen.style() != Qt::NoPen || brush.style() != Qt::SolidPattern || path.elementCount() != 5)
        return false;
    for (int i = 1; i < 5; ++i) {
        const auto from = path.elementAt(i - 1);
        const auto to = path.elementAt(i);
        if (!to.isLineTo() || (from.x != to.x && from.y != to.y))
            return false;
    }
    return true;
}

void Canvas::paint(QPainter& painter) const
{
    if (m_layers.empty())
        return;
    // Up to `TxScale` there is only moving and scaling, which keeps the edges of a box level and
    // upright.
    const bool upright = painter.worldTransform().type() <= QTransform::TxScale;
    if (upright && std::ranges::all_of(m_layers, &Layer::isPlainBox)) // often as large as the window
        draw(painter);
    else
        m_picture.draw(
            painter, m_revision, [this](const QTransform& toDevice) { return toDevice.mapRect(bounds()); },
            [this](QPainter& inner) { draw(inner); });
}

void Canvas::draw(QPainter& painter) const
{
    for (const Layer& layer : m_layers) {
        painter.setPen(layer.pen);
        painter.setBrush(layer.brush);
        painter.drawPath(layer.path);
    }
}
