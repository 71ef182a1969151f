/*
 * Stacks elements vertically, at an even step or each by its own height. Placement comes first, as
 * it measures a missing step on which `VLayout` bases its sizes and positions.
 */
#include "ui/components/layout/Columns.h"

#include "runtime/core/Reading.h"
#include "runtime/display/Container.h"

void VLayout::measureStep()
{
    // The difference is the element height. The default of -1 with a margin of 5 makes the step 4,
    // so it is measured: a first element 20 high gives 25.
    if (m_step - m_margin < 1 && !m_elements.empty())
        m_step = roundHalfUp(nodeAt(0).height() + m_margin);
}

void VLayout::place()
{
    measureStep();
    for (int i = m_numElements - 1; i >= 0; --i) {
        Node& node = nodeAt(i);
        node.setY(slotOf(i) * m_step);
        if (const auto parent = node.parent(); parent && m_reverse)
            parent->setIndex(&node, parent->size() - 1 - i);
    }
}

std::optional<QPointF> VLayout::getPositionOf(const Ref<IRenderer>&, int index)
{
    return QPointF(0, slotOf(index) * m_step);
}

void DynamicVLayout::place()
{
    measureStep();
    double position = 0;
    for (int slot = 0; slot < m_numElements; ++slot) {
        Node& node = nodeAt(slotOf(slot));
        node.setY(m_reverse ? std::trunc(position) : position);
        position += node.height() + m_margin;
    }
}

std::optional<QPointF> DynamicVLayout::getContentSize()
{
    if (m_numElements == 0)
        return QPointF();
    const auto parent = nodeAt(0).parent();
    if (parent->revision() != m_measuredRevision) { // it takes long, and scrolling asks each time
        m_contentSize = QPointF(parent->width(), parent->height());
        m_measuredRevision = parent->revision();
    }
    return m_contentSize;
}

std::optional<QPointF> DynamicVLayout::getPositionOf(const Ref<IRenderer>& renderer, int index)
{
    if (index < 0 || index >= m_numElements)
        return QPointF();
    const int slot = slotOf(index);
    // A share of the element's own height is added, from none at the top to all at the bottom.
    // Three elements 20 high without margin give 0, 30 and 60.
    double y = renderer->displayObject()->height() * slot / (m_numElements - 1.0);
    for (int above = 0; above < slot; ++above)
        y += nodeAt(slotOf(above)).height() + m_margin;
    return QPointF(0, y);
}
