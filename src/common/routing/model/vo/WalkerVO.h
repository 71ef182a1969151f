#pragma once

#include "common/routing/model/vo/PathCellVO.h"

#include <deque>

/// Somebody who strolls over the roads, from cell to cell.
class WalkerVO : public Object {
public:
    // The sides through which the walker enters and leaves the current cell: "N", "E", "S" or "W".
    QString startPosition, endPosition;
    Ref<PathCellVO> previousPathCell, currentPathCell, nextPathCell;
    std::deque<Ref<PathCellVO>> path; // what comes after the next cell
    int livecycles = 0; // so many ways are still begun; the last one leads out
    bool isLeaving = false; // looks for a way out
};
