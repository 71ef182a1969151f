#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"

#include <QPoint>

/// A road or fence in the network that they form.
class PathCellVO : public Object {
public:
    PathCellVO(const Ref<GameItemInstanceVO>& itemInstance, const QString& type)
        : coordinates(itemInstance->position.flat().toPoint())
        , type(type)
        , itemInstance(itemInstance)
    {
    }

    const QPoint coordinates; // the cell of the grid
    const QString type; // "road" or "fence"
    const Ref<GameItemInstanceVO> itemInstance;
    /// The cells of the same type on its north, east, south and west side, as far as there are any. One that
    /// has left the network keeps those that it had.
    std::vector<Ref<PathCellVO>> neighborCells;

    // Of the last search that has reached the cell.
    int search = 0;
    int costToReach = 0; // steps from the start
    PathCellVO* parentCell = nullptr; // the one before

    QString toString() const override
    {
        return QString("PathCell: %1/%2,%3/%4")
            .arg(coordinates.x())
            .arg(coordinates.y())
            .arg(itemInstance->position.x)
            .arg(itemInstance->position.y);
    }
};

using PathCells = std::vector<Ref<PathCellVO>>;
