#pragma once

#include "common/communicator2/Requests.h"
#include "common/facebook/FbDefines.h"
#include "common/facebook/FbServices.h"
#include "common/utils/IUserDataProvider.h"
#include "runtime/mvc/Proxy.h"

/// Signs the player in with the social network, and keeps its token on the device.
///
/// Its registration starts the whole sign-in: with a stored token here, else with the device's own account.
class FbProxy : public Proxy, public IUserDataProvider {
public:
    static constexpr auto NAME = "FacebookProxy";
    static constexpr auto SO_NAME = "com.orvane.kesta.FacebookProxy"; // the store of the token

    FbProxy()
        : Proxy(NAME)
    {
    }

    void setStageRef(const Ref<Stage>& stage) { m_stage = stage; }

    /// Signs in with the stored token, if there is a good one.
    void verifyLogin();
    /// Lets the player sign in. Without callbacks the backend is signed in to as well. With them the account
    /// is to be joined with the device's, to which the next start belongs until `accountsJoined`.
    void login(const Callback<QString>& onSuccess = {}, const Callback<>& onFailure = {});
    void accountsJoined() { storeAccessToken(storedAccessToken()); }
    void loginWithBackend(const QString& token);
    /// Signs out everywhere and starts the application anew.
    void logout();
    /// Signs out of the social network alone and forgets its token.
    void reset();
    /// Lets the player invite friends.
    void invite();

    /// Null if there is none.
    QString storedAccessToken() const;
    Value rawUserData() const override { return m_rawUserData; }

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void chooseService();
    bool isListedDevice() const;
    void tokenVerified(bool isGood, const QString& code);
    void signedIn(bool succeeded, const QString& reason);
    void handleBackendLogin(const Ref<ResponseVo>& response);
    void handleBackendLoginError(const Ref<ResponseVo>& response);
    void signOutOfBackend();
    void finishLogout();
    void inviteUsers(const QString& ids);
    Value stored(const QString& field) const;
    void storeAccessToken(const QString& token, bool isJoining = false);
    void forgetAccessToken() { storeAccessToken({}); }

    Ref<Stage> m_stage;
    Ref<UrlLoader> m_deviceList; // of devices whose native sign-in doesn't work
    Ref<IFbService> m_service;
    Value m_rawUserData;
    Callback<QString> m_onSuccess;
    Callback<> m_onFailure;
};
