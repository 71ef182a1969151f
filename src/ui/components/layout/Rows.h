#pragma once

#include "ui/components/layout/PooledLayout.h"

/// Side by side, each as far from the last as all are. The step is measured on the first element if no width
/// is given.
class HLayout : public PooledLayout {
public:
    /// Reversed, the row grows to the left of its origin.
    explicit HLayout(double elementWidth = -1, double margin = 0, bool reversed = false)
        : m_margin(margin)
        , m_step(elementWidth + margin)
        , m_reversed(reversed)
    {
    }

    std::optional<QPointF> getElementSize() override { return QPointF(m_step, 0); }
    std::optional<QPointF> getContentSize() override { return QPointF(m_numElements * m_step - m_margin, 0); }
    std::optional<QPointF> getPositionOf(const Ref<IRenderer>& renderer, int index) override;
    double getElementMargin() const { return m_margin; }

    /// Opens a gap before the first element whose middle lies right of a point of the stage, to show where
    /// something would be inserted. No width or no point closes it.
    virtual void setSpacing(double width, std::optional<QPointF> point);
    /// Where something dropped on that point of the stage belongs: a whole number is the place before that
    /// element, a fraction lies within it.
    double getIndexAt(QPointF point) const;

protected:
    void place() override;
    /// Where the first element stands, and the x of one at a place of the row.
    virtual double start() const { return m_reversed ? m_step : 0; }
    virtual double xAt(double position) const;
    bool hasGap() const { return m_spacingGlobal && m_spacingWidth > 0; }

    double m_margin;
    double m_step;
    double m_spacingWidth = 0;

private:
    bool m_reversed;
    std::optional<QPointF> m_spacingGlobal; // on the stage
};

/// A row in the middle of a width.
class HCenterLayout : public HLayout {
public:
    explicit HCenterLayout(double size, double elementWidth = -1, double margin = 0)
        : HLayout(elementWidth, margin)
        , m_size(size)
    {
    }

    std::optional<QPointF> getContentSize() override { return QPointF(m_size, 0); }
    std::optional<QPointF> getPositionOf(const Ref<IRenderer>&, int) override { return {}; }
    void setSpacing(double width, std::optional<QPointF> point) override
    {
        HLayout::setSpacing(width + m_margin, point);
    }

protected:
    double start() const override;
    double xAt(double position) const override { return position; }

private:
    double m_size;
};
