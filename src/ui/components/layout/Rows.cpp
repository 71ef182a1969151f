/*
 * Places elements along one line at equal steps and tells which place a point of the stage hits.
 * `place` walks the shown elements from `start` and turns each position into an x with `xAt`; a
 * subclass can replace both. The gap and the hit test read where the nodes stand now, so they
 * build on the placing before.
 */
#include "ui/components/layout/Rows.h"

#include "runtime/display/Container.h"

void HLayout::place()
{
    if (m_step - m_margin < 1 && !m_elements.empty())
        m_step = nodeAt(0).width() + m_margin;

    std::optional<double> gap; // in the coordinates of the elements' parent
    if (hasGap() && m_numElements > 0)
        if (const auto parent = nodeAt(0).parent())
            gap = parent->toLocal(*m_spacingGlobal).x();
    double position = start();
    for (int i = 0; i < m_numElements; ++i) {
        Node& node = nodeAt(i);
        // The node still has its x from the last placing here, while `position` is already the new
        // one. The reset keeps the gap from opening twice.
        if (gap && node.x() + node.width() / 2 > *gap) {
            position += m_spacingWidth;
            gap.reset();
        }
        node.setX(xAt(position));
        position += m_step;
    }
}

double HLayout::xAt(double position) const
{
    return m_reversed ? -std::trunc(position) : std::trunc(position);
}

std::optional<QPointF> HLayout::getPositionOf(const Ref<IRenderer>&, int index)
{
    return m_reversed ? QPointF(-std::trunc((index + 1) * m_step), 0) : QPointF(index * m_step, 0);
}

void HLayout::setSpacing(double width, std::optional<QPointF> point)
{
    m_spacingWidth = width;
    m_spacingGlobal = point;
    place();
}

double HLayout::getIndexAt(QPointF point) const
{
    const auto parent = m_numElements > 0 ? nodeAt(0).parent() : Ref<Container>();
    if (!parent)
        return m_numElements;
    const double x = parent->toLocal(point).x();
    for (int i = 0; i < m_numElements; ++i) {
        const Node& node = nodeAt(i);
        if (x < node.x())
            return i;
        if (const double width = node.width(); x < node.x() + width)
            return i + (x - node.x()) / width;
    }
    return m_numElements;
}

double HCenterLayout::start() const
{
    // The last element has no margin after it: three with a step of 60 and a margin of 10 take
    // 170, so in a width of 400 they start at 115.
    const double total = m_step * m_numElements + (hasGap() ? m_spacingWidth : 0) - m_margin;
    return m_size / 2 - total / 2;
}
