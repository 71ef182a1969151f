#pragma once

#include "modulecore/ModuleCore.h"

/// Signing in with the device's own account, and the welcome overlay for who has none yet.
class LoginModule : public ModuleCore {
public:
    static constexpr auto NAME = "LoginModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};
