/*
 * Centres a row of elements by adding up their widths first.
 */
#include "common/ui/layout/DynamicHCenterLayout.h"

#include "runtime/core/Reading.h"

void DynamicHCenterLayout::place()
{
    if (m_step - m_margin < 1 && !m_elements.empty())
        m_step = roundHalfUp(nodeAt(0).width() + m_margin);
    // Starts at minus one margin because n elements have n - 1 gaps: two of 50 with a margin of 10
    // make 110.
    double total = -m_margin;
    for (int i = 0; i < m_numElements; ++i)
        total += nodeAt(i).width() + m_margin;
    double x = (m_width - total) / 2;
    for (int i = 0; i < m_numElements; ++i) {
        Node& node = nodeAt(m_reverse ? m_numElements - 1 - i : i);
        node.setX(x);
        x += node.width() + m_margin;
    }
}
