#pragma once

#include "isoengine/model/vo/IsoEngineGridVo.h"

/// A rule of the game for the places of the object that is being placed or moved.
class IPositionValidator : public Object {
public:
    /// False forbids the object's position; true leaves the decision to the engine's own rules. There is no
    /// grid before its size is set. The answer for a position must stay the same during one drag.
    virtual bool isPositionValid(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) = 0;
};

/// Allows every position.
class IsoEnginePositionValidator : public IPositionValidator {
public:
    bool isPositionValid(const Ref<IsoEngineObjectVO>&, const Ref<IsoEngineGridVo>&) override { return true; }
};

/// Pulls an object that is being placed or moved to places that suit it.
class IPositionSnapper : public Object {
public:
    /// The position for an object that has just been moved under the finger.
    virtual QPointF snapPosition(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) = 0;
};
