/*
 * Tests the help popup with its topics, articles, pictures and links. The constructor registers
 * the help pages and waits until the backend has delivered the topics, so each test can open the
 * popup at once. Articles are loaded when their topic is chosen, which is why shows() waits for a
 * headline instead of reading it directly. Links end in a notification to open a web page, and the
 * fixture keeps the latest one in `opened`.
 */
#include "common/FeatureTest.h"
#include "common/gamedata/model/PortalConfigurationProxy.h"
#include "modules/gui/GuiDefines.h"
#include "modules/gui/ZendeskDefines.h"
#include "modules/gui/model/vo/WebviewSessionVO.h"
#include "modules/popups/view/PopupMediator.h"
#include "modules/quests/QuestModule.h"
#include "modules/tutorial/FAQCommands.h"
#include "modules/tutorial/FAQDefines.h"
#include "modules/tutorial/model/FAQProxy.h"
#include "modules/tutorial/model/vo/FAQSessionVO.h"
#include "runtime/data/Json.h"
#include "runtime/files/Folders.h"

using localbackend::Json;

namespace {

struct HelpPagesTest : FeatureTest {
    HelpPagesTest()
    {
        start(make<QuestModule>(core->key()));
        core->registerProxy(make<PortalConfigurationProxy>());
        registerHelpPages(*core);
        pages = core->proxy<FAQProxy>();
        core->observe(GuiDefines::INFO_OPEN_WEBVIEW,
            [this](const Notification& wish) { opened = wish.bodyAs<WebviewSessionVO>(); });
        EXPECT_TRUE(waitUntil([&] { return pages->faqTopics()->size() > 1; }));
    }
    // An empty body opens the popup without naming an article, while an FAQSessionVO names the
    // topic and the article to show.
    void open(const Value& wanted = {}) { core->send(FAQDefines::INFO_FAQ_POPUP_REQUESTED, wanted); }
    bool shows(const QString& headline)
    {
        return waitUntil([&] { return text("FAQArticleElement[0]/articleHeadline") == headline; });
    }
    QString tapLink(int number)
    {
        // Cleared first, or a link that opens nothing would seem to open the page of the tap
        // before.
        opened = nullptr;
        player.tap("FAQLink[" + QString::number(number) + "]");
        return opened ? opened->urlRequest.address : "nothing";
    }

    Ref<FAQProxy> pages;
    Ref<WebviewSessionVO> opened;
};

} // namespace

TEST_F(HelpPagesTest, topicsAreLoadedOnceAndTheLastOneChosenStays)
{
    open();
    EXPECT_TRUE(shows("Gründe deinen Verein"));
    player.tap("FAQTopicElement[2]");
    EXPECT_TRUE(shows("Stelle dein Team auf"));
    // The articles of the fourth topic arrive only after the player has gone back to the first.
    // They must be kept for later without replacing the page on show.
    backend.misbehave({ .path = "game/GetHelpArticles", .delay = 300 });
    player.tap("FAQTopicElement[3]"); // is loaded while the next one is known
    player.tap("FAQTopicElement[0]");
    // Elements count from 0 and topic ids from 1, so FAQTopicElement[3] belongs to topic 4.
    ASSERT_TRUE(waitUntil([&] { return bool(pages->getFaqArticlesByFaqTopicId(4)); }));
    EXPECT_EQ(text("FAQArticleElement[0]/articleHeadline"), "Gründe deinen Verein");
    // Counted after the late answer has come: a second visit to that topic must be served from
    // what is already loaded.
    const auto requests = backend.requests("game/GetHelpArticles").size();
    player.tap("FAQTopicElement[3]");
    EXPECT_TRUE(shows("Steige auf"));
    settle();
    EXPECT_EQ(backend.requests("game/GetHelpArticles").size(), requests);
    player.tap("btnClose");
    EXPECT_FALSE(player.has("HelpFAQPopup"));
}

