#pragma once

/// The notifications of the bets on friends' matches.
namespace BetDefines {

constexpr auto INFO_USER_BETS_UPDATED
    = "BetDefines::INFO_USER_BETS_UPDATED"; // the player's bets have changed

constexpr auto INFO_BET_STATUS_REQUIRED
    = "BetDefines::INFO_BET_STATUS_REQUIRED"; // opens the dialog of a bet, placed or not; body: BetVo
constexpr auto INFO_BET_RESULT_REQUIRED
    = "BetDefines::INFO_BET_RESULT_REQUIRED"; // opens that of a bet that was won; body: BetVo
constexpr auto INFO_BET_UPDATED = "BetDefines::INFO_BET_UPDATED"; // another score is chosen; body: BetVo

constexpr auto CMD_CHANGE_BET_RESULT
    = "BetDefines::CMD_CHANGE_BET_RESULT"; // chooses a score; body: BetResultNotificationVo
constexpr auto CMD_CONFIRM_BET
    = "BetDefines::CMD_CONFIRM_BET"; // places the bet; body: BetResultNotificationVo
constexpr auto CMD_RESET_BET = "BetDefines::CMD_RESET_BET"; // body: EventVo of a decided bet
constexpr auto CMD_COLLECT_BET_REWARD = "BetDefines::CMD_COLLECT_BET_REWARD"; // body: BetVo

} // namespace BetDefines
