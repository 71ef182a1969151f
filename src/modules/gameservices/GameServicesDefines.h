#pragma once

/// What is asked of the prompt that invites players to rate the game.
namespace GameServicesDefines {

constexpr auto CMD_SHOW_RATING_BOX = "GameServicesDefines::CMD_SHOW_RATING_BOX";
constexpr auto CMD_RESET_RATING_BOX = "GameServicesDefines::CMD_RESET_RATING_BOX";
constexpr auto CMD_INCREMENT_SPECIAL_EVENT_COUNTER
    = "GameServicesDefines::CMD_INCREMENT_SPECIAL_EVENT_COUNTER"; // the player has had a good moment
constexpr auto CMD_ENABLE_TEST_MODE = "GameServicesDefines::CMD_ENABLE_TEST_MODE";

} // namespace GameServicesDefines
