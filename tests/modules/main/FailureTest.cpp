/*
 * Lets requests, logins, timers and the connection fail, and closes the window at awkward moments,
 * to see what the player is told and when the program ends. The main fixture starts a game up to
 * the login and keeps the newest message and the number of times requests were stopped. Wishes to
 * end the program are counted and then prevented, so one test can go through several of them.
 * Faults are ordered from the local backend just before the step that should meet them.
 */
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/facebook/FbDefines.h"
#include "modules/BadLine.h"
#include "modules/main/MainProxy.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/LineUpProxy.h"
#include "modules/team/model/TeamProxy.h"
#include "runtime/device/Device.h"
#include "runtime/locale/Texts.h"

namespace {

struct Failure : RunningGame {
    Failure()
    {
        start();
        player.waitFor("btnPlaynow");
        // Only the newest message is kept. Tests that need to notice silence set it to null first.
        core()->observe(PopupDefines::INFO_MESSAGE_OCCURED,
            [this](const Notification& notification) { told = notification.bodyAs<InfoPopupVo>(); });
        core()->observe(CommunicatorDefines::CMD_STOP_REQUESTS, [this] { ++stops; });
    }

    Ref<InfoPopupVo> told;
    int stops = 0;
};

/// Counts how often the program would end, which it doesn't: other tests go on.
struct Ends {
    Ends()
    {
        // The low priority lets the game's own listeners go first, so that a closing they have
        // prevented isn't counted.
        for (const char* event : { Application::CLOSING, Application::EXITING })
            Application::get().on(event, listener, { .priority = -1 });
    }
    ~Ends()
    {
        // The application outlives this object, and the listener refers to it, so it must not stay
        // registered.
        for (const char* event : { Application::CLOSING, Application::EXITING })
            Application::get().off(event, listener);
    }

    int count = 0;
    const EventDispatcher::Listener listener { [this](Event& event) {
        count += !event.isDefaultPrevented();
        // Prevented here in any case, after counting, so the process of the tests goes on.
        event.preventDefault();
    } };
};

} // namespace

TEST_F(Failure, eachErrorOfTheBackendHasItsWords)
{
    struct Case {
        int code;
        const char* headline;
        const char* message;
        bool isSticky;
    };
    // Only the outdated version, code 2342, is sticky, and it has no headline. Code 103 has a
    // headline but no words, and -1 gets the words for an unknown error.
    for (const Case& expected : {
             Case { 102, "Error", "Your login is expired! Please reload.", false },
             Case { 201, "Maintenance", "We are updating our Server! Please try again in a couple of minutes",
                 false },
             Case { 103, "Error", "", false },
             Case { 2342, "", "Version veraltet! Hole dir das neueste Update.", true },
             Case { -1, "Error", "unknwon error! Please Reload", false },
         }) {
        // Nothing is sent to the backend: the failed answer is made by hand and has no loader.
        const auto response = make<ResponseVo>(make<RequestVo>("test"), Ref<UrlLoader>());
        response->error = make<RequestErrorVo>();
        response->error->code = expected.code;
        // Reset for each case, so the check below means that a single failure stops the requests
        // exactly once.
        stops = 0;
        core()->send(CommunicatorDefines::INFO_REQUEST_FAILED, response);
        EXPECT_EQ(told->headline, _(expected.headline));
        EXPECT_EQ(told->message, _(expected.message));
        EXPECT_EQ(told->isSticky, expected.isSticky);
        EXPECT_EQ(told->confirmNotification, MainDefines::CMD_HANDLE_APPLICATION_RELOAD);
        EXPECT_EQ(stops, 1);
    }
}

TEST_F(Failure, theSocialLoginTellsOnlyWhatConcernsThePlayer)
{
    const auto fail = [&](int id) {
        // Cleared first, so that an empty result means nothing was told, and not that an older
        // message is still held.
        told = nullptr;
        core()->send(
            FbDefines::INFO_FACEBOOK_LOGIN_FAILED, make<ErrorEvent>("error", "From the backend", id));
        return told ? told->message : QString();
    };
    EXPECT_EQ(fail(FbDefines::ERROR_ID_BACKEND_GENERIC_ERROR), "From the backend");
    EXPECT_TRUE(told->isSticky);
    EXPECT_EQ(fail(FbDefines::ERROR_ID_NO_CONNECTION),
        _("Du hast keine Internetverbindung! Bitte prüfe deinen Netzwerkstatus."));
    // An id that isn't among the known ones is passed over in silence.
    EXPECT_EQ(fail(7), "");
}

