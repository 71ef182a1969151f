#pragma once

#include <QString>

/// What is asked of the prompt that invites players to rate the game.
namespace GameServicesDefines {

// The prompt's texts, in the player's language once the game has started.
inline QString RATING_BOX_TITLE;
inline QString RATING_BOX_MESSAGE;
inline QString RATING_BOX_ACCEPT;
inline QString RATING_BOX_NOT_NOW;
inline QString RATING_BOX_DECLINE;

constexpr auto APPLE_ID = "appleId"; // the launch setting with the game's number in the App Store

// From when on the prompt may come by itself.
constexpr int MIN_LAUNCHES_TILL_PROMPT = 5;
constexpr int MIN_EVENTS_TILL_PROMPT = 3;
constexpr int MIN_DAYS_TILL_PROMPT = 0;
constexpr int COOL_DOWN_DAYS_AFTER_NOT_NOW_DECISION = 3;

constexpr auto CMD_SHOW_RATING_BOX = "GameServicesDefines::CMD_SHOW_RATING_BOX";
constexpr auto CMD_RESET_RATING_BOX = "GameServicesDefines::CMD_RESET_RATING_BOX";
constexpr auto CMD_INCREMENT_SPECIAL_EVENT_COUNTER
    = "GameServicesDefines::CMD_INCREMENT_SPECIAL_EVENT_COUNTER"; // the player has had a good moment
constexpr auto CMD_ENABLE_TEST_MODE = "GameServicesDefines::CMD_ENABLE_TEST_MODE";

} // namespace GameServicesDefines
