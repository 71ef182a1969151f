#pragma once

#include "runtime/time/Clock.h"

#include "localbackend/LocalBackend.h"

/// While one lives, time passes in the backend as it does in the game, frame by frame: neither runs ahead of
/// the other.
class SharedTime : public Object {
public:
    explicit SharedTime(LocalBackend& backend);
    ~SharedTime() override;

    /// Takes in what has come from outside. Called before each step of the clock, it lets hardly any time
    /// pass while the machine works on something: tests see the same on a slow or busy one.
    static void receive();

private:
    void passOn();

    inline static const LocalBackend* s_backend = nullptr;
    LocalBackend& m_backend;
    const double m_start = Clock::get().now();
    std::int64_t m_passed = 0; // ms that the backend knows of
};
