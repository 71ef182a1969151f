#include "features.h"

using namespace localbackend;

std::vector<Feature> localbackend::features()
{
    return {
        users(),
        login(),
        sounds(),
    };
}

std::string localbackend::addPlayer(World& world, const std::string& name)
{
    const std::string id = world.newId();
    Player& player = world.players[id];
    player["user"] = { { "id", id }, { "name", name } };
    for (const Feature& feature : features())
        if (feature.equip)
            feature.equip(world, player);
    return id;
}
