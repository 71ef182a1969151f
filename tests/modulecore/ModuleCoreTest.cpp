/*
 * Checks when a module runs its startup and cleanup commands. Both commands append to one shared
 * list, whose order is compared after the module was disposed, started and notified by hand.
 */
#include "modulecore/ModuleCore.h"

#include <gtest/gtest.h>

namespace {

// Shared by the commands and outlives a test, so it is cleared before use.
QStringList ran;

struct Start : Command {
    void execute(const Notification& notification) override
    {
        ran << "start " + notification.bodyAs<ModuleCore>()->name();
    }
};
struct End : Command {
    void execute(const Notification&) override { ran << "end"; }
};
struct Feature : ModuleCore {
    using ModuleCore::ModuleCore;
    const Class* getStartupCommand() const override { return &Class::of<Start>(); }
    const Class* getCleanupCommand() const override { return &Class::of<End>(); }
};

} // namespace

TEST(ModuleCore, theNotificationThatBindsTheModuleAlreadyRunsItsCommand)
{
    ran.clear();
    const auto module = make<Feature>("Feature", "test");
    module->dispose();
    module->startup();
    Core::get("test")->send("cmdStartup@Feature", module);
    EXPECT_EQ(ran, QStringList({ "end", "start Feature", "start Feature" }));
    module->initialize("ignored");
    EXPECT_TRUE(module->moduleConfig().isNone());
    const auto box = make<Container>();
    box->add(module);
    box->dispose();
    // Still three entries: disposing the container doesn't run the cleanup command again.
    EXPECT_EQ(ran.size(), 3) << "the module goes on without its node";
    Core::remove("test");
}
