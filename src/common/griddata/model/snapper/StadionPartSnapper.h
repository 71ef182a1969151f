#pragma once

#include "isoengine/model/IPositionValidator.h"

class IsoEngineItemInstanceProxy;

/// Puts a part of the stadium onto the nearest thing of its size that it can stand on.
class StadionPartSnapper : public IPositionSnapper {
public:
    explicit StadionPartSnapper(const Ref<IsoEngineItemInstanceProxy>& isoEngineItemInstanceProxy);

    /// Without such a thing, and with others on it, it stays where it is.
    QPointF snapPosition(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) override;

private:
    const Ref<IsoEngineItemInstanceProxy> m_instances;
};
