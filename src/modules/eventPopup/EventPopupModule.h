/*
 * Gives the module a fixed name, takes its key from the creator and supplies the command that runs
 * at startup.
 */
#pragma once

#include "modulecore/ModuleCore.h"

/// Announces new levels, promotions and relegations.
class EventPopupModule : public ModuleCore {
public:
    static constexpr auto NAME = "EventPopupModule";

    explicit EventPopupModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
