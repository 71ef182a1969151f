/*
 * Checks how the team model keeps its records: which team is the current one during visits, how a
 * new club is founded, and how teams are loaded and updated. Teams are identified by id, and the
 * tests compare references to make sure that an answer fills the record already handed out. Most
 * steps start with a command or a visit and then wait for a notification or a request. The
 * founding test goes through the whole chain, from a refused name over the choice of a favourite
 * club to the team on the own grounds.
 */
#include "modules/team/model/TeamProxy.h"
#include "modules/team/TeamModels.h"
#include "modules/team/TeamTest.h"
#include "modules/team/model/CatalogueProxies.h"

using namespace TeamDefines;

namespace {

// Takes the place of the match schedule under its registered name and records the ids of the teams
// it is asked for.
struct Calendar : Proxy, IMatchSchedule {
    Calendar()
        : Proxy(IMatchSchedule::NAME)
    {
    }
    void loadSchedulesMatchesByTeam(const Ref<TeamVO>& team, const Value&) override { asked << team->id; }
    QStringList asked;
};

// Starts in a world where the player has no club yet, so myTeam() is null after the base
// constructor.
struct NewPlayerTest : TeamTest {
    NewPlayerTest()
        : TeamTest("new player")
    {
    }
    // The version is global and would leak into later tests. The destructor also runs when an
    // assertion ends the test early.
    ~NewPlayerTest() override { MainDefines::VERSION.clear(); }
};

} // namespace

TEST_F(TeamTest, theCurrentTeamIsThatOfTheGrounds)
{
    const auto own = teams->myTeam();
    EXPECT_EQ(teams->currentTeam(), own);
    EXPECT_GE(own->members->size(), 18);
    EXPECT_TRUE(lineups->isLineupValid(lineups->getLineupByTeam(own)));

    listen({ INFO_CURRENT_TEAM_CHANGED });
    visit(aFriend());
    ASSERT_TRUE(hears("INFO_CURRENT_TEAM_CHANGED"));
    EXPECT_EQ(teams->currentTeam()->id, aFriend()->teamId);
    // A visit changes the current team and leaves the own one as it was.
    EXPECT_EQ(teams->myTeam(), own);
    visit();
    EXPECT_TRUE(waitUntil([&] { return teams->currentTeam() == own; }));
}

TEST_F(NewPlayerTest, foundsItsClubOnTheOwnGroundsAfterChoosingAFavourite)
{
    MainDefines::VERSION = MainDefines::DACH_VERSION;
    const auto calendar = make<Calendar>();
    core->registerProxy(calendar);
    EXPECT_FALSE(teams->myTeam());
    // The club is founded from a friend's grounds, so that mixing up the visited grid or team with
    // the own one would show.
    visit(aFriend());
    ASSERT_TRUE(waitUntil([&] { return bool(teams->currentTeam()); }));

    listen({ INFO_TEAM_CREATION_FAILED, INFO_CLUB_SELECTION_REQUIRED, INFO_CURRENT_TEAM_CHANGED });
    // The answer arrives within send(). Emptying the list on return makes each call report just
    // its own notifications.
    const auto create = [&](const QString& name, const Ref<LogoVO>& logo) {
        core->send(CMD_CREATE_TEAM, make<TeamNotificationVo>(Ref<TeamVO>(), name, logo));
        return std::exchange(heard, {});
    };
    const auto logo = createLogoFormString("Marta");
    // Three signs are too few and fourteen too many, and blanks don't count. "Möwe " below passes
    // with four signs once its trailing blank is cut.
    for (const char* name : { "abc", "fourteen signs", "    ", "" })
        EXPECT_EQ(create(name, logo), QStringList("INFO_TEAM_CREATION_FAILED")) << name;
    EXPECT_EQ(teams->chosenLogo(), logo) << "the player needn't design it again";
    // No logo is passed here, so the one remembered from the refused attempts is used, as its
    // shape in the request shows.
    EXPECT_EQ(create("Möwe ", {}), QStringList("INFO_CLUB_SELECTION_REQUIRED"));
    settle();
    EXPECT_TRUE(backend.requests("team/CreateTeam").empty());

    const auto club = core->proxy<ClubProxy>()->getAllClubs()->at(3);
    core->send(CMD_CLUB_SELECTED, make<TeamNotificationVo>(Ref<TeamVO>(), QString(), Ref<LogoVO>(), club));
    ASSERT_TRUE(waitUntil([&] { return !backend.requests("team/CreateTeam").empty(); }));
    const auto request = backend.requests("team/CreateTeam").at(0);
    // The request names the own grid although the friend's is on the screen.
    EXPECT_EQ(request.parameter("grid"), grids->myGrid()->id.toStdString());
    EXPECT_EQ(Json::parse(request.parameter("logo_data"))["shape"], logo->shape);

    visit();
    settle();
    grids->myGrid()->teamId = core->proxy<UserDataProxy>()->myUser()->teamId; // as the grid's update tells
    teams->changeCurrentTeam(grids->myGrid());
    ASSERT_TRUE(waitUntil([&] { return teams->myTeam() && teams->myTeam() == teams->currentTeam(); }));
    EXPECT_EQ(teams->myTeam()->name, "Möwe");
    EXPECT_EQ(teams->myTeam()->club->id, club->id);
    EXPECT_EQ(calendar->asked, QStringList(teams->myTeam()->id)) << "not that of the friend";
}

