#pragma once

#include "modulecore/ModuleCore.h"

/// News for all players, and messages to this one.
class NewsModule : public ModuleCore {
public:
    static constexpr auto NAME = "NewsModule";

    explicit NewsModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
