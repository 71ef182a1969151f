/*
 * Plays the joining of a device's account with a Facebook account against a test backend, from
 * CMD_SYNC_WITH_FACEBOOK to the reload, the refusal or the cancel that ends it. The fixture starts
 * the Facebook, login and user data modules, waits for the device's user to be logged in and only
 * then records the notifications whose order the tests compare. A test picks the token the fake
 * sign-in hands out, starts the sync and plays the player by tapping the overlay or calling a
 * popup's callbacks. LoginProxy's accountSyncStarted and FbProxy's stored token tell how far the
 * sync has come.
 */
#include "common/BackendTest.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/facebook/FbModule.h"
#include "common/facebook/FbProxy.h"
#include "common/userdata/ClubModels.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataModule.h"
#include "common/userdata/UserDataProxy.h"
#include "common/utils/DataUtil.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginModule.h"
#include "modules/login/LoginProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/data/Json.h"
#include "runtime/text/TextField.h"
#include "support/OnStage.h"

namespace {

struct WebLogin : WebLoginExtension {
    void signIn(const Handler& report, const Ref<Stage>&, const QStringList&, const Ref<WebView>&,
        const QString&) override
    {
        // Reports before signIn returns, so a test may check the outcome of a sign-in right after
        // start(). An empty token reports a null value, which counts as a failed sign-in.
        report(token.isEmpty() ? Value() : Value(make<Dict>(Dict { { "accessToken", token } })));
    }
    QString token;
};

// Takes the place of the team proxy under ITeams::NAME. It knows just the teams a test puts in,
// notes the ids asked for and never announces a loaded team, so a test has to send that
// notification itself.
struct Teams : Proxy, ITeams {
    Teams()
        : Proxy(ITeams::NAME)
    {
    }
    Value teamById(const QString& id) override { return teams->get(id); }
    void loadTeamById(const QString& id, bool, const Value&) override { loading << id; }
    void loadTeamsByIds(const Ref<AnyList>&, const Value&) override { }
    Ref<Dict> teams = make<Dict>();
    QStringList loading;
};

/// A player on a device, who has signed in there.
struct AccountSyncTest : BackendTest, OnStage {
    AccountSyncTest()
    {
        // The web and teams members are already made here, since member initialisers run before
        // the constructor's body. Extensions is global, which is why the destructor resets it for
        // the tests that follow.
        Extensions::get().webLogin = web;
        DataUtil::setItem(MainDefines::DEVICE_ID_NAME, "device");
        DataUtil::setItem(MainDefines::LOCALE_STORED_USER_DATA, "{}");
        core->registerProxy(teams);
        make<FbModule>(FbModule::NAME, "test")->startup();
        make<LoginModule>(LoginModule::NAME, "test")->startup();
        make<UserDataModule>(UserDataModule::NAME, "test")->startup();
        listen({ LoginDefines::INFO_LOCALE_USER_LOGGED_IN });
        EXPECT_TRUE(hears("INFO_LOCALE_USER_LOGGED_IN"));
        core->send(UserDataDefines::CMD_CHANGE_CURRENT_USER);
        // The login is forgotten before the longer list is listened to, so a test's exact
        // comparison of heard starts from nothing.
        heard.clear();
        listen({ PopupDefines::INFO_OPEN_POPUP, PopupDefines::INFO_CLOSE_POPUP,
            PopupDefines::INFO_CONFIRMATION_REQUIRED, PopupDefines::INFO_MESSAGE_OCCURED,
            PopupDefines::INFO_MESSAGE_CONCLUDED, LoginDefines::CMD_DELETE_USER_DATA,
            LoginDefines::CMD_VERIFY_LOCALE_TOKEN, CommunicatorDefines::CMD_STOP_REQUESTS,
            FbDefines::CMD_FACEBOOK_RESET_USER_LOGIN });
        // Puts the opened popup on the stage, because tap() turns a button's own point into a
        // stage point and taps there.
        core->observe(PopupDefines::INFO_OPEN_POPUP, [this](const Notification& notification) {
            const auto popup = notification.bodyAs<Node>();
            popup->setPosition(500, 400);
            stage.add(popup);
        });
    }
    ~AccountSyncTest() override { Extensions::get() = {}; }

