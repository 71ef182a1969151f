/*
 * Signs the player in and out through Facebook and then the game's backend, and keeps the access
 * token on the device. On registration it loads a list of devices, chooses a native or a web
 * service with it, and then asks for the stored token to be verified. A good token, or a new
 * sign-in, leads to loginWithBackend, whose answer is kept as the raw user data and announced.
 * Signing in, verifying and signing out use m_service, so they must wait until chooseService has
 * run.
 */
#include "common/facebook/FbProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/logging/Log.h"
#include "common/userdata/UserDataDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/main/FlashVarsProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/main/MockDefines.h"
#include "modules/popups/Messages.h"
#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/device/Device.h"
#include "runtime/files/Stores.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr auto DEVICE_LIST = "static/data/productlist.json"; // on the content server
constexpr auto TOKEN_FIELD = "accessToken";
constexpr auto JOINING_FIELD = "isJoining"; // the token's account isn't joined with the device's yet

Ref<InfoPopupVo> message(const QString& headline, const QString& text)
{
    const auto popup = make<InfoPopupVo>();
    popup->headline = headline;
    popup->message = text;
    popup->useStage = true;
    return popup;
}

Ref<InfoPopupVo> turnedOffMessage()
{
    return message(_("Single sign-on Error"),
        _("Please Check if you enabled Velmora Manager for Facebook Single sign-on in your Facebook iOS "
          "settings"));
}

} // namespace

// Which service this device uses

void FbProxy::onRegister()
{
    m_deviceList = make<UrlLoader>();
    // Failure counts as an end too: the service is chosen even without a list, or the sign-in
    // would never get going.
    for (const auto end : { LoadEvent::COMPLETE, ErrorEvent::IO_ERROR, ErrorEvent::SECURITY_ERROR })
        m_deviceList->on(end, this, &FbProxy::chooseService);
    // Nothing puts a slash between the two parts, so baseUrl has to end with one.
    m_deviceList->load(find<FlashVarsProxy>()->getValue("baseUrl").to<QString>() + DEVICE_LIST);
}

void FbProxy::onRemove()
{
    // A list that arrives late must not call chooseService on a proxy that has been removed.
    if (m_deviceList)
        m_deviceList->removeAllListeners();
    if (m_service)
        m_service->dispose();
}

void FbProxy::chooseService()
{
    const auto settings = find<FlashVarsProxy>();
    const auto setting = [&](const char* key) { return settings->getValue(key).to<QString>(); };
    const FbSetup setup { .applicationId = setting("fbAppId"),
        .graphUrl = setting("graphUrl"),
        .stage = m_stage,
        .locale = setting("locale"),
        .redirectUrl = setting("redirectUrl") };
    try {
        // The native service is tried just on devices that are neither Android nor on the list;
        // the rest go straight to the web service.
        if (!MainDefines::IS_ANDROID_DEVICE && !isListedDevice()) {
            m_service = make<FbNativeService>();
            m_service->init(setup);
        }
    } catch (const Error& error) {
        Log::debug("no native sign-in: " + error.message());
        // m_service was set before init threw, so it has to be emptied for the fallback below to
        // take effect.
        m_service = nullptr;
    }
    if (!m_service) {
        m_service = make<FbWebService>();
        m_service->init(setup);
    }
    // The list is let go after isListedDevice has read it. The verification comes last because it
    // needs m_service.
    m_deviceList = nullptr;
    send(FbDefines::CMD_VERIFY_FACEBOOK_SESSION_TOKEN);
}

/// An unreadable list has no devices.
bool FbProxy::isListedDevice() const
{
    const QString model = Device::get().model;
    if (model.isEmpty())
        return false;
    try {
        const auto devices = elements(readMember(readJson(m_deviceList->text()), "productlist"));
        // The list holds MD5 hashes, so a device matches just by its exact model name after
        // unescaping, not by a part of it.
        return std::ranges::find(devices, Value(md5(unescape(model).toUtf8()))) != devices.end();
    } catch (const FormatError&) {
        return false;
    }
}

