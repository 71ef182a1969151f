#pragma once

/// The player's news, and messages to the player.
namespace NewsDefines {

constexpr auto INFO_VIEWED_NEWS_SET = "NewsDefines::INFO_VIEWED_NEWS_SET"; // body: how many are unread
constexpr auto INFO_NEWS_LOADED = "NewsDefines::INFO_NEWS_LOADED"; // body: News

constexpr auto CMD_LOAD_NEWS = "NewsDefines::CMD_LOAD_NEWS";
constexpr auto CMD_LOAD_USER_MESSAGES = "NewsDefines::CMD_LOAD_USER_MESSAGES";
constexpr auto CMD_SET_VIEWED_NEWS = "NewsDefines::CMD_SET_VIEW_NEWS"; // body: list of ids as texts
constexpr auto CMD_ADD_MESSAGE = "NewsDefines::CMD_ADD_MESSAGE"; // body: EventVo
constexpr auto CMD_DELETE_MESSAGE = "NewsDefines::CMD_DELETE_MESSAGE"; // body: EventVo

// Server events.
constexpr auto MESSAGE_CREATED = "Message::CREATED";
constexpr auto MESSAGE_DELETED = "Message::DELETED";

} // namespace NewsDefines
