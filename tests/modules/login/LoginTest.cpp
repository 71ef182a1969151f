/*
 * Runs the sign-in and Facebook modules on a core named "test" against a local backend and follows
 * them by the notifications they send. The fixture puts the login overlay on its stage as soon as
 * it is announced, and the tests tap its buttons. A restart takes the core down and builds it
 * again while the stored data stay, which stands for the next start of the program. What was heard
 * is cleared before each tap, so a check after it sees only what came since.
 */
#include "common/BackendTest.h"
#include "common/facebook/FbModule.h"
#include "common/facebook/FbProxy.h"
#include "common/utils/DataUtil.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginModule.h"
#include "modules/login/LoginProxy.h"
#include "modules/popups/PopupDefines.h"
#include "runtime/clip/Clip.h"
#include "runtime/text/TextField.h"
#include "support/OnStage.h"

namespace {

struct LoginTest : BackendTest, OnStage {
    LoginTest()
    {
        stage.resize({ 1000, 600 });
        startModules();
    }

    void startModules()
    {
        // Listening and observing come before the modules start, so that an overlay announced
        // during their startup isn't missed.
        listen({ LoginDefines::INFO_LOGIN_OVERLAY_REQUIRED, LoginDefines::INFO_LOCALE_USER_LOGGED_IN,
            FbDefines::CMD_FACBOOK_USER_LOGIN, MainDefines::CMD_SET_VERSION_OUTDATED,
            MainDefines::CMD_GENERIC_BACKEND_ERROR, PopupDefines::INFO_CLOSE_POPUP });
        core->observe(LoginDefines::INFO_LOGIN_OVERLAY_REQUIRED,
            [this](const Notification& notification) { stage.add(notification.bodyAs<Node>()); });
        make<FbModule>(FbModule::NAME, "test")->startup();
        make<LoginModule>(LoginModule::NAME, "test")->startup();
    }
    void restart()
    {
        Core::remove("test");
        heard.clear();
        backend.forgetRequests();
        // The id is static and outlives the core. Without clearing it, a test couldn't tell
        // whether the id came from the store or was just left in memory.
        MainDefines::DEVICE_ID = {};
        startCore();
        startModules();
    }
    void tap(const QString& button)
    {
        heard.clear();
        // The overlay is the body of its latest notification, so it must have been heard before
        // anything is tapped. The point lies 50 to the right and 20 down inside the button.
        OnStage::tap(bodies["INFO_LOGIN_OVERLAY_REQUIRED"].as<Clip>()->need(button)->toGlobal({ 50, 20 }));
    }
    void playNow() { tap("btnPlaynow"); }
    QString userId() { return readMember(core->proxy<LoginProxy>()->rawUserData(), "id").toString(); }
};

} // namespace

TEST_F(LoginTest, theFirstStartMakesAnAccountAndTheNextSignsInToIt)
{
    ASSERT_TRUE(hears("INFO_LOGIN_OVERLAY_REQUIRED"));
    // Showing the overlay alone must not make an account. That waits for the tap.
    EXPECT_TRUE(backend.requests("auth/*").empty());
    const auto overlay = bodies["INFO_LOGIN_OVERLAY_REQUIRED"];
    EXPECT_EQ(overlay.as<Clip>()->need<TextField>("btnPlaynow.label")->text(), "Play Now");

    playNow();
    EXPECT_FALSE(overlay.as<Clip>()->visible());
    ASSERT_TRUE(hears("INFO_LOCALE_USER_LOGGED_IN"));
    EXPECT_EQ(bodies["INFO_CLOSE_POPUP"], overlay);
    EXPECT_EQ(LoginDefines::LOGIN_TYPE, LoginDefines::LOCALE_LOGIN);
    const QString device = MainDefines::DEVICE_ID, user = userId();
    // An id made by the game has 36 characters. The test of the damaged store uses this length to
    // recognise a new one.
    EXPECT_EQ(device.size(), 36);

    restart();
    ASSERT_TRUE(hears("INFO_LOCALE_USER_LOGGED_IN"));
    // The overlay is listened for as well, so its absence from this list shows that the second
    // start signs in without asking.
    EXPECT_EQ(heard, QStringList { "INFO_LOCALE_USER_LOGGED_IN" });
    EXPECT_EQ(MainDefines::DEVICE_ID, device);
    EXPECT_EQ(userId(), user);
    EXPECT_EQ(backend.requests("game/Ping").size(), 1u);

    // This makes the overlay come back but leaves the device id in the store, which is why the
    // same id is found after the next tap.
    core->send(LoginDefines::CMD_DELETE_USER_DATA); // as after joining accounts
    restart();
    ASSERT_TRUE(hears("INFO_LOGIN_OVERLAY_REQUIRED"));
    playNow();
    ASSERT_TRUE(hears("INFO_LOCALE_USER_LOGGED_IN"));
    EXPECT_EQ(MainDefines::DEVICE_ID, device);
}

