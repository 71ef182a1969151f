#pragma once

#include "runtime/core/Value.h"

/// What both ways of signing in have in common.
class IUserDataProvider {
public:
    virtual ~IUserDataProvider() = default;
    /// The backend's user object of the last successful login; none before.
    virtual Value rawUserData() const = 0;
};
