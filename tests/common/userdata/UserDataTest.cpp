/*
 * Runs the user data module against a simulated backend: the start, visits to other clubs, records
 * and their delayed changes, money, settings and bonuses. Commands go out through core, and the
 * notifications that follow are gathered in heard, with their bodies in bodies. Small proxies
 * stand in for the neighbouring modules and note what they are asked for. Answers of the backend
 * arrive later, so a test either waits with hears, waitUntil or settle, or checks before waiting
 * to prove that something happened without a request.
 */
#include "common/SignedIn.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/griddata/GridDataDefines.h"
#include "common/userdata/ClubModels.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataModule.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "data/mapper/MappingUtil.h"
#include "modules/asyncupdate/AsyncUpdateModule.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/data/Json.h"
#include "runtime/time/Clock.h"

using localbackend::Json;
using namespace UserDataDefines;

namespace {

// Counts how often the club on show is cleared; the start accounts for the first time.
struct Walkers : Proxy, IClubModel {
    Walkers()
        : Proxy("WalkerProxy")
    {
    }
    void clear() override { ++cleared; }
    int cleared = 0;
};

struct Teams : Proxy, ITeams {
    Teams()
        : Proxy(ITeams::NAME)
    {
    }
    Value teamById(const QString&) override { return {}; }
    void loadTeamById(const QString&, bool, const Value&) override { }
    void loadTeamsByIds(const Ref<AnyList>& ids, const Value& answer) override
    {
        // Keeps the ids together with the notification wanted as an answer, so one text shows both
        // what was loaded and for whom.
        asked << ids->toString() + " " + answer.toString();
    }
    QStringList asked;
};

struct Seasons : Proxy, ISeasons {
    Seasons()
        : Proxy(ISeasons::NAME)
    {
    }
    Ref<AnyList> currentCompetitors() const override { return competitors; }
    void loadTournamentInstance(const Value&) override { }
    // Null until a test sets it, which is the case of having no competitors yet.
    Ref<AnyList> competitors;
};

// The proxies have to be registered before the modules start, and listen has to come before the
// final send, because the start itself is part of what heard must contain. The entries in heard
// are the values of the constants, not their names: CMD_CHANGE_CURRENT_GIRD shows up as
// CMD_CHANGE_GIRD.
struct UserDataTest : BackendTest {
    UserDataTest()
    {
        own = signIn(*this);
        core->registerProxy(walkers);
        core->registerProxy(teams);
        make<AsyncUpdateModule>(AsyncUpdateModule::NAME, "test")->startup();
        make<UserDataModule>(UserDataModule::NAME, "test")->startup();
        users = core->proxy<UserDataProxy>();
        listen({ INFO_CHANGING_CURRENT_USER, UserDataProxy::INFO_CURRENT_USER_CHANGED,
            UserSettingsProxy::INFO_SETTINGS_UPDATE, GridDataDefines::CMD_CHANGE_CURRENT_GIRD,
            INFO_FRIENDS_UPDATED, INFO_OPPONENTS_LOADED, INFO_USER_LEVEL_UP,
            PopupDefines::INFO_MESSAGE_OCCURED, CommunicatorDefines::INFO_REQUEST_FAILED });
        core->send(MainProxy::INFO_FLASH_READY_CHANGED, true);
    }

    QString ownId() const { return QString::fromStdString(own["id"]); }
    // Waits for the friends, since there is nobody to visit before, and empties heard so that it
    // holds the notifications of the visit alone. The command carries the friend's record itself;
    // an id is accepted as well, as other tests show.
    Ref<UserDataVO> visitAFriend()
    {
        EXPECT_TRUE(hears("INFO_FRIENDS_UPDATED"));
        const auto friends = core->proxy<FriendsProxy>()->getAllFriends();
        heard.clear();
        core->send(CMD_CHANGE_CURRENT_USER, friends->at(0));
        EXPECT_TRUE(hears("CMD_CHANGE_GIRD"));
        return friends->at(0);
    }

    Json own;
    Ref<Walkers> walkers = make<Walkers>();
    Ref<Teams> teams = make<Teams>();
    Ref<UserDataProxy> users;
};

} // namespace

