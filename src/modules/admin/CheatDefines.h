#pragma once

/// The notifications of the admin console, and the kinds of backend objects that it shows.
namespace CheatDefines {

constexpr auto MODULE_USER = "user";
constexpr auto MODULE_GRID = "grid";
constexpr auto MODULE_TEAM = "team";
constexpr auto MODULE_ITEM = "item_instance";
constexpr auto MODULE_PLAYER = "player";
constexpr auto MODULE_ACTION_CARD = "action_card";
constexpr auto MODULE_LOOT = "loot_item";
constexpr auto MODULE_TOURNAMENT = "tournament";
constexpr auto MODULE_TOURNAMENT_INSTANCE = "tournament_instance";
constexpr auto MODULE_PAYMENT = "payment";
constexpr auto MODULE_INVITATION = "invitation";

/// In the order in which they load what belongs to a chosen entry.
constexpr const char* MODULES[]
    = { MODULE_USER, MODULE_GRID, MODULE_TEAM, MODULE_ITEM, MODULE_PLAYER, MODULE_ACTION_CARD, MODULE_LOOT,
          MODULE_TOURNAMENT, MODULE_TOURNAMENT_INSTANCE, MODULE_PAYMENT, MODULE_INVITATION };

// All commands do nothing unless the own user may cheat. A body with several parts is a list.
constexpr auto CMD_LOAD_CHEAT_CONSOLE = "CheatDefines::CMD_LOAD_CHEAT_CONSOLE"; // opens it
constexpr auto CMD_SEARCH_USER = "CheatDefines::CMD_SEARCH_USERS"; // body: the text
constexpr auto CMD_LOAD_DEPENDENCIES
    = "CheatDefines::CMD_LOAD_DEPENDENCIES"; // body: a kind, and its chosen entry or none
constexpr auto CMD_CHANE_VALUE = "CheatDefines::CMD_CHANE_VALUE"; // body: kind, entry, key, new text
constexpr auto CMD_FETCH_USER_LOG = "CheatDefines::CMD_GET_USER_LOG"; // body: user, date
constexpr auto CMD_FETCH_TEAM_USER_LOG = "CheatDefines::CMD_FETCH_TEAM_USER_LOG"; // body: user, date
constexpr auto CMD_LOGIN_USER = "CheatDefines::CMD_LOGIN_USER"; // body: user
constexpr auto CMD_LOGOUT_USER = "CheatDefines::CMD_LOGOUT_USER";
constexpr auto CMD_SEND_USER_MESSAGE = "CheatDefines::CMD_SEND_USER_MESSAGE"; // body: user, text
constexpr auto CMD_LOAD_TOURNAMENT_INFOS = "CheatDefines::CMD_LOAD_TOURNAMENT_INFOS";
constexpr auto CMD_SYNC_PAYMENTS = "CheatDefines::CMD_SYNC_PAYMENTS"; // body: user

constexpr auto INFO_MODULE_CONTENT_UPDATE
    = "CheatDefines::INFO_MODULE_CONTENT_UPDATE"; // body: kind, entries or none, `CheatProperties`
constexpr auto INFO_USER_MESSAGE_SEND = "CheatDefines::INFO_USER_MESSAGE_SEND";
constexpr auto INFO_SET_COINS = "CheatDefines::INFO_SET_COINS"; // body: standard money to show

} // namespace CheatDefines
