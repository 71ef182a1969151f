/*
 * Checks how RSS feeds are loaded, read and kept, and how a teaser shows one article. The
 * fixture's backend answers the feed address with whatever text the document field holds at that
 * moment, so a test sets the text and then triggers the request. Loading goes through the module's
 * command and waits until the game is idle, after which the proxy is asked for the feed by its
 * address. A feed that cannot be read must leave neither a notification nor a stored entry.
 */
#include "modules/klubMagazin/model/FeedProxy.h"
#include "common/FeatureTest.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/KlubMagazineModule.h"
#include "modules/klubMagazin/view/ui/renderer/NewsRenderers.h"
#include "runtime/clip/ClipLibrary.h"

namespace {

struct FeedProxyTest : FeatureTest {
    FeedProxyTest()
    {
        start(make<KlubMagazineModule>(core->key()));
        // The proxy can be fetched only after the module has been started, as that is what
        // registers it.
        feeds = core->proxy<FeedProxy>();
        // The document is read through this at each request and not copied here, so later changes
        // to the field reach the next answer.
        backend.answer("/feed", [this](Call& call) {
            return call.answerPlainly(document, "application/rss+xml; charset=utf-8");
        });
        listen({ KlubMagazineDefines::INFO_FEED_UPDATED });
    }

    void load(const std::string& newDocument, bool isGlobal = false)
    {
        document = newDocument;
        core->send(KlubMagazineDefines::CMD_LOAD_RSS_FEED,
            make<Dict>(Dict { { "url", url }, { "global", isGlobal } }));
        // A failed ASSERT leaves only this helper, so the calling test still goes on.
        ASSERT_TRUE(waitUntil(isIdle));
    }

    using Call = localbackend::Call;
    const QString url = QString::fromStdString(backend.baseUrl()) + "feed";
    std::string document;
    Ref<FeedProxy> feeds;
};

std::string repeated(const std::string& text, int times)
{
    std::string all;
    // A count of zero or less gives an empty text.
    while (times-- > 0)
        all += text;
    return all;
}

std::string rss(const std::string& content) { return "<rss><channel>" + content + "</channel></rss>"; }

} // namespace

TEST_F(FeedProxyTest, readsAChannelOnceAndKeepsIt)
{
    // Elements with the same local name lie in wait here: atom:link, itunes:title and the title
    // inside the image must not replace the channel's or the article's own.
    load(
        R"(<rss version="2.0" xmlns:media="urn:media" xmlns:atom="urn:atom" xmlns:itunes="urn:itunes"><channel>
        <title>Derby</title><link>https://example.com/</link><atom:link href="self"/><unknown/>
        <image><url>logo.png</url><title>Logo</title></image>
        <item><title>One</title><itunes:title>Not this</itunes:title><link> https://example.com/1 </link>
            <category>Cup</category><category>League</category><media:thumbnail url="http://example.com/1.png"/></item>
        <item><title>Two</title><link>file:///etc/passwd</link></item>
        <item><itunes:title>Only for others</itunes:title><media:thumbnail url="app:/secret.png"/></item>
        </channel></rss>)",
        true);
    const auto feed = feeds->getFeedByUrl(url);
    ASSERT_TRUE(feed);
    EXPECT_TRUE(feed->global);
    EXPECT_EQ(feed->title, "Derby");
    EXPECT_EQ(feed->link, "https://example.com/");
    EXPECT_EQ(feed->image->title, "Logo");
    QStringList items;
    for (const auto& item : *feed->itemsList)
        items << item->title + "|" + item->link + "|" + item->thumbnail;
    // The first link loses its surrounding spaces. Links and thumbnails with the schemes file: and
    // app: come out empty, but their articles stay in the list, and a title given only as
    // itunes:title counts as none.
    EXPECT_EQ(items, QStringList({ "One|https://example.com/1|http://example.com/1.png", "Two||", "||" }));
    EXPECT_EQ(feed->itemsList->at(0)->category->items, std::vector<QString>({ "Cup", "League" }));

    heard.clear();
    // A known address is answered from memory before the call returns, so there is no waiting here
    // and the backend still counts one request.
    feeds->loadRSSFeedByUrl(url);
    EXPECT_TRUE(heard.contains("INFO_FEEDS_CHANGED")) << "at once";
    EXPECT_EQ(bodies["INFO_FEEDS_CHANGED"], Value(feed));
    EXPECT_EQ(backend.requests("feed").size(), 1);
}

TEST_F(FeedProxyTest, passesOverWhatIsNoFeed)
{
    const struct {
        const char* name;
        std::string document;
    } CASES[] {
        { "nothing", "" },
        { "a page", "<!DOCTYPE html><html><body>Out of service<br></body></html>" },
        { "cut", "<rss><channel><title>Der" },
        { "endless", repeated("<rss>", 100'000) },
        { "enormous", rss("<title>" + std::string(3 << 20, 'a') + "</title>") },
        { "too many articles", rss(repeated("<item/>", 100'000)) },
        { "wrongly encoded", "<?xml version=\"1.0\" encoding=\"UTF-8\"?>" + rss("<title>\xE4\xFF</title>") },
        { "foreign files",
            "<!DOCTYPE rss [<!ENTITY x SYSTEM \"file:///etc/passwd\">]>" + rss("<title>&x;</title>") },
        { "without a channel", "<feed><entry/></feed>" },
        { "with two", "<rss><channel/><channel/></rss>" },
    };
    for (const auto& each : CASES) {
        // All cases use the same address, so one that was wrongly kept would also show up in those
        // after it.
        load(each.document);
        EXPECT_EQ(told(), "") << each.name;
        EXPECT_FALSE(feeds->getFeedByUrl(url)) << each.name;
    }
    // The fault spoils only the next answer. The same document then loads normally, which shows
    // that a failure does not block the address.
    backend.misbehave({ .kind = Fault::CUT_SHORT, .path = "feed" });
    load(rss("<title>Derby</title>"));
    EXPECT_EQ(told(), "");
    load(rss("<title>Derby</title>"));
    EXPECT_EQ(feeds->getFeedByUrl(url)->title, "Derby");
}

TEST_F(FeedProxyTest, aTeaserShowsPlainTextAndTakesNoClipsFromOutside)
{
    // Set directly and not through the load helper, because here the teaser's thumbnail requests
    // the address and no feed is read.
    document
        = R"(<svg xmlns="http://www.w3.org/2000/svg"><symbol id="FromOutside"/><rect width="9" height="9"/></svg>)";
    const auto item = make<FeedItemVO>();
    item->title = "Derby   in<br/> the <b>rain</b>";
    item->thumbnail = url;
    const auto teaser = make<FeedListItemRenderer>();
    teaser->setData(item);
    const auto clip = teaser->displayObject().as<Clip>();
    // Tags are dropped and runs of spaces shrink to one.
    EXPECT_EQ(clip->need<TextField>("labelHeadLine")->text(), "Derby in the rain");
    EXPECT_FALSE(clip->need("moreBtn")->visible()) << "there is nothing to open";
    // The picture has to arrive first, otherwise the check of the shared library would pass before
    // anything could have been added to it.
    ASSERT_TRUE(waitUntil([&] { return clip->need("feedImage")->size() > 0; }));
    EXPECT_FALSE(ClipLibrary::shared().has("FromOutside"));
    teaser->dispose();
}
