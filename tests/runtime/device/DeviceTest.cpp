/*
 * Checks the facts the program gets about its device, and how web views and extensions answer on a
 * desktop system. Their answers arrive through the shared Clock, so the tests first check that
 * nothing has been told, then advance it by 1 and compare what came. Application, Device and
 * Extensions are reached through get, and the stage resized here is the application's own.
 */
#include "runtime/device/Device.h"
#include "runtime/app/Application.h"
#include "runtime/data/Uri.h"
#include "runtime/device/Extensions.h"
#include "runtime/net/Browser.h"
#include "runtime/time/Clock.h"

#include <gtest/gtest.h>

TEST(Device, theWindowCountsAsTheScreen)
{
    Application::get().stage().resize({ 1280, 720 });
    EXPECT_EQ(Device::get().screenSize(), QSizeF(1280, 720));
    const auto facts = readQuery(Device::get().description());
    EXPECT_EQ(facts->get("screen"), Value("1280x720"));
    EXPECT_EQ(facts->get("system"), Value("Linux"));
    EXPECT_GT(readInteger(Device::get().systemVersion), 0);
    EXPECT_EQ(Device::get().language.size(), 2);
}

TEST(WebView, opensTheBrowserAndCountsAsComplete)
{
    const auto view = WebView::create();
    QStringList told;
    view->on(LocationEvent::CHANGE, [&](LocationEvent& event) { told << event.location; });
    view->on(LoadEvent::COMPLETE, [&] { told << "complete"; });
    view->on(ErrorEvent::IO_ERROR, [&] { told << "error"; });
    const QString page = "https://example.org/support?x=1";
    view->load(page);
    // The page has already gone to the browser by now, while the events still wait for the clock.
    EXPECT_TRUE(told.isEmpty());
    EXPECT_EQ(openedInBrowser().last(), page);
    // This second load starts before the clock moves. Both sets of answers then arrive in the
    // order of the calls: the address and "complete" for the page, and just "error" for the local
    // file.
    view->load("file:///etc/passwd");
    Clock::get().advance(1);
    EXPECT_EQ(told, QStringList({ page, "complete", "error" }));

    told.clear();
    // The view is disposed by its own listener in the midst of loading. The listeners from above
    // would otherwise add the page and "complete" again.
    view->on(LocationEvent::CHANGING, [&] { view->dispose(); });
    view->load(page);
    Clock::get().advance(1);
    EXPECT_TRUE(told.isEmpty());
}

TEST(Extensions, answerThatTheyAreNotSupported)
{
    const Extensions& extensions = Extensions::get();
    EXPECT_FALSE(extensions.fullScreen->isSupported() || extensions.nativeLogin->isSupported()
        || extensions.page->isSupported() || extensions.rating->isSupported());
    // Unlike the web login below, which reports its failure to a callback, this call throws at
    // once.
    EXPECT_THROW(extensions.attribution->launch("token", "production", "info", false), Error);

    QStringList reports;
    extensions.webLogin->signIn(
        [&](const Value& result, const Value& failure) {
            reports << result.toString() + (failure ? " failure" : "");
        },
        {}, {}, {}, {});
    // Signing out counts as done although nobody was signed in.
    extensions.webLogin->signOut([&] { reports << "out"; }, {});
    EXPECT_TRUE(reports.isEmpty());
    Clock::get().advance(1);
    EXPECT_EQ(reports, QStringList({ "null failure", "out" }));
}