TEST_F(HelpPagesTest, opensOnAnArticle)
{
    open(make<FAQSessionVO>(
        FAQDefines::FAQ_TOPIC_CLUB_TERRAIN_RESOURCES, FAQDefines::FAQ_ARTICLE_STADIUM_CAPACITY));
    // The last of four: at first it lies below the window, where nothing is found.
    EXPECT_TRUE(waitUntil([&] { return text("FAQArticleElement/articleHeadline") == "Stadionkapazität"; }));
    ASSERT_TRUE(pages->currentArticle());
    EXPECT_EQ(pages->currentArticle()->uuid, FAQDefines::FAQ_ARTICLE_STADIUM_CAPACITY);
}

TEST_F(HelpPagesTest, picturesStandInTheMiddleAndComeBack)
{
    QImage picture(100, 170, QImage::Format_ARGB32);
    picture.fill(Qt::red);
    ASSERT_TRUE(picture.save(pathInside(Folder::Application, "help.png")));
    // Each topic gets a single article, and only topic 1 has a picture. Changing to topic 2 thus
    // shows whether an old picture is left behind.
    backend.answer("game/GetHelpArticles", [](localbackend::Call& call) {
        return Json { { { "id", 1 }, { "header", "Topic " + call.text("topic_id") }, { "content", "" },
            { "image_url", call.text("topic_id") == "1" ? "app:/help.png" : "" } } };
    });
    // Waits for the picture and gives the x of its parent, or 0 if none appears. The value must be
    // the same each time the page is filled, so that no shift adds up.
    const auto place = [this] {
        const QString path = "FAQArticleElement/image/Bitmap";
        return waitUntil([&] { return player.has(path); }) ? player.find(path)->parent()->x() : 0;
    };
    open();
    EXPECT_EQ(place(), 215);
    player.tap("FAQTopicElement[0]"); // which fills the pages again
    open();
    EXPECT_EQ(place(), 215);
    player.tap("FAQTopicElement[1]");
    EXPECT_TRUE(shows("Topic 2"));
    EXPECT_FALSE(player.has("FAQArticleElement/image/Bitmap"));
    player.tap("FAQTopicElement[0]");
    EXPECT_EQ(place(), 215);
}

TEST_F(HelpPagesTest, everyLinkOpensItsOwnPage)
{
    // Five links, numbered from 0: the support desk by its placeholder, an ordinary page, the
    // terms, a local file, and a foreign address that contains the same placeholder. All have the
    // same text, so only their position tells them apart.
    backend.answer("game/GetHelpArticles", [](localbackend::Call&) {
        return Json::parse(R"([{"id": 1, "uuid": "a", "header": "Links", "content":
            "<a href=\"%1$s\" target=\"_blank\">here</a>, <a href=\"https://club.example/x\" target=\"_blank\">here</a>, <a href=\"https://club.example/AGB\" target=\"_blank\">here</a>, <a href=\"file:///etc/passwd\" target=\"_blank\">here</a>, <a href=\"https://evil.example/?u=%1$s\" target=\"_blank\">here</a>"}])");
    });
    open();
    ASSERT_TRUE(shows("Links"));
    player.wait(500);
    EXPECT_EQ(tapLink(0), ZendeskDefines::BASE_HREF + ZendeskDefines::API_KEY_DE);
    ASSERT_TRUE(opened && opened->urlVariables);
    EXPECT_EQ(opened->urlVariables->get<QString>("name"), user->name);
    // The description is itself a JSON text, from which the player's id is read back.
    EXPECT_EQ(readMember(readJson(opened->urlVariables->get<QString>("description")), "user_id"), user->id);
    EXPECT_EQ(tapLink(1), "https://club.example/x");
    // The terms open from the game's own static pages in the player's language, with the address
    // in the article as fallback.
    EXPECT_TRUE(tapLink(2).endsWith("static/html/faq/de/agb.html"));
    EXPECT_EQ(opened->fallbachUrlRequest->address, "https://club.example/AGB");
    // An address of a local file sends no notification at all.
    EXPECT_EQ(tapLink(3), "nothing");
    tapLink(4);
    EXPECT_TRUE(opened && !opened->urlVariables); // player data go to the support desk alone
}
