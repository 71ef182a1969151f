#pragma once

#include "runtime/gpu/Sprite.h"

/// The root of the GPU tree: the stadium with what floats above it, and the popups on top.
class GpuUi : public gpu::Sprite {
public:
    GpuUi()
    {
        add(isoEngineContainer);
        add(overlayContainer);
    }

    const Ref<gpu::Sprite> isoEngineContainer = make<gpu::Sprite>();
    const Ref<gpu::Sprite> overlayContainer = make<gpu::Sprite>();
};
