#pragma once

#include "runtime/core/Signal.h"
#include "runtime/time/Clock.h"

/// Ticks again and again, or so many times. After a pause of the program it ticks once, not once per missed
/// tick.
class Timer : public Object {
public:
    static constexpr int ENDLESS = 0;

    explicit Timer(double delay, int repeatCount = ENDLESS, Lifetime = Lifetime::Run);
    ~Timer() override;

    Signal<Ref<Timer>> tickSignal;
    Signal<Ref<Timer>> completeSignal; // after the last of its ticks

    /// No effect while it runs.
    void start();
    void stop();
    /// Stops and forgets the ticks so far.
    void reset();

    bool isRunning() const { return m_ticket != 0; }
    int currentCount() const { return m_count; }
    double delay() const { return m_delay; }
    /// May change inside the timer's own tick. A running timer begins its wait anew.
    void setDelay(double delay);

private:
    void tick();
    void schedule();

    double m_delay;
    int m_repeatCount;
    Lifetime m_lifetime;
    int m_count = 0;
    Clock::Ticket m_ticket = 0;
};
