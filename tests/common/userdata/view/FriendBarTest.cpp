/*
 * Tests the bar of friends and opponents on three levels: in a whole screen through its mediator,
 * as a list of its own, and as a single tile. The fixture supplies friends with known numbers of
 * fans, so the order of the tiles is known in advance. The list fetches its entries by place
 * through a callback, which lets a test count how many it really needs. Buttons start a slide, so
 * time has to pass before the names are read again.
 */
#include "common/userdata/view/FriendListMediator.h"
#include "modules/bet/model/BetProxy.h"
#include "modules/team/TeamScreenTest.h"
#include "modules/tournament/model/TournamentInstanceProxy.h"
#include "modules/tournament/model/TournamentProxy.h"
#include "runtime/data/Json.h"

namespace {

/// The bar of somebody who has signed in with the social network and has six friends.
struct FriendBarTest : TeamScreenTest {
    FriendBarTest()
    {
        LoginDefines::LOGIN_TYPE = LoginDefines::FACEBOOK_LOGIN;
        const auto friends = core->proxy<FriendsProxy>()->getAllFriends();
        friends->items.clear();
        // A fans value of -1 means no team at all, so Bo gets no teamId. Ada and Di are tied on
        // purpose.
        for (const auto& [name, fans] : std::vector<std::pair<QString, int>> {
                 { "Ada", 500 }, { "Bo", -1 }, { "Cy", 900 }, { "Di", 500 }, { "Ed", 10 }, { "Flo", 5 } }) {
            const auto user = make<UserDataVO>();
            user->id = user->name = name;
            if (fans >= 0) {
                user->teamId = "team " + name;
                teams->getTeamById(user->teamId)->fans = fans;
            }
            friends->add(user);
        }
        const auto hud = make<Container>();
        stage.add(hud);
        // The mediator is made anew after the friends and the login type are set, so that the bar
        // is built from them and on this hud.
        core->removeMediator(FriendListMediator::NAME);
        core->registerMediator(make<FriendListMediator>(hud));
        player.tap("FriendList/btnFriends");
    }

    // Reads the tiles by rising index until one is missing, so the result is in the order of the
    // tiles.
    QString names()
    {
        QStringList shown;
        for (int i = 0; player.has(tile(i)); ++i)
            shown << text(tile(i) + "/username");
        return shown.join(' ');
    }
    static QString tile(int place) { return QString("FriendListItem[%1]").arg(place); }
    bool canPress(const char* button) { return player.find<Clip>(button)->buttonMode(); }
};

} // namespace

TEST_F(FriendBarTest, showsPagesOfFriendsWithTheMostFansFirst)
{
    // By fans that is 900, 500, 500, 10 and 5, with Ada before Di in the tie. Bo has no team and
    // comes after all who have one, even after Flo with 5.
    EXPECT_TRUE(names().startsWith("Cy Ada Di Ed Flo")) << names().toStdString();
    EXPECT_FALSE(canPress("btnFirst"));
    player.tap("FriendList/btnLast");
    // Lets the slide to the last page end before the tiles are read.
    player.wait(1000);
    EXPECT_TRUE(names().endsWith("Flo Bo")) << names().toStdString();
    EXPECT_FALSE(canPress("btnNext"));
    EXPECT_TRUE(canPress("btnPrev"));
}

TEST(FriendBar, hasTilesForThoseInSightAlone)
{
    const auto bar = make<FriendListUi>();
    int asked = 0;
    // Makes a friend named after the place asked for, so the shown names tell which part of the
    // list is in sight.
    const auto friendAt = [&](int place) {
        ++asked;
        const auto user = make<UserDataVO>();
        user->name = QString::number(place);
        return make<FriendVo>(user, nullptr, nullptr);
    };
    bar->setFriends(5000, friendAt, nullptr);
    // Five fit in sight, and no more may be fetched, however long the list is.
    EXPECT_EQ(asked, 5);
    const auto tiles = bar->displayObject()->need<Container>("listContainer")->childAt(0).as<Container>();
    // The order of the children needn't be that on the screen, so the visible tiles are sorted by
    // their x.
    const auto names = [&] {
        std::map<double, QString> shown; // from left to right
        for (const auto& tile : tiles->children())
            if (tile->visible())
                shown[tile->x()] = tile.as<Clip>()->need<TextField>("username")->text();
        QStringList all;
        for (const auto& [x, name] : shown)
            all << name;
        return all.join(' ');
    };
    EXPECT_EQ(names(), "0 1 2 3 4");
    // Next and previous move by one place, first and last go to the ends: of 5000 friends the last
    // five are 4995 to 4999.
    for (const auto& [button, shown] :
        { std::pair { "btnNext", "1 2 3 4 5" }, { "btnLast", "4995 4996 4997 4998 4999" },
            { "btnPrev", "4994 4995 4996 4997 4998" }, { "btnFirst", "0 1 2 3 4" } }) {
        PointerEvent click(PointerEvent::CLICK, {});
        bar->displayObject()->need(button)->dispatch(click);
        // Twenty frames of 33 ms give the slide 660 ms to finish.
        for (int frame = 0; frame < 20; ++frame)
            Clock::get().advance(33);
        EXPECT_EQ(names(), shown) << button;
    }
    // Five in sight and one coming in during a slide are enough for all 5000, as tiles are used
    // again.
    EXPECT_EQ(tiles->size(), 6) << "one more on the way";
}

