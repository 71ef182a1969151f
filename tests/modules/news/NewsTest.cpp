/*
 * Tests how the news list puts the user's messages before the backend's news, and how the stored
 * read marks lead to the count of unread entries. The fixture prepares both backend answers,
 * starts the module and keeps the shared list beside the last count it was told. load() sends both
 * commands and waits for four entries; the tests set read marks before it to see what the load
 * makes of them.
 */
#include "common/FeatureTest.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/RunningGame.h"
#include "modules/news/NewsDefines.h"
#include "modules/news/NewsModule.h"
#include "modules/news/model/NewsProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/TeamProxy.h"

namespace {

struct NewsTest : FeatureTest {
    NewsTest()
    {
        answer(
            "communication/GetAllNews", R"([{"id": "5", "header": "Five"}, {"id": 7, "header": "Seven"}])");
        answer("user/GetMessages",
            R"([{"id": 20, "data": {"title": "A"}}, {"id": 21, "data": {"title": "B"}}])");
        start(make<NewsModule>(core->key()));
        news = core->proxy<NewsProxy>()->newsList();
        core->observe(NewsDefines::INFO_VIEWED_NEWS_SET,
            [this](const Notification& told) { unread = told.body.to<int>(); });
    }
    void setViewed(const QString& ids)
    {
        core->proxy<UserSettingsProxy>()->updateSettings(make<Dict>(Dict { { "viewed_news", ids } }));
    }
    void load()
    {
        core->send(NewsDefines::CMD_LOAD_NEWS);
        core->send(NewsDefines::CMD_LOAD_USER_MESSAGES);
        // A failed ASSERT leaves load() alone, not the test that called it.
        ASSERT_TRUE(waitUntil([&] { return news->size() >= 4; }));
    }
    QString headers()
    {
        QStringList all;
        for (const auto& entry : *news)
            all << entry->header;
        return all.join(' ');
    }

    Ref<News> news;
    int unread = -1;
};

} // namespace

TEST_F(NewsTest, messagesStandBeforeNewsAndAreListedOnce)
{
    tell("Message::CREATED", R"({"id": 21, "data": {"title": "B"}})"); // before the answer that has it too
    load();
    EXPECT_EQ(headers(), "B A Five Seven");
    tell("Message::CREATED", R"({"id": 22, "time": 1, "data": {"title": "C", "body": "Hello"}})");
    // The id is text here but a number in the answer, and still finds its entry. The unknown 99
    // below changes nothing.
    tell("Message::DELETED", R"({"id": "20"})");
    tell("Message::DELETED", R"({"id": 99})");
    EXPECT_EQ(headers(), "C B Five Seven");
    EXPECT_EQ(news->at(0)->content, "Hello");
    EXPECT_EQ(news->at(1)->content, "") << "none was sent";
}

TEST_F(NewsTest, whatIsGoneIsForgottenOnce)
{
    setViewed("5,9,20");
    load();
    EXPECT_EQ(unread, 2);
    settle();
    // Of 5, 9 and 20 only 9 fits none of the loaded ids 5, 7, 20 and 21, so it is dropped, while 7
    // and 21 count as unread.
    EXPECT_EQ(backend.requests("user/UpdateUserSetting").at(0).parameter("value"), "5,20");
    // The unknown 9 is back, yet the number of requests below stays at one.
    setViewed("5,7,9,20,21");
    EXPECT_EQ(unread, 0);
    settle();
    EXPECT_EQ(backend.requests("user/UpdateUserSetting").size(), 1);
}

TEST_F(NewsTest, readMarksStayWhenNoneOfThemIsKnown)
{
    setViewed("9");
    load();
    EXPECT_EQ(unread, 4);
    settle();
    EXPECT_TRUE(backend.requests("user/UpdateUserSetting").empty());
}

TEST_F(RunningGame, newsAreAskedForOnce)
{
    enter();
    const auto news = core()->proxy<NewsProxy>()->newsList();
    ASSERT_TRUE(player.waitUntil([&] { return news->size() >= 3; }));
    core()->send(TeamDefines::INFO_CURRENT_TEAM_CHANGED, core()->proxy<TeamProxy>()->myTeam());
    // Gives a second request, had the team's change caused one, time to arrive before they are
    // counted.
    player.wait(200);
    EXPECT_EQ(backend.requests("communication/GetAllNews").size(), 1);
    EXPECT_EQ(backend.requests("user/GetMessages").size(), 1);
}
