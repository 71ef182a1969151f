#pragma once

#include "ui/components/layout/PooledLayout.h"

/// One below the other, each as far from the last as all are. The step is measured on the first element if no
/// height is given.
class VLayout : public PooledLayout {
public:
    /// Reversed, the first element stands lowest and lies above all others.
    explicit VLayout(double elementHeight = -1, double margin = 0, bool reverse = false)
        : m_margin(margin)
        , m_step(elementHeight + margin)
        , m_reverse(reverse)
    {
    }

    std::optional<QPointF> getElementSize() override { return QPointF(0, m_step); }
    std::optional<QPointF> getContentSize() override { return QPointF(0, m_numElements * m_step - m_margin); }
    std::optional<QPointF> getPositionOf(const Ref<IRenderer>& renderer, int index) override;

protected:
    void place() override;
    void measureStep();
    /// An element's place counted from the top.
    int slotOf(int index) const { return m_reverse ? m_numElements - 1 - index : index; }

    double m_margin;
    double m_step;
    bool m_reverse;
};

/// One below the other, each as high as it is.
class DynamicVLayout : public VLayout {
public:
    using VLayout::VLayout;

    /// An error as long as the elements stand nowhere.
    std::optional<QPointF> getContentSize() override;
    /// From the first element's top to the last one's bottom.
    std::optional<QPointF> getPositionOf(const Ref<IRenderer>& renderer, int index) override;

protected:
    void place() override;

private:
    QPointF m_contentSize;
    uint64_t m_measuredRevision = 0; // of the elements' parent
};
