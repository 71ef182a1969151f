/*
 * Moves a number toward its target on the frame clock and passes each step to callbacks and bound
 * members. countToValue hooks wait to the frames, wait hands over to run, and run unhooks itself
 * at the target. Each change of phase goes through stop, so at most one of the two hooks is
 * active.
 */
#include "common/utils/number/Counter.h"

#include "runtime/core/Class.h"
#include "runtime/time/Clock.h"

namespace {

constexpr int FRAMES_BEFORE_COUNT = 10; // lets a burst of changes end in one count

}

Counter::~Counter() { stop(); }

void Counter::setValue(double value)
{
    stop();
    m_initialised = true;
    m_target = value;
    show(value);
}

void Counter::countToValue(double value, double delay)
{
    if (!m_initialised) {
        setValue(value);
        return;
    }
    // A count that had a delay is brought to its end first, so the next starts from its target;
    // otherwise the next starts from whatever is shown.
    if (m_delay > 0)
        setValue(m_target);
    stop();
    m_target = value;
    m_frames = 0;
    m_delay = delay;
    m_delayStart = Clock::get().now();
    Clock::get().onFrame(this, &Counter::wait);
}

void Counter::stop()
{
    Clock::get().offFrame(this, &Counter::wait);
    Clock::get().offFrame(this, &Counter::run);
}

void Counter::wait()
{
    const double now = Clock::get().now();
    if (++m_frames <= FRAMES_BEFORE_COUNT || now - m_delayStart < m_delay)
        return;
    stop();
    m_source = m_value;
    m_startTime = now;
    Clock::get().onFrame(this, &Counter::run);
}

void Counter::run()
{
    // From 100 to 200 in 1000 ms, 250 ms give 0.25 and show 125; a duration of 0 goes straight to
    // the target.
    const double part = m_duration > 0 ? (Clock::get().now() - m_startTime) / m_duration : 1;
    // Unhooked before showing, so that a callback may start the next count without having it
    // cancelled here.
    if (part >= 1)
        stop();
    show(part >= 1 ? m_target : m_source + (m_target - m_source) * part);
}

void Counter::show(double value)
{
    m_value = value;
    // Works on copies, since a callback may add targets or dispose of the counter.
    const auto callbacks = m_callbacks;
    for (const Handler& callback : callbacks)
        callback(value);
    const auto properties = m_properties;
    for (const auto& [object, property, formatter] : properties)
        if (const auto target = object.lock())
            writeMember(target, property, formatter ? formatter(value) : Value(value));
}

void Counter::addPropertyTarget(const Ref<Object>& target, const QString& property, const Handler& formatter)
{
    if (!target)
        throw Error("invalid target");
    for (auto& known : m_properties)
        if (known.object.lock() == target) {
            // Binding an object again replaces its member but keeps the old formatter unless a new
            // one comes.
            known.property = property;
            if (formatter)
                known.formatter = formatter;
            return;
        }
    m_properties.push_back({ target, property, formatter });
}

void Counter::dispose()
{
    stop();
    m_callbacks.clear();
    m_properties.clear();
}