    void start(const QString& token)
    {
        web->token = token;
        core->send(FbDefines::CMD_SYNC_WITH_FACEBOOK);
    }
    void tap(const QString& button)
    {
        // Clearing heard leaves bodies alone, so overlay() still finds the popup that was opened
        // earlier.
        heard.clear();
        OnStage::tap(overlay()->need(button)->toGlobal({ 20, 20 }));
    }
    /// Whether the next start signs in with the device's account.
    bool belongsToDevice()
    {
        heard.clear();
        // The command is looked for without waiting, so it has to be sent within verifyLogin. The
        // call is no mere question: it can drop the stored token, so look at the token first if it
        // matters.
        core->proxy<FbProxy>()->verifyLogin();
        return heard.contains("CMD_VERIFY_LOCALE_TOKEN");
    }
    bool isRunning() { return core->proxy<LoginProxy>()->accountSyncStarted; }
    Ref<Clip> overlay() { return bodies["INFO_OPEN_POPUP"].as<Clip>(); }
    QString field(const char* path) { return overlay()->need<TextField>(path)->text(); }

    Ref<WebLogin> web = make<WebLogin>();
    Ref<Teams> teams = make<Teams>();
};

} // namespace

TEST_F(AccountSyncTest, theChosenClubIsKept)
{
    const auto own = core->proxy<UserDataProxy>()->myUser();
    // The overlay shows frame 12 for these rows: the wins of the first row with leagueStep 1, not
    // those of the row for step 3 or of the second row for step 1.
    teams->teams->set(own->teamId, readJson(R"({"name": "Rovers", "leagueStep": 2, "leagueStars": [
        {"leagueStep": 3, "wins": 30}, {"leagueStep": 1, "wins": 12}, {"leagueStep": 1, "wins": 2}]})"));
    start("marta");
    ASSERT_TRUE(hears("INFO_OPEN_POPUP"));
    EXPECT_EQ(heard, QStringList({ "INFO_MESSAGE_OCCURED", "INFO_MESSAGE_CONCLUDED", "INFO_OPEN_POPUP" }))
        << "the player was asked to wait";
    EXPECT_EQ(field("playerOne.teamName"), "Rovers");
    EXPECT_EQ(field("playerOne.stdMoney"), "84.500");
    EXPECT_EQ(field("playerOne.leagueLevel"), "2.");
    EXPECT_EQ(overlay()->need("playerOne.leagueStars")->currentFrame(), 12);
    EXPECT_EQ(field("playerTwo.teamName"), "Marta");
    // The own team is asked for once, although teamById could already give it, and the other
    // player's team isn't asked for here at all.
    EXPECT_EQ(teams->loading, QStringList { own->teamId });

    tap("playerTwo.clickArea");
    ASSERT_EQ(heard, QStringList({ "INFO_CLOSE_POPUP", "INFO_CONFIRMATION_REQUIRED" }));
    // The team's arrival after the choice must not open the overlay again; the exact list below
    // would show a second INFO_OPEN_POPUP.
    core->send(UserDataDefines::INFO_TEAM_FOR_DESCISION_LOADED); // late
    const auto question = bodies["INFO_CONFIRMATION_REQUIRED"].as<ConfirmationPopupVo>();
    question->confirmCallback(question->confirmData);
    ASSERT_TRUE(hears("CMD_DELETE_USER_DATA"));
    EXPECT_EQ(backend.requests("user/FbDeviceSync").at(0).parameter("target_user"),
        question->confirmData.as<UserDataVO>()->id.toStdString());
    // The player tapped playerTwo, so the user to be kept, whose id went out as target_user, must
    // not be the device's own.
    EXPECT_NE(question->confirmData, own);
    // The first two entries are the closed overlay and the question, compared above already.
    EXPECT_EQ(heard.mid(2),
        QStringList({ "INFO_MESSAGE_OCCURED", "INFO_MESSAGE_CONCLUDED", "CMD_DELETE_USER_DATA",
            "INFO_MESSAGE_CONCLUDED", "CMD_STOP_REQUESTS", "INFO_MESSAGE_OCCURED" }));
    EXPECT_EQ(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->confirmNotification,
        MainDefines::CMD_HANDLE_APPLICATION_RELOAD);
    // The sync still counts as running after its success, as the reload is yet to come, and the
    // next start no longer falls back to the device's account.
    EXPECT_TRUE(isRunning());
    EXPECT_FALSE(belongsToDevice());
}

