#pragma once

#include "common/BackendTest.h"
#include "modules/login/LoginDefines.h"
#include "modules/login/LoginProxy.h"

/// Stands in for a login that has succeeded.
struct SignedIn : Proxy, IUserDataProvider {
    explicit SignedIn(const Value& user)
        : Proxy(LoginProxy::NAME)
        , user(user)
    {
    }
    Value rawUserData() const override { return user; }
    const Value user;
};

/// Lets a player in without asking who it is. Gives the backend's record of that player.
inline localbackend::Json signIn(BackendTest& test)
{
    const localbackend::Json user = test.backend.admit();
    LoginDefines::LOGIN_TYPE = LoginDefines::LOCALE_LOGIN;
    test.core->registerProxy(make<SignedIn>(readJson(QString::fromStdString(user.dump()))));
    return user;
}
