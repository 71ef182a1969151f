#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"

/// Keeps the engine's objects of one kind.
class IIsoEngineObjectProxy {
public:
    virtual ~IIsoEngineObjectProxy() = default;

    virtual bool isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const = 0;
    /// Takes an object in. What belongs on cells is put there.
    virtual void addObject(const Ref<IsoEngineObjectVO>& object) = 0;
    /// Gives an object up. Unless it is forced, an error tells that something stands on it, and all stays.
    virtual void removeObject(const Ref<IsoEngineObjectVO>& object, bool force) = 0;
    /// Puts an object that was taken off its cells back, where it now stands.
    virtual void addObjectToGrid(const Ref<IsoEngineObjectVO>& object) = 0;
    /// Takes an object off its cells, as `removeObject` does, but keeps it.
    virtual void removeObjectFromGrid(const Ref<IsoEngineObjectVO>& object, bool force) = 0;
    virtual void clear() = 0;
    /// Whether an object that is off its cells may stand where it is.
    virtual bool isPositionValid(const Ref<IsoEngineObjectVO>& object) = 0;
};