TEST_F(Failure, anErrorThatNobodyCaughtIsReportedOnceAndWithoutSecrets)
{
    // The same secret is hidden in two places: under a key of its own and in the middle of an
    // address. The harmless "id=7" behind it must survive in the report.
    const auto body
        = make<Dict>(Dict { { "access_token", "hush" }, { "url", "user/x?signed_request=hush.A==&id=7" } });
    const ExpectedMistakes mistakes;
    core()->send("Test::LAST_NEWS", body, "kind");
    // Thrown from the clock, the errors pass through no code of the test that could catch them.
    // Both are due at once, and only the first may be reported.
    for (const auto message : { "first", "second" })
        Clock::get().after(0, [message] { throw Error(message, 12); });
    ASSERT_TRUE(waitUntil([&] { return !backend.requests("user/LogError").empty(); }));
    EXPECT_EQ(told->message, _("unknwon error! Please Reload"));
    // Gives a second report the time to arrive before the requests are counted.
    player.wait(200);
    ASSERT_EQ(backend.requests("user/LogError").size(), 1u);
    const std::string report = backend.requests("user/LogError")[0].parameter("string");
    EXPECT_THAT(report, testing::HasSubstr("Test::LAST_NEWS (kind)\nObject\n"));
    EXPECT_THAT(report, testing::HasSubstr("id=7"));
    EXPECT_THAT(report, testing::HasSubstr("ERROR:\nerrorID:12 name:Error message:first\nSTACKTRACE:"));
    EXPECT_THAT(report, testing::Not(testing::HasSubstr("hush")));
}

