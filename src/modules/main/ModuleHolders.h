/*
 * Gives modules that others have to reach a mediator with a fixed name. The base class does the
 * work: its constructor passes the module on as the mediator's view, and registration starts it.
 * The subclasses add a NAME, which has to differ from the others because it is the key for finding
 * them, and some an accessor that returns the view as the module's own type.
 */
#pragma once

#include "common/communicator2/CommunicatorModule.h"
#include "common/griddata/GridDataModule.h"
#include "common/userdata/UserDataModule.h"
#include "modules/gui/GuiModule.h"
#include "modules/match/MatchModule.h"

/// Keeps a module in the core, where it can be found as the view of a named mediator. Registering the holder
/// starts the module.
class ModuleHolder : public Mediator {
public:
    ModuleHolder(const QString& name, const Ref<ModuleCore>& module)
        : Mediator(name, module)
    {
    }

protected:
    void onRegister() override { viewAs<ModuleCore>()->startup(); }
};

class CommunicatorModuleMediator : public ModuleHolder {
public:
    // The text differs from the class name, so look the holder up through NAME.
    static constexpr auto NAME = "ExternalCommunicatorModuleMediator";
    using ModuleHolder::ModuleHolder;
    // The inherited constructor takes any ModuleCore, so this relies on the holder having been
    // made with a CommunicatorModule.
    Ref<CommunicatorModule> communicator() const { return viewAs<CommunicatorModule>(); }
};

class AsyncUpdateMuduleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "AsyncUpdateMuduleMediator";
    using ModuleHolder::ModuleHolder;
};

class SoundModuleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "SoundModuleMediator";
    using ModuleHolder::ModuleHolder;
};

class UserDataModuleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "UserDataModuleMediator";
    using ModuleHolder::ModuleHolder;
    Ref<UserDataModule> userDataModule() const { return viewAs<UserDataModule>(); }
};

class GridDataModuleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "GridDataModuleMediator";
    using ModuleHolder::ModuleHolder;
    Ref<GridDataModule> gridDataModule() const { return viewAs<GridDataModule>(); }
};

class MatchModuleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "MatchModuleMediator";
    using ModuleHolder::ModuleHolder;
};

class GuiModuleMediator : public ModuleHolder {
public:
    static constexpr auto NAME = "GuiModuleMediator";
    using ModuleHolder::ModuleHolder;
};
