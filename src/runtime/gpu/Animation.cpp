#include "runtime/gpu/Animation.h"

#include "runtime/gpu/Layer.h"

namespace gpu {

Animation::Animation(const Frames& frames, double framesPerSecond)
    : Image(frames.empty() ? make<Texture>(QImage()) : frames.front())
    , m_frames(frames)
    , m_framesPerSecond(framesPerSecond)
{
}

void Animation::setFrames(const Frames& frames)
{
    m_frames = frames;
    advance(0);
}

void Animation::advance(double milliseconds)
{
    if (m_frames.empty())
        return;
    const int count = int(m_frames.size());
    const double length = count * 1000 / m_framesPerSecond;
    m_time += milliseconds;
    m_time = m_looping ? std::fmod(m_time, length) : std::min(m_time, length);
    m_current = std::min(int(m_time * m_framesPerSecond / 1000), count - 1);
    setTexture(m_frames[m_current]);
}

void Animation::dispose()
{
    if (const auto layer = Layer::current())
        layer->removeAnimation(this);
    Image::dispose();
}

} // namespace gpu
