#pragma once

#include "modulecore/ModuleCore.h"

/// Buying premium money with real one.
class PaymentModule : public ModuleCore {
public:
    static constexpr auto NAME = "PaymentModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};
