#pragma once

#include "modulecore/ModuleCore.h"

/// The players: the own one, the one whose club is on the screen, friends and opponents.
///
/// It is a display container too: the HUD puts its displays of money, fans and friends into it.
class UserDataModule : public ModuleCore {
public:
    static constexpr auto NAME = "UserDataModule";
    using ModuleCore::ModuleCore;

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};

/// Shows the own club and loads the friends once all features are there.
class UserDataApplicationMediator : public Mediator {
public:
    static constexpr auto NAME = "UserDataApplicationMediator";

    explicit UserDataApplicationMediator(const Ref<UserDataModule>& module);

private:
    void loadClub(bool isReady);
};
