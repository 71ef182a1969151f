#pragma once

/// The tutorials of the screens.
namespace TutorialDefines {

constexpr auto CMD_FINISH_TUTORIAL = "TutorialDefines::CMD_FINISH_TUTORIAL"; // body: its key in the settings
// Show a tutorial again.
constexpr auto INFO_CRAFTING_REPEAT_TUTORIAL = "TutorialDefines::INFO_CRAFTING_REPEAT_TUTORIAL";
constexpr auto INFO_LINE_UP_REPEAT_TUTORIAL = "TutorialDefines::INFO_LINE_UP_REPEAT_TUTORIAL";
constexpr auto INFO_TACTICS_REPEAT_TUTORIAL = "TutorialDefines::INFO_TACTICS_REPEAT_TUTORIAL";
constexpr auto INFO_TRANSFER_MARKET_REPEAT_TUTORIAL = "TutorialDefines::INFO_TRANSFER_MARKET_REPEAT_TUTORIAL";

} // namespace TutorialDefines
