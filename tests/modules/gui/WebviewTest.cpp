/*
 * Checks the overlay that opens a web page, either by handing the address to the system browser or
 * by showing it in a view of the platform. The tests enter the running game, send the two
 * notifications that open a page and then look at the overlay, the loader animation and the
 * addresses handed over. The view factory and the browser function are global, so the fixture
 * saves both when it is built and puts them back when it is destroyed.
 */
#include "modules/RunningGame.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/model/vo/WebviewSessionVO.h"
#include "modules/gui/view/WebviewMediator.h"
#include "runtime/net/Browser.h"

namespace {

/// A platform's own view, which tells what the test says.
struct PageView : WebView {
    bool isOnStage() const override { return true; }
    // Nothing is really loaded, so the page stays unfinished until the test dispatches COMPLETE
    // itself.
    void load(const QString& address) override { loaded = address; }
    QString loaded;
};

struct Webview : RunningGame {
    ~Webview() override
    {
        WebView::factory = original;
        systemBrowser = browser;
    }

    void open(const QString& address)
    {
        core()->send(GuiDefines::INFO_WEBVIEW_REQUIRED);
        core()->send(GuiDefines::INFO_OPEN_WEBVIEW,
            make<WebviewSessionVO>(
                &application.stage(), UrlRequest { address }, make<Dict>(Dict { { "name", "Jo & Co" } })));
    }

    Ref<WebView> (*const original)() = WebView::factory;
    bool (*const browser)(const QString&) = systemBrowser;
    // Static because the factory is a plain function pointer: the lambda put there can capture
    // nothing, so it needs a place outside the fixture object to leave the view.
    static inline Ref<PageView> page;
};

} // namespace

TEST_F(Webview, leavesThePageToTheBrowserAndCloses)
{
    enter();
    open("https://example.org/form");
    EXPECT_TRUE(player.has("FullscreenOverlay"));
    player.wait(100);
    // The session's values become the query, encoded so that the & inside the name does not start
    // another parameter.
    EXPECT_EQ(openedInBrowser().last(), "https://example.org/form?name=Jo+%26+Co");
    EXPECT_FALSE(player.has("FullscreenOverlay"));
    EXPECT_FALSE(core()->mediator<WebviewMediator>());

    const auto before = openedInBrowser().size();
    open("file:///etc/passwd");
    player.wait(100);
    // An address of a local file never reaches the browser, and the overlay stays until the player
    // closes it.
    EXPECT_EQ(openedInBrowser().size(), before);
    EXPECT_FALSE(player.has("LoaderAnim"));
    player.tap("FullscreenOverlay/btnClose");
    EXPECT_FALSE(player.has("FullscreenOverlay"));
}

TEST_F(Webview, saysWhyAPageCannotBeShown)
{
    enter();
    // A browser that reports failure must leave the overlay open with a headline that explains it.
    systemBrowser = [](const QString&) { return false; };
    open("https://example.org/form");
    player.wait(100);
    EXPECT_TRUE(player.find<TextField>("FullscreenOverlay/headlineTxt")
                    ->text()
                    .contains("browser", Qt::CaseInsensitive));
    player.tap("FullscreenOverlay/btnClose");
    EXPECT_FALSE(player.has("FullscreenOverlay"));
}

TEST_F(Webview, showsThePageOnceItIsThere)
{
    enter();
    WebView::factory = []() -> Ref<WebView> { return page = make<PageView>(); };
    open("https://example.org/form");
    EXPECT_TRUE(player.has("LoaderAnim"));
    // The view keeps an empty area while the loader runs, and gets its place on the stage only
    // after COMPLETE.
    EXPECT_TRUE(page->viewPort().isEmpty());
    LoadEvent complete(LoadEvent::COMPLETE);
    page->dispatch(complete);
    EXPECT_FALSE(player.has("LoaderAnim"));
    EXPECT_EQ(page->viewPort().bottom(), application.stage().stageHeight());
    player.follow("back");
    EXPECT_FALSE(player.has("FullscreenOverlay"));
    // The static reference would otherwise keep the view alive after this test.
    page = nullptr;
}
