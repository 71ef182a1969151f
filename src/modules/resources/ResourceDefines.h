#pragma once

namespace ResourceDefines {

constexpr auto CMD_RESOURCE_ACTIVITY_FINISHED
    = "ResourceDefines::CMD_RESOURCE_ACTIVITY_FINISHED"; // body: ActivityVO

// What a state can ask for.
constexpr auto REQUIREMENT_CONSTRUCTING = "constructing"; // a free construction site
constexpr auto REQUIREMENT_TEAM = "team";

} // namespace ResourceDefines
