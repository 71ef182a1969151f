/*
 * Keeps the time and runs what has become due. Tasks are sorted by due time; `runTurn` runs the
 * due ones, then a frame if its moment has come, then the work posted to the turn's end, and tells
 * how long to wait. Time comes from a running timer or, after `stepByHand`, from a number that
 * `advance` and `spend` move on. Lists are copied or emptied before their callbacks run, so
 * handlers may change them.
 */
#include "runtime/time/Clock.h"

#include "runtime/app/Errors.h"

#include <QDateTime>
#include <QElapsedTimer>

namespace {

const QElapsedTimer& sinceStart()
{
    static const QElapsedTimer timer = [] {
        QElapsedTimer started;
        started.start();
        return started;
    }();
    return timer;
}

} // namespace

// Starts the timer now, not when the time is first asked for.
Clock::Clock() { sinceStart(); }

Clock& Clock::get()
{
    static auto& clock = *new Clock;
    return clock;
}

double Clock::now() const { return m_byHand ? m_manualTime : double(sinceStart().elapsed()); }

double Clock::wallTime() const
{
    return m_byHand ? m_manualWallTime + m_manualTime : double(QDateTime::currentMSecsSinceEpoch());
}

Clock::Ticket Clock::after(double milliseconds, const Callback<>& work, Lifetime lifetime)
{
    const double delay = milliseconds > 0 ? milliseconds : 0; // also for NaN
    // Equal keys keep their order of insertion, so tasks due together run in the order of their
    // tickets.
    m_tasks.emplace(now() + delay, Task { work, lifetime, ++m_lastTicket });
    return m_lastTicket;
}

void Clock::cancel(Ticket ticket)
{
    std::erase_if(m_tasks, [ticket](const auto& task) { return task.second.ticket == ticket; });
}

void Clock::atEndOfTurn(const Callback<>& work) { m_endOfTurn.push_back(work); }

void Clock::onFrame(const Callback<>& work, Lifetime lifetime)
{
    std::erase_if(m_frameListeners, [](const auto& listener) { return listener->work.isGone(); });
    if (std::ranges::any_of(m_frameListeners, [&](const auto& listener) { return listener->work == work; }))
        return;
    const auto listener = make<FrameListener>();
    listener->work = work;
    listener->lifetime = lifetime;
    m_frameListeners.push_back(listener);
}

void Clock::offFrame(const Callback<>& work)
{
    takeOut(m_frameListeners, [&](const FrameListener& listener) { return listener.work == work; });
}

void Clock::onStep(Step step, const Callback<>& work) { m_steps[int(step)].push_back(work); }

void Clock::setFrameRate(double framesPerSecond)
{
    m_frameRate = std::clamp(framesPerSecond, 1.0, 1000.0);
    // A faster rate shortens the present wait: at 50 frames, the next is at most 20 ms away. A
    // slower one leaves the planned frame alone.
    m_nextFrame = std::min(m_nextFrame, now() + 1000 / m_frameRate);
}

void Clock::stepByHand()
{
    if (m_byHand)
        return;
    m_manualTime = now();
    // The difference between both clocks, so that their sum goes on without a jump. `m_byHand` is
    // set last, as the real clocks are read until then.
    m_manualWallTime = wallTime() - m_manualTime;
    m_nextFrame = m_manualTime;
    m_byHand = true;
}

double Clock::nextDue() const
{
    if (!m_endOfTurn.empty())
        return now();
    return m_tasks.empty() ? m_nextFrame : std::min(m_nextFrame, m_tasks.begin()->first);
}

void Clock::advance(double milliseconds)
{
    const double end = m_manualTime + milliseconds;
    while (nextDue() <= end) {
        // An overdue moment must not turn the time back.
        m_manualTime = std::max(m_manualTime, nextDue());
        runTurn();
    }
    m_manualTime = std::max(m_manualTime, end);
}

double Clock::runTurn()
{
    runDueTasks();
    if (now() >= m_nextFrame)
        runFrame();
    runEndOfTurn();
    return std::max(0.0, nextDue() - now());
}

void Clock::runDueTasks()
{
    const double moment = now();
    const Ticket last = m_lastTicket; // what is started meanwhile waits for the next turn
    while (true) {
        // The first task with an old ticket is also the earliest of them, so if it isn't due, none
        // is. The search starts anew each time because a handler may add or cancel tasks.
        const auto due
            = std::ranges::find_if(m_tasks, [&](const auto& task) { return task.second.ticket <= last; });
        if (due == m_tasks.end() || due->first > moment)
            return;
        const Task task = due->second;
        // Erased before it runs, while the iterator is still valid.
        m_tasks.erase(due);
        guarded("running a timer", [&] { task.work(); });
    }
}

void Clock::runFrame()
{
    const double length = 1000 / m_frameRate;
    // With 40 ms a frame, one due at 100 that runs at 110 is followed by 140, which keeps the
    // rhythm. If it runs at 200, 140 is past and the next is at 240.
    m_nextFrame += length;
    if (m_nextFrame <= now()) // late frames are not made up
        m_nextFrame = now() + length;

    for (const Step step : { Step::Clips, Step::Tweens, Step::Frame, Step::Draw }) {
        if (step == Step::Frame) {
            const auto served = m_frameListeners;
            for (const auto& listener : served)
                if (!listener->removed)
                    guarded("running a frame listener", [&] { listener->work(); });
        }
        const auto steps = m_steps[int(step)];
        for (const auto& work : steps)
            guarded("running a frame", [&] { work(); });
    }
}

void Clock::runEndOfTurn()
{
    // What this work posts itself waits for the next turn, which `nextDue` then reports as due at
    // once.
    const auto posted = std::exchange(m_endOfTurn, {});
    for (const auto& work : posted)
        guarded("ending a turn", [&] { work(); });
}

void Clock::endRun()
{
    std::erase_if(m_tasks, [](const auto& task) { return task.second.lifetime == Lifetime::Run; });
    takeOut(
        m_frameListeners, [](const FrameListener& listener) { return listener.lifetime == Lifetime::Run; });
}
