/*
 * Drives the club magazine with taps, wheel turns, keys and notifications, and judges it by what
 * stands on the stage, what the core heard and what the local backend received. Three tests enter
 * a whole game and wait until a tournament instance, or the news, has arrived before they rely on
 * it. The two others build one view or one table row alone and feed it by hand. Opening, closing
 * and changing pages take time, so many steps are followed by a wait.
 */
#include "common/gamedata/GameState.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/RunningGame.h"
#include "modules/gui/GuiDefines.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/view/InternationalKlubMagazineMediator.h"
#include "modules/klubMagazin/view/ui/KlubMagazineUi.h"
#include "modules/klubMagazin/view/ui/renderer/LeagueRenderers.h"
#include "modules/news/model/NewsProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "runtime/net/Browser.h"

using namespace KlubMagazineDefines;
using testing::StartsWith;

TEST_F(RunningGame, theMagazineShowsTheSeasonAndClosesAgain)
{
    const QString magazine = "KlubMagazineInternational";
    const auto isOpen = [&] { return player.has(magazine); };
    // Set before enter(), because the game is started there. The test of the German magazine sets
    // nothing and finds a clip called KlubMagazine instead.
    application.launchParameters["environment_core"] = "international";
    enter();
    const auto seasons = core()->proxy<TournamentInstanceProxy>();
    // The current instance is the body of the notifications sent further down, so going on without
    // it would make no sense.
    ASSERT_TRUE(player.waitUntil([&] { return bool(seasons->getCurrentTournamentInstance()); }));
    // Listening begins only now, so that nothing sent during the start gets into the exact list
    // compared below.
    listen({ INFO_MATCH_DAYS_REQUIRED, INFO_TOURNAMENT_STANDINGS_REQUIRED });

    core()->send(INFO_FEED_LIST_REQUIRED);
    // Indexes count from 0, so this waits until eight schedule items are there.
    ASSERT_TRUE(player.waitUntil([&] { return player.has("ScheduleListItem[7]"); }));
    player.wait(500);
    player.tap(magazine + "/leagueDaysBtn");
    EXPECT_TRUE(player.has("MatchResultItem[3]"));
    // The list is exact: one request for the standings, then one for the match days. A repeated
    // request would fail here as well.
    EXPECT_EQ(heard, QStringList({ "INFO_TOURNAMENT_STANDINGS_REQUIRED", "INFO_MATCH_DAYS_REQUIRED" }));

    // The end of a season shows in the open magazine, which the back key still closes at once.
    core()->send(TournamentDefines::INFO_TOURNAMENT_FINISHED, seasons->getCurrentTournamentInstance());
    player.wait(500);
    player.pressKey(KeyEvent::BACK);
    player.wait(500);
    // It isn't enough that the clip has left the stage. The mediator must be gone from the core
    // too.
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(core()->hasMediator(InternationalKlubMagazineMediator::NAME));

    // It never covers a live match.
    GameState::setCurrentState(GameState::GAME_STATE_MATCH);
    core()->send(TournamentDefines::INFO_TOURNAMENT_FINISHED, seasons->getCurrentTournamentInstance());
    player.wait(500);
    EXPECT_FALSE(isOpen());
    // The end of the season isn't sent again. Being home and fading in is enough to bring up the
    // magazine that was held back during the match.
    GameState::setCurrentState(GameState::GAME_STATE_HOME);
    core()->send(GuiDefines::INFO_FADE_IN);
    player.wait(500);
    EXPECT_TRUE(isOpen());
}

