#pragma once

#include <QString>

/// Signing in without the social network, and the overlay that offers both ways.
namespace LoginDefines {

constexpr auto INFO_LOGIN_OVERLAY_REQUIRED
    = "LoginDefines::INFO_LOGIN_OVERLAY_REQUIRED"; // body: the overlay's clip
constexpr auto INFO_LOCALE_USER_LOGGED_IN = "LoginDefines::INFO_LOCALE_USER_LOGGED_IN";
constexpr auto INFO_LOGIN_REQUIRED = "LoginDefines::INFO_LOGIN_REQUIRED";

constexpr auto CMD_VERIFY_LOCALE_TOKEN = "LoginDefines::CMD_VERIFY_LOCALE_TOKEN";
constexpr auto CMD_GENERATE_NEW_ACCOUNT = "LoginDefines::CMD_GENERATE_NEW_ACCOUNT";
constexpr auto CMD_SAVE_USER_DATA = "LoginDefines::CMD_SAVE_USER_DATA"; // body: the backend's user object
constexpr auto CMD_DELETE_USER_DATA = "LoginDefines::CMD_DELETE_USER_DATA";
constexpr auto CMD_SET_ACCOUNT_SYNC_STARTED = "LoginDefines::CMD_SET_ACCOUNT_SYNC_STARTED"; // body: a flag

constexpr auto FACEBOOK_LOGIN = "FacebookLogin";
constexpr auto LOCALE_LOGIN = "LocaleLogin";
/// How the player signed in, one of the two above; none before.
inline QString LOGIN_TYPE;

} // namespace LoginDefines
