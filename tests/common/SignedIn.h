#pragma once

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
