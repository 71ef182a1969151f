#include "runtime/gpu/FrameStatistics.h"

#include "runtime/display/Stage.h"
#include "runtime/time/Clock.h"

namespace gpu {

FrameStatistics::FrameStatistics()
    : m_since(Clock::get().now())
{
    setDefaultFormat({ .size = 16, .color = 0xFFFFFF });
    setBackgroundColor(0x000000);
    setAutoSize(AutoSize::Left);
    Clock::get().onFrame(this, &FrameStatistics::count);
}

void FrameStatistics::count()
{
    constexpr double SECOND = 1000;
    ++m_frames;
    const double passed = Clock::get().now() - m_since;
    if (passed < SECOND || !stage())
        return;
    setText(QString("%1 fps").arg(std::round(m_frames * SECOND / passed)));
    setY((stage()->stageHeight() - height()) / 2);
    m_frames = 0;
    m_since += passed;
}

} // namespace gpu
