#pragma once

#include "modulecore/ModuleCore.h"

/// Loot, and the action cards that are crafted from it.
class CraftingModule : public ModuleCore {
public:
    static constexpr auto NAME = "CraftingModule";

    explicit CraftingModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
