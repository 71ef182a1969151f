#include "features.h"

#include <iostream>

using namespace localbackend;

namespace {

/// A user as others see him: settings are his own.
Json publicUser(Player player)
{
    player["user"].erase("settings");
    return player["user"];
}

Json getUsers(Call& call)
{
    Json users = Json::array();
    for (const std::string& id : call.list("users"))
        users.push_back(publicUser(call.world.player(id)));
    return users;
}

/// On one machine everybody is friends with everybody.
Json getFriends(Call& call)
{
    Json friends = Json::array();
    for (const auto& [id, player] : call.world.players)
        if (id != call.user()["id"])
            friends.push_back(publicUser(player));
    return friends;
}

Json updateSetting(Call& call)
{
    call.user()["settings"][call.text("key")] = call.text("value");
    return true;
}

Json logError(Call& call)
{
    std::clog << "The game reports an error:\n" << call.text("string") << std::endl;
    return true;
}

void equip(World& world, Player& player)
{
    const bool running = world.startsRunning();
    player["user"].update(Json {
        { "user_server_id", world.newId() },
        { "experience_points", running ? 5200 : 0 },
        { "experience_level", running ? 12 : 1 },
        { "premium_money", running ? 120 : 20 },
        { "standard_money", running ? 84500 : 5000 },
        { "contracts", running ? 25 : 10 },
        { "rank", running ? 3 : 0 },
        { "daily_login_count", running ? 4 : 1 },
        { "registered", "2014-03-09 17:05:42" },
        { "avatar_image_url", "" },
        { "avatar_image_small_url", "" },
        { "is_editor", false },
        { "can_cheat", false },
        { "is_admin", false },
        { "settings",
            { { "enable_soundeffects", 1 }, { "enable_music", 1 },
                { "finished_fnitial_tutorial", running } } },
    });
}

} // namespace

Feature localbackend::users()
{
    return {
        {
            { "user/GetUser", [](Call& call) { return call.user(); } },
            { "user/GetUsers", getUsers },
            { "user/GetFriends", getFriends },
            { "user/UpdateUserSetting", updateSetting },
            { "user/GetAsynchronousEvents", [](Call& call) { return call.player(), Json(true); } },
            { "user/TrackFeatureUsage", [](Call&) { return Json(true); } },
            { "user/LogError", logError },
        },
        equip,
    };
}
