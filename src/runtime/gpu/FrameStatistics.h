#pragma once

#include "runtime/text/TextField.h"

namespace gpu {

/// Tells developers how many frames a second the program reaches, at the left edge of the screen.
class FrameStatistics : public TextField {
public:
    FrameStatistics();

private:
    void count();

    int m_frames = 0;
    double m_since; // ms
};

} // namespace gpu
