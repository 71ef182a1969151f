#pragma once

#include "modulecore/ModuleCore.h"

/// The request channel with its server events: the first module of all, since every other one needs it.
class CommunicatorModule : public ModuleCore {
public:
    static constexpr auto NAME = "CommunicatorModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
