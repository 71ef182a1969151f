#pragma once

#include "runtime/gpu/Sprite.h"

/// White rays that turn slowly around the node's origin, in the GPU tree.
class RayUi : public Object {
public:
    /// As wide as that.
    explicit RayUi(double size);

    const Ref<gpu::Sprite>& displayObject() const { return m_container; }
    void dispose();

private:
    void turn();

    const Ref<gpu::Sprite> m_container = make<gpu::Sprite>();
    int m_frames = 0;
};
