#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"

#include <QPointF>

/// What stands on one cell, bottom first.
using CellStack = std::vector<Ref<IsoEngineItemInstanceVO>>;

/// The engine's grid. Positions count from its origin and may be negative.
class IsoEngineGridVo : public Object {
public:
    IsoEngineGridVo(int width, int height, QPointF origin)
        : origin(origin)
        , bounds(width, height)
        , content(size_t(width) * height)
        , m_width(width)
        , m_height(height)
    {
    }

    const QPointF origin; // the cell of position (0, 0), counted from the grid's corner
    const QPointF bounds; // width and height in cells
    std::vector<std::optional<CellStack>> content; // row by row; none where nothing has ever stood

    /// The place of a position's cell in `content`; -1 outside the grid.
    int indexOf(int x, int y) const
    {
        const int column = int(x + origin.x()), row = int(y + origin.y());
        const bool inside = column >= 0 && column < m_width && row >= 0 && row < m_height;
        return inside ? column + row * m_width : -1;
    }
    /// None outside the grid and where nothing has ever stood.
    const CellStack* stackAt(int x, int y) const
    {
        const int index = indexOf(x, y);
        return index >= 0 && content[index] ? &*content[index] : nullptr;
    }

private:
    const int m_width, m_height;
};

/// What the map of free cells tells of a cell.
namespace IsoEngineCellState {
constexpr int AVAILABILITY_FREE = -1; // under an object that unlocks area
constexpr int AVAILABILITY_BLOCKED = 0;
} // namespace IsoEngineCellState
