/*
 * Declares the module with its fixed name, the key it is given and its own startup command.
 */
#pragma once

#include "modulecore/ModuleCore.h"

/// Leagues and their seasons.
class TournamnetModule : public ModuleCore {
public:
    static constexpr auto NAME = "TournamnetModule";
    explicit TournamnetModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
