#pragma once

#include "runtime/core/Callback.h"
#include "runtime/core/Value.h"

#include <QString>

#include <vector>

/// How a tween moves: the way done after a part of the time, both 0 to 1.
using Easing = double (*)(double);

namespace easing {
double linear(double);
double quadOut(double);
double cubicInOut(double);
double bounceOut(double);
double elasticOut(double);
double expoInOut(double);
} // namespace easing

/// Moves number members of an object to new values. It runs for hidden and detached objects too and keeps
/// them alive.
///
///     Tween::to(panel, 0.5, { { "x", 0 }, { "alpha", 1 } }, { .onEnd = { this, &Panel::shown } });
///
/// Values come from start and end, never step by step, so setters may round. A new tween of a member takes it
/// from the running one, whose end is then never told.
class Tween : public Object {
public:
    struct Options {
        double delay = 0; // seconds
        Easing easing = easing::quadOut;
        Callback<> onStep;
        Callback<> onEnd;
    };
    using Goals = std::vector<std::pair<QString, double>>;

    static Ref<Tween> to(
        const Ref<Object>& target, double seconds, const Goals& goals, const Options& options);
    static Ref<Tween> to(const Ref<Object>& target, double seconds, const Goals& goals);
    /// Stops all tweens of an object where they are.
    static void stopAll(const Ref<Object>& target);
    static void endRun();

    /// Stops it where it is; its end isn't told.
    void stop();
    /// Puts it to its end, which is told.
    void finish();
    bool isRunning() const { return m_running; }

private:
    struct Track {
        QString member;
        double start;
        double end;
    };

    static void stepAll();
    void begin();
    void step(double now);
    void apply(double part);
    void end();

    Ref<Object> m_target;
    Goals m_goals;
    std::vector<Track> m_tracks;
    Options m_options;
    double m_startTime = 0;
    double m_duration = 0; // ms
    bool m_running = false;
    bool m_begun = false;
};
