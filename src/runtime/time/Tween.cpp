/*
 * Keeps the running tweens in one shared list and moves them all on a step of the clock. A tween
 * enters the list in to(), reads its start values in begin() once its delay is over, and from then
 * on writes its members by the share of time that has passed. It leaves the list through stop(),
 * which end() calls too. Setters and callbacks may start or stop tweens in the middle of this, so
 * loops walk copies and the running flag is asked again.
 */
#include "runtime/time/Tween.h"

#include "runtime/app/Errors.h"
#include "runtime/core/Class.h"
#include "runtime/time/Clock.h"

#include <cmath>
#include <numbers>

namespace easing {

double linear(double t) { return t; }
double quadOut(double t) { return 1 - (1 - t) * (1 - t); }
double cubicInOut(double t) { return t < 0.5 ? 4 * t * t * t : 1 - std::pow(2 - 2 * t, 3) / 2; }

double bounceOut(double t)
{
    // The arcs meet at 1, where the ball touches the ground: at t = 2 / 2.75 the second gives
    // 7.5625 * (0.5 / 2.75)² + 0.75 = 1.
    constexpr double STRENGTH = 7.5625;
    constexpr double SPAN = 2.75;
    if (t < 1 / SPAN)
        return STRENGTH * t * t;
    const auto bounce
        = [&](double middle, double height) { return STRENGTH * (t - middle) * (t - middle) + height; };
    if (t < 2 / SPAN)
        return bounce(1.5 / SPAN, 0.75);
    if (t < 2.5 / SPAN)
        return bounce(2.25 / SPAN, 0.9375);
    return bounce(2.625 / SPAN, 0.984375);
}

double elasticOut(double t)
{
    if (t <= 0 || t >= 1)
        return t <= 0 ? 0 : 1;
    return std::pow(2, -10 * t) * std::sin((t - 0.075) * 2 * std::numbers::pi / 0.3) + 1;
}

double expoInOut(double t)
{
    // The formula only comes near the ends: at 0 it would give 2^-10 / 2, about 0.0005.
    if (t <= 0 || t >= 1)
        return t <= 0 ? 0 : 1;
    return t < 0.5 ? std::pow(2, 20 * t - 10) / 2 : 1 - std::pow(2, 10 - 20 * t) / 2;
}

} // namespace easing

namespace {

std::vector<Ref<Tween>>& running()
{
    static auto& tweens = *new std::vector<Ref<Tween>>;
    return tweens;
}

} // namespace

Ref<Tween> Tween::to(const Ref<Object>& target, double seconds, const Goals& goals)
{
    return to(target, seconds, goals, {});
}

Ref<Tween> Tween::to(const Ref<Object>& target, double seconds, const Goals& goals, const Options& options)
{
    // A static, so that the clock gets the step once, on the first tween.
    static const bool ticking = (Clock::get().onStep(Clock::Step::Tweens, [] { stepAll(); }), true);
    Q_UNUSED(ticking);

    const auto tween = make<Tween>();
    tween->m_target = target;
    tween->m_goals = goals;
    tween->m_options = options;
    tween->m_startTime = Clock::get().now() + options.delay * 1000;
    tween->m_duration = seconds * 1000;
    tween->m_running = true;
    running().push_back(tween);
    // Without a delay the start values are read and rival tweens lose their members right here,
    // not at the next step.
    if (options.delay <= 0)
        tween->begin();
    return tween;
}

void Tween::begin()
{
    m_begun = true;
    const auto others = running();
    for (const auto& other : others) {
        if (other == this || !other->m_begun || !(other->m_target == m_target))
            continue;
        // Only the shared members are taken: if the other moves x and y and this one x, the other
        // goes on with y.
        std::erase_if(other->m_tracks, [&](const Track& track) {
            return std::ranges::any_of(m_goals, [&](const auto& goal) { return goal.first == track.member; });
        });
        if (other->m_tracks.empty())
            other->stop();
    }
    for (const auto& [member, end] : m_goals)
        m_tracks.push_back({ member, plainNumber(readMember(m_target, member)), end });
}

void Tween::stepAll()
{
    const auto tweens = running();
    const double now = Clock::get().now();
    for (const auto& tween : tweens)
        if (tween->m_running)
            guarded("moving a tween", [&] { tween->step(now); });
}

void Tween::step(double now)
{
    if (now < m_startTime)
        return;
    if (!m_begun)
        begin();
    // Started at 1000 for 500 ms, a tween is at 0.5 when the clock shows 1250. Without a duration
    // it is done at once.
    const double part = m_duration > 0 ? std::min(1.0, (now - m_startTime) / m_duration) : 1;
    apply(part);
    if (part >= 1 && m_running)
        end();
}

void Tween::apply(double part)
{
    const double way = part >= 1 ? 1 : m_options.easing(part);
    // A copy, as a setter may begin another tween that takes tracks from this one.
    const auto tracks = m_tracks;
    // At the end the goal itself is written, free of rounding.
    for (const auto& [member, start, end] : tracks)
        writeMember(m_target, member, way == 1 ? end : start + (end - start) * way);
    m_options.onStep();
}

void Tween::end()
{
    // Taken out first, because stop() clears the options.
    const Callback<> told = m_options.onEnd;
    stop();
    told();
}

void Tween::stop()
{
    // The list may hold the last reference, and members are still written after the erasure.
    const Ref<Tween> alive(this);
    m_running = false;
    std::erase(running(), alive);
    m_target = nullptr;
    m_options = {};
}

void Tween::finish()
{
    if (!m_running)
        return;
    const Ref<Tween> alive(this);
    // A tween still in its delay has no tracks yet.
    if (!m_begun)
        begin();
    apply(1);
    if (m_running)
        end();
}

void Tween::stopAll(const Ref<Object>& target)
{
    const auto tweens = running();
    for (const auto& tween : tweens)
        if (tween->m_target == target)
            tween->stop();
}

void Tween::endRun()
{
    const auto tweens = running();
    for (const auto& tween : tweens)
        tween->stop();
}
