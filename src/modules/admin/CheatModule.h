#pragma once

#include "modulecore/ModuleCore.h"

/// The admin console: shows and changes what the backend keeps of any player. For users who may cheat.
class CheatModule : public ModuleCore {
public:
    static constexpr auto NAME = "CheatModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