TEST_F(NewPlayerTest, hasNoCurrentTeamAfterAVisit)
{
    visit(aFriend());
    ASSERT_TRUE(waitUntil([&] { return bool(teams->currentTeam()); }));
    visit();
    // The friend's team must not linger once the own grounds, which have no club, are shown again.
    EXPECT_FALSE(teams->currentTeam());
}

TEST_F(TeamTest, teamsComeInTheOrderOfTheirIdsAndOneRecordEach)
{
    // The answer differs from the order asked for, has an entry without an id, writes some numbers
    // as strings and names a club that isn't known. None of this may stop the other entries from
    // loading.
    answer("team/GetTeams", R"([
        {"id": "b", "name": "Blue", "domain_type": "NpcTeam", "tactical_alignment": "-20.5", "league_step": "3"},
        {"name": "nobody"},
        {"id": "a", "first_color": "ff0000", "logo_data": {"shape": 4}, "club_id": "unknown",
         "league_stars": [{"team_id": "a", "wins": "9", "league_step": 2}]}])");
    // Fetched before the load, to prove that the answer fills this record and doesn't replace it.
    const auto a = teams->getTeamById("a");
    Ref<List<Ref<TeamVO>>> loaded;
    const Handler done = [&](const Ref<List<Ref<TeamVO>>>& all) { loaded = all; };
    teams->loadTeamsByIds(make<List<QString>>(List<QString> { "a", "gone", "b" }), done);
    ASSERT_TRUE(waitUntil([&] { return bool(loaded); }));
    ASSERT_EQ(loaded->size(), 3);
    EXPECT_EQ(loaded->at(0), a);
    // An id the backend doesn't know leaves a null in its place, so positions still match the ids
    // asked for.
    EXPECT_FALSE(loaded->at(1));
    EXPECT_EQ(a->teamLogo->primaryColor, 0xff0000u);
    EXPECT_EQ(a->teamLogo->shape, 4);
    EXPECT_EQ(a->leagueStars->at(0)->wins, 9);
    const auto b = loaded->at(2);
    EXPECT_EQ(b->alignment, -20.5);
    EXPECT_TRUE(b->teamLogo) << "the computer's clubs have one of their names";

    // An update for a team that was never asked for is dropped and returns null.
    EXPECT_FALSE(teams->updateTeam(readJson(R"({"id": "c"})")));
    // An explicit null for the logo removes it, and the name is changed in the same record.
    teams->updateTeam(readJson(R"({"id": "a", "name": "Red", "logo_data": null})"));
    EXPECT_EQ(a->name, "Red");
    EXPECT_FALSE(a->teamLogo);
    EXPECT_ANY_THROW(teams->loadTeamById("", false));
    EXPECT_ANY_THROW(teams->loadTeamsByIds({}));
}

TEST_F(TeamTest, teamsOfManyFriendsAreAskedForInParts)
{
    // The same answer is given to each part, and it holds a single team. The other 249 places stay
    // null, and the callback still gets a list of 250.
    answer("team/GetTeams", R"([{"id": "7", "name": "Seven"}])");
    const auto ids = make<List<QString>>();
    for (int i = 0; i < 250; ++i)
        ids->add(QString::number(i));
    // Collecting the sizes shows that the callback runs once for the whole list and not once per
    // part.
    std::vector<int> answers;
    const Handler done = [&](const Ref<List<Ref<TeamVO>>>& all) {
        answers.push_back(all->size());
        EXPECT_TRUE(all->at(7)) << "from an earlier part";
    };
    backend.forgetRequests();
    teams->loadTeamsByIds(ids, done);
    ASSERT_TRUE(waitUntil([&] { return !answers.empty(); }));
    EXPECT_EQ(answers, std::vector { 250 });
    EXPECT_EQ(backend.requests("team/GetTeams").size(), 3u);
}

TEST_F(TeamTest, viewsGetTheLatestOfATeam)
{
    listen({ INFO_LINEUP_CHANGE_REQUESTED });
    // Asks for a reload and names the notification that should carry the team back, here one that
    // the test listens to.
    const auto show = [&](const Ref<TeamVO>& team) {
        const auto request = make<TeamNotificationVo>(team);
        request->responseNotification = INFO_LINEUP_CHANGE_REQUESTED;
        core->send(CMD_RELOAD_TEAM, request);
    };
    show({});
    EXPECT_TRUE(heard.isEmpty()) << "the own club is still being founded";
    show(teams->myTeam());
    EXPECT_EQ(heard.size(), 1) << "the own team is up to date";
    const auto other = teams->getTeamById(aFriend()->teamId);
    show(other);
    ASSERT_TRUE(waitUntil([&] { return heard.size() == 2; }));
    EXPECT_EQ(bodies["INFO_LINEUP_CHANGE_REQUESTED"], other);
    EXPECT_GE(other->members->size(), 18);

    const auto third = teams->getTeamById(core->proxy<FriendsProxy>()->getAllFriends()->at(1)->teamId);
    show(third);
    // The visit starts while the third team is still loading. Its members arrive and are kept, but
    // the view that asked is no longer told.
    visit(aFriend());
    settle();
    EXPECT_FALSE(third->members->isEmpty());
    EXPECT_EQ(heard.size(), 2) << "the player has left";
}
