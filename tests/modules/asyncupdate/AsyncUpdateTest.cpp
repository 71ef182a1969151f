/*
 * Checks changes to a record that are announced for a later server time. The fixture sets that
 * time to 1000, registers a mapper for users and collects the id of the user each "changed"
 * notification is about. Tests add changes, move the clock and look at the field and at what was
 * told.
 */
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserMapper.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/asyncupdate/AsyncUpdateProxy.h"
#include "runtime/time/Clock.h"

#include <gtest/gtest.h>

namespace {

struct AsyncUpdateTest : testing::Test {
    AsyncUpdateTest()
    {
        const auto timers = make<SuperTimerProxy>();
        core->registerProxy(timers);
        timers->init();
        // Times in the tests are measured against this: 900 is past, 1500 is 500 milliseconds
        // ahead.
        timers->adjustTime(1000);
        make<AsyncUpdateModule>(AsyncUpdateModule::NAME, "test")->startup();
        updates = core->proxy<AsyncUpdateProxy>();
        updates->addMapper(&Class::of<UserDataVO>(), make<UserMapper>());
        core->observe("changed",
            [this](const Notification& notification) { told << notification.bodyAs<UserDataVO>()->id; });
        user->id = "7";
        user->premiumMoney = 10;
    }
    // Cores are found by name, so the next test would otherwise get this one with its proxies.
    ~AsyncUpdateTest() override { Core::remove("test"); }

    static Value change(
        const Value& time, const QString& name, const Value& value, bool isIncremental = false)
    {
        return make<Dict>(Dict {
            { "time", time }, { "name", name }, { "value", value }, { "is_incremental", isIncremental } });
    }

    Ref<Core> core = Core::get("test");
    Ref<AsyncUpdateProxy> updates;
    Ref<UserDataVO> user = make<UserDataVO>();
    QStringList told;
};

} // namespace

TEST_F(AsyncUpdateTest, aDueChangeTouchesItsFieldAlone)
{
    updates->addAsyncUpdate(user, change(900, "daily_login_count", "3"), "changed");
    EXPECT_EQ(told, QStringList("7")); // it was due already
    EXPECT_EQ(user->dailyLoginCount, 3);

    // At 1600 the 10 grow by 5 to 15. "many" is no number and adds nothing, and the change without
    // a time would have set 1000.
    updates->addAsyncUpdate(user, change(1500, "premium_money", 5, true), "changed");
    updates->addAsyncUpdate(user, change(1500, "premium_money", "many", true), "changed");
    updates->addAsyncUpdate(user, change({}, "premium_money", 1000), "changed"); // never
    Clock::get().advance(600);
    EXPECT_EQ(user->premiumMoney, 15);
    EXPECT_EQ(user->id, "7");
    // No mapper was added for a Dict, so the change is refused at once, not when it is due.
    EXPECT_THROW(updates->addAsyncUpdate(make<Dict>(), change(1, "a", 1), "changed"), Error);
}

TEST_F(AsyncUpdateTest, aFreshRecordReplacesWhatWasAnnounced)
{
    const auto other = make<UserDataVO>();
    other->id = "8";
    updates->addAsyncUpdate(user, change(1500, "rank", 1), "changed");
    updates->addAsyncUpdate(other, change(1500, "rank", 2), "changed");
    updates->replaceUpdates(user, {}, "changed"); // says nothing of changes
    updates->replaceUpdates(user, make<List<>>(List<> { change(1600, "rank", 3) }), "changed");
    // It is 1550 now: rank 2 for the other user was due at 1500, the replaced rank 1 is gone and
    // rank 3 waits for 1600.
    Clock::get().advance(550);
    EXPECT_EQ(told, QStringList("8"));
    Clock::get().advance(100);
    EXPECT_EQ(user->rank, 3);
}
