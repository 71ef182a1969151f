/*
 * Declares the module with its fixed name, and the startup command that sets up tutorials and help
 * pages.
 */
#pragma once

#include "modulecore/ModuleCore.h"

/// The tutorials of the screens.
class TutorialModule : public ModuleCore {
public:
    static constexpr auto NAME = "TutorialModule";

    explicit TutorialModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
