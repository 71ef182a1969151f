/*
 * Checks how FbProxy gets from a stored token or a fresh sign-in to a logged-in user, and what it
 * announces when the network, the backend or the device stands in the way. start() writes the
 * token to the object store, forgets what was heard and starts a new FbModule, whose proxy the
 * test then uses; it can be called repeatedly within a test. The fake web and native logins sit in
 * the global Extensions and answer at once, so their results need no waiting. The last test does
 * without the fixture and drives FbWebService on the stage itself.
 */
#include "common/facebook/FbProxy.h"
#include "common/BackendTest.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/facebook/FbModule.h"
#include "common/userdata/UserDataDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/app/Application.h"
#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"
#include "runtime/device/Device.h"

using localbackend::Json;

namespace {

/// Signs in at once, and remembers what it was asked.
struct WebLogin : WebLoginExtension {
    void signIn(const Handler& report, const Ref<Stage>&, const QStringList& permissions,
        const Ref<WebView>& shown, const QString&) override
    {
        asked << permissions.join(',');
        view = shown;
        // Two null values stand for a failed sign-in. The report comes before signIn returns, so
        // login() has its result when it comes back.
        if (token.isEmpty())
            report(Value(), Value());
        else
            report(make<Dict>(Dict { { "accessToken", token } }));
    }
    void openDialog(const QString&, const Handler& report, const Ref<Stage>&, const Ref<WebView>&,
        const Ref<Dict>&) override
    {
        // The text is parsed at the time of the call, so a test can change the dialog's answer at
        // any moment before; the preset "null" is a dialog without a result.
        report(readJson(invited));
    }
    QString token = "nico";
    QString invited = "null";
    QStringList asked;
    Ref<WebView> view;
};

// A native login that is supported but refuses to sign in, giving its reason as text. Its dialog
// answers with an encoded query string, where the web dialog gives a dictionary.
struct NativeLogin : NativeLoginExtension {
    bool isSupported() const override { return true; }
    QString accessToken() const override { return "native"; }
    void signIn(const QStringList&, const Handler& report) override
    {
        report(false, false, QString("APPLICATION_TURNED_OFF"));
    }
    void openDialog(const QString&, const Ref<Dict>&, const Handler& report) override
    {
        // Decoded, this reads to[0]=11, to[1]=22 and to[3]=44. Index 2 is missing on purpose: the
        // ids are counted up from 0 until the first gap, so 44 is not invited.
        report(make<Dict>(Dict { { "params", "to%5B0%5D=11&to%5B1%5D=22&to%5B3%5D=44" } }));
    }
};

struct FbProxyTest : BackendTest {
    FbProxyTest()
    {
        Extensions::get().webLogin = web;
        // heard and bodies go by a notification's value, which can differ from its constant's
        // name: INFO_LOGIN_REQUIRED is heard as "INFO_FACEBOOK_LOGIN_REQUIRED" and
        // INFO_FRIEND_INVITED as "FRIEND_INVITED".
        listen({ FbDefines::INFO_LOGIN_REQUIRED, FbDefines::INFO_FACEBOOK_LOGIN_FAILED,
            FbDefines::INFO_FACEBOOK_USER_LOGGED_IN, LoginDefines::CMD_VERIFY_LOCALE_TOKEN,
            CommunicatorDefines::INFO_REQUEST_FAILED, PopupDefines::INFO_MESSAGE_OCCURED,
            PopupDefines::INFO_MESSAGE_CONCLUDED, MainDefines::CMD_HANDLE_APPLICATION_RELOAD,
            MainDefines::CMD_CHECK_FIRST_FB_CONNECT, UserDataDefines::INFO_FRIEND_INVITED });
    }
    ~FbProxyTest() override { Extensions::get() = {}; }

