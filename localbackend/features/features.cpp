/*
 * Lists the features in the order that they depend on, and creates players by letting each feature
 * equip them in turn.
 */
#include "features.h"

using namespace localbackend;

std::vector<Feature> localbackend::features()
{
    return {
        users(),
        login(),
        bonus(),
        sounds(),
        items(),
        grid(),
        teams(),
        players(),
        actionCards(),
        matchDays(),
        trainings(), // after the matches that their players have missed
        leagues(), // after the matches that end a season
        betting(),
        shop(),
        payment(),
        help(),
        news(),
        quests(),
        console(),
    };
}

std::string localbackend::addPlayer(World& world, const std::string& name, std::int64_t second)
{
    const std::string id = world.newId();
    Player& player = world.players[id];
    // Set before the loop, so each equip finds the id and name in place. Features without an equip
    // function are skipped.
    player["user"] = { { "id", id }, { "name", name } };
    for (const Feature& feature : features())
        if (feature.equip)
            feature.equip(world, player, second);
    return id;
}
