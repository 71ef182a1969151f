#pragma once

#include "runtime/core/Callback.h"

#include <cstdint>
#include <map>
#include <vector>

/// What was started for the current run of the game is dropped by an in-process reload; the rest stays for
/// the process.
enum class Lifetime { Run, Process };

/// The one clock that frames, timers, delays and tweens run on. The program ties it to the display, a test
/// steps it.
///
/// A turn of the loop: due timers by due time, equal ones in the order started; when a frame is due, clips
/// advance, tweens step, frame listeners are called and the picture is drawn; last, the work posted to the
/// turn's end.
class Clock {
public:
    static Clock& get();

    /// Milliseconds since the program's start. They go on inside a handler.
    double now() const;
    /// Milliseconds since 1970.
    double wallTime() const;

    /// Calls once, after so many milliseconds. The answer cancels it.
    using Ticket = uint64_t;
    Ticket after(double milliseconds, const Callback<>& work, Lifetime = Lifetime::Run);
    void cancel(Ticket ticket);
    /// Runs once all handlers of this turn have returned.
    void atEndOfTurn(const Callback<>& work);

    /// Called once a frame, whether its owner is shown or not. One added during a frame starts with the next.
    void onFrame(const Callback<>& listener, Lifetime = Lifetime::Run);
    void offFrame(const Callback<>& listener);
    template <class Owner, class Method> void onFrame(Owner* owner, Method method)
    {
        onFrame(Callback<>(owner, method));
    }
    template <class Owner, class Method> void offFrame(Owner* owner, Method method)
    {
        offFrame(Callback<>(owner, method));
    }

    /// The runtime's own work in a frame, before and after the frame listeners.
    enum class Step { Clips, Tweens, Frame, Draw };
    void onStep(Step step, const Callback<>& work);

    double frameRate() const { return m_frameRate; }
    void setFrameRate(double framesPerSecond);

    /// From now on time passes only in `advance`.
    void stepByHand();
    /// Lets so much time pass, from one due moment to the next. The wall clock goes along.
    void advance(double milliseconds);
    /// Lets time pass inside a handler, as if its work had taken so long. Nothing runs.
    void spend(double milliseconds) { m_manualTime += milliseconds; }

    /// Runs everything that is due, as one turn. Milliseconds until something is due again.
    double runTurn();
    /// Drops all that belongs to the current run.
    void endRun();

private:
    Clock();

    struct Task {
        Callback<> work;
        Lifetime lifetime;
        Ticket ticket;
    };
    struct FrameListener : Object {
        Callback<> work;
        Lifetime lifetime = Lifetime::Run;
        bool removed = false;
    };

    void runDueTasks();
    void runFrame();
    void runEndOfTurn();
    double nextDue() const;

    std::multimap<double, Task> m_tasks;
    std::vector<Ref<FrameListener>> m_frameListeners;
    std::vector<Callback<>> m_steps[4];
    std::vector<Callback<>> m_endOfTurn;
    Ticket m_lastTicket = 0;
    double m_frameRate = 30;
    double m_nextFrame = 0;
    double m_manualTime = 0;
    double m_manualWallTime = 0;
    bool m_byHand = false;
};
