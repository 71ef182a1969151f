#pragma once

#include "modulecore/ModuleCore.h"

/// Signing in with the social network.
class FbModule : public ModuleCore {
public:
    static constexpr auto NAME = "FacebookModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
