#pragma once

/// Switches that let a developer see rare screens. All are off in what players get.
namespace MockDefines {

constexpr bool MOCK_DAILY_LOGIN_SCREEN = false;
constexpr bool MOCK_DAILY_LOGIN_COUNT = false;
constexpr bool MOCK_DAILY_HARVEST_POSSIBLE = false;
constexpr bool MOCK_SHOW_LOGIN_SCREEN = false;
constexpr bool MOCK_RATING_BOX = false;

constexpr int DAILY_LOGIN_COUNT = 4;
constexpr auto DAILY_LOGIN_HARVEST_VALUE = "300";
constexpr auto MOCK_SHOW_DAILY_LOGIN_SCREEN = "MockDefines::MOCK_SHOW_DAILY_LOGIN_SCREEN";

} // namespace MockDefines