// Signing in

void FbProxy::verifyLogin()
{
    // Has to happen before the token is read below, so that a half-finished joining isn't taken
    // for a normal sign-in.
    if (stored(JOINING_FIELD) == Value(true)) // the game ended before a club was chosen
        forgetAccessToken();
    const QString token = storedAccessToken();
    if (token.isEmpty() || MockDefines::MOCK_SHOW_LOGIN_SCREEN)
        send(LoginDefines::CMD_VERIFY_LOCALE_TOKEN);
    else
        m_service->verifyLogin({ this, &FbProxy::tokenVerified }, token);
}

void FbProxy::tokenVerified(bool isGood, const QString& code)
{
    if (isGood)
        return loginWithBackend(m_service->accessToken());

    Ref<InfoPopupVo> popup;
    // Codes are compared as whole strings. "190" brings the message about the settings, while
    // "190458" matches nothing here and leads straight to the login request.
    if (code == FbDefines::ERROR_APPLICATION_TURNED_OFF_WITH_TOKEN
        || code == FbDefines::ERROR_APPLICATION_TURNED_OFF)
        popup = turnedOffMessage();
    else if (code == FbDefines::ERROR_FACEBOOK_SHUT_DOWN)
        popup = message(_("Facebook unreachable"),
            _("Facebook seems to be unreachable. Please try to Login again later that day"));
    if (!popup)
        return send(FbDefines::INFO_LOGIN_REQUIRED);
    // With a message, the login request waits until the player has confirmed it.
    popup->confirmNotification = FbDefines::INFO_LOGIN_REQUIRED;
    send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

void FbProxy::login(const Callback<QString>& onSuccess, const Callback<>& onFailure)
{
    // Kept until signedIn takes them; a second login before that replaces them.
    m_onSuccess = onSuccess;
    m_onFailure = onFailure;
    m_service->login({ this, &FbProxy::signedIn }, FbDefines::PERMISSIONS_REQUIRED);
}

void FbProxy::signedIn(bool succeeded, const QString& reason)
{
    // Both are taken out of the members before either is called, so a callback may start another
    // login without its own callbacks being lost.
    const auto onSuccess = std::exchange(m_onSuccess, {});
    const auto onFailure = std::exchange(m_onFailure, {});
    if (succeeded) {
        const QString token = m_service->accessToken();
        // A success callback means that the caller wants the token for joining accounts. The token
        // is then marked as joining and given to the caller, and no backend login follows from
        // here.
        storeAccessToken(token, bool(onSuccess));
        onSuccess ? onSuccess(token) : loginWithBackend(token);
        return;
    }
    // The message goes out whether or not there is a failure callback; after it, either the
    // callback runs or the login is requested.
    if (reason == FbDefines::ERROR_APPLICATION_TURNED_OFF)
        send(PopupDefines::INFO_MESSAGE_OCCURED, turnedOffMessage());
    onFailure ? onFailure() : send(FbDefines::INFO_LOGIN_REQUIRED);
}

void FbProxy::loginWithBackend(const QString& token)
{
    const auto parameters = make<Dict>(Dict {
        { "access_token", token },
        { "version", MainDefines::RELEASE_VERSION },
        { "locale", find<FlashVarsProxy>()->getValue("locale") },
        { "gridVersion", MainDefines::GRID_VERSION },
    });
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(FbDefines::BACKEND_FACEBOOK_LOGIN, parameters,
            RequestOptions { .hasPriority = true, .reloadOnError = false }),
        Handler(this, &FbProxy::handleBackendLogin), Handler(this, &FbProxy::handleBackendLoginError));
}

