#pragma once

#include "modulecore/ModuleCore.h"

/// Achievements. The game doesn't start them yet.
class AchievementModule : public ModuleCore {
public:
    explicit AchievementModule(const QString& key)
        : ModuleCore("AchievementModule", key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
