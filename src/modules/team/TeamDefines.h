#pragma once

/// The team's notifications.
namespace TeamDefines {

constexpr auto INFO_TEAM_CREATION_REQUIRED = "TeamDefines::INFO_TEAM_CREATION_REQUIRED";

} // namespace TeamDefines
