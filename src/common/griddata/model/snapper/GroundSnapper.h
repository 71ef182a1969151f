#pragma once

#include "isoengine/model/IPositionValidator.h"

/// Puts ground pieces onto a lattice of their own size.
class GroundSnapper : public IPositionSnapper {
public:
    /// A piece that is moved with what stands on it takes that along.
    QPointF snapPosition(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) override;
};
