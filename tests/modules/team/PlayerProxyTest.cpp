/*
 * Runs the players' proxies and commands against a scripted backend: loading a squad, injuries and
 * cards, retirement, trading, and paging through the market. Requests and pushed events are
 * answered later, so the tests send something, wait for a condition or a notice, and then look at
 * the shared team, lineup and page objects. Timers are driven by advancing the Clock by hand.
 * Several tests repeat a call or an event on purpose, to see that its effect happens once.
 */
#include "modules/team/model/PlayerProxy.h"
#include "modules/match/model/vo/MatchVO.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamModels.h"
#include "modules/team/TeamTest.h"
#include "modules/team/model/TransferMarketProxy.h"
#include "runtime/time/Clock.h"

using namespace TeamDefines;

namespace {

/// Match "played" is over, all others are to come.
struct KnownMatches : Proxy, IMatches {
    KnownMatches()
        : Proxy(IMatches::NAME)
    {
    }
    Ref<MatchVO> getMatchById(const QString& id) override
    {
        // Each call returns a new object, so matches have to be recognised by their id and not by
        // identity.
        const auto match = make<MatchVO>(id);
        match->isFinished = id == "played";
        return match;
    }
};

} // namespace

TEST_F(TeamTest, aSquadLoadsWhateverSomeOfItsRecordsSay)
{
    const auto team = teams->getTeamById("t");
    // Injury times are sent in whole seconds and delayed values in milliseconds, hence the factor
    // 1000 below. Rounding up puts the moment between 100 and 101 seconds ahead.
    const double soon = std::ceil(now() / 1000) + 100;
    const Json rest { { "name", "freshness" }, { "value", 10 }, { "is_incremental", true },
        { "time", soon * 1000 } };
    backend.answer("player/GetPlayersByTeam", [=](Call&) {
        // Of these four records two survive: the unknown type "mascot" and the keeper without an
        // id are left out, and neither spoils the rest of the squad.
        return Json { { { "id", "1" }, { "player_type", "keeper" }, { "firstname", "<b>Jo" },
                          { "defense", "12.7" }, { "freshness", 60 }, { "needed_contracts", "1e1" },
                          { "shirt_number", 9 }, { "performance_index", 9 },
                          { "delayed_value_updates", Json::array({ rest }) },
                          { "injuries_data", { { "time", soon } } } },
            { { "id", "2" }, { "player_type", "mascot" } }, { { "player_type", "keeper" } },
            { { "id", "3" }, { "player_type", "offender" }, { "injuries_data", { { "time", 5 } } } } };
    });
    int answered = 0;
    const Handler done = [&](const Ref<TeamVO>&) { ++answered; };
    // The second request starts before the first is answered; both handlers must be called, and
    // the squad must not double.
    players->loadPlayersByTeam(team, done);
    players->loadPlayersByTeam(team, done);
    ASSERT_TRUE(waitUntil([&] { return answered == 2; }));
    ASSERT_EQ(team->members->size(), 2);
    const auto injured = players->getPlayerById("1");
    // Numbers may come as text: "12.7" is cut to 12, and "1e1" is read as 10.
    EXPECT_EQ(injured->defense, 12);
    EXPECT_EQ(injured->neededContracts, 10);
    EXPECT_EQ(injured->shirtNumber + injured->performanceIndex, 0) << "these aren't told";
    EXPECT_TRUE(injured->lastname.isNull());
    EXPECT_EQ(injured->team.lock(), team);
    // Its injury ended at second 5, long ago, and is therefore stored as 0, meaning none.
    EXPECT_EQ(players->getPlayerById("3")->injuriesData->time, 0);

    // A newer injury outlasts the timer of the first.
    players->addInjuryToPlayer(injured, now() + 200'000, make<MatchVO>("m"));
    players->addInjuryToPlayer(injured, now() + 120'000, make<MatchVO>("m")); // a lighter one
    // At 150 seconds the rest from the squad record and the lighter injury's 120 seconds have
    // passed, but not the 200 of the graver one. Freshness has gone from 60 to 70.
    Clock::get().advance(150'000);
    EXPECT_GT(players->getPlayerStatus(injured)->injuryCuredTimestamp, 0);
    EXPECT_EQ(injured->freshness, 70) << "rest was announced once";
    // Listening starts here so that earlier updates aren't counted. The next 60 seconds lead to
    // 210, past the end of the injury at 200, which must be told exactly once.
    listen({ INFO_PLAYER_UPDATE });
    Clock::get().advance(60'000);
    EXPECT_EQ(heard, QStringList("INFO_PLAYER_UPDATE"));
    EXPECT_EQ(players->getPlayerStatus(injured)->injuryCuredTimestamp, -1);

    // An injury that arrives with an update needs its own timer. Format 'f' with no decimals
    // writes the seconds as a whole number; the default format could switch to an exponent.
    // Rounded up, the end is at most 61 seconds away, so 62 are enough.
    players->updatePlayer(
        readJson(QString(R"({"id": "1", "player_type": "keeper", "injuries_data": {"time": %1}})")
                     .arg(std::ceil(now() / 1000) + 60, 0, 'f', 0)));
    EXPECT_GT(players->getPlayerStatus(injured)->injuryCuredTimestamp, 0);
    heard.clear();
    Clock::get().advance(62'000);
    EXPECT_EQ(heard, QStringList("INFO_PLAYER_UPDATE"));
}

TEST_F(TeamTest, cardsAndSuspensionsCountInTheirMatches)
{
    core->registerProxy(make<KnownMatches>());
    const struct {
        std::vector<std::pair<const char*, const char*>> cards; // kind and match
        const char* match; // none: apart from any
        const char* active;
        // In a given match a card is active only if it was shown there, and "yr" outranks "r" in
        // either order without adding a second suspension. Without a match no card is active, but
        // a red one still suspends as long as its match isn't over.
        int suspensions;
    } cases[] {
        { { { "y", "next" } }, "next", "y", 0 },
        { { { "y", "next" } }, "later", "", 0 },
        { { { "r", "next" }, { "yr", "next" } }, "next", "yr", 1 },
        { { { "yr", "next" }, { "r", "next" } }, "next", "yr", 1 },
        { { { "r", "next" } }, "later", "", 0 },
        { { { "r", "next" } }, nullptr, "", 1 },
        { { { "r", "played" } }, nullptr, "", 0 },
        { { { "r", "played" }, { "r", "next" } }, "next", "r", 1 },
    };
    for (const auto& [cards, matchId, active, suspensions] : cases) {
        const auto player = make<PlayerVo>("p");
        // The match handed in carries just an id. That "played" is over can be learned only by
        // asking the registered KnownMatches.
        for (const auto& [kind, match] : cards)
            players->addCardToPlayer(player, kind, make<MatchVO>(match));
        const auto status
            = players->getPlayerStatus(player, matchId ? make<MatchVO>(matchId) : Ref<MatchVO>());
        const int index = int(&cards - &cases[0].cards);
        EXPECT_EQ(status->activeCard ? status->activeCard->type : "", active) << index;
        EXPECT_EQ(status->numSuspendedMatches, suspensions) << index;
    }
}

TEST_F(TeamTest, whoRetiresLeavesSquadAndLineUps)
{
    const auto own = teams->myTeam();
    const auto veteran = lineups->getLineupByTeam(own)->players->at(3);
    // The edited lineup is fetched before the event, so that there is a second lineup from which
    // the player must vanish as well.
    const auto edited = lineups->getTempLineupByTeam(own);
    const int size = own->members->size();
    listen({ PopupDefines::INFO_MESSAGE_OCCURED });
    Json event { { "id", veteran->id.toStdString() }, { "team_id", own->id.toStdString() },
        { "firstname", "Kim" }, { "lastname", "Lang" } };
    backend.push("Player::RETIRED", event);
    backend.push("Player::RETIRED", event); // may come twice
    channel->enableEvents();
    // Both events produce a message, yet the squad shrinks by one. The name in the message comes
    // from the event.
    ASSERT_TRUE(waitUntil([&] { return heard.size() == 2; }));
    EXPECT_TRUE(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message.contains("Kim Lang"));
    EXPECT_EQ(own->members->size(), size - 1);
    EXPECT_FALSE(lineups->getLineupByTeam(own)->players->contains(veteran));
    EXPECT_FALSE(edited->players->contains(veteran));
    EXPECT_FALSE(veteran->team);

    backend.forgetRequests();
    // The player has no team any more, so a late answer to an earlier question must not reach the
    // backend. Requests made before are forgotten first, and settle() gives a wrong one time to
    // show up.
    core->send(CMD_SELL_PLAYER, make<PlayerNotificationVo>(veteran));
    core->send(CMD_HEALING_PLAYER, make<PlayerNotificationVo>(veteran));
    settle();
    EXPECT_TRUE(backend.requests("player/*").empty()) << "the user was asked before and answers now";
}

TEST_F(TeamTest, playersAreBoughtAndSold)
{
    const auto market = core->proxy<TransferMarketProxy>();
    const auto own = teams->myTeam();
    // A page without players is still loading, so this waits for the list itself.
    const auto pageComes = [&] { return waitUntil([&] { return bool(market->getCurrentPage()->players); }); };
    core->send(CMD_FILTER_RESULT, make<FilterNotificationVo>(lineups->getZoneById(ZONE_KEEPER)));
    ASSERT_TRUE(pageComes());
    const auto keeper = market->getCurrentPage()->players->at(0);
    EXPECT_EQ(keeper->zone, lineups->getZoneById(ZONE_KEEPER));
    EXPECT_TRUE(keeper->country);

    // Every user gets plenty of money, so that a purchase can't fail for lack of it.
    backend.edit([](localbackend::World& world) {
        for (auto& [id, player] : world.players)
            player["user"]["standard_money"] = player["user"]["premium_money"] = 1'000'000;
    });
    listen({ INFO_PLAYER_BOUGHT, INFO_PLAYER_SOLD, PopupDefines::INFO_MESSAGE_OCCURED });
    const int size = own->members->size();
    const auto buy
        = [&] { core->send(CMD_BUY_PLAYER, make<PlayerNotificationVo>(keeper, keeper->premiumPrice)); };
    buy();
    EXPECT_FALSE(market->getCurrentPage()->players) << "it is loading";
    ASSERT_TRUE(hears("INFO_PLAYER_BOUGHT"));
    ASSERT_TRUE(pageComes());
    // The purchase is now reported a second time, through events. The squad must still have grown
    // by one, and the id must still lead to the same object.
    channel->enableEvents(); // which tell of the player, too
    settle();
    EXPECT_EQ(own->members->size(), size + 1);
    EXPECT_EQ(players->getPlayerById(keeper->id), keeper);

    // The second tap comes while the first sale is under way and must not cause another request.
    for (int tap = 0; tap < 2; ++tap)
        core->send(CMD_SELL_PLAYER, make<PlayerNotificationVo>(keeper));
    ASSERT_TRUE(hears("INFO_PLAYER_SOLD"));
    EXPECT_EQ(backend.requests("player/AddPlayer*").size(), 1u);
    EXPECT_EQ(own->members->size(), size);

    backend.misbehave({ .kind = Fault::REFUSE, .path = "player/Buy*", .code = 5, .message = "Too late" });
    buy();
    ASSERT_TRUE(hears("INFO_MESSAGE_OCCURED"));
    EXPECT_TRUE(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message.contains(keeper->lastname));
    // Buying empties the page at once, so after a refusal it has to be filled again.
    EXPECT_TRUE(pageComes());
}

TEST_F(TeamTest, theMarketHasPages)
{
    // 35 results at 10 per page make 4 pages, the last with 5. The page size must stay 10 there
    // too.
    backend.answer("player/GetPlayersFromTransferMarket", [](Call& call) {
        Json found = Json::array();
        for (int i = 0; i < (call.number("page") == 4 ? 5 : 10); ++i)
            found.push_back({ { "id", i }, { "player_type", "offender" } });
        return Json { { "page", call.number("page") }, { "result_size", 35 }, { "result_data", found } };
    });
    const auto market = core->proxy<TransferMarketProxy>();
    core->send(CMD_PAGE_TRANSFERMARKET_FORWARD); // nothing is shown yet
    core->send(CMD_FILTER_RESULT, make<FilterNotificationVo>());
    const auto page = market->getCurrentPage();
    // Each step starts from the page before it. The empty name turns nothing and just waits for
    // the filter's first page; going back from page 1 or forward from page 4 stays put.
    for (const auto& [turn, number] : { std::pair { "", 1 }, { CMD_PAGE_TRANSFERMARKET_BACKWARD, 1 },
             { CMD_PAGE_TRANSFERMARKET_FORWARD, 2 }, { CMD_PAGE_TRANSFERMARKET_LAST_PAGE, 4 },
             { CMD_PAGE_TRANSFERMARKET_FORWARD, 4 }, { CMD_PAGE_TRANSFERMARKET_FIRST_PAGE, 1 } }) {
        core->send(turn);
        ASSERT_TRUE(waitUntil([&] { return bool(page->players); }));
        EXPECT_EQ(page->page, number) << turn;
        EXPECT_EQ(page->pageSize, 10);
        EXPECT_EQ(page->numPages, 4);
    }
}
