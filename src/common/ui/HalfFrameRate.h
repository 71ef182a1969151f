#pragma once

#include "runtime/time/Clock.h"

/// While anybody holds one, the game is drawn 30 times a second in place of 60.
class HalfFrameRate {
public:
    HalfFrameRate()
    {
        if (++s_count == 1)
            Clock::get().setFrameRate(30);
    }
    ~HalfFrameRate()
    {
        if (--s_count == 0)
            Clock::get().setFrameRate(60);
    }
    HalfFrameRate(const HalfFrameRate&) = delete;
    HalfFrameRate& operator=(const HalfFrameRate&) = delete;

private:
    inline static int s_count = 0;
};
