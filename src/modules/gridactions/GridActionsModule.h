#pragma once

#include "modulecore/ModuleCore.h"

/// What players do with the items on the grid: a tap collects, or opens a wheel with all that can be done.
class GridActionsModule : public ModuleCore {
public:
    static constexpr auto NAME = "GridActionsModule";

    explicit GridActionsModule(const QString& multitonKey)
        : ModuleCore(NAME, multitonKey)
    {
    }

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};
