#pragma once

#include "modulecore/ModuleCore.h"

/// The matches: their schedule, their replay and their results. The module's node holds the match views.
class MatchModule : public ModuleCore {
public:
    static constexpr auto NAME = "MatchModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
