/*
 * Places elements lane by lane, walking from cell to cell, and computes the size of the whole grid
 * from the cell size and margin. Placement takes a missing cell size from the first element.
 */
#include "ui/components/layout/Grids.h"

#include <cmath>

void GridLayout::place()
{
    if (!m_elementSize && !m_elements.empty())
        m_elementSize = QPointF(nodeAt(0).width(), nodeAt(0).height());
    const QPointF margin = m_margin.value_or(QPointF());
    // A given size of 0 or less leaves that axis to the element's own size. Rounding up makes 20.3
    // take 21.
    const auto cell = [](double given, double own) { return std::ceil(given > 0 ? given : own); };

    double x = 0, y = 0; // always whole
    for (int i = 0; i < m_numElements; ++i) {
        Node& node = nodeAt(i);
        node.setPosition(x, y);
        const double right = std::trunc(x + cell(m_elementSize->x(), node.width()) + margin.x());
        const double below = std::trunc(y + cell(m_elementSize->y(), node.height()) + margin.y());
        const bool isLast = i % m_length == m_length - 1;
        if (m_lane == Lane::Row) {
            x = isLast ? 0 : right;
            y = isLast ? below : y;
        } else {
            y = isLast ? 0 : below;
            x = isLast ? right : x;
        }
    }
}

std::optional<QPointF> GridLayout::getContentSize()
{
    if (!m_elementSize || !m_margin)
        return {};
    const int along = std::min(m_numElements, m_length);
    // The division rounds up: seven elements in lanes of three need (7 + 2) / 3 = 3 lanes.
    const int lanes = (m_numElements + m_length - 1) / m_length;
    const QPointF cells = m_lane == Lane::Row ? QPointF(along, lanes) : QPointF(lanes, along);
    const QPointF step = *m_elementSize + *m_margin;
    return QPointF(cells.x() * step.x(), cells.y() * step.y()) - *m_margin;
}
