#pragma once

#include "runtime/core/Handler.h"
#include "runtime/mvc/Proxy.h"

#include <cmath>
#include <vector>

/// A span of server time at whose end a function is called or a notification sent. All times are server
/// milliseconds.
class SuperTimerVO : public Object {
public:
    Value content; // what the timer is about; handed to the target
    Value notificationOrCallback; // a Handler, or the name of a notification that gets the content as body
    double startTime = NAN;
    double duration = NAN; // as planned; pausing doesn't change it
    double endTime = NAN; // moves later by each pause
    bool isDelay = false; // counts from when it was added, not to a moment
    bool paused = false;
    double pauseStart = NAN;

    QString toString() const override;
};

class SuperTimerProgressVO : public Object {
public:
    double startTime = NAN;
    double endTime = NAN;
    double timeRemaining = NAN; // negative while a due timer waits for its turn
    double timePassed = NAN;
};

/// The backend's clock, and the timers that run on it. All time-driven game logic lives by it, not by the
/// device's clock.
class SuperTimerProxy : public Proxy {
public:
    static constexpr auto NAME = "SuperTimerProxy";

    SuperTimerProxy();

    /// Sets the clock from the device's, until the backend corrects it. Needed before anything else.
    void init();
    double serverTime() const;
    /// Makes the clock show this time now; timers that became due fire at once.
    void adjustTime(double serverTime);

    void addTimeout(
        double endTime, const Value& content, const Value& notificationOrCallback, double startTime = NAN);
    /// So long from now, also when the backend sets the clock back meanwhile.
    void addDelay(double milliseconds, const Value& content, const Value& notificationOrCallback);
    /// Takes over the record. One that is due already fires before the call returns.
    void addTimer(const Ref<SuperTimerVO>& timer);

    /// Takes out all timers of that content; false if there were none.
    bool removeTimerByContent(const Value& content);
    /// Takes out the timers whose content is of one of the classes; nothing fires.
    template <class... Contents> void flushTimers()
    {
        flushTimers([](const Value& content) { return (content.is<Contents>() || ...); });
    }
    void flushTimers(const std::function<bool(const Value& content)>& isMeant);

    /// Progress, pause and resume concern the first timer with that content that they fit.
    Ref<SuperTimerProgressVO> getProgressByContent(const Value& content) const;
    void pauseTimerByContent(const Value& content);
    void playTimerByContent(const Value& content);

protected:
    void onRemove() override;

private:
    void checkTimers();
    void fire(const SuperTimerVO& timer);
    void watchFrames();
    Ref<SuperTimerVO> first(const Value& content, std::optional<bool> paused = {}) const;

    double m_offset = 0; // server time less the program's own milliseconds
    std::vector<Ref<SuperTimerVO>> m_timers;
};