TEST_F(UserDataTest, theStartShowsTheOwnClubWithoutARequestAndLoadsTheFriends)
{
    // Nothing has been waited for yet, so the own club must be on show from the data of the
    // sign-in.
    EXPECT_EQ(heard,
        QStringList({ "INFO_USER_DATA_LOADING", "INFO_CURRENT_USER_CHANGED", "INFO_SETTINGS_UPDATE",
            "CMD_CHANGE_GIRD" }));
    EXPECT_EQ(users->myUser(), users->currentUser());
    EXPECT_EQ(users->myUser()->id, ownId());
    EXPECT_TRUE(users->myUser()->avatarImageUrl.endsWith(DEFAULT_AVATAR_BIG));
    ASSERT_TRUE(hears("INFO_FRIENDS_UPDATED"));
    // The one request is that for the friends; a second would mean that the own user was loaded
    // again.
    EXPECT_EQ(backend.requests("user/*").size(), 1u);
    ASSERT_EQ(teams->asked.size(), 1);
    EXPECT_TRUE(teams->asked[0].endsWith(INFO_FRIENDS_UPDATED));
}

TEST_F(UserDataTest, aVisitClearsTheClubLeftAndSharesTheFriendsRecord)
{
    // A timeout this far away cannot run out during the test, so its absence after the visit means
    // that it was removed along with the own club.
    core->proxy<SuperTimerProxy>()->addTimeout(1e15, users->myUser(), "due");
    const auto visited = visitAFriend();
    EXPECT_EQ(
        heard, QStringList({ "INFO_USER_DATA_LOADING", "INFO_CURRENT_USER_CHANGED", "CMD_CHANGE_GIRD" }));
    EXPECT_EQ(users->currentUser(), visited);
    EXPECT_EQ(users->myUser()->id, ownId());
    // Once at the start and once for the visit.
    EXPECT_EQ(walkers->cleared, 2);
    EXPECT_FALSE(core->proxy<SuperTimerProxy>()->getProgressByContent(users->myUser()));

    heard.clear();
    core->send(CMD_CHANGE_CURRENT_USER, visited->id);
    EXPECT_TRUE(heard.isEmpty()) << "that club is shown already";
    // Sends the player home while the backend already holds a higher level. Both are prepared
    // before events are enabled, so the return loads the raised record and the missed level-up is
    // told then.
    backend.push("IsoEngine::LOAD_USER_GRID", { { "user_id", own["id"] } });
    backend.edit([this](localbackend::World& world) {
        Json& level = world.players[own["id"]]["user"]["experience_level"];
        level = level.get<int>() + 1;
    });
    channel->enableEvents();
    ASSERT_TRUE(hears("CMD_CHANGE_GIRD"));
    EXPECT_EQ(users->currentUser()->id, ownId());
    EXPECT_EQ(bodies["INFO_USER_LEVEL_UP"], users->myUser()) << "reached during the visit";
}

TEST_F(UserDataTest, aClubOfTheComputerHasNoGroundsToVisit)
{
    heard.clear();
    core->send(CMD_CHANGE_CURRENT_USER, ""); // its owner
    EXPECT_TRUE(heard.isEmpty());
    EXPECT_EQ(walkers->cleared, 1) << "the own stadium stays";
}

TEST_F(UserDataTest, twoTapsOnAnOpponentShowOneClub)
{
    backend.answer("user/GetUsers", [](localbackend::Call&) { return Json::parse(R"([{"id": "x"}])"); });
    heard.clear();
    // Both commands go out before the first answer can arrive. Only one change of the grid may
    // follow, and its body must be the very record that is current.
    for (int i = 0; i < 2; ++i)
        core->send(CMD_CHANGE_CURRENT_USER, "x");
    settle();
    ASSERT_TRUE(users->currentUser());
    EXPECT_EQ(users->currentUser(), bodies["CMD_CHANGE_GIRD"]);
    EXPECT_EQ(heard.count("CMD_CHANGE_GIRD"), 1);
}

TEST_F(UserDataTest, aVisitToNobodyFailsAndTheOldClubStaysCurrent)
{
    // Covers an empty answer and a record without an id. The second round also shows that a failed
    // visit doesn't block the next one.
    for (const auto answer : { "[]", R"([{"name": "Nobody"}])" }) {
        backend.answer("user/GetUsers", [answer](localbackend::Call&) { return Json::parse(answer); });
        heard.clear();
        core->send(CMD_CHANGE_CURRENT_USER, "nobody");
        ASSERT_TRUE(hears("INFO_REQUEST_FAILED")) << answer;
        EXPECT_EQ(users->currentUser()->id, ownId());
    }
}

