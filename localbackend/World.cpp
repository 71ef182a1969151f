/*
 * Makes ids, looks up players and sessions, and turns the whole world into one JSON text and back.
 * Writing joins the text piece by piece, record by record, while reading goes through from_json on
 * a parsed text. Each name that toText writes must match the one that from_json reads, or that
 * part is lost or refused on loading.
 */
#include "World.h"

#include "Text.h"

#include <algorithm>

using namespace localbackend;

namespace {

// Strings, numbers and sets end up here too, as Json converts from them implicitly.
std::string textOf(const Json& record) { return toText(record); }

/// Without a copy of all records in between, which would take longer than their text.
template <class Record> std::string textOf(const std::map<std::string, Record>& records)
{
    // Calls itself for maps within maps, such as players and their records. Keys go through Json
    // to be quoted and escaped.
    std::string text;
    for (const auto& [id, record] : records)
        text += (text.empty() ? "{" : ",") + textOf(Json(id)) + ":" + textOf(record);
    return text.empty() ? "{}" : text + "}";
}

} // namespace

// Counts up before use, so the first id ends in 1. lastId is saved with the world, which keeps ids
// from repeating after a restart.
std::string World::newId()
{
    // 24 hexadecimal digits and the final zero.
    char text[25];
    std::snprintf(text, sizeof text, "%024llx", static_cast<unsigned long long>(++lastId));
    return text;
}

bool World::isSignedIn(const std::string& userId) const
{
    // Sessions are keyed by cookie, so finding a user means going through them.
    return std::any_of(
        sessions.begin(), sessions.end(), [&](const auto& session) { return session.second == userId; });
}

Player& World::player(const std::string& userId)
{
    const auto found = players.find(userId);
    if (found == players.end())
        throw Refusal(Refusal::USER_NOT_FOUND, "There is no user \"" + userId + "\"");
    // The reference points into the world itself, so changes through it last.
    return found->second;
}

std::string localbackend::toText(const World& world)
{
    std::string text;
    const auto add = [&](const char* name, const auto& records) {
        // The first call opens the object and later ones add a comma, told apart by whether the
        // text is still empty.
        text += (text.empty() ? "{\"" : ",\"") + std::string(name) + "\":" + textOf(records);
    };
    add("kind", world.kind);
    add("players", world.players);
    add("devices", world.devices);
    add("sessions", world.sessions);
    add("people", world.people);
    add("socialAccounts", world.socialAccounts);
    add("clubs", world.clubs);
    add("common", world.common);
    add("events", world.events);
    add("lastId", world.lastId);
    add("clockShift", world.clockShift);
    add("clockLead", world.clockLead);
    add("newestTime", world.newestTime);
    return text + "}";
}

void localbackend::from_json(const Json& json, World& world)
{
    // Up to lastId the keys are required: at throws if one is missing. The others fall back on
    // what the world already holds.
    json.at("kind").get_to(world.kind);
    json.at("players").get_to(world.players);
    json.at("devices").get_to(world.devices);
    json.at("sessions").get_to(world.sessions);
    json.at("socialAccounts").get_to(world.socialAccounts);
    json.at("lastId").get_to(world.lastId);
    // Accounts that were saved by earlier versions may lack these.
    world.clockShift = json.value("clockShift", world.clockShift);
    world.clockLead = json.value("clockLead", world.clockLead);
    world.newestTime = json.value("newestTime", world.newestTime);
    world.clubs = json.value("clubs", world.clubs);
    world.common = json.value("common", world.common);
    world.events = json.value("events", world.events);
    // Whoever has a device or a session has signed in, so they count as people even if the saved
    // text has no such list. The saved ones are merged in, and duplicates do no harm in a set.
    for (const auto* signedIn : { &world.devices, &world.sessions })
        for (const auto& [key, user] : *signedIn)
            world.people.insert(user);
    world.people.merge(json.value("people", std::set<std::string> {}));
}
