#include "modules/RunningGame.h"
#include "modules/klubMagazin/KlubMagazineDefines.h"
#include "modules/klubMagazin/view/InternationalKlubMagazineMediator.h"
#include "modules/klubMagazin/view/ui/renderer/LeagueRenderers.h"
#include "modules/tournament/TournamentDefines.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"

using namespace KlubMagazineDefines;

TEST_F(RunningGame, theMagazineShowsTheSeasonAndClosesAgain)
{
    const QString magazine = "KlubMagazineInternational";
    const auto isOpen = [&] { return player.has(magazine); };
    enter();
    const auto seasons = core()->proxy<TournamentInstanceProxy>();
    ASSERT_TRUE(player.waitUntil([&] { return bool(seasons->getCurrentTournamentInstance()); }));
    listen({ INFO_MATCH_DAYS_REQUIRED, INFO_TOURNAMENT_STANDINGS_REQUIRED });

    core()->send(INFO_FEED_LIST_REQUIRED);
    ASSERT_TRUE(player.waitUntil([&] { return player.has("ScheduleListItem[7]"); }));
    player.wait(500);
    player.tap(magazine + "/leagueDaysBtn");
    EXPECT_TRUE(player.has("MatchResultItem[3]"));
    EXPECT_EQ(heard,
        QStringList({ "INFO_TOURNAMENT_STANDINGS_REQUIRED", "INFO_MATCH_DAYS_REQUIRED" }));

    // The end of a season shows in the open magazine, which the back key still closes at once.
    core()->send(TournamentDefines::INFO_TOURNAMENT_FINISHED, seasons->getCurrentTournamentInstance());
    player.wait(500);
    player.pressKey(KeyEvent::BACK);
    player.wait(500);
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(core()->hasMediator(InternationalKlubMagazineMediator::NAME));
}

TEST(TableLeagueListItemRenderer, showsRisesAndFalls)
{
    const auto line = make<TournamentStatisticsVo>();
    line->team = make<TeamVO>();
    bool isMine = false;
    int trend = 0;
    const auto row = make<TableLeagueListItemRenderer>(
        [&](const Ref<TeamVO>&) { return isMine; }, [&](int) { return trend; });
    const auto clip = row->displayObject().as<Clip>();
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
