#pragma once

#include "modulecore/ModuleCore.h"

/// The network of roads, and who walks on it.
class RoutingModule : public ModuleCore {
public:
    static constexpr auto NAME = "RoutingModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};
