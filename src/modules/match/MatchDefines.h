#pragma once

/// The notifications of the matches.
namespace MatchDefines {

constexpr auto INFO_CENTER_CAMERA_ON_MATCH_START = "MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START";

} // namespace MatchDefines
