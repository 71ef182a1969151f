/*
 * Holds the strings by which sounds are looked up and playing is sorted into effects and music.
 */
#pragma once

/// The catalogue's sounds by name, and the two kinds of playing.
namespace SoundDefines {

constexpr auto INFO_SOUNDS_AVAILABLE = "SoundDefines::INFO_SOUNDS_AVAILABLE"; // body: the catalogue, a record

// These values are keys for SoundProxy::getSoundByName(), so they have to equal the catalogue's
// names letter for letter; a name it lacks yields no sound.
constexpr auto BUTTON_CLICK = "button_click";
constexpr auto OVERLAY_CLOSE = "close_overlay";
constexpr auto DRAG = "drag";
constexpr auto DROP = "drop";
constexpr auto PLAYER_SOLD = "player_sold";
constexpr auto PLAYER_BOUGHT = "player_bought";
constexpr auto PROMOTION = "new_leaguestep";
constexpr auto LEVEL_UP = "new_level";
constexpr auto BACKGROUND_LOOP = "grid_background";
constexpr auto MATCH_LOOP = "match_background";
constexpr auto MATCH_GOAL = "match_goal";
constexpr auto MATCH_INJURY = "match_injury";
constexpr auto MATCH_START = "match_start_whistle";
constexpr auto MATCH_HALFTIME = "match_halftime_whistle";
constexpr auto MATCH_HALFTIME_FINISHED = "match_secondhalftimestart_whistle";
constexpr auto MATCH_FINISHED = "match_end_whistle";
constexpr auto MATCH_CARD = "match_card";

// Keys of SoundUi's volumes and player lists. At volume 0 effects are dropped, while music is
// remembered and resumed.
constexpr auto TYPE_FX = "SoundDefines::TYPE_FX";
constexpr auto TYPE_MUSIC = "SoundDefines::TYPE_MUSIC";

} // namespace SoundDefines
