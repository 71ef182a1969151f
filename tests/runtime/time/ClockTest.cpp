/*
 * Checks what the shared Clock runs: plain callbacks, the ticks of a Timer and the steps of a
 * Tween. Time moves only through advance(), so each case knows exactly what is due. As all cases
 * use the same clock, they measure from now() or by differences, not from zero.
 */
#include "runtime/core/Class.h"
#include "runtime/time/Timer.h"
#include "runtime/time/Tween.h"

#include <gtest/gtest.h>

namespace {

struct Box : Object {
    double x = 0;
    double alpha = 1;
    // Tweens find the members by these names.
    static void describe(Description& d)
    {
        d.field("x", &Box::x);
        d.field("alpha", &Box::alpha);
    }
};

} // namespace

TEST(Clock, timersFireInTheOrderInWhichTheyAreDue)
{
    auto& clock = Clock::get();
    QString order;
    clock.after(20, [&] { order += "b"; });
    clock.after(10, [&] { order += "a"; });
    const auto cancelled = clock.after(15, [&] { order += "x"; });
    // Due at the same time as "b", so the order in which they were set decides.
    clock.after(20, [&] { order += "c"; });
    clock.cancel(cancelled);
    clock.advance(19);
    EXPECT_EQ(order, "a");
    clock.advance(1);
    EXPECT_EQ(order, "abc");
}

TEST(Clock, whatARunStartedEndsWithIt)
{
    auto& clock = Clock::get();
    int run = 0, process = 0;
    clock.after(5, [&] { ++run; });
    clock.after(
        5, [&] { ++process; }, Lifetime::Process);
    clock.onFrame([&] { ++run; });
    // Drops callbacks and frame listeners alike, except those of Lifetime::Process.
    clock.endRun();
    clock.advance(100);
    EXPECT_EQ(run, 0);
    EXPECT_EQ(process, 1);
}

TEST(Timer, ticksSoManyTimesAndMayChangeItsDelayInsideATick)
{
    const auto timer = make<Timer>(10, 3);
    std::vector<double> ticks;
    const double start = Clock::get().now();
    timer->tickSignal.add([&](Ref<Timer> timer) {
        ticks.push_back(Clock::get().now() - start);
        // Counts from this tick on: the first comes at 10, the next at 10 + 30 and 40 + 30.
        timer->setDelay(30);
    });
    timer->start();
    Clock::get().advance(1000);
    EXPECT_EQ(ticks, (std::vector<double> { 10, 40, 70 }));
    EXPECT_FALSE(timer->isRunning());
}

TEST(Tween, aNewOneTakesOverAMemberAndTheOldEndIsNeverTold)
{
    const auto box = make<Box>();
    int ends = 0;
    Tween::to(box, 1, { { "x", 100 } }, { .easing = easing::linear, .onEnd = [&] { ends += 1; } });
    Clock::get().advance(500);
    // The tolerance leaves room for the steps in which a tween moves.
    EXPECT_NEAR(box->x, 50, 4);
    // Takes "x" from the first tween, whose end would make the sum 11. The one for "alpha" leaves
    // this one alone.
    Tween::to(box, 1, { { "x", 0 } }, { .onEnd = [&] { ends += 10; } });
    Tween::to(box, 1, { { "alpha", 0 } });
    Clock::get().advance(1100);
    EXPECT_EQ(ends, 10);
    EXPECT_EQ(box->x, 0);
    EXPECT_EQ(box->alpha, 0);
}

TEST(Tween, finishTellsTheEndAndStopDoesNot)
{
    const auto box = make<Box>();
    int ends = 0;
    const auto stopped = Tween::to(box, 1, { { "x", 100 } }, { .onEnd = [&] { ++ends; } });
    stopped->stop();
    const auto finished = Tween::to(box, 1, { { "x", 7 } }, { .delay = 5, .onEnd = [&] { ++ends; } });
    // Doesn't wait for the delay: the final value and the call of onEnd are there without a step
    // of the clock.
    finished->finish();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(box->x, 7);
}