TEST_F(AccountSyncTest, whoLeavesBeforeChoosingComesBackToTheOwnClub)
{
    start("marta");
    ASSERT_TRUE(hears("INFO_OPEN_POPUP"));
    // The token is stored before the player has chosen. A start in this state must therefore drop
    // it and use the device's account, or the undecided player would land in the other club.
    EXPECT_EQ(core->proxy<FbProxy>()->storedAccessToken(), "marta");
    EXPECT_TRUE(belongsToDevice());
    EXPECT_TRUE(core->proxy<FbProxy>()->storedAccessToken().isEmpty());
}

TEST_F(AccountSyncTest, anAccountWithTheSameClubIsJoinedWithoutAQuestion)
{
    const auto own = core->proxy<UserDataProxy>()->myUser()->id.toStdString();
    // The backend names the device's own user for the Facebook token, so both accounts are one and
    // there is nothing to choose. The join is still sent, with that same id as target_user.
    answer("facebook/GetUserByAccessToken", localbackend::Json { { "id", own } });
    start("marta");
    ASSERT_TRUE(hears("CMD_DELETE_USER_DATA"));
    EXPECT_FALSE(heard.contains("INFO_CONFIRMATION_REQUIRED") || heard.contains("INFO_OPEN_POPUP"));
    EXPECT_EQ(backend.requests("user/FbDeviceSync").at(0).parameter("target_user"), own);
}

TEST_F(AccountSyncTest, anAccountThatNeverPlayedTakesTheOwnClub)
{
    // The delay keeps the answer away long enough for the waiting message to be closed by hand.
    // The message must then come back, and be concluded once the answer is there.
    backend.misbehave({ .path = "facebook/*", .answerDelay = 1000 });
    start("nico");
    ASSERT_TRUE(hears("INFO_MESSAGE_OCCURED"));
    const auto waiting = bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>();
    heard.clear();
    waiting->confirmCallback(); // the back key has closed it
    EXPECT_TRUE(hears("INFO_MESSAGE_OCCURED"));
    ASSERT_TRUE(hears("INFO_CONFIRMATION_REQUIRED"));
    EXPECT_EQ(heard,
        QStringList({ "INFO_MESSAGE_OCCURED", "INFO_MESSAGE_CONCLUDED", "INFO_CONFIRMATION_REQUIRED" }));
    const auto question = bodies["INFO_CONFIRMATION_REQUIRED"].as<ConfirmationPopupVo>();
    // There is no second club to offer, so the question is about the own user, the very same
    // object.
    EXPECT_EQ(question->confirmData, core->proxy<UserDataProxy>()->myUser());
    heard.clear();
    // The question is still open, so the sync is running and another start must do nothing.
    start("nico");
    EXPECT_TRUE(heard.isEmpty()) << "one at a time";

    question->cancelCallback(question->cancelData);
    EXPECT_EQ(heard.last(), "CMD_FACEBOOK_RESET_USER_LOGIN");
    ASSERT_TRUE(waitUntil([&] { return core->proxy<FbProxy>()->storedAccessToken().isEmpty(); }));
    EXPECT_FALSE(isRunning());
}

TEST_F(AccountSyncTest, whatEndsItLetsTheDevicePlayOn)
{
    start({});
    EXPECT_FALSE(isRunning());
    EXPECT_TRUE(heard.isEmpty()) << "the sign-in itself failed";

    // Just the first run meets this refusal; the same start further down reaches the overlay.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "facebook/*", .code = 7 });
    start("marta");
    ASSERT_TRUE(hears("CMD_FACEBOOK_RESET_USER_LOGIN"));
    EXPECT_FALSE(isRunning());

    heard.clear();
    start("marta");
    ASSERT_TRUE(hears("INFO_OPEN_POPUP"));
    tap("btnCancel");
    EXPECT_EQ(heard, QStringList({ "INFO_CLOSE_POPUP", "CMD_FACEBOOK_RESET_USER_LOGIN" }));
    EXPECT_FALSE(isRunning());
}
