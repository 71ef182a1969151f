#pragma once

#include "common/communicator2/Requests.h"
#include "common/utils/IUserDataProvider.h"
#include "runtime/mvc/Proxy.h"

/// Signs in with an account that belongs to this device.
class LoginProxy : public Proxy, public IUserDataProvider {
public:
    static constexpr auto NAME = "LoginProxy";

    LoginProxy()
        : Proxy(NAME)
    {
    }

    /// Signs in as `MainDefines::DEVICE_ID`; an id that the backend doesn't know gets a new account.
    void authenticateUser();
    Value rawUserData() const override { return m_rawUserData; }

    /// The device's account is being joined with one of the social network.
    bool accountSyncStarted = false;

private:
    void handleLogin(const Ref<ResponseVo>& response);
    void handleError(const Ref<ResponseVo>& response);

    Value m_rawUserData;
};
