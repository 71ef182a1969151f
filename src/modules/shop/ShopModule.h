#pragma once

#include "modulecore/ModuleCore.h"

/// What the shop sells and the player has in stock, and how it is bought.
class ShopModule : public ModuleCore {
public:
    static constexpr auto NAME = "ShopModule";

    explicit ShopModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
