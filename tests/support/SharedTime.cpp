#include "support/SharedTime.h"

#include "runtime/time/Background.h"

#include <QElapsedTimer>

SharedTime::SharedTime(LocalBackend& backend)
    : m_backend(backend)
{
    s_backend = &backend;
    backend.holdClock();
    Clock::get().onFrame({ this, &SharedTime::passOn }, Lifetime::Process);
}

SharedTime::~SharedTime() { s_backend = nullptr; }

void SharedTime::passOn()
{
    const auto passed = std::int64_t(Clock::get().now() - m_start);
    m_backend.shiftClock(passed - std::exchange(m_passed, passed));
}

void SharedTime::receive()
{
    constexpr int STEP = 10, LONGEST = 100; // ms; some of what is awaited needs the clock to go on
    constexpr int CONNECTIONS = 6; // if answers are late on purpose on all of them, other requests wait, too
    QElapsedTimer real;
    real.start();
    int late = 0;
    do {
        late = s_backend ? s_backend->delayed() : 0;
        background::receive(background::Awaited::count() > late ? STEP : 0);
    } while (
        s_backend && background::Awaited::count() > late && late < CONNECTIONS && real.elapsed() < LONGEST);
}
