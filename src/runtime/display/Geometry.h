#pragma once

#include <QRectF>

/// Whether a box holds a point. Its left and upper edges belong to it, the others to its neighbours.
inline bool holds(const QRectF& box, QPointF point)
{
    return point.x() >= box.left() && point.x() < box.right() && point.y() >= box.top()
        && point.y() < box.bottom();
}