TEST_F(RunningGame, olderNewsComeWhenThePlayerHasReadToTheEnd)
{
    application.launchParameters["environment_core"] = "international";
    enter();
    const auto news = core()->proxy<NewsProxy>();
    ASSERT_TRUE(player.waitUntil([&] { return news->newsLoaded(); }));
    // These go straight into the proxy's list, next to what the backend has sent. Their ids run
    // from 10001 to 10120 and their headlines carry the numbers 1 to 120.
    for (int i = 1; i <= 120; ++i) {
        const auto old = make<NewsVo>();
        old->id = 10'000 + i;
        old->header = QString("Old news %1.").arg(i);
        news->newsList()->add(old);
    }
    core()->send(INFO_FEED_LIST_REQUIRED);
    player.waitFor("KlubMagazineInternational/newsBtn");
    player.wait(500);
    player.tap("KlubMagazineInternational/newsBtn");
    player.wait(500);
    const auto scrollToEnd = [&] { // and tells which ones are seen there
        player.turnWheel("slotContainerFeed", -1000);
        player.wait(1000);
        // Index 0 is the first item present on the stage, not the first of the list, so its
        // headline tells how far the list has moved.
        return text("NewsListItem[0]/labelHeadLine").toStdString();
    };
    EXPECT_THAT(scrollToEnd(), StartsWith("Old news 4")) << "the last ones of the first 50";
    // This end isn't checked. The third one must lie near the last entry: with 120 old news, the
    // first headline seen there has a number from 110 to 119.
    scrollToEnd();
    EXPECT_THAT(scrollToEnd(), StartsWith("Old news 11"));
}

TEST_F(RunningGame, theGermanMagazineBringsNewsFromOutsideAndOpensAsItWasLeft)
{
    const QString magazine = "KlubMagazine";
    enter();
    const auto seasons = core()->proxy<TournamentInstanceProxy>();
    ASSERT_TRUE(player.waitUntil([&] { return bool(seasons->getCurrentTournamentInstance()); }));
    player.tap("Hud/clubMag");
    ASSERT_TRUE(player.waitUntil([&] { return player.has("ScheduleListItem[7]"); }));
    player.wait(500);
    player.tap(magazine + "/newsBtn");
    player.wait(500);

    // What was read stays read, though an older record of the player comes afterwards.
    const auto news = core()->proxy<NewsProxy>()->newsList();
    // An empty record arrives after the first news was opened. If it replaced what is known to be
    // read, only the second id would be saved below.
    core()->proxy<UserSettingsProxy>()->updateSettings(make<Dict>(Dict { { "viewed_news", "" } }));
    player.tap("NewsListItem[1]/moreBtn");
    const auto saved = [&] { return backend.requests("user/UpdateUserSetting").back().parameter("value"); };
    // The saved value joins the ids with a comma in the order of reading: the first news is read
    // by opening the page, the second by the tap on its button. Ids 7 and 8 would give "7,8".
    const auto both = QString("%1,%2").arg(news->at(0)->id).arg(news->at(1)->id).toStdString();
    EXPECT_TRUE(player.waitUntil([&] { return saved() == both; })) << saved();

    for (const auto page : { "/choosenTeamNewsBtn", "/overallNewsBtn" }) {
        player.tap(magazine + page);
        ASSERT_TRUE(player.waitUntil([&] { return player.has("FeedListSmall[1]"); })) << page;
        // Articles open in the browser, and the newest address must lie below that of the local
        // backend.
        player.tap("FeedListSmall/moreBtn");
        EXPECT_TRUE(
            openedInBrowser().last().startsWith(QString::fromStdString(backend.baseUrl()) + "news/article"));
    }
    player.tap(magazine + "/btnClose");
    player.wait(500);
    EXPECT_FALSE(player.has(magazine));

    // The end of a season opens it, and that of another one leaves the open one alone.
    for (int i = 0; i < 2; ++i) {
        core()->send(TournamentDefines::INFO_TOURNAMENT_FINISHED, seasons->getCurrentTournamentInstance());
        player.wait(500);
        // The overall news were the last page before closing, and their small items are back
        // without a tap on the page's button.
        EXPECT_TRUE(player.has("FeedListSmall[1]"));
    }
    // One press must be enough, although the end of a season was told twice. A second magazine on
    // top of the first would still be there afterwards.
    player.pressKey(KeyEvent::BACK);
    player.wait(500);
    EXPECT_FALSE(player.has(magazine));

    // Whose favourite is another club doesn't read of the former one.
    const auto club = make<ClubVo>();
    // No feed is expected at this address, so items on the page of the chosen team could only be
    // left over from the former club.
    club->rssUrl = "http://localhost:1/";
    core()->proxy<TeamProxy>()->myTeam()->club = club;
    player.tap("Hud/clubMag");
    player.wait(500);
    // The overall news, the page last used, don't depend on the club and still have their items.
    EXPECT_TRUE(player.has("FeedListSmall"));
    player.tap(magazine + "/choosenTeamNewsBtn");
    EXPECT_FALSE(player.has("FeedListSmall"));
}

