#pragma once

#include "modulecore/ModuleCore.h"
#include "modules/main/GpuUi.h"

#include <span>

/// A feature module, and how a run starts it.
struct ModuleRow {
    enum Place { UNSEEN, ADDED_BEFORE_START, ADDED_AFTER_START }; // in the main module's view

    Ref<ModuleCore> (*make)(const QString& key, const GpuUi& gpu);
    Ref<Mediator> (*hold)(const Ref<ModuleCore>& module); // none: nobody looks the module up
    Place place;
};

/// All feature modules in the order in which they start. Each may rely on what those before it have
/// registered.
std::span<const ModuleRow> featureModules();
