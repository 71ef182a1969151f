#pragma once

#include "common/logging/Log.h"

/// What the player is doing: at home, visiting another club, or watching a match. Unset when the program
/// starts.
namespace GameState {

constexpr auto GAME_STATE_HOME = "GameState::GAME_STATE_HOME";
constexpr auto GAME_STATE_VISIT = "GameState::GAME_STATE_VISIT";
constexpr auto GAME_STATE_MATCH = "GameState::GAME_STATE_MATCH";

namespace detail {
    inline QString currentState;
}

inline const QString& currentState() { return detail::currentState; }
inline void setCurrentState(const QString& state)
{
    detail::currentState = state;
    Log::debug("> GAMESTATE set to " + state);
}

/// Whether the HUD belongs on the screen.
inline bool isGameStateWithMenu() { return currentState() != GAME_STATE_MATCH; }

} // namespace GameState
