/*
 * Passes its fixed name and a given key to ModuleCore, and leaves the setting up to its startup
 * command.
 */
#pragma once

#include "modulecore/ModuleCore.h"

/// Bets on friends' matches.
class BetModule : public ModuleCore {
public:
    static constexpr auto NAME = "BetModule";
    explicit BetModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
