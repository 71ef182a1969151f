#pragma once

#include "runtime/gpu/Sprite.h"

/// The root of the GPU tree: the stadium with what floats above it, and the popups on top.
class GpuUi : public gpu::Sprite {
public:
    GpuUi();

    const Ref<gpu::Sprite> isoEngineContainer = make<gpu::Sprite>();
    const Ref<gpu::Sprite> overlayContainer = make<gpu::Sprite>();

    /// Where little of the stadium is seen, its picture may stand still: painting it takes most of the time.
    enum class Stadium { Moving, Still, Hidden };
    void showStadium(Stadium how);

private:
    class StillStadium;
    const Ref<StillStadium> m_still;
};
