#pragma once

#include "ui/components/layout/PooledLayout.h"

/// Fills lanes of so many elements each, one after the other. Cells are as large as the first element if no
/// size is given.
class GridLayout : public PooledLayout {
public:
    /// None as long as the element size or the margin is missing.
    std::optional<QPointF> getContentSize() override;
    std::optional<QPointF> getElementSize() override { return m_elementSize; }

protected:
    enum class Lane { Row, Column };
    GridLayout(Lane lane, int length, std::optional<QPointF> elementSize, std::optional<QPointF> margin)
        : m_lane(lane)
        , m_elementSize(elementSize)
        , m_margin(margin)
    {
        setLength(length);
    }
    void setLength(int length) { m_length = std::max(1, length); }
    void place() override;

private:
    Lane m_lane;
    int m_length = 1;
    std::optional<QPointF> m_elementSize, m_margin;
};

/// Row by row.
class HGridLayout : public GridLayout {
public:
    explicit HGridLayout(
        int columns, std::optional<QPointF> elementSize = {}, std::optional<QPointF> margin = {})
        : GridLayout(Lane::Row, columns, elementSize, margin)
    {
    }
    /// From the next placement on.
    void setNumberOfColumns(int columns) { setLength(columns); }
};

/// Column by column.
class VGridLayout : public GridLayout {
public:
    explicit VGridLayout(
        int rows, std::optional<QPointF> elementSize = {}, std::optional<QPointF> margin = {})
        : GridLayout(Lane::Column, rows, elementSize, margin)
    {
    }
};
