/*
 * Signs the device's account in with a POST request and turns the answer into notifications. On
 * success it keeps the user's data, sets the shared login type and revision, and then announces
 * the login; on an error it picks the notification by the error code.
 */
#include "modules/login/LoginProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/login/LoginDefines.h"
#include "modules/main/MainDefines.h"

void LoginProxy::authenticateUser()
{
    const auto channel = find<CommunicatorRequestProxy>();
    channel->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::PING)); // sets the clock, which the login signs
    const auto parameters = make<Dict>(
        Dict { { "version", MainDefines::RELEASE_VERSION }, { "grid_version", MainDefines::GRID_VERSION } });
    const auto login = make<RequestVo>(
        CommunicatorApiDefines::AUTHENTICATE_DEVCIE, parameters, RequestOptions { .method = "POST" });
    login->isSignedRequest = true;
    channel->sendRequest(
        login, Handler(this, &LoginProxy::handleLogin), Handler(this, &LoginProxy::handleError));
}

void LoginProxy::handleLogin(const Ref<ResponseVo>& response)
{
    const Value user = readMember(response->data, "user");
    // An answer without a user id counts as no login: nothing below is stored or announced.
    if (readMember(user, "id").to<QString>().isEmpty())
        throw InvalidResponseError(" " + response->request->url);
    LoginDefines::LOGIN_TYPE = LoginDefines::LOCALE_LOGIN;
    m_rawUserData = user;
    // Set before the login is announced: MainApplicationMediator answers that notification by
    // loading the remote texts with this revision.
    MainDefines::REVISION = readMember(response->data, "revision").to<int>();
    send(LoginDefines::CMD_SAVE_USER_DATA, user);
    send(LoginDefines::INFO_LOCALE_USER_LOGGED_IN);
}

void LoginProxy::handleError(const Ref<ResponseVo>& response)
{
    switch (response->error->code) {
    case CommunicatorDefines::ERRORCODE_VERSION_TO_OLD:
        return send(MainDefines::CMD_SET_VERSION_OUTDATED);
    case CommunicatorDefines::ERRORCODE_GENERIC_BACKEND_ERROR:
        return send(MainDefines::CMD_GENERIC_BACKEND_ERROR, response->error->message);
    default:
        // Other codes end here, and MainApplicationMediator then hides the preloader image.
        send(LoginDefines::INFO_LOGIN_REQUIRED);
    }
}
