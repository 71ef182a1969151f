#pragma once

#include "modulecore/ModuleCore.h"

/// What the backend's catalogues tell, loaded once a run: items, categories, levels and rates.
class GameDataModule : public ModuleCore {
public:
    static constexpr auto NAME = "GameDataModule";

    explicit GameDataModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};

/// Holds the module as its view.
class GameDataApplicationMediator : public Mediator {
public:
    static constexpr auto NAME = "GameDataApplicationMediator";

    explicit GameDataApplicationMediator(const Value& module)
        : Mediator(NAME, module)
    {
    }
};
