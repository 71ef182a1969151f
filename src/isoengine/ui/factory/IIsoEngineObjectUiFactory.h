#pragma once

#include "runtime/core/Object.h"

class IIsoEngineObjectUi;
class IsoEngineConfigurationVO;
class IsoEngineObjectVO;

/// Makes the sprites of the objects of one class.
class IIsoEngineObjectUiFactory : public Object {
public:
    /// None for an object that isn't to be seen.
    virtual Ref<IIsoEngineObjectUi> createUi(
        const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options)
        = 0;
};
