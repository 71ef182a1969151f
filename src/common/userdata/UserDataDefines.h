#pragma once

/// The notifications of the user data.
namespace UserDataDefines {

// Commands.
/// Shows another club. Body: a UserDataVO or a user's id; none for the own club.
constexpr auto CMD_CHANGE_CURRENT_USER = "UserDataDefines::CMD_LOAD_USERDATA";
constexpr auto CMD_LOAD_FRIENDS = "UserDataDefines::CMD_LOAD_FRIENDS";
constexpr auto CMD_SAVE_USER_SETTING = "UserDataDefines::CMD_SAVE_USER_SETTING"; // body: SaveSettingVO
constexpr auto CMD_INVITE_FRIENDS = "UserDataDefines::CMD_INVITE_FRIENDS";
constexpr auto CMD_UPDATE_OPPONENTS_DATA = "UserDataDefines::CMD_UPDATE_OPPONENTS_DATA";
constexpr auto CMD_LOAD_DAILY_LOGIN_STEPS = "UserDataDefines::CMD_LOAD_DAILY_LOGIN_STEPS";
/// Body: a record with `userIds` (or `teamIds`) and `responseNotification`.
constexpr auto CMD_LOAD_USERS_BY_IDS = "UserDataDefines::CMD_LOAD_USERS_BY_IDS";
constexpr auto CMD_LOAD_TEAMS_BY_IDS = "UserDataDefines::CMD_LOAD_TEAMS_BY_IDS";
constexpr auto CMD_CHANGE_USER_DATA = "UserDataDefines::CMD_CHANGE_USER";
constexpr auto CMD_UPDATE_USER_DATA = "UserDataDefines::CMD_UPDATE_USER";

// Server events, as commands. Body: the EventVo.
constexpr auto CMD_HANDLE_USER_DATA_UPDATE = "UserDataDefines::CMD_HANDLE_USER_DATA_UPDATE";
constexpr auto CMD_HANDLE_USER_GRID_CHANGE = "UserDataDefines::CMD_HANDLE_USER_CHANGE";
constexpr auto CMD_HANDLE_LOGIN_BONUS = "UserDataDefines::CMD_HANDLE_LOGIN_BONUS";

// News.
constexpr auto INFO_CHANGING_CURRENT_USER = "UserDataDefines::INFO_USER_DATA_LOADING";
constexpr auto INFO_FRIENDS_UPDATED
    = "UserDataDefines::INFO_FRIENDS_UPDATED"; // body: the friends, then their teams
constexpr auto INFO_FRIEND_INVITED = "UserDataDefines::FRIEND_INVITED";
constexpr auto INFO_USER_LEVEL_UP = "UserDataDefines::INFO_USER_LEVEL_UP"; // body: UserDataVO
/// Body: the opponents' teams, then each opponent's UserDataVO.
constexpr auto INFO_OPPONENTS_LOADED = "UserDataDefines::INFO_OPPONENTS_LOADED";
constexpr auto INFO_DAILY_LOGIN_STEPS_LOADED
    = "UserDataDefines::INFO_DAILY_LOGIN_STEPS_LOADED"; // body: a list
constexpr auto INFO_USERS_LOADED = "UserDataDefines::INFO_USERS_LOADED";
constexpr auto INFO_TEAMS_LOADED = "UserDataDefines::INFO_USERS_LOADED";
/// Two accounts, `userOne` and `userTwo`, of which the player keeps one.
constexpr auto INFO_USER_SELECTION_REQUESTED = "UserDataDefines::INFO_USER_SELECTION_REQUESTED";
constexpr auto INFO_TEAM_FOR_DESCISION_LOADED = "UserDataDefines::INFO_TEAM_FOR_DESCISION_LOADED";

constexpr auto DEFAULT_AVATAR_BIG = "static/images/default_avatar_big.jpg"; // on the content server
constexpr auto DEFAULT_AVATAR_SMALL = "static/images/default_avatar_small.jpg";
constexpr double CHECK_OPPONENTS_DURATION = 36'000'000; // ms

} // namespace UserDataDefines
