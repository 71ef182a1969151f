#pragma once

#include "isoengine/model/IPositionValidator.h"

class IsoEngineProxy;
class ItemProxy;

/// Lets new ground only grow out of the ground that is there, and not beyond the grid. Large pieces stay away
/// from its middle.
class GroundPositionValidator : public IPositionValidator {
public:
    GroundPositionValidator(const Ref<IsoEngineProxy>& isoEngineProxy, const Ref<ItemProxy>& itemProxy);

    /// Of a piece that is moved with what stands on it, the piece counts.
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) override;

private:
    bool hasGround(int x, int y, const Ref<IsoEngineObjectVO>& but = {}) const;

    const Ref<IsoEngineProxy> m_isoEngineProxy;
    const Ref<ItemProxy> m_itemProxy;
};
