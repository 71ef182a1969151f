#include "common/facebook/SyncWithFacebookCommand.h"

#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/facebook/FbProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/locale/Texts.h"

void SyncWithFacebookCommand::execute(const Notification& notification)
{
    const auto chosen = notification.bodyAs<UserDataVO>();
    if (!chosen && find<LoginProxy>()->accountSyncStarted)
        return;
    setStarted(true);
    if (chosen)
        confirm(chosen);
    else
        find<FbProxy>()->login(
            { this, &SyncWithFacebookCommand::loadAccount }, { this, [this] { setStarted(false); } });
}

void SyncWithFacebookCommand::loadAccount(const QString& token)
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(FbDefines::GET_USER_BY_ACCESS_TOKEN, make<Dict>(Dict { { "access_token", token } }),
            RequestOptions { .method = "POST", .hasPriority = true, .reloadOnError = false }),
        Handler(this, &SyncWithFacebookCommand::offerChoice),
        Handler(this, &SyncWithFacebookCommand::handleNoAccount));
}

void SyncWithFacebookCommand::offerChoice(const Ref<ResponseVo>& response)
{
    if (readMember(response->data, "id").to<QString>().isEmpty())
        throw InvalidResponseError(" " + response->request->url);
    const auto users = find<UserDataProxy>();
    const auto account = users->mapUserData(response->data);
    if (account == users->myUser()) // joined once before: there is one club
        join(account);
    else
        send(UserDataDefines::INFO_USER_SELECTION_REQUESTED,
            make<Dict>(Dict { { "userOne", users->myUser() }, { "userTwo", account } }));
}

void SyncWithFacebookCommand::handleNoAccount(const Ref<ResponseVo>& response)
{
    if (response->error->code == CommunicatorDefines::ERRORCODE_USER_NOT_FOUND)
        confirm(find<UserDataProxy>()->myUser());
    else
        reset();
}

void SyncWithFacebookCommand::confirm(const Ref<UserDataVO>& kept)
{
    const auto question = make<ConfirmationPopupVo>();
    question->headline = _("override current game progress");
    question->message = _("are you sure you want to override your locale game progress");
    question->confirmCallback = Handler(this, &SyncWithFacebookCommand::join);
    question->confirmData = kept;
    question->cancelCallback = Handler(this, &SyncWithFacebookCommand::reset);
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void SyncWithFacebookCommand::join(const Ref<UserDataVO>& kept)
{
    const auto parameters = make<Dict>(
        Dict { { "access_token", find<FbProxy>()->storedAccessToken() }, { "target_user", kept->id } });
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(FbDefines::FACEBOOK_DEVICE_SYNC, parameters,
            RequestOptions { .method = "POST", .hasPriority = true, .reloadOnError = false }),
        Handler(this, &SyncWithFacebookCommand::finish), Handler(this, &SyncWithFacebookCommand::reset));
}

void SyncWithFacebookCommand::finish()
{
    find<FbProxy>()->accountsJoined();
    send(LoginDefines::CMD_DELETE_USER_DATA);
    send(CommunicatorDefines::CMD_STOP_REQUESTS);
    const auto popup = make<InfoPopupVo>();
    popup->headline = _("Account Sync Successfull");
    popup->message = _("your account has succefully synced with facebook");
    popup->confirmNotification = MainDefines::CMD_HANDLE_APPLICATION_RELOAD;
    send(PopupDefines::INFO_MESSAGE_OCCURED, popup);
}

void SyncWithFacebookCommand::setStarted(bool started)
{
    send(LoginDefines::CMD_SET_ACCOUNT_SYNC_STARTED, started);
}

/// The device's account plays on as before.
void SyncWithFacebookCommand::reset()
{
    send(FbDefines::CMD_FACEBOOK_RESET_USER_LOGIN);
    setStarted(false);
}
