/*
 * Waits on the shared clock for one delay at a time and books the next wait from within each tick.
 * The ticket of the booked wait doubles as the running state, so zero means stopped.
 */
#include "runtime/time/Timer.h"

Timer::Timer(double delay, int repeatCount, Lifetime lifetime)
    : m_delay(delay)
    , m_repeatCount(repeatCount)
    , m_lifetime(lifetime)
{
}

Timer::~Timer() { stop(); }

void Timer::start()
{
    if (!isRunning())
        schedule();
}

void Timer::stop()
{
    Clock::get().cancel(m_ticket);
    m_ticket = 0;
}

void Timer::reset()
{
    stop();
    m_count = 0;
}

void Timer::setDelay(double delay)
{
    m_delay = delay;
    if (isRunning()) {
        stop();
        schedule();
    }
}

void Timer::schedule()
{
    // At least a millisecond, so that a timer without delay leaves the others their turn.
    m_ticket = Clock::get().after(std::max(1.0, m_delay), Callback<>(this, &Timer::tick), m_lifetime);
}

void Timer::tick()
{
    const Ref<Timer> alive(this);
    ++m_count;
    const bool last = m_repeatCount != ENDLESS && m_count >= m_repeatCount;
    m_ticket = 0;
    // Booked before the listeners hear of the tick, so that a stop() or setDelay() from one of
    // them acts on the new wait.
    if (!last)
        schedule();
    tickSignal.dispatch(alive);
    if (last)
        completeSignal.dispatch(alive);
}
