#pragma once

#include "runtime/time/Clock.h"

#include "localbackend/LocalBackend.h"

/// While one lives, time passes in the backend as it does in the game, frame by frame: on a busy machine,
/// too, neither runs ahead of the other.
class SharedTime : public Object {
public:
    explicit SharedTime(LocalBackend& backend)
        : m_backend(backend)
    {
        backend.holdClock();
        Clock::get().onFrame({ this, &SharedTime::passOn }, Lifetime::Process);
    }

private:
    void passOn()
    {
        const auto passed = std::int64_t(Clock::get().now() - m_start);
        m_backend.shiftClock(passed - std::exchange(m_passed, passed));
    }

    LocalBackend& m_backend;
    const double m_start = Clock::get().now();
    std::int64_t m_passed = 0; // ms that the backend knows of
};
