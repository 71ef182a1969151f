/*
 * Joining the accounts is a chain of callbacks that begins in `execute`. After the sign-in
 * `loadAccount` asks the backend for the account behind the token; then `offerChoice` or
 * `handleNoAccount` leads on, directly or through a question, to `join`. A selection made by the
 * player enters again through `execute`, with the chosen user as its body. The chain ends in
 * `finish`, or in `reset` when the player declines or a request fails. The started flag keeps a
 * second chain from beginning meanwhile.
 */
#include "common/facebook/SyncWithFacebookCommand.h"

#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/facebook/FbProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/popups/Messages.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

void SyncWithFacebookCommand::execute(const Notification& notification)
{
    const auto chosen = notification.bodyAs<UserDataVO>();
    // Only a start without a body is dropped while a chain runs. The player's choice belongs to
    // that chain and has to pass although the flag is set.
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
    ask(FbDefines::GET_USER_BY_ACCESS_TOKEN, { { "access_token", token } },
        Handler(this, &SyncWithFacebookCommand::offerChoice),
        Handler(this, &SyncWithFacebookCommand::handleNoAccount));
}

/// Nobody plays on before `endWaiting`: once the accounts are joined, the device's own one is signed out.
void SyncWithFacebookCommand::ask(
    const char* url, const Dict& parameters, const Handler& onSuccess, const Handler& onError)
{
    // Set before `wait`, which shows nothing while the flag is down.
    m_isWaiting = true;
    wait();
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(url, make<Dict>(parameters),
            RequestOptions { .method = "POST", .hasPriority = true, .reloadOnError = false }),
        onSuccess, onError);
}

void SyncWithFacebookCommand::wait()
{
    if (m_isWaiting)
        askToWait(*this, _("Wait while your accounts are connected ..."),
            { this, &SyncWithFacebookCommand::waitOn });
}

/// The back key and a lost connection take the message away. It comes again, after what is said meanwhile.
void SyncWithFacebookCommand::waitOn()
{
    // The flag is tested here and again in `wait`, because the answer may arrive between the two.
    if (m_isWaiting)
        Clock::get().after(0, { this, &SyncWithFacebookCommand::wait });
}

void SyncWithFacebookCommand::endWaiting()
{
    // Lowered first, so that `waitOn`, should it be called as the message goes, doesn't bring it
    // back.
    m_isWaiting = false;
    ::endWaiting(*this);
}

void SyncWithFacebookCommand::offerChoice(const Ref<ResponseVo>& response)
{
    // An answer without an id is no account, and must not get as far as the user data.
    if (readMember(response->data, "id").to<QString>().isEmpty())
        throw InvalidResponseError(" " + response->request->url);
    const auto users = find<UserDataProxy>();
    const auto account = users->mapUserData(response->data);
    endWaiting();
    if (account == users->myUser()) // joined once before: there is one club
        join(account);
    else
        send(UserDataDefines::INFO_USER_SELECTION_REQUESTED,
            make<Dict>(Dict { { "userOne", users->myUser() }, { "userTwo", account } }));
}

void SyncWithFacebookCommand::handleNoAccount(const Ref<ResponseVo>& response)
{
    endWaiting();
    // That nobody is found is an ordinary outcome: the social account is still free, so the
    // device's own user is the one to keep. Other errors give up the attempt.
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
    // On consent `join` receives `confirmData`, the user whose progress is kept.
    question->confirmCallback = Handler(this, &SyncWithFacebookCommand::join);
    question->confirmData = kept;
    question->cancelCallback = Handler(this, &SyncWithFacebookCommand::reset);
    send(PopupDefines::INFO_CONFIRMATION_REQUIRED, question);
}

void SyncWithFacebookCommand::join(const Ref<UserDataVO>& kept)
{
    // The token is read from the store because the command that runs after a selection never got
    // it through `loadAccount`. "target_user" names the account that stays.
    ask(FbDefines::FACEBOOK_DEVICE_SYNC,
        { { "access_token", find<FbProxy>()->storedAccessToken() }, { "target_user", kept->id } },
        Handler(this, &SyncWithFacebookCommand::finish), Handler(this, &SyncWithFacebookCommand::reset));
}

void SyncWithFacebookCommand::finish()
{
    // `accountsJoined` stores the token again without the joining mark, so the next start signs in
    // with it. The reload waits until the player confirms the popup, and the started flag stays up
    // until then.
    endWaiting();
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
    // Also reached from a declined question, when no request is under way; ending the wait is then
    // merely repeated.
    endWaiting();
    send(FbDefines::CMD_FACEBOOK_RESET_USER_LOGIN);
    setStarted(false);
}
