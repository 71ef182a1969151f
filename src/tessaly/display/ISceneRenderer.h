#pragma once

#include "runtime/core/Object.h"

class IsoContainer;

/// Does something to a scene or group in which something has changed, such as bringing it into order.
class ISceneRenderer : public Object {
public:
    virtual void renderScene(IsoContainer& scene) = 0;
};
