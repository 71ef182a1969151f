#pragma once

#include <QStringList>

/// Signing in with the social network.
namespace FbDefines {

constexpr auto CMD_FACBOOK_USER_LOGIN = "FacebookDefines::CMD_FACBOOK_USER_LOGIN";
constexpr auto CMD_FACBOOK_USER_INVITE = "FacebookDefines::CMD_FACBOOK_USER_INVITE";
constexpr auto CMD_FACEBOOK_USER_LOGOUT = "FacebookDefines::CMD_FACEBOOK_USER_LOGOUT";
constexpr auto CMD_VERIFY_FACEBOOK_SESSION_TOKEN = "FacebookDefines::CMD_VERIFY_FACEBOOK_SESSION_TOKEN";
/// Joins the device's account with one of the social network. Body: none, or the UserDataVO whose progress
/// the player keeps.
constexpr auto CMD_SYNC_WITH_FACEBOOK = "FacebookDefines::CMD_SYNC_WITH_FACEBOOK";
constexpr auto CMD_FACEBOOK_RESET_USER_LOGIN = "FacebookDefines::CMD_FACEBOOK_RESET_USER_LOGIN";

constexpr auto INFO_LOGIN_REQUIRED = "FacebookDefines::INFO_FACEBOOK_LOGIN_REQUIRED";
/// Body: an ErrorEvent with the backend's error code as id.
constexpr auto INFO_FACEBOOK_LOGIN_FAILED = "FacebookDefines::INFO_FACEBOOK_LOGIN_FAILED";
constexpr auto INFO_FACEBOOK_USER_LOGGED_IN = "FacebookDefines::INFO_FACEBOOK_USER_LOGGED_IN";
constexpr auto INFO_FACEBOOK_INVITE_REQUIRED = "FacebookDefines::INFO_FACEBOOK_INVITE_REQUIRED";
constexpr auto INFO_FACEBOOK_LOGIN_VIEW_RESIZE = "FacebookDefines::INFO_FACEBOOK_LOGIN_VIEW_RESIZE";
constexpr auto INFO_FACEBOOK_LOGIN_VIEW_LOADED = "FacebookDefines::INFO_FACEBOOK_LOGIN_VIEW_LOADED";

// Errors of the backend's social login.
constexpr int ERROR_ID_NO_CONNECTION = 3228;
constexpr int ERROR_ID_BACKEND_VERSION_OUTDATED = 2342;
constexpr int ERROR_ID_BACKEND_GENERIC_ERROR = 2343;
constexpr int SPECIAL_FB_ERROR_CODES[]
    = { ERROR_ID_NO_CONNECTION, ERROR_ID_BACKEND_VERSION_OUTDATED, ERROR_ID_BACKEND_GENERIC_ERROR };

// Why the social network refuses a token or a sign-in: its own error code and sub-code, or a reason.
constexpr auto ERROR_APPLICATION_TURNED_OFF_WITH_TOKEN = "190";
constexpr auto ERROR_USER_NOT_AUTHORIZED = "190458";
constexpr auto ERROR_APPLICATION_TURNED_OFF = "APPLICATION_TURNED_OFF";
constexpr auto ERROR_FACEBOOK_SHUT_DOWN = "FACEBOOK_SHUT_DOWN";

inline const QStringList PERMISSIONS_REQUIRED { "public_profile", "user_friends", "email" };

// Endpoints of the backend.
constexpr auto BACKEND_FACEBOOK_LOGIN = "user/FacebookLogin";
constexpr auto GET_USER_BY_ACCESS_TOKEN = "facebook/GetUserByAccessToken";
constexpr auto FACEBOOK_DEVICE_SYNC = "user/FbDeviceSync";

} // namespace FbDefines
