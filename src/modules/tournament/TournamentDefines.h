#pragma once

/// The notifications of leagues and seasons.
namespace TournamentDefines {

constexpr auto INFO_TEAM_PROMOTED = "TournamentDefines::INFO_TEAM_PROMOTED"; // body: the own TeamVo
constexpr auto INFO_TEAM_RELEGATED = "TournamentDefines::INFO_TEAM_RELEGATED"; // body: the own TeamVo

} // namespace TournamentDefines
