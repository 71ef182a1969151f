#pragma once

#include "modulecore/ModuleCore.h"

/// The grounds that are shown, and all that stands on them.
class GridDataModule : public ModuleCore {
public:
    static constexpr auto NAME = "GridDataModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};