TEST_F(LoginTest, anIdThatTheKeychainTellsLateStillCounts)
{
    ASSERT_TRUE(hears("INFO_LOGIN_OVERLAY_REQUIRED"));
    // The overlay is already up when the id appears in the store. The tap must look there again,
    // or a newly made id would take its place.
    DataUtil::setItem(MainDefines::DEVICE_ID_NAME, "late");
    playNow();
    ASSERT_TRUE(hears("INFO_LOCALE_USER_LOGGED_IN"));
    EXPECT_EQ(MainDefines::DEVICE_ID, "late");
}

TEST_F(LoginTest, whatADamagedStoreHasForAnIdIsNone)
{
    DataUtil::setItem(MainDefines::LOCALE_STORED_USER_DATA, "{}");
    // Neither stored id has 36 characters, so the length checked below shows that a new one was
    // made instead.
    for (const char* id : { "", "\xC3\x28\x01" }) {
        DataUtil::setItem(MainDefines::DEVICE_ID_NAME, id);
        restart();
        ASSERT_TRUE(hears("INFO_LOGIN_OVERLAY_REQUIRED"));
        playNow();
        ASSERT_TRUE(hears("INFO_LOCALE_USER_LOGGED_IN"));
        EXPECT_EQ(MainDefines::DEVICE_ID.size(), 36);
    }
}

TEST_F(LoginTest, aRefusedLoginTellsWhyOrOffersBothWaysAgain)
{
    ASSERT_TRUE(hears("INFO_LOGIN_OVERLAY_REQUIRED"));
    // Code 2342 reports an outdated version, and 2343 passes the backend's message on. Code 103
    // and an answer that isn't JSON both lead back to the overlay.
    for (const auto& [fault, event] : {
             std::pair { Fault { .kind = Fault::REFUSE, .path = "auth/Device", .code = 2342 },
                 "CMD_SET_VERSION_OUTDATED" },
             { { .kind = Fault::REFUSE, .path = "auth/Device", .code = 2343, .message = "Closed" },
                 "CMD_GENERIC_BACKEND_ERROR" },
             { { .kind = Fault::REFUSE, .path = "auth/Device", .code = 103 }, "INFO_LOGIN_OVERLAY_REQUIRED" },
             { { .kind = Fault::NOT_JSON, .path = "auth/Device" }, "INFO_LOGIN_OVERLAY_REQUIRED" },
         }) {
        backend.misbehave(fault);
        // Sent before the tap, which clears what was heard. The exact list below therefore holds
        // only the outcome of the refused login.
        core->send(FbDefines::INFO_LOGIN_REQUIRED);
        playNow();
        ASSERT_TRUE(hears(event)) << fault.code;
        EXPECT_EQ(heard, QStringList { event });
    }
    EXPECT_EQ(bodies["CMD_GENERIC_BACKEND_ERROR"], "Closed");

    backend.answer("auth/Device", [](localbackend::Call&) {
        return localbackend::Json { { "user", { { "name", "Nobody" } } }, { "revision", 2 } };
    });
    playNow();
    ASSERT_TRUE(hears("INFO_LOGIN_OVERLAY_REQUIRED")) << "nobody is signed in without an id";

    // No waiting is needed: the button only sends the command, and it is heard within the tap.
    tap("btnConnect");
    EXPECT_EQ(heard, QStringList { "CMD_FACBOOK_USER_LOGIN" });
}