TEST(KlubMagazineUi, opensTheFirstNewsOnceAndRestsWithoutASeason)
{
    // Each news counts as new here, so the answer never changes after reading. That the first one
    // is reported only once must therefore be the view's own doing.
    const auto magazine = make<KlubMagazineUi>(MagazineUi::Questions { .isNew = [](auto&) { return true; } });
    const auto clip = magazine->displayObject();
    QStringList seen, chosen;
    magazine->saveNewsSeenSignal.add([&](const Ref<NewsVo>& news) { seen << news->header; });
    magazine->subButtonClicked.add([&](const QString& caption) { chosen << caption; });
    const auto news = make<News>();
    for (const char* header : { "First", "Second" }) {
        news->add(make<NewsVo>());
        news->items.back()->header = header;
    }
    magazine->setPersonalNews(news);
    EXPECT_EQ(seen, QStringList()) << "nobody has looked yet";

    Driver player(Application::get());
    Application::get().stage().add(clip);
    clip->setScale(.5);
    // The news page is entered twice, and the personal news are chosen again after the overall
    // ones. None of these returns may report "First" another time.
    for (const auto tap :
        { "newsBtn", "leagueBtn", "newsBtn", "overallNewsBtn", "personalNewsBtn", "leagueBtn" }) {
        player.wait(400);
        player.tap(QString("KlubMagazine/") + tap);
    }
    EXPECT_EQ(seen, QStringList { "First" });

    player.wait(400);
    // Captions from the taps above are dropped, so that only the match days button counts from
    // here on.
    chosen.clear();
    magazine->disabledLeagueNews(13);
    player.tap("KlubMagazine/leagueDaysBtn");
    EXPECT_EQ(chosen, QStringList());
    magazine->setSchedule(make<Matches>());
    // The first tap reports "Match Days" and the second adds nothing, so the list ends up with one
    // caption.
    player.tap("KlubMagazine/leagueDaysBtn");
    player.tap("KlubMagazine/leagueDaysBtn");
    EXPECT_EQ(chosen, QStringList({ "Match Days" })) << "until the matches are set anew";
    // The stage belongs to the application, which outlives this test, so the clip has to be taken
    // off by hand.
    clip->removeFromParent();
}

TEST(TableLeagueListItemRenderer, showsRisesAndFalls)
{
    const auto line = make<TournamentStatisticsVo>();
    line->team = make<TeamVO>();
    // The row asks for both values through callbacks that hold references, so each case can change
    // them without a new row.
    bool isMine = false;
    int trend = 0;
    const auto row = make<TableLeagueListItemRenderer>(
        [&](const Ref<TeamVO>&) { return isMine; }, [&](int) { return trend; });
    const auto clip = row->displayObject().as<Clip>();
    // A smaller rank is better: from 4 to 2, with trend -1, is a rise, and from 6 to 7, with trend
    // 1, a fall. An old rank of 0 followed by 1 isn't shown as a fall. The ground joins whose row
    // it is with the direction, as in "_meDown".
    const struct {
        bool isMine;
        int trend, oldRank, newRank;
        const char *ground, *arrow;
    } CASES[] {
        { false, 0, 0, 1, "_default", "league_still" },
        { false, -1, 4, 2, "_defaultUp", "league_up" },
        { true, 1, 6, 7, "_meDown", "league_down" },
        { true, 0, 3, 3, "_meDefault", "league_still" },
    };
    for (const auto& each : CASES) {
        isMine = each.isMine;
        trend = each.trend;
        line->oldRank = each.oldRank;
        line->newRank = each.newRank;
        row->setData(line);
        EXPECT_EQ(clip->currentLabel(), each.ground);
        EXPECT_EQ(clip->need("icon")->currentLabel(), each.arrow);
    }
    row->dispose();
}
