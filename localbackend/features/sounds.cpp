/*
 * Answers two questions of the game from fixed tables: which sounds there are and which characters
 * speak to the player. Nothing is stored, and both handlers build their records anew for each
 * call.
 */
#include "features.h"

using namespace localbackend;

namespace {

Json getAllSounds(Call&)
{
    // The names that the game plays; a sound's id is its name.
    static const char* const names[] = { "button_click", "close_overlay", "drag", "drop", "player_sold",
        "player_bought", "new_leaguestep", "new_level", "grid_background", "match_background", "match_goal",
        "match_injury", "match_start_whistle", "match_halftime_whistle", "match_secondhalftimestart_whistle",
        "match_end_whistle", "match_card", "construction", "finished", "till", "ready" };
    Json sounds = Json::array();
    // Each name is also the file name, so a new entry needs its .mp3 under static/sounds.
    for (const std::string name : names)
        sounds.push_back({ { "id", name }, { "url", "static/sounds/" + name + ".mp3" }, { "name", name } });
    return sounds;
}

Json getAllNpcs(Call&)
{
    // The game asks for the first four by these keys.
    static const std::pair<const char*, const char*> people[] = { { "trainer", "Coach Harper" },
        { "reporter", "Nina Flash" }, { "manager", "Mr Whitlock" }, { "security_female", "Officer Bloom" },
        { "groundskeeper", "Old Barney" }, { "fan", "Terry" }, { "agent", "Rico Silvers" } };
    Json npcs = Json::array();
    for (const auto& [key, name] : people) {
        // All three pictures hang on the key: "fan" needs fan_task.png, fan_overlay.png and
        // fan_sidebar.png. A changed key therefore needs renamed files as well.
        const std::string picture = "static/images/npcs/" + std::string(key);
        npcs.push_back({ { "id", key }, { "name", name }, { "dataset_name", key },
            { "task_overlay_image_url", picture + "_task.png" },
            { "npc_overlay_image_url", picture + "_overlay.png" },
            { "sidebar_image_url", picture + "_sidebar.png" }, { "sound_ids", Json::array() } });
    }
    return npcs;
}

} // namespace

Feature localbackend::sounds()
{
    return { {
        { "game/GetAllSounds", getAllSounds },
        { "game/GetAllNpcs", getAllNpcs },
    } };
}