void FbProxy::handleBackendLogin(const Ref<ResponseVo>& response)
{
    const Value user = readMember(response->data, "user");
    // An answer without a user id is rejected before anything is changed, so the login type, user
    // data and revision stay as they were.
    if (readMember(user, "id").to<QString>().isEmpty())
        throw InvalidResponseError(" " + response->request->url);
    LoginDefines::LOGIN_TYPE = LoginDefines::FACEBOOK_LOGIN;
    m_rawUserData = user;
    MainDefines::REVISION = readMember(response->data, "revision").to<int>();
    // Sent after the values above are set, so that listeners can already read them.
    send(FbDefines::INFO_FACEBOOK_USER_LOGGED_IN);
    send(MainDefines::CMD_CHECK_FIRST_FB_CONNECT);
}

void FbProxy::handleBackendLoginError(const Ref<ResponseVo>& response)
{
    const auto isOneOf = [code = response->error->code](
                             const auto& codes) { return std::ranges::find(codes, code) != std::end(codes); };
    if (isOneOf(CommunicatorDefines::SPECIAL_ERROR_CODES))
        return; // the request channel tells the player
    // 3228 sends both the failure and the login request, 2342 and 2343 send the failure alone, and
    // any other code that gets here sends the login request alone.
    const bool isSpecial = isOneOf(FbDefines::SPECIAL_FB_ERROR_CODES);
    if (isSpecial)
        send(FbDefines::INFO_FACEBOOK_LOGIN_FAILED,
            make<ErrorEvent>("BackendError", response->error->message, response->error->code));
    if (!isSpecial || response->error->code == FbDefines::ERROR_ID_NO_CONNECTION)
        send(FbDefines::INFO_LOGIN_REQUIRED);
}

// Signing out

void FbProxy::logout()
{
    askToWait(*this, _("Wait while Logout is completed ..."));
    m_service->logout({ this, &FbProxy::signOutOfBackend });
}

void FbProxy::signOutOfBackend()
{
    // Serves for success and failure alike, so the player gets signed out here and the waiting
    // ends even if the backend reports an error.
    const Handler finish(this, &FbProxy::finishLogout);
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::LOGOUT), finish, finish);
}

void FbProxy::finishLogout()
{
    // Comes before the reload, or the restarted game could find the old token and sign in again.
    forgetAccessToken();
    endWaiting(*this);
    send(MainDefines::CMD_HANDLE_APPLICATION_RELOAD);
}

// Signs out of the service and drops the token, but unlike logout it neither tells the backend nor
// reloads the game.
void FbProxy::reset() { m_service->logout({ this, &FbProxy::forgetAccessToken }); }

// Friends

void FbProxy::invite() { m_service->invite({ this, &FbProxy::inviteUsers }, _("Invite Friends")); }

void FbProxy::inviteUsers(const QString& ids)
{
    // Without ids there is nobody to invite, so no request is made. A failed request is passed
    // over silently by the empty handler below.
    if (ids.isEmpty())
        return;
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::INVITE_USERS, make<Dict>(Dict { { "user_ids", ids } }),
            RequestOptions { .hasPriority = true }),
        Handler(this, [this] { send(UserDataDefines::INFO_FRIEND_INVITED); }), Handler([] {}));
}

// The token

QString FbProxy::storedAccessToken() const { return stored(TOKEN_FIELD).to<QString>(); }

Value FbProxy::stored(const QString& field) const
{
    try {
        return ObjectStore(SO_NAME).get(field);
    } catch (const Error&) {
        // A store that can't be read gives an empty value, which verifyLogin treats as having no
        // token and no joining under way.
        Log::debug("cannot retrieve facebook access token!");
        return {};
    }
}

void FbProxy::storeAccessToken(const QString& token, bool isJoining)
{
    try {
        ObjectStore store(SO_NAME);
        store.set(TOKEN_FIELD, token);
        // Written with each token, so an ordinary sign-in also clears the mark left by an earlier
        // joining.
        store.set(JOINING_FIELD, isJoining);
        store.flush();
    } catch (const Error&) {
        Log::debug("cannot store facebook access token!");
    }
    // Outside the try block, so this session can use the token even when it couldn't be stored.
    MainDefines::AUTHORIZATION = token;
}
