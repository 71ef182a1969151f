#pragma once

#include "modulecore/ModuleCore.h"

/// The sound catalogue, and what silences the game.
class SoundModule : public ModuleCore {
public:
    static constexpr auto NAME = "SoundModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
};

/// Follows the player's sound settings, and silences the game while it isn't looked at.
class SoundMediator : public Mediator {
public:
    static constexpr auto NAME = "SoundMediator";

    SoundMediator();

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void wake();
    void sleep();
    void applySettings(const Value& settings) const;

    bool m_isAsleep = false;
};
