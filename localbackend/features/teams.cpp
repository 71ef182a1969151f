#include "features.h"

using namespace localbackend;

namespace {

Json& teamOf(Player& player, const std::string& name)
{
    Json& user = player["user"];
    const std::string id = "team" + user["id"].get<std::string>();
    user["team_id"] = id;
    player["grid"]["team_id"] = id;
    return player["team"] = { { "id", id }, { "user_id", user["id"] }, { "name", name }, { "rank", 1 },
        { "fans", 400 }, { "fan_bonus", 0 }, { "morale", 80 }, { "league_step", 13 }, { "hardness", 50 },
        { "tactical_alignment", 50 }, { "logo_data", nullptr }, { "line_up", Json::array() },
        { "league_stars", Json::array() } };
}

Json team(Call& call, const std::string& id)
{
    for (const auto& [userId, player] : call.world.players)
        if (player.count("team") && player.at("team")["id"] == id)
            return player.at("team");
    throw Refusal(Refusal::BAD_REQUEST, "There is no team \"" + id + "\"");
}

Json getTeams(Call& call)
{
    Json teams = Json::array();
    for (const std::string& id : call.list("teams"))
        teams.push_back(team(call, id));
    return teams;
}

Json createTeam(Call& call)
{
    Json& team = teamOf(call.player(), call.text("name"));
    team["logo_data"] = Json::parse(call.text("logo_data"));
    call.tellUser();
    return team;
}

void equip(World& world, Player& player, std::int64_t)
{
    if (!world.startsRunning())
        return;
    static const int colours[] = { 0xE5484D, 0x3A8FD9, 0xF2A900, 0x3B9E2F, 0x8E5BD0 };
    const size_t index = world.players.size();
    Json& team = teamOf(player, player["user"]["name"].get<std::string>() + " FC");
    team["logo_data"] = { { "shapeColor", 0xFFFFFF }, { "primaryColor", colours[index % 5] },
        { "secondaryColor", colours[(index + 2) % 5] }, { "shape", index % 19 }, { "pattern", index % 36 },
        { "icons",
            Json::array(
                { { { "x", 0 }, { "y", 0 }, { "scale", 1 }, { "type", index }, { "color", 0xFFFFFF } } }) } };
}

} // namespace

Feature localbackend::teams()
{
    return {
        {
            { "team/GetTeam", [](Call& call) { return team(call, call.text("team")); } },
            { "team/GetTeams", getTeams },
            { "team/CreateTeam", createTeam },
        },
        equip,
    };
}
