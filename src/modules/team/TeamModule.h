#pragma once

#include "modulecore/ModuleCore.h"

/// Teams, players, line-ups, the transfer market and trainings.
class TeamModule : public ModuleCore {
public:
    static constexpr auto NAME = "TeamModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
