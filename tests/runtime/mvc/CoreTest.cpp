/*
 * Drives a Core and compares the order of effects through one shared list, said, to which Say and
 * Listener append what reaches them. A Listener sends a greeting on "news" while it is being
 * registered, so tests that register some clear said before the part they check. The fixture takes
 * the core called "test" and removes it after each test, so the next one starts with a core that
 * has no observers.
 */
#include "runtime/mvc/Core.h"

#include <gtest/gtest.h>

namespace {

QStringList said;

class Say : public Command {
public:
    void execute(const Notification& notification) override
    {
        said << "command " + notification.body.toString();
    }
};

class Listener : public Mediator {
public:
    explicit Listener(const QString& name)
        : Mediator(name)
    {
        hear("news", { this, &Listener::note });
    }

protected:
    void onRegister() override { send("news", "hello from " + name()); }
    void onRemove() override { said << name() + " left"; }

private:
    void note(const QString& text, const QString& type)
    {
        // After removing itself the listener still finishes this call, so onRemove writes "first
        // left" before "first 2" is added below.
        if (type == "leave")
            core()->removeMediator(name());
        if (type == "successor")
            core()->registerMediator(make<Listener>("successor"));
        said << name() + " " + text;
    }
};

struct CoreTest : testing::Test {
    void SetUp() override { said.clear(); }
    void TearDown() override { Core::remove("test"); }
    Ref<Core> core = Core::get("test");
};

} // namespace

TEST_F(CoreTest, servesCommandsAndMediatorsInTheOrderInWhichTheyBeganToObserve)
{
    core->registerMediator(make<Listener>("first"));
    core->registerCommand<Say>("news");
    core->registerMediator(make<Listener>("second"));
    said.clear();
    core->send("news", 1);
    EXPECT_EQ(said, QStringList({ "first 1", "command 1", "second 1" }));
}

TEST_F(CoreTest, aMediatorMayLeaveOrMakeOthersWhileItIsServed)
{
    core->registerMediator(make<Listener>("first"));
    said.clear();
    core->send("news", 1, "successor");
    // The greeting is sent while 1 is still being served, so it comes first and reaches both
    // listeners, the new one included. The successor doesn't get 1 itself, as it joined after that
    // sending began.
    EXPECT_EQ(
        said, QStringList({ "first hello from successor", "successor hello from successor", "first 1" }));
    said.clear();
    core->send("news", 2, "leave");
    EXPECT_EQ(said, QStringList({ "first left", "first 2", "successor left", "successor 2" }));
    core->send("news", 3);
    EXPECT_EQ(said.size(), 4);
}

TEST_F(CoreTest, droppingACoreEndsItsPartsNewestFirst)
{
    const auto first = make<Listener>("first");
    core->registerMediator(first);
    core->registerMediator(make<Listener>("second"));
    said.clear();
    Core::remove("test");
    EXPECT_EQ(said, QStringList({ "second left", "first left" }));
    // Both references outlive the removal, yet sending through them reaches nobody, so the count
    // stays at 2.
    first->send("news");
    core->send("news");
    EXPECT_EQ(said.size(), 2);
    EXPECT_NE(Core::get("test"), core);
}

TEST_F(CoreTest, errorsTravelToTheSender)
{
    core->observe("news", [](const Notification&) { throw Error("broken"); });
    EXPECT_THROW(core->send("news"), Error);
}

TEST_F(CoreTest, whoeverAsksIsAnsweredByACallOrANotification)
{
    const auto speaker = make<Listener>("speaker");
    core->registerMediator(speaker);
    said.clear();
    speaker->answer(Handler([](const QString& text) { said << "called " + text; }), "yes");
    speaker->answer("news", "yes");
    // An empty answer names neither a call nor a notification, so nothing is added.
    speaker->answer({}, "yes");
    EXPECT_EQ(said, QStringList({ "called yes", "speaker yes" }));
}