TEST_F(UserDataTest, recordsOfTheBackendAreAppliedWhole)
{
    const auto me = users->myUser();
    const auto update = [&](const char* json) { users->updateUser(readJson(json)); };
    const auto mine = [&](const char* json) { update(QString(json).arg(ownId()).toUtf8()); };
    heard.clear();
    // The level of somebody else rises from 3 to 4, which must not be told as a level-up of the
    // player.
    update(R"({"id": "x", "grid_id": "abcdef", "experience_level": 3})");
    update(R"({"id": "x", "grid_id": "abcdef", "experience_level": 4})");
    mine(R"({"id": "%1", "name": "", "experience_level": "12"})");
    EXPECT_FALSE(heard.contains("INFO_USER_LEVEL_UP"));
    // A record without a name gets one made of "trainer" and the last four characters of its grid
    // id: abcdef gives cdef.
    EXPECT_EQ(users->getUserById("x")->name, "trainercdef");
    EXPECT_EQ(me->name, "");
    // The record has neither money nor a team, and what is missing falls back to its default
    // instead of keeping the old value.
    EXPECT_EQ(me->standardMoney, 0);
    EXPECT_TRUE(me->teamId.isNull());
    // Settings that come within a user record are passed on to the settings proxy.
    mine(R"({"id": "%1", "experience_level": 13, "settings": {"enable_music": 0}})");
    EXPECT_EQ(bodies["INFO_USER_LEVEL_UP"], me);
    EXPECT_EQ(core->proxy<UserSettingsProxy>()->getValue("enable_music"), 0);

    // These members exist but are not filled from a record. Each is sent under its underscore
    // name, such as reputation_points, and must keep its value.
    for (const char* notMapped : { "reputationPoints", "reputationLevel", "sabotagePoints", "sabotageLevel",
             "moneySpent", "firstRun" }) {
        const QString before = readMember(me, notMapped).toString();
        mine(("{\"id\": \"%1\", \"" + camelCaseTo_under_score(notMapped) + "\": 1}").toUtf8());
        EXPECT_EQ(readMember(me, notMapped).toString(), before) << notMapped;
    }
}

TEST_F(UserDataTest, announcedChangesHappenOnTime)
{
    const auto me = users->myUser();
    const double now = core->proxy<SuperTimerProxy>()->serverTime();
    const auto announce = [&](const QString& changes) {
        users->updateUser(
            readJson(QString(R"({"id": "%1", "name": "Robin", "contracts": 5, "delayed_value_updates": %2})")
                         .arg(ownId(), changes)));
    };
    // The time is absolute, in milliseconds of the server's clock, and is printed in full because
    // a number this large could otherwise get an exponent. An incremental change adds its value,
    // any other replaces the old one.
    const auto change = [&](const char* name, int value, int delay, bool adds) {
        return QString(R"({"name": "%1", "value": %2, "time": %3, "is_incremental": %4})")
            .arg(name)
            .arg(value)
            .arg(now + delay, 0, 'f', 0)
            .arg(adds ? "true" : "false");
    };
    announce(
        "[" + change("contracts", 3, 1000, true) + "," + change("standard_money", 70, 2000, false) + "]");
    EXPECT_EQ(me->contracts, 5);
    // After 1500 only the first change is due: 5 + 3 = 8. The money follows once 2000 have passed.
    Clock::get().advance(1500);
    EXPECT_EQ(me->contracts, 8);
    EXPECT_EQ(me->name, "Robin") << "the rest of the record stays";
    Clock::get().advance(1000);
    EXPECT_EQ(me->standardMoney, 70);

    // The time still counts from the start of the test, of which 2500 have gone by. The empty list
    // sets contracts back to 5 and cancels the pending 3, so nothing is added when their time
    // passes.
    announce("[" + change("contracts", 3, 5000, true) + "]");
    announce("[]");
    Clock::get().advance(5000);
    EXPECT_EQ(me->contracts, 5) << "a newer record takes announcements back";
}

