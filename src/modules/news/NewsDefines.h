#pragma once

/// The notifications of the player's news.
namespace NewsDefines {

constexpr auto INFO_VIEWED_NEWS_SET = "NewsDefines::INFO_VIEWED_NEWS_SET"; // body: how many are unread

} // namespace NewsDefines
