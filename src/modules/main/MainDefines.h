#pragma once

#include <QString>
#include <QStringList>

/// Constants of the whole program, and the few values that all of it reads.
namespace MainDefines {

// The edition and its versions.
constexpr auto INTERNATIONAL_VERSION = "INTERNATIONAL_VERSION";
constexpr auto DACH_VERSION
    = "DACH_VERSION"; // German-speaking: team creation asks for a favourite real club first
inline QString VERSION;
inline QString RELEASE_VERSION = "0.2"; // replaced at the start by the application's own
inline int REVISION = 1; // of the backend's content; told by the login
inline QStringList SUPPORTED_LANGUAGES;

// Who speaks to the backend.
inline QString DEVICE_ID;
inline QString AUTHORIZATION; // the social network's token; survives the reload
inline QString APP_SECRET; // signs device logins; a deployment setting, given at the program's start

// The device.
inline bool USE_ADJUST = true; // whether first steps and purchases are told to the attribution service
inline bool IS_ANDROID_DEVICE = false;
inline bool LOW_MENU_ASSETS_ACTIVE = false; // a small screen: the shop loads its pictures in half size
inline bool LOW_MEMORY_FAMILY_ACTIVE = false; // little memory: half-size buildings, no walkers, still fans
inline bool useATF_Textures = false;

// Keys of the local store.
constexpr auto FIRST_APP_RUN_KEY = "firstAppRun";
constexpr auto FIRST_FB_CONNECT_KEY = "firstFBConnect";
constexpr auto FIRST_PURCHASE_KEY = "firstPurchase";
constexpr auto LOCALE_STORED_USER_DATA = "localeStoredUserData";
constexpr auto DEVICE_ID_NAME = "deviceId";

constexpr int GRID_VERSION = 2; // of the stadium grids that this client understands
constexpr int TEAM_NAME_MIN_LENGTH = 4;
constexpr int TEAM_NAME_MAX_LENGTH = 13;

// Commands.
constexpr auto CMD_START_GAME = "MainDefines::CMD_START_GAME";
constexpr auto CMD_SET_VERSION_OUTDATED = "MainDefines::CMD_SET_VERSION_OUTDATED";
constexpr auto CMD_GENERIC_BACKEND_ERROR
    = "MainDefines::CMD_GENERIC_BACKEND_ERROR"; // body: the backend's message
constexpr auto CMD_HANDLE_APPLICATION_READY = "MainDefines::CMD_HANDLE_APPLICATION_READY";
constexpr auto CMD_HANDLE_APPLICATION_RELOAD = "MainDefines::CMD_HANDLE_APPLICATION_RELOAD";
constexpr auto CMD_HANDLE_CONNECTION_CHECK = "MainDefines::CMD_HANDLE_CONNECTION_CHECK";
constexpr auto CMD_CHECK_FIRST_APP_START = "MaiNDefines::CMD_CHECK_FIRST_APP_START";
constexpr auto CMD_CHECK_FIRST_FB_CONNECT = "MaiNDefines::CMD_CHECK_FIRST_FB_CONNECT";
constexpr auto CMD_CHECK_FIRST_PURCHASE = "MaiNDefines::CMD_CHECK_FIRST_PURCHASE";
constexpr auto CMD_ADD_ANDROID_KEYBOARD_HANDLER = "MaiNDefines::CMD_ADD_ANDROID_KEYBOARD_HANDLER";
/// Every view that can be closed puts its close function on the back key's stack, and takes it off when it
/// closes.
constexpr auto CMD_ADD_RETURN_BTN_SIGNAL = "MainDefines::CMD_ADD_RETURN_BTN_SIGNAL"; // body: a Handler
constexpr auto CMD_SPLICE_RETURN_BTN_SIGNAL
    = "MainDefines::CMD_SPLICE_NEXT_RETURN_BTN_SIGNAL"; // body: a Handler or none

// News.
constexpr auto INFO_GAME_STARTED = "MainDefines::INFO_GAME_STARTED";
constexpr auto INFO_VERSION_OUTDATED = "MainDefines::INFO_VERSION_OUTDATED";
constexpr auto INFO_GENERIC_BACKEND_ERROR
    = "MainDefines::INFO_GENERIC_BACKEND_ERROR"; // body: the backend's message
constexpr auto INFO_CONNECTION_LOST = "MainDefines::INFO_CONNECTION_LOST";
constexpr auto INFO_CONNECTION_ESTABLISHED = "MainDefines::INFO_CONNECTION_ESTABLISHED";
constexpr auto INFO_GPU_PREPARED = "MainDefines::INFO_GPU_PREPARED"; // body: the root of the GPU tree

/// The first of the start-up steps that the loading bar counts; never sent.
constexpr auto INIT_LOCALIZATION = "MainDefines::INIT_LOCALIZATION";

} // namespace MainDefines