    void store(const QString& token)
    {
        // Uses the proxy's own store name and key, and flushes so that the proxy made next can
        // find the token. An empty token overwrites the one of an earlier start.
        ObjectStore store(FbProxy::SO_NAME);
        store.set("accessToken", token);
        store.flush();
    }
    Ref<FbProxy> start(const QString& storedToken = {})
    {
        store(storedToken);
        heard.clear();
        make<FbModule>(FbModule::NAME, "test")->startup();
        proxy = core->proxy<FbProxy>();
        return proxy;
    }
    std::string authorizationOf(const char* path)
    {
        const auto requests = backend.requests(path);
        // "not asked" keeps a request that was never made apart from one whose header is empty,
        // which some tests expect.
        return requests.empty() ? "not asked" : requests.back().header("authorization");
    }

    Ref<WebLogin> web = make<WebLogin>();
    Ref<FbProxy> proxy;
};

} // namespace

TEST_F(FbProxyTest, withoutATokenTheDevicesAccountIsTriedAndTheNetworkIsntAsked)
{
    // The static data fails with a server error, and the start must get past that too.
    backend.misbehave({ .kind = Fault::STATUS_500, .path = "static/data/*" });
    start();
    ASSERT_TRUE(hears("CMD_VERIFY_LOCALE_TOKEN"));
    EXPECT_TRUE(backend.requests("*v2.1/me").empty());
}

TEST_F(FbProxyTest, anAddressThatCantBeLoadedHoldsUpNobody)
{
    const auto settings = core->proxy<FlashVarsProxy>()->data().as<Dict>();
    // Without a scheme in front, these addresses can't be requested. The settings hold for both
    // starts below: without a token the device's account is tried, with one the player is asked to
    // log in.
    settings->set("baseUrl", "localhost:8080/");
    settings->set("graphUrl", "localhost:8080/v2.1");
    start();
    EXPECT_TRUE(hears("CMD_VERIFY_LOCALE_TOKEN"));
    start("marta");
    EXPECT_TRUE(hears("INFO_FACEBOOK_LOGIN_REQUIRED"));
}

TEST_F(FbProxyTest, aStoredTokenSignsInSilently)
{
    start("marta");
    ASSERT_TRUE(hears("CMD_CHECK_FIRST_FB_CONNECT"));
    EXPECT_EQ(heard, QStringList({ "INFO_FACEBOOK_USER_LOGGED_IN", "CMD_CHECK_FIRST_FB_CONNECT" }));
    EXPECT_EQ(LoginDefines::LOGIN_TYPE, LoginDefines::FACEBOOK_LOGIN);
    EXPECT_EQ(readMember(proxy->rawUserData(), "name"), "Marta");
    // With a stored token the header stays empty. After a sign-in by the player the same request
    // carries the token, as aSignInKeepsItsTokenUntilTheLogout shows.
    EXPECT_EQ(authorizationOf("user/FacebookLogin"), "");
}

TEST_F(FbProxyTest, theBackendsRefusalsOfALogin)
{
    // Each row pairs a refusal code with the complete list of events it may cause. The test waits
    // for the row's last event and then compares the whole list, so an additional earlier event
    // fails as well.
    for (const auto& [code, events] : {
             std::pair { 3228, QStringList { "INFO_FACEBOOK_LOGIN_FAILED", "INFO_FACEBOOK_LOGIN_REQUIRED" } },
             { 2342, { "INFO_FACEBOOK_LOGIN_FAILED" } },
             { 101, { "INFO_REQUEST_FAILED" } },
             { 7, { "INFO_FACEBOOK_LOGIN_REQUIRED" } },
         }) {
        backend.misbehave(
            { .kind = Fault::REFUSE, .path = "user/FacebookLogin", .code = code, .message = "Sorry" });
        start("marta");
        ASSERT_TRUE(hears(events.last())) << code;
        EXPECT_EQ(heard, events);
    }
    // The rows after 2342 send no INFO_FACEBOOK_LOGIN_FAILED, so the body from that row is still
    // the latest.
    EXPECT_EQ(bodies["INFO_FACEBOOK_LOGIN_FAILED"].as<ErrorEvent>()->id, 2342);
}

