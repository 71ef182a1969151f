#pragma once

#include "ui/components/layout/PooledLayout.h"

/// Side by side in the middle of a width, each element as wide as it is.
class DynamicHCenterLayout : public PooledLayout {
public:
    explicit DynamicHCenterLayout(
        double width, double elementWidth = -1, double margin = 0, bool reverse = false)
        : m_width(width)
        , m_margin(margin)
        , m_step(elementWidth + margin)
        , m_reverse(reverse)
    {
    }

    std::optional<QPointF> getElementSize() override { return QPointF(m_step, 0); }

protected:
    void place() override;

private:
    double m_width;
    double m_margin;
    double m_step; // only told, not used to place
    bool m_reverse;
};
