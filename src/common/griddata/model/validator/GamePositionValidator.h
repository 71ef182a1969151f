/*
 * Shifts the position by the grid's origin and tests both corners: with origin 10, bounds 20 and
 * size 5, -10 to 5 passes.
 */
#pragma once

#include "isoengine/model/IPositionValidator.h"

/// Keeps objects wholly on the grid.
class GamePositionValidator : public IPositionValidator {
public:
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) override
    {
        const QPointF from = object->position.flat() + grid->origin;
        const QPointF to = from + object->bounds.flat();
        return from.x() >= 0 && from.y() >= 0 && to.x() <= grid->bounds.x() && to.y() <= grid->bounds.y();
    }
};