TEST_F(FbProxyTest, aRefusedTokenLeadsToTheWelcomeOverlay)
{
    Extensions::get().nativeLogin = make<NativeLogin>();
    // Subcode 458 leads straight to the login without a word. Another error object, or an answer
    // without one, first shows a message, and confirming that message leads to the login.
    for (const auto& [answer, headline] : {
             std::pair { R"({"error": {"code": 190, "error_subcode": 458}})", "" },
             { R"({"error": {"code": 190}})", "Single sign-on Error" },
             { "", "Facebook unreachable" },
         }) {
        backend.answer("/v2.1/me", [answer = std::string(answer)](localbackend::Call& call) {
            // The status is 400 in all three rows, so the body alone makes the difference. An
            // empty text becomes a JSON string, which holds no error object.
            call.answerPlainly(400);
            return answer.empty() ? Json("") : Json::parse(answer);
        });
        start("old");
        if (*headline) {
            ASSERT_TRUE(hears("INFO_MESSAGE_OCCURED")) << answer;
            const auto popup = bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>();
            EXPECT_EQ(popup->headline, headline);
            EXPECT_EQ(popup->confirmNotification, FbDefines::INFO_LOGIN_REQUIRED);
        } else
            ASSERT_TRUE(hears("INFO_FACEBOOK_LOGIN_REQUIRED"));
        EXPECT_EQ(heard.size(), 1);
    }
}

TEST_F(FbProxyTest, aSignInKeepsItsTokenUntilTheLogout)
{
    start();
    ASSERT_TRUE(hears("CMD_VERIFY_LOCALE_TOKEN"));
    core->send(FbDefines::CMD_FACBOOK_USER_LOGIN);
    ASSERT_TRUE(hears("INFO_FACEBOOK_USER_LOGGED_IN"));
    EXPECT_EQ(web->asked, QStringList { "public_profile,user_friends,email" });
    EXPECT_EQ(authorizationOf("user/FacebookLogin"), "nico");
    EXPECT_EQ(proxy->storedAccessToken(), "nico");

    // The backend refuses the logout, yet the player must be logged out here: the token and the
    // global AUTHORIZATION are emptied and the application reloads.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "user/logout", .code = 7 });
    heard.clear();
    core->send(FbDefines::CMD_FACEBOOK_USER_LOGOUT);
    ASSERT_TRUE(hears("CMD_HANDLE_APPLICATION_RELOAD"));
    EXPECT_EQ(heard,
        QStringList({ "INFO_MESSAGE_OCCURED", "INFO_MESSAGE_CONCLUDED", "CMD_HANDLE_APPLICATION_RELOAD" }));
    EXPECT_EQ(proxy->storedAccessToken(), "");
    EXPECT_EQ(MainDefines::AUTHORIZATION, "");
}

TEST_F(FbProxyTest, callbacksTakeTheSignInOver)
{
    start();
    ASSERT_TRUE(hears("CMD_VERIFY_LOCALE_TOKEN"));
    QStringList told;
    // Given callbacks, login() tells its result to them and sends no notification. That is why
    // heard still holds a single entry below, the CMD_VERIFY_LOCALE_TOKEN of the start, until
    // login() is called without callbacks.
    const auto signIn
        = [&] { proxy->login([&](const QString& token) { told << token; }, [&] { told << "failed"; }); };
    signIn();
    web->token = {};
    signIn();
    EXPECT_EQ(told, QStringList({ "nico", "failed" }));
    EXPECT_EQ(heard.size(), 1);
    proxy->login();
    EXPECT_EQ(heard.last(), "INFO_FACEBOOK_LOGIN_REQUIRED");
}