TEST_F(FriendBarTest, loadsEachUnknownOpponentOnceAlsoOfLaterSeasons)
{
    core->registerProxy(make<TournamentProxy>());
    core->registerProxy(make<TournamentInstanceProxy>());
    const auto seasons = core->proxy<TournamentInstanceProxy>();
    player.tap("FriendList/btnLeague");
    QStringList asked;
    core->observe(UserDataDefines::CMD_LOAD_USERS_BY_IDS, [&](const Notification& wish) {
        for (const Value& id : elements(readMember(wish.body, "userIds")))
            asked << id.to<QString>();
    });
    // The competitors are a JSON text inside the JSON of the season, which is why their quotes are
    // escaped. Zoe plays in every season; the other opponent is given.
    const auto begin = [&](const QByteArray& season, const QByteArray& opponent) {
        seasons->addRawTournamentInstance(readJson(R"({"id": ")" + season
            + R"(", "competitor_data": "[{\"user_id\": \"Zoe\", \"team_id\": \"z\"}, {\"user_id\": \")"
            + opponent + R"(\", \"team_id\": \"y\"}]"})"));
        player.wait(100);
    };
    begin("first", "Yves");
    // Another update of the bar must not ask again for users already asked for.
    core->send(TeamDefines::INFO_TEAM_UPDATE);
    player.wait(100);
    EXPECT_EQ(asked.join(' '), "Zoe Yves");
    // After the change of season only Xenia is new, so Zoe isn't asked for a second time.
    seasons->finishRawTournamentInstance(readJson(R"({"id": "first"})"));
    begin("second", "Xenia");
    EXPECT_EQ(asked.join(' '), "Zoe Yves Xenia");
}

TEST_F(FriendBarTest, aTapVisitsWhoIsNotShownYet)
{
    listen({ UserDataDefines::CMD_CHANGE_CURRENT_USER });
    // Ada has the second most fans and so sits at place 1, behind Cy. The command shows up in
    // bodies under its value, CMD_LOAD_USERDATA.
    player.tap(tile(1));
    EXPECT_EQ(bodies["CMD_LOAD_USERDATA"].as<UserDataVO>()->name, "Ada");
}

TEST(FriendTile, collectsABetThatWasWon)
{
    const auto bet = make<BetVo>();
    bet->bettedTeamPointsA = 2;
    bet->teamPointsA = 3;
    bet->teamPointsB = 1;
    const auto tile = make<UserRenderer>([](const auto&) { return false; });
    // Shows the shared bet in a new state and returns which of the two signals a click sets off.
    const auto tap = [&](bool isFinished, int betted) {
        bet->isFinished = isFinished;
        bet->bettedTeamPointsA = betted;
        tile->setData(make<FriendVo>(make<UserDataVO>(), nullptr, bet));
        QString told;
        const Callback<Ref<FriendVo>> visits([&](const auto&) { told = "visits"; });
        const Callback<Ref<FriendVo>> collects([&](const auto&) { told = "collects"; });
        tile->visitSignal.add(visits);
        tile->fetchBetSignal.add(collects);
        PointerEvent click(PointerEvent::CLICK, {});
        tile->displayObject()->dispatch(click);
        // Both callbacks write to the local told, so they have to be gone before it is, and before
        // the next call adds its own.
        tile->visitSignal.removeAll();
        tile->fetchBetSignal.removeAll();
        return told;
    };
    EXPECT_EQ(tap(false, 2), "visits") << "it isn't decided yet";
    // The match ended 3 : 1 and the bet gave A only 2, so the exact score isn't needed to win.
    EXPECT_EQ(tap(true, 2), "collects") << "the right one won";
    EXPECT_EQ(tap(true, 0), "visits") << "it was lost";
}
