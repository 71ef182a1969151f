#pragma once

/// The notifications of the club magazine.
namespace KlubMagazineDefines {

constexpr auto INFO_FEED_LIST_REQUIRED = "KlubMagazinDefines::INFO_FEED_LIST_REQUIRED"; // opens it
constexpr auto INFO_TOURNAMENT_STANDINGS_REQUIRED
    = "KlubMagazinDefines::INFO_TOURNAMENT_STANDINGS_REQUIRED"; // at every opening
constexpr auto INFO_MATCH_DAYS_REQUIRED
    = "KlubMagazinDefines::INFO_MATCH_DAYS_REQUIRED"; // opens the match days

constexpr auto CMD_LOAD_RSS_FEED
    = "KlubMagazinDefines::CMD_LOAD_RSS_FEED"; // body: its `url`, and whether it is the `global` one
constexpr auto INFO_FEED_UPDATED = "KlubMagazinDefines::INFO_FEEDS_CHANGED"; // body: a FeedVO

} // namespace KlubMagazineDefines
