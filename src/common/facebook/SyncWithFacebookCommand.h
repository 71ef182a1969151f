#pragma once

#include "common/communicator2/Requests.h"
#include "runtime/mvc/Command.h"

class UserDataVO;

/// Joins the device's account with one of the social network.
///
/// Started without a body it signs in there. If that account has a club of its own, the player chooses one of
/// the two; the choice comes back as the body of a second notification. Once it is confirmed, the backend
/// joins the accounts and the application starts anew.
class SyncWithFacebookCommand : public Command {
public:
    void execute(const Notification&) override;

private:
    void ask(const char* url, const Dict& parameters, const Handler& onSuccess, const Handler& onError);
    void wait();
    void waitOn();
    void endWaiting();
    void loadAccount(const QString& token);
    void offerChoice(const Ref<ResponseVo>& response);
    void handleNoAccount(const Ref<ResponseVo>& response);
    void confirm(const Ref<UserDataVO>& kept);
    void join(const Ref<UserDataVO>& kept);
    void finish();
    void setStarted(bool started);
    void reset();

    bool m_isWaiting = false; // for the backend
};