/// A message without a button can't be closed by the player, and hides all others.
TEST_F(Failure, whoAsksToWaitMakesWayForAFailure)
{
    const auto reads
        = [&](const char* words) { return player.waitUntil([&] { return text("message") == _(words); }); };
    const auto lost = "Du hast keine Internetverbindung! Bitte prüfe deinen Netzwerkstatus.";
    // The first attempt is dropped, which brings the message about the lost connection. Its button
    // sends the request again.
    backend.misbehave({ .kind = Fault::DROP, .path = "test/*" });
    core()->proxy<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>("test/A"));
    ASSERT_TRUE(reads(lost));
    // The second attempt hangs for a minute, so the message that asks to wait, which has no
    // button, stays up long enough to be replaced.
    backend.misbehave({ .path = "test/*", .delay = 60'000 });
    player.tap("btnOk");
    ASSERT_TRUE(reads("Verbindung wird wiederhergestellt"));
    // The repeated request must have reached the backend before the failure is sent, or the game
    // wouldn't be waiting yet.
    ASSERT_TRUE(player.waitUntil([&] { return backend.requests("test/A").size() == 2; }));
    // A failure without a response gets the words for an unknown error.
    core()->send(CommunicatorDefines::INFO_REQUEST_FAILED);
    EXPECT_TRUE(reads("unknwon error! Please Reload"));
    backend.behave();
    player.tap("btnOk");

    // Confirming that message has reloaded the game, which is back at the login.
    player.waitFor("btnPlaynow");
    backend.misbehave({ .kind = Fault::DROP, .path = "user/logout" });
    core()->send(FbDefines::CMD_FACEBOOK_USER_LOGOUT);
    EXPECT_TRUE(reads(lost));
}

TEST_F(Failure, developersSeeErrorsAlsoBeforeTheGameStarts)
{
    Device::get().isDebugger = true;
    Clock::get().after(0, [] { throw Error("on purpose"); });
    player.wait(10);
    // The device is shared by the whole program, so the flag is set back here.
    Device::get().isDebugger = false;
    const ExpectedMistakes mistakes; // the names of a call stack may be too long for their lines
    player.tap("btnOk");
    EXPECT_FALSE(player.has("btnOk"));
}

/// Without a connection the message comes again and again.
TEST_F(Failure, whoeverClosesTheWindowIsAskedAboveEverything)
{
    const Ends ends;
    const auto question
        = [&] { return text("message") == _("You are about to exit the Game. Do You really want to quit?"); };
    // Puts a message on the screen first, above which the question has to appear.
    core()->send(MainDefines::INFO_CONNECTION_LOST);
    application.close();
    EXPECT_TRUE(question());
    player.tap("btnOk"); // a no
    EXPECT_FALSE(question());
    application.close();
    core()->send(PopupDefines::INFO_CONFIRMATION_REQUIRED, make<ConfirmationPopupVo>());
    EXPECT_TRUE(question()) << "also above what opens later";
    application.pressKey(KeyEvent::BACK, 0);
    EXPECT_FALSE(question());
    // The question was answered with no each time so far, so this asks again and nothing ends. The
    // next closing finds it unanswered and counts as a yes.
    application.close();
    EXPECT_EQ(ends.count, 0);
    application.close();
    EXPECT_EQ(ends.count, 1);
}

TEST_F(Failure, theProgramEndsOnlyWhenThePlayerHasSaidYes)
{
    application.requestExit();
    EXPECT_FALSE(application.isExiting());
    // The key opens the question when there is none and says no when there is one. Two presses
    // therefore leave nothing open, and the third asks again.
    application.pressKey(KeyEvent::BACK, 0);
    application.pressKey(KeyEvent::BACK, 0); // a no
    EXPECT_FALSE(player.has("btnCancel"));
    application.pressKey(KeyEvent::BACK, 0);
    player.tap("btnCancel");
    EXPECT_TRUE(application.isExiting());
}

TEST_F(Failure, whoLeavesWaitsForChangesAlone)
{
    // The fixture only gets as far as the login, so the game is marked as started by hand.
    core()->proxy<MainProxy>()->setGameStarted(true);
    const Ends ends;
    // Answers are held back for a minute, longer than the whole test waits, so each request stays
    // open until the end.
    backend.misbehave({ .times = -1, .answerDelay = 60'000 });
    const auto ask = [&](const char* url) {
        core()->proxy<CommunicatorRequestProxy>()->sendRequest(
            make<RequestVo>(url, Value(), RequestOptions { .hasPriority = true }));
    };
    const auto leave = [&] {
        application.close();
        player.tap("btnCancel"); // yes
    };
    // None of these three changes anything the player would miss, so the program ends at once
    // although they are unanswered.
    for (const char* url : { "user/TrackFeatureUsage", "user/LogError", "user/GetFriends" })
        ask(url);
    leave();
    EXPECT_EQ(ends.count, 1);
    // This one saves a change. The yes now leads to a message instead of an end, and the back key
    // can't close it.
    ask("team/SetTactics");
    leave();
    player.wait(1000);
    application.pressKey(KeyEvent::BACK, 0);
    EXPECT_EQ(text("message"), _("Wait while your changes are saved ..."));
    EXPECT_EQ(ends.count, 1);
    application.close();
    EXPECT_EQ(ends.count, 2) << "for who doesn't want to wait";
    // The patience has a limit: one more second and these five are enough for the program to end,
    // though no answer has come.
    player.wait(5000);
    EXPECT_EQ(ends.count, 3);
}

TEST_F(Failure, whoLeavesDuringASignOutLeaves)
{
    core()->proxy<MainProxy>()->setGameStarted(true);
    const Ends ends;
    backend.misbehave({ .path = "user/logout", .delay = 2000 });
    core()->send(FbDefines::CMD_FACEBOOK_USER_LOGOUT);
    application.close();
    player.tap("btnCancel"); // yes
    // The sign-out is still under way, with two seconds to go, so the yes has to wait for it.
    EXPECT_EQ(ends.count, 0);
    player.wait(3000);
    EXPECT_EQ(ends.count, 1);
}

TEST_F(BadLine, whoSavesTwiceAndLeavesHasSavedBoth)
{
    const Ends ends;
    backend.misbehave({ .path = "team/SetTactics", .times = 2, .delay = 1500 });
    const auto team = core()->proxy<TeamProxy>()->myTeam();
    // The second save is ordered while the first is still waiting for its late answer, so both are
    // open when the window is closed.
    for (const int hardness : { 10, 20 }) {
        core()->proxy<LineUpProxy>()->setTacticalAlignment(team, NAN, hardness);
        core()->send(TeamDefines::CMD_APPLY_TACTICS);
    }
    // The first closing asks and the second stands for the yes. The end then comes once, and the
    // later value is the one that remains.
    application.close();
    application.close(); // who is in a hurry
    waitFor([&] { return ends.count == 1; });
    EXPECT_EQ(team->hardness, 20);
}
