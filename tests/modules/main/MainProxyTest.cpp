/*
 * Checks the list of views that the back key closes, newest first, and how an outdated version is
 * announced. The list holds handlers without keeping their views alive.
 */
#include "modules/main/MainProxy.h"
#include "modules/main/MainDefines.h"
#include "runtime/mvc/Core.h"

#include <gtest/gtest.h>

namespace {

struct View : Object {
    void close() { ++closed; }
    int closed = 0;
};

} // namespace

TEST(MainProxy, theBackKeyCallsTheNewestViewThatIsStillOpen)
{
    const auto proxy = make<MainProxy>();
    const auto a = make<View>(), b = make<View>(), c = make<View>(), stranger = make<View>();
    const auto closing = [](const Ref<View>& view) { return Handler(view.get(), &View::close); };
    // Adding a twice counts once and doesn't make it the newest: once b is taken out, c is called
    // and not a.
    for (const auto& view : { a, b, c, a })
        proxy->addReturnSignal(closing(view));
    proxy->addReturnSignal(closing(make<View>())); // gone at once
    EXPECT_EQ(proxy->returnSignalsLength(), 3);

    proxy->spliceSignal(closing(b));
    proxy->callNextSignal();
    EXPECT_EQ(c->closed, 1);
    // Calling c has left it in the list. Taking out an unknown handler removes the newest one, c,
    // so that a comes next.
    proxy->spliceSignal(closing(stranger)); // stands for the newest
    proxy->callNextSignal();
    EXPECT_EQ(a->closed, 1);
    proxy->addReturnSignal(closing(make<View>()));
    proxy->spliceSignal({});
    EXPECT_EQ(proxy->returnSignalsLength(), 0) << "one that has gone isn't the newest";
    proxy->spliceSignal({});
    EXPECT_EQ(proxy->returnSignalsLength(), 0);
}

TEST(MainProxy, anOutdatedVersionIsToldEachTime)
{
    const auto core = Core::get("test");
    int told = 0;
    core->observe(MainDefines::INFO_VERSION_OUTDATED, [&] { ++told; });
    const auto proxy = make<MainProxy>();
    core->registerProxy(proxy);
    // Both calls with true announce it, though nothing has changed in between. The one with false
    // doesn't.
    proxy->setVersionOutdated(true);
    proxy->setVersionOutdated(true);
    proxy->setVersionOutdated(false);
    EXPECT_EQ(told, 2);
    Core::remove("test");
}
