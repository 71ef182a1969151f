/*
 * Runs the timer proxy against a clock moved by hand, starting at 1000, and checks which timers
 * fire and in what order. The proxy is registered with a named core, since a timer may report to a
 * handler or as a notification sent through that core. Handlers from note() append the content of
 * their timer to one string, which thus shows both what fired and when in the sequence.
 */
#include "common/timer/SuperTimerProxy.h"
#include "runtime/core/List.h"
#include "runtime/mvc/Core.h"
#include "runtime/time/Clock.h"

#include <gtest/gtest.h>

namespace {

struct TimerTest : testing::Test {
    TimerTest()
    {
        core->registerProxy(timers);
        timers->init();
        timers->adjustTime(1000);
    }
    ~TimerTest() override { Core::remove("test"); }

    Handler note() const
    {
        return Handler([this](const Value& content) { fired += content.toString(); });
    }

    Ref<Core> core = Core::get("test");
    Ref<SuperTimerProxy> timers = make<SuperTimerProxy>();
    mutable QString fired;
};

} // namespace

TEST_F(TimerTest, dueTimersFireInTheOrderInWhichTheyWereAdded)
{
    // The order of adding counts, not the due time: a is due at 1300 and b at 1200, yet a comes
    // first when the clock jumps past both.
    timers->addTimeout(1300, "a", note());
    timers->addTimeout(1200, "b", note());
    core->observe(
        "due", [&](const Notification& notification) { fired += notification.body.toString().toUpper(); });
    timers->addTimeout(1250, "c", "due");
    // 1000 is the current time, so this one fires at once, before the clock moves.
    timers->addTimeout(1000, "now", note());
    EXPECT_EQ(fired, "now");
    timers->adjustTime(2000);
    EXPECT_EQ(fired, "nowabC");
}

TEST_F(TimerTest, aDelayIsNoLongerWhenTheClockIsSetBack)
{
    timers->addDelay(100, "delay", note());
    timers->addTimeout(1100, "moment", note());
    // The clock goes from 1000 to 500 and then to 700: the delay of 100 has run out, while the
    // moment 1100 is still ahead.
    timers->adjustTime(500);
    Clock::get().advance(200);
    EXPECT_EQ(fired, "delay");
}

TEST_F(TimerTest, oneFailingTargetLosesNoOther)
{
    timers->addTimeout(1100, "a", Handler([](const Value&) { throw Error("broken"); }));
    timers->addTimeout(1100, "b", note());
    // The error of a reaches the caller, yet b is fired in the same run.
    EXPECT_THROW(timers->adjustTime(1100), Error);
    EXPECT_EQ(fired, "b");
    EXPECT_THROW(timers->addTimeout(0, "c", note()), Error);
}

TEST_F(TimerTest, aPauseMovesTheEndAndHoldsTheRemainingTime)
{
    const auto content = make<Dict>();
    timers->addTimeout(2000, content, note(), 1000);
    Clock::get().advance(300);
    timers->pauseTimerByContent(content);
    Clock::get().advance(500);
    EXPECT_EQ(timers->getProgressByContent(content)->timeRemaining, 700);
    timers->playTimerByContent(content);
    EXPECT_EQ(
        timers->getProgressByContent(content)->timeRemaining, 200); // counts towards the planned end again
    // The pause of 500 moves the firing from 2000 to 2500, which lies between the two steps ending
    // at 2450 and 2550.
    Clock::get().advance(650);
    EXPECT_EQ(fired, "");
    Clock::get().advance(100);
    EXPECT_EQ(fired, "[object Object]");
}

TEST_F(TimerTest, flushesByTheClassOfTheContent)
{
    timers->addTimeout(1100, make<Dict>(), note());
    timers->addTimeout(1100, make<List<>>(), note());
    timers->addTimeout(1100, "text", note());
    timers->flushTimers<Dict, SuperTimerVO>();
    // Flushing the Dict contents leaves the text timer in place; the first removal takes it out,
    // so the second finds nothing.
    EXPECT_TRUE(timers->removeTimerByContent("text"));
    EXPECT_FALSE(timers->removeTimerByContent("text"));
    Clock::get().advance(500);
    EXPECT_EQ(fired, ""); // an empty list's text
    EXPECT_FALSE(timers->getProgressByContent("text"));
}
