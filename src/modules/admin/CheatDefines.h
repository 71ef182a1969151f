#pragma once

/// The notifications of the admin console.
namespace CheatDefines {

constexpr auto INFO_SET_COINS = "CheatDefines::INFO_SET_COINS"; // body: standard money to show

} // namespace CheatDefines
