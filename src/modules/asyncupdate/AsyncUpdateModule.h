#pragma once

#include "modulecore/ModuleCore.h"

/// Changes that the backend announces for a later moment.
class AsyncUpdateModule : public ModuleCore {
public:
    static constexpr auto NAME = "AsyncUpdateModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