TEST_F(FbProxyTest, theDeviceDecidesOnTheWayToTheNetwork)
{
    Extensions::get().nativeLogin = make<NativeLogin>();
    // The list holds the MD5 of the plain name "Old Phone", while the device reports
    // "Old%20Phone", so the model has to be decoded before it is hashed. A listed model signs in
    // through the web, another one natively.
    backend.answer("/static/data/productlist.json", [](localbackend::Call& call) {
        call.answerPlainly();
        return Json { { "productlist", { md5("Old Phone").toStdString() } } };
    });
    // Device is global, so its model is remembered here and put back after the loop.
    const QString model = Device::get().model;
    for (const auto& [name, usesWeb] : { std::pair { "Old%20Phone", true }, { "New%20Phone", false } }) {
        Device::get().model = name;
        web->asked.clear();
        start();
        ASSERT_TRUE(hears("CMD_VERIFY_LOCALE_TOKEN"));
        proxy->login();
        EXPECT_EQ(!web->asked.isEmpty(), usesWeb) << name;
    }
    Device::get().model = model;
    // heard was cleared by the last start, so this is the run of the unlisted phone; its first
    // entry is the CMD_VERIFY_LOCALE_TOKEN waited for above.
    EXPECT_EQ(heard.mid(1), QStringList({ "INFO_MESSAGE_OCCURED", "INFO_FACEBOOK_LOGIN_REQUIRED" }))
        << "a refused native sign-in says why";
}

TEST_F(FbProxyTest, invitationsGoToTheBackend)
{
    backend.admit();
    for (const auto& [native, dialog, ids] : {
             // A web answer without to[0] yields no ids and thus no request. Ids may be numbers or
             // texts, as 11 and "22" both arrive. In the native row the web answer stays empty, so
             // the ids must come from the native dialog.
             std::tuple { false, R"({"to[1]": "22"})", "" },
             { false, R"({"to[0]": 11, "to[1]": "22"})", "11,22" },
             { true, "", "11,22" },
         }) {
        Extensions::get().nativeLogin = native ? make<NativeLogin>() : make<NativeLoginExtension>();
        web->invited = dialog;
        start();
        ASSERT_TRUE(hears("CMD_VERIFY_LOCALE_TOKEN"));
        backend.forgetRequests();
        proxy->invite();
        // The first row expects no request, so there is no event to wait for.
        settle();
        const auto requests = backend.requests("user/InviteUsers");
        EXPECT_EQ(requests.empty() ? "" : requests[0].parameter("user_ids"), ids);
        EXPECT_EQ(heard.contains("FRIEND_INVITED"), !requests.empty());
    }
}

TEST(FbWebServiceTest, itsPagesLeaveAMarginAroundThem)
{
    // Never reports, so the sign-in stays open and its page can be measured.
    struct Silent : WebLogin {
        void signIn(const Handler&, const Ref<Stage>&, const QStringList&, const Ref<WebView>& shown,
            const QString&) override
        {
            view = shown;
        }
    };
    const auto web = make<Silent>();
    Extensions::get().webLogin = web;
    Stage& stage = Application::get().stage();
    stage.resize({ 1000, 600 });
    FbWebService service;
    service.init({ .stage = Ref<Stage>(&stage) });
    service.login({}, {});
    // The page takes up no room until it has loaded.
    EXPECT_TRUE(web->view->viewPort().isEmpty());
    web->view->dispatch(LoadEvent::COMPLETE);
    // The margin is a twentieth of the stage on each side: 50 of 1000 and 30 of 600, which leaves
    // 900 by 540. It is reckoned anew when the stage is resized.
    EXPECT_EQ(web->view->viewPort(), QRectF(50, 30, 900, 540));
    stage.resize({ 600, 1000 });
    EXPECT_EQ(web->view->viewPort(), QRectF(30, 50, 540, 900));
    service.dispose();
    // No fixture cleans up after this test, so the global login is reset here, once the service is
    // done with it.
    Extensions::get() = {};
}
