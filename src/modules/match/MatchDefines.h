#pragma once

/// The notifications of the matches.
namespace MatchDefines {

constexpr auto CMD_CREATE_MATCH
    = "MatchDefines::CMD_CREATE_MATCH"; // asks a visited player for a friendly; body: UserDataVO
constexpr auto INFO_CENTER_CAMERA_ON_MATCH_START = "MatchDefines::INFO_CENTER_CAMERA_ON_MATCH_START";

} // namespace MatchDefines
