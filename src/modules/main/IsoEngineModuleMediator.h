#pragma once

#include "isoengine/IsoEngineModule.h"
#include "modules/main/ModuleHolders.h"

/// Holds the engine, gives it the game's options and the screen's size, and tells it what the player is about
/// to do.
class IsoEngineModuleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "IsoEngineModuleMediator";
    IsoEngineModuleMediator(const QString& name, const Ref<ModuleCore>& module);

    Ref<IsoEngineModule> isoEngine() const { return viewAs<IsoEngineModule>(); }

private:
    void configure();
    void fitScreen();
    void resetSize();
};
