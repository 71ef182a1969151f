/*
 * Names the module and supplies the command that sets it up, while the constructors are those of
 * ModuleCore.
 */
#pragma once

#include "modulecore/ModuleCore.h"

/// The shop's packages of contracts.
class ContractsModule : public ModuleCore {
public:
    static constexpr auto NAME = "ContractsModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
