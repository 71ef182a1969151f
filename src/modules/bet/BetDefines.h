#pragma once

/// The notifications of the bets on friends' matches.
namespace BetDefines {

constexpr auto INFO_BET_STATUS_REQUIRED
    = "BetDefines::INFO_BET_STATUS_REQUIRED"; // opens the dialog of a bet, placed or not; body: BetVo
constexpr auto INFO_BET_RESULT_REQUIRED
    = "BetDefines::INFO_BET_RESULT_REQUIRED"; // opens that of a bet that was won; body: BetVo

} // namespace BetDefines
