/*
 * Keeps a list of timers and a clock made of the program's own milliseconds plus an offset. A
 * timer comes in through addTimer, which works out its missing times, and goes out when
 * checkTimers finds its end reached or when it is removed by its content. checkTimers runs on
 * frames while timers wait, and also directly after one is added or the clock is set. Whatever may
 * fill or empty the list has to call watchFrames afterwards.
 */
#include "common/timer/SuperTimerProxy.h"

#include "runtime/time/Clock.h"

QString SuperTimerVO::toString() const
{
    return QString("[SuperTimerVO]\n\t startTime: %1\n\t endTime: %2\n\t duration: %3\n\t notification: "
                   "%4\n\t content: %5")
        .arg(numberText(startTime), numberText(endTime), numberText(duration),
            notificationOrCallback.toString(), content.toString());
}

SuperTimerProxy::SuperTimerProxy()
    : Proxy(NAME)
{
}

void SuperTimerProxy::init()
{
    m_timers.clear();
    adjustTime(Clock::get().wallTime());
}

void SuperTimerProxy::onRemove()
{
    m_timers.clear();
    watchFrames();
}

double SuperTimerProxy::serverTime() const { return Clock::get().now() + m_offset; }

void SuperTimerProxy::adjustTime(double serverTime)
{
    // Must be worked out before the offset changes. When the clock goes from 10000 back to 7000,
    // back is 3000, and a delay that would end at 12000 now ends at 9000, still 2000 ahead. Timers
    // with a fixed end stay as they are.
    const double back = this->serverTime() - serverTime;
    for (const auto& timer : m_timers)
        if (timer->isDelay && back > 0) {
            timer->startTime -= back;
            timer->endTime -= back;
        }
    m_offset = serverTime - Clock::get().now();
    checkTimers();
}

void SuperTimerProxy::addTimeout(
    double endTime, const Value& content, const Value& notificationOrCallback, double startTime)
{
    // Written as a negation so that NaN is refused along with zero and negative ends.
    if (!(endTime > 0))
        throw Error("invalid timer started");
    const auto timer = make<SuperTimerVO>();
    timer->startTime = startTime > 0 ? startTime : serverTime();
    timer->endTime = endTime;
    timer->notificationOrCallback = notificationOrCallback;
    timer->content = content;
    addTimer(timer);
}

void SuperTimerProxy::addDelay(double milliseconds, const Value& content, const Value& notificationOrCallback)
{
    const auto timer = make<SuperTimerVO>();
    timer->isDelay = true;
    timer->startTime = serverTime();
    timer->duration = milliseconds;
    timer->notificationOrCallback = notificationOrCallback;
    timer->content = content;
    addTimer(timer);
}

void SuperTimerProxy::addTimer(const Ref<SuperTimerVO>& timer)
{
    // Two of the three times are enough to get the third: start 1000 and duration 500 give end
    // 1500. An end that remains NaN is never due, as comparisons with NaN are false.
    if (std::isnan(timer->endTime))
        timer->endTime = timer->startTime + timer->duration;
    if (std::isnan(timer->duration))
        timer->duration = timer->endTime - timer->startTime;
    if (std::isnan(timer->startTime))
        timer->startTime = timer->endTime - timer->duration;
    m_timers.push_back(timer);
    watchFrames();
    checkTimers();
}

/// Due timers fire in the order in which they were added. All of them fire; the first error is passed on
/// afterwards.
void SuperTimerProxy::checkTimers()
{
    const double now = serverTime();
    std::vector<Ref<SuperTimerVO>> due;
    // Due timers leave the list before the first one fires, because a callback may add or remove
    // timers or come back here through adjustTime. A nested check then can't fire them again.
    std::erase_if(m_timers, [&](const Ref<SuperTimerVO>& timer) {
        const bool isDue = !timer->paused && timer->endTime <= now;
        if (isDue)
            due.push_back(timer);
        return isDue;
    });
    std::exception_ptr firstError;
    for (const auto& timer : due) {
        try {
            fire(*timer);
        } catch (...) {
            if (!firstError)
                firstError = std::current_exception();
        }
    }
    // Only now is it known whether the callbacks left timers behind. It comes before the rethrow
    // so that an error can't skip it.
    watchFrames();
    if (firstError)
        std::rethrow_exception(firstError);
}

void SuperTimerProxy::fire(const SuperTimerVO& timer)
{
    // A value that is neither a handler nor true in itself fires nothing; the timer just ends.
    if (const Handler callback(timer.notificationOrCallback); callback)
        callback(timer.content);
    else if (truth(timer.notificationOrCallback))
        send(timer.notificationOrCallback.toString(), timer.content);
}

/// Frames cost nothing while no timer waits.
void SuperTimerProxy::watchFrames()
{
    if (m_timers.empty())
        Clock::get().offFrame(this, &SuperTimerProxy::checkTimers);
    else
        Clock::get().onFrame(this, &SuperTimerProxy::checkTimers);
}

bool SuperTimerProxy::removeTimerByContent(const Value& content)
{
    const auto removed
        = std::erase_if(m_timers, [&](const auto& timer) { return timer->content == content; });
    watchFrames();
    return removed > 0;
}

void SuperTimerProxy::flushTimers(const std::function<bool(const Value&)>& isMeant)
{
    std::erase_if(m_timers, [&](const auto& timer) { return isMeant(timer->content); });
    watchFrames();
}

Ref<SuperTimerVO> SuperTimerProxy::first(const Value& content, std::optional<bool> paused) const
{
    const auto found = std::ranges::find_if(m_timers, [&](const auto& timer) {
        // Without a wish for paused, the timer is compared with itself, so both kinds fit.
        return timer->content == content && timer->paused == paused.value_or(timer->paused);
    });
    return found == m_timers.end() ? Ref<SuperTimerVO>() : *found;
}

Ref<SuperTimerProgressVO> SuperTimerProxy::getProgressByContent(const Value& content) const
{
    const auto timer = first(content);
    if (!timer)
        return {};
    const double now = serverTime();
    const auto progress = make<SuperTimerProgressVO>();
    progress->startTime = timer->startTime;
    progress->endTime = timer->startTime + timer->duration + (timer->paused ? now - timer->pauseStart : 0);
    progress->timeRemaining = progress->endTime - now;
    progress->timePassed = now - timer->startTime;
    return progress;
}

void SuperTimerProxy::pauseTimerByContent(const Value& content)
{
    if (const auto timer = first(content, false)) {
        timer->paused = true;
        timer->pauseStart = serverTime();
    }
}

void SuperTimerProxy::playTimerByContent(const Value& content)
{
    if (const auto timer = first(content, true)) {
        timer->paused = false;
        // A pause from 4000 to 6000 moves an end of 10000 to 12000.
        timer->endTime += serverTime() - timer->pauseStart;
    }
}
