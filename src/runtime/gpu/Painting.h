#pragma once

#include "runtime/display/Painting.h"

namespace gpu {

inline constexpr QRectF UNIT(0, 0, 1, 1);

/// Fills a polygon whose edges may be slanted.
inline void fillSmoothly(QPainter& painter, const QPolygonF& polygon, const QBrush& brush)
{
    const RenderHint smoothEdges(painter, QPainter::Antialiasing, true);
    painter.setPen(Qt::NoPen);
    painter.setBrush(brush);
    painter.drawPolygon(polygon);
}

} // namespace gpu
