#pragma once

#include "modulecore/ModuleCore.h"

/// The prompt that invites players to rate the game. Devices without it are never asked.
class GameRatingService : public Proxy {
public:
    static constexpr auto NAME = "GameRatingService";

    GameRatingService();

    bool ratingServiceAvailable() const;
    void showRatingBox();
    void incrementSpecialEventCounter();
    void resetReview();
    void enableTestMode();
    /// Whether the store opens inside the game.
    void enableUserInlineStoreView(bool inside);

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void countLaunch();
};

class GameServicesModule : public ModuleCore {
public:
    static constexpr auto NAME = "GameServicesModule";

    explicit GameServicesModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