TEST_F(UserDataTest, aLoginBonusIsTold)
{
    // An amount that is no number must be passed over without holding up the bonus behind it.
    backend.push("User::LOGIN_BONUS_RECEIVED", { { "amount", "many" } }); // tells nothing
    backend.push("User::LOGIN_BONUS_RECEIVED", { { "amount", 50 }, { "type", "premium_money" } });
    channel->enableEvents();
    ASSERT_TRUE(hears("INFO_MESSAGE_OCCURED"));
    EXPECT_EQ(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message,
        "You got 50 {premium_money} for logging in again");
}

TEST_F(UserDataTest, opponentsComeWithTheirTeams)
{
    const auto seasons = make<Seasons>();
    core->registerProxy(seasons);
    // The friends ask for their teams too, so that request has to be over and forgotten before the
    // opponents are counted.
    ASSERT_TRUE(hears("INFO_FRIENDS_UPDATED"));
    teams->asked.clear();
    core->send(CMD_UPDATE_OPPONENTS_DATA);
    EXPECT_TRUE(teams->asked.isEmpty());
    seasons->competitors = readJson(
        QString(R"([{"userId": "%1", "teamId": "t1"}, {"userId": "", "teamId": "t2"}])").arg(ownId()))
                               .as<AnyList>();
    core->send(CMD_UPDATE_OPPONENTS_DATA);
    // One request covers the teams of both competitors.
    EXPECT_EQ(teams->asked, QStringList { QString("t1,t2 ") + INFO_OPPONENTS_LOADED });
    ASSERT_TRUE(hears("INFO_OPPONENTS_LOADED"));
    EXPECT_EQ(bodies["INFO_OPPONENTS_LOADED"], users->myUser());
}

TEST_F(UserDataTest, nobodySpendsTwiceWhatIsBeingPaid)
{
    const auto user = users->myUser();
    user->standardMoney = 1000;
    user->premiumMoney = 50;
    // The long delay keeps the orders unanswered, so both are still pending while the purse is
    // read.
    backend.misbehave({ .path = "test/*", .times = -1, .delay = 60'000 });
    const auto buy = [&](double price) {
        const auto order = make<RequestVo>("test/Buy", make<Dict>(Dict { { "withPremiumMoney", 10 } }));
        order->standardMoney = price;
        channel->sendRequest(order, {}, Handler([] {}));
        const auto purse = users->purse();
        return std::pair(purse->standardMoney, purse->premiumMoney);
    };
    // The purse is what remains after pending orders: 1000 - 600 = 400 and 50 - 10 = 40. The
    // second order would leave -200, which is held to 0, and takes another 10 of the premium
    // money.
    EXPECT_EQ(buy(600), std::pair(400., 40.));
    EXPECT_EQ(buy(600), std::pair(0., 30.)) << "the balls have paid the rest";
    backend.behave();
    settle();
    EXPECT_EQ(users->purse()->standardMoney, 1000) << "it was refused";
}

TEST_F(UserDataTest, settingsAreSavedOneByOne)
{
    core->send(
        CMD_SAVE_USER_SETTING, make<SaveSettingVO>("viewed_news", make<List<int>>(List<int> { 12, 15 })));
    ASSERT_TRUE(waitUntil([&] { return !backend.requests("user/UpdateUserSetting").empty(); }));
    // A list is sent as a single value with its numbers joined by commas.
    EXPECT_EQ(backend.requests("user/UpdateUserSetting").at(0).parameter("value"), "12,15");
}

TEST_F(UserDataTest, dailyLoginStepsAreInTheOrderOfTheirDays)
{
    backend.answer("bonus/GetDailyLoginSteps", [](localbackend::Call&) {
        // Days come as texts but are ordered as numbers; as texts, "10" would stand before "7".
        // The smallest int is among them because comparing by subtraction would overflow on it.
        return Json::parse(R"([{"days": "10"}, {"days": "-2147483648"}, {"days": "7"}])");
    });
    QStringList days;
    core->observe(INFO_DAILY_LOGIN_STEPS_LOADED, [&](const Notification& notification) {
        for (const Value& step : *notification.bodyAs<List<>>())
            days << readMember(step, "days").toString();
    });
    core->send(CMD_LOAD_DAILY_LOGIN_STEPS);
    ASSERT_TRUE(waitUntil([&] { return !days.isEmpty(); }));
    EXPECT_EQ(days, QStringList({ "-2147483648", "7", "10" }));
}
