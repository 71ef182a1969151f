#pragma once

#include "modulecore/ModuleCore.h"

/// The construction sites and other capacities of the player's club.
class ResourceModule : public ModuleCore {
public:
    static constexpr auto NAME = "ResourceModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
