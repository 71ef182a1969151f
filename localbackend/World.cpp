#include "World.h"

#include <algorithm>

using namespace localbackend;

std::string World::newId()
{
    char text[25];
    std::snprintf(text, sizeof text, "%024llx", static_cast<unsigned long long>(++lastId));
    return text;
}

bool World::isSignedIn(const std::string& userId) const
{
    return std::any_of(
        sessions.begin(), sessions.end(), [&](const auto& session) { return session.second == userId; });
}

Player& World::player(const std::string& userId)
{
    const auto found = players.find(userId);
    if (found == players.end())
        throw Refusal(Refusal::USER_NOT_FOUND, "There is no user \"" + userId + "\"");
    return found->second;
}

void localbackend::to_json(Json& json, const World& world)
{
    json = {
        { "kind", world.kind },
        { "players", world.players },
        { "devices", world.devices },
        { "sessions", world.sessions },
        { "people", world.people },
        { "socialAccounts", world.socialAccounts },
        { "clubs", world.clubs },
        { "common", world.common },
        { "events", world.events },
        { "lastId", world.lastId },
        { "clockShift", world.clockShift },
    };
}

void localbackend::from_json(const Json& json, World& world)
{
    json.at("kind").get_to(world.kind);
    json.at("players").get_to(world.players);
    json.at("devices").get_to(world.devices);
    json.at("sessions").get_to(world.sessions);
    json.at("socialAccounts").get_to(world.socialAccounts);
    json.at("lastId").get_to(world.lastId);
    // Accounts that were saved by earlier versions may lack these.
    world.clockShift = json.value("clockShift", world.clockShift);
    world.clubs = json.value("clubs", world.clubs);
    world.common = json.value("common", world.common);
    world.events = json.value("events", world.events);
    for (const auto* signedIn : { &world.devices, &world.sessions })
        for (const auto& [key, user] : *signedIn)
            world.people.insert(user);
    world.people.merge(json.value("people", std::set<std::string> {}));
}
