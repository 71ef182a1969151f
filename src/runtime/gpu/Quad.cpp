/*
 * Gives surfaces their shape and draws plain quads and triangles. A surface is a rectangle of its
 * size until a corner is moved; from then on its four stored corners count, and bounds, hits and
 * drawing go through fromUnit(). Upright quads are filled without smooth edges so that neighbours
 * join, while slanted shapes go through fillSmoothly(). A triangle turns its three corner
 * opacities into one linear gradient.
 */
#include "runtime/gpu/Quad.h"

#include "runtime/gpu/Painting.h"

#include <QLinearGradient>

namespace gpu {

QPointF Surface::corner(int number) const
{
    if (m_corners)
        return m_corners->at(number);
    return { number % 2 ? m_size.width() : 0, number / 2 ? m_size.height() : 0 };
}

void Surface::setCorner(int number, QPointF position)
{
    if (number < 0 || number > BOTTOM_RIGHT)
        throw ArgumentError(QString("a surface has no corner %1").arg(number));
    if (!m_corners)
        m_corners = std::make_unique<Corners>(Corners { corner(0), corner(1), corner(2), corner(3) });
    m_corners->at(number) = position;
    changed();
}

void Surface::setSize(QSizeF size)
{
    // Moved corners would hide the new size, since corner() reads them first.
    m_corners.reset();
    set(m_size, size);
}

// The fourth corner is not read but follows from the others: with (0, 0), (10, 2) and (0, 5) the
// point (1, 1) goes to (10, 7).
QTransform Surface::fromUnit() const
{
    const QPointF origin = corner(TOP_LEFT);
    const QPointF across = corner(TOP_RIGHT) - origin;
    const QPointF down = corner(BOTTOM_LEFT) - origin;
    return { across.x(), across.y(), down.x(), down.y(), origin.x(), origin.y() };
}

QRectF Surface::ownBounds() const { return m_corners ? fromUnit().mapRect(UNIT) : QRectF(QPointF(), m_size); }

bool Surface::hitsSelf(QPointF point) const
{
    if (!m_corners)
        return holds(ownBounds(), point);
    // The point is taken back into the unit box, because the bounds of a slanted shape hold more
    // than the shape. One that is pressed flat has no way back and is never hit.
    bool hasArea = false;
    const QTransform toUnit = fromUnit().inverted(&hasArea);
    return hasArea && holds(UNIT, toUnit.map(point));
}

void Surface::copyPlace(Surface& to) const
{
    to.m_size = m_size;
    to.m_corners = m_corners ? std::make_unique<Corners>(*m_corners) : nullptr;
    to.setTransform(transform());
    to.setAlpha(alpha());
    to.setVisible(visible());
}

Ref<Surface> Quad::copy() const
{
    const auto quad = make<Quad>(0, 0, m_color);
    copyPlace(*quad);
    return quad;
}

void Quad::drawSelf(QPainter& painter) const
{
    const QColor color = QColor::fromRgb(m_color);
    if (hasFreeCorners()) {
        fillSmoothly(painter, fromUnit().map(QPolygonF(UNIT)), color);
        return;
    }
    const RenderHint joinsNeighbours(painter, QPainter::Antialiasing, false);
    painter.fillRect(ownBounds(), color);
}

void Triangle::setCornerAlpha(int corner, double alpha)
{
    m_alphas.at(corner) = alpha;
    changed();
}

QRectF Triangle::ownBounds() const { return { 0, 0, m_corners[BASE_RIGHT].x(), m_corners[BASE_RIGHT].y() }; }

bool Triangle::hitsSelf(QPointF point) const
{
    // At height y the triangle reaches y / height of half its width to each side; multiplying out
    // avoids dividing by the height. In one of 20 by 10, (13, 4) gives 30 <= 40 and hits, (15, 4)
    // gives 50 and misses.
    const double fromMiddle = std::abs(point.x() - m_corners[APEX].x());
    return holds(ownBounds(), point)
        && fromMiddle * m_corners[BASE_RIGHT].y() <= point.y() * m_corners[APEX].x();
}

void Triangle::drawSelf(QPainter& painter) const
{
    // The opacity is linear over the plane, so it is a gradient along its steepest way, (x, y).
    const QPointF apex = m_corners[APEX];
    const QPointF left = m_corners[BASE_LEFT] - apex;
    const QPointF right = m_corners[BASE_RIGHT] - apex;
    const double changeLeft = m_alphas[BASE_LEFT] - m_alphas[APEX];
    const double changeRight = m_alphas[BASE_RIGHT] - m_alphas[APEX];
    // Solves two equations: going along `left` must change the opacity by changeLeft, and along
    // `right` by changeRight.
    const double area = left.x() * right.y() - left.y() * right.x();
    const QPointF steepest = QPointF(changeLeft * right.y() - changeRight * left.y(),
                                 changeRight * left.x() - changeLeft * right.x())
        / area;
    const double steepness = QPointF::dotProduct(steepest, steepest);

    QColor color = QColor::fromRgb(m_color);
    color.setAlphaF(m_alphas[APEX]);
    QBrush brush = color;
    // The step over which opacity rises from 0 to 1 is steepest / steepness. For 20 by 10 with 1
    // at the apex and 0 at the base, steepest is (0, -0.1) and the step (0, -10): the gradient
    // runs from (10, 10) up to (10, 0). Equal opacities have no slope and keep the flat colour.
    if (steepness > 0) {
        const QPointF fromClearToFull = steepest / steepness;
        const QPointF clear = apex - fromClearToFull * m_alphas[APEX];
        QLinearGradient gradient(clear, clear + fromClearToFull);
        color.setAlphaF(0);
        gradient.setColorAt(0, color);
        color.setAlphaF(1);
        gradient.setColorAt(1, color);
        brush = gradient;
    }
    fillSmoothly(painter, QPolygonF(QList<QPointF>(m_corners.begin(), m_corners.end())), brush);
}

} // namespace gpu
