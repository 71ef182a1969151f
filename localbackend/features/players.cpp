#include "../Clubs.h"
#include "../Footballers.h"
#include "features.h"

using namespace localbackend;

namespace {

Json getPlayersByTeam(Call& call)
{
    const Player& club = clubOf(call.world, call.text("team"));
    Json footballers = Json::array();
    for (const Json& footballer : club.at("squad"))
        footballers.push_back(footballerRecord(footballer, teamId(club), call.seconds()));
    return footballers;
}

} // namespace

Feature localbackend::players()
{
    return { {
        { "game/GetAllCountries", [](Call& call) { return countries(call.text("lang")); } },
        { "player/GetPlayersByTeam", getPlayersByTeam },
    } };
}
