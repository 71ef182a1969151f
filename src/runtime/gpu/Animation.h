#pragma once

#include "runtime/gpu/Image.h"

namespace gpu {

/// Shows textures one after another while it is on the layer's clock (`Layer::addAnimation`).
class Animation : public Image {
public:
    using Frames = std::vector<Ref<Texture>>;

    explicit Animation(const Frames& frames, double framesPerSecond = 12);

    const Frames& frames() const { return m_frames; }
    /// May change while it runs.
    void setFrames(const Frames& frames);
    int currentFrame() const { return m_current; }

    /// If not, it stays on its last frame.
    void setLooping(bool looping) { m_looping = looping; }

    void advance(double milliseconds);
    void dispose() override;

private:
    Frames m_frames;
    double m_framesPerSecond;
    double m_time = 0; // ms since the first frame
    int m_current = 0;
    bool m_looping = true;
};

} // namespace gpu
