#pragma once

/// The request channel's notifications, the backend's error codes, and the names that a hosting page knows.
namespace CommunicatorDefines {

constexpr auto CMD_DISPATCH_EVENT = "CommunicatorDefines::CMD_DISPATCH_EVENT"; // body: an EventVo
constexpr auto CMD_STOP_REQUESTS = "CommunicatorDefines::CMD_STOP_REQUESTS";
constexpr auto CMD_START_ASYNC_UPDATES = "CommunicatorDefines::CMD_START_ASYNC_UPDATES";
constexpr auto INFO_REQUEST_COMPLETED = "CommunicatorDefines::INFO_REQUEST_COMPLETED"; // body: the RequestVo
constexpr auto INFO_REQUEST_FAILED
    = "CommunicatorDefines::INFO_REQUEST_FAILED"; // body: the ResponseVo, or none

constexpr int ERRORCODE_NO_USER_LOGGED_IN = 101;
constexpr int ERRORCODE_SESSION_EXPIRED = 102;
constexpr int ERRORCODE_USER_NOT_FOUND = 103;
constexpr int ERRORCODE_SESSION_MAINTENANCE = 201;
constexpr int ERRORCODE_SYNC_NEEDS_SELECTION = 401;
constexpr int ERRORCODE_VERSION_TO_OLD = 2342;
constexpr int ERRORCODE_GENERIC_BACKEND_ERROR = 2343; // its message is meant for the player
/// These open the global failure popup, whoever else handled them.
constexpr int SPECIAL_ERROR_CODES[]
    = { ERRORCODE_NO_USER_LOGGED_IN, ERRORCODE_SESSION_EXPIRED, ERRORCODE_SESSION_MAINTENANCE };

constexpr double CONNECTION_TIMEOUT = 15'000; // ms without data

// Functions that a hosting page may call, and two of its own that the game never calls.
constexpr auto EVENT_HANDLER = "handleEvent";
constexpr auto ENCODED_EVENT_HANDLER = "handleFlashJsonEvent";
constexpr auto ENCODED_MULTI_EVENT_DISPATCHER = "project.communicator.dispatchEventsFlashJson";
constexpr auto ENCODED_SINGLE_EVENT_DISPATCHER = "project.communicator.dispatchEventFlashJson";

} // namespace CommunicatorDefines
