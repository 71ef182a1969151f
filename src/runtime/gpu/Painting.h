#pragma once

#include <QPainter>

namespace gpu {

inline constexpr QRectF UNIT(0, 0, 1, 1);

/// Switches a hint of the painter for a while; costs next to nothing where it is as wished already.
class RenderHint {
public:
    RenderHint(QPainter& painter, QPainter::RenderHint hint, bool on)
        : m_painter(painter)
        , m_hint(hint)
        , m_before(painter.testRenderHint(hint))
        , m_changed(m_before != on)
    {
        if (m_changed)
            m_painter.setRenderHint(hint, on);
    }
    ~RenderHint()
    {
        if (m_changed)
            m_painter.setRenderHint(m_hint, m_before);
    }
    RenderHint(const RenderHint&) = delete;

private:
    QPainter& m_painter;
    QPainter::RenderHint m_hint;
    bool m_before;
    bool m_changed;
};

/// Fills a polygon whose edges may be slanted.
inline void fillSmoothly(QPainter& painter, const QPolygonF& polygon, const QBrush& brush)
{
    const RenderHint smoothEdges(painter, QPainter::Antialiasing, true);
    painter.setPen(Qt::NoPen);
    painter.setBrush(brush);
    painter.drawPolygon(polygon);
}

} // namespace gpu
