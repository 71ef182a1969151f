#pragma once

/// What the player has achieved.
namespace AchievementDefines {

/// Body: EventVo with an instance's record.
constexpr auto CMD_ACHIEVEMENT_INSTANCE_SUCCEEDED = "AchievementDefines::CMD_ACHIEVEMENT_INSTANCE_SUCCEEDED";
constexpr auto IFNO_ACHIEVEMENTS_UPDATED = "AchievementDefines::IFNO_ACHIEVEMENTS_UPDATED"; // body: all
/// Body: all instances.
constexpr auto INFO_SUCCEEDED_ACHIVIEMENT_INSTANCES_UPDATED
    = "AchievementDefines::INFO_SUCCEEDED_ACHIVIEMENT_INSTANCES_UPDATED";
/// Body: the new instance.
constexpr auto INFO_ACHIVIEMENT_INSTANCES_SUCCEEDED
    = "AchievementDefines::INFO_ACHIVIEMENT_INSTANCES_SUCCEEDED";
constexpr auto INFO_ACHIEVEMENT_LIST_REQUIRED
    = "AchievementDefines::INFO_ACHIEVEMENT_LIST_REQUIRED"; // opens it

} // namespace AchievementDefines
