/*
 * Gives editors a console to search users, look into their belongings and the seasons, change
 * single values, send messages and sign in as somebody else. The lookups build on each other: a
 * user's id leads to the grid, the grid's id to the team, and the team's id to its players, so the
 * "id" of a request means something else from one endpoint to the next. The handlers check no
 * rights themselves; console() wraps them all in forEditors.
 */
#include "../ActionCards.h"
#include "../Clubs.h"
#include "../Footballers.h"
#include "../Grounds.h"
#include "../Matches.h"
#include "../Text.h"
#include "features.h"

#include <set>

using namespace localbackend;

namespace {

/// Users go out with a name in parts, as the social network has it.
Json searchUsers(Call& call)
{
    const std::string wanted = lowered(call.text("search_string"));
    Json found = Json::array();
    for (auto& [id, player] : call.world.players) {
        // A copy, so the name parts added below go out without entering the stored user.
        Json user = player["user"];
        const std::string name = user["name"];
        // An id must match as a whole, a name in any part. An empty search finds everybody.
        if (id != wanted && lowered(name).find(wanted) == std::string::npos)
            continue;
        user.update(Json { { "first_name", name }, { "middle_name", "" }, { "last_name", "" } });
        found.push_back(user);
    }
    return found;
}

Player& chosenUser(Call& call) { return call.world.player(call.text("id")); }

Player& ownerOfGrid(Call& call)
{
    // Asks count first, so the search adds no empty grid to players without one.
    for (auto& [id, player] : call.world.players)
        if (player.count("grid") && player["grid"]["id"] == call.text("id"))
            return player;
    throw Refusal(Refusal::BAD_REQUEST, "No such grid");
}

Json getGrids(Call& call)
{
    Player& player = chosenUser(call);
    // The answer is a list even though a player has one grid at most.
    return player.count("grid") ? Json::array({ player["grid"] }) : Json::array();
}

Json getTeams(Call& call)
{
    Player& player = ownerOfGrid(call);
    return player.count("team") ? Json::array({ player["team"] }) : Json::array();
}

Json getItemInstances(Call& call) { return Grounds(ownerOfGrid(call), call.seconds()).records(); }

Json getPlayers(Call& call)
{
    const std::string team = call.text("id");
    Json footballers = Json::array();
    for (const Json& footballer : clubOf(call, team)["squad"])
        footballers.push_back(footballerRecord(footballer, team, call.seconds()));
    return footballers;
}

Endpoint getCollection(const Collection& collection)
{
    // Unlike the players' own inventory, this reads the stock of the user named in the request,
    // and each record says whose it is.
    return [collection](Call& call) {
        Player& player = chosenUser(call);
        Json records = Json::array();
        for (const auto& [id, count] : player[collection.records].items())
            records.push_back(
                { { collection.idKey, id }, { "user_id", player["user"]["id"] }, { "count", count } });
        return records;
    };
}

/// How many matches of a season or of one of its groups are over, and how many aren't.
Json matchCounts(Call& call, const std::set<std::string>& groups)
{
    int finished = 0, unfinished = 0;
    // Goes through all matches on each call. Matches without a group have no string here and are
    // skipped before the id is looked up in the set.
    for (const Json& match : matches(call.world))
        if (match["tournament_instance_id"].is_string() && groups.count(match["tournament_instance_id"]))
            ++(match["state"] == "over" ? finished : unfinished);
    return { { "finished_matches", finished }, { "unfinished_matches", unfinished } };
}

Json getTournaments(Call& call)
{
    Json records = Json::array();
    for (const Json& season : call.world.common["seasons"]) {
        // Gathers the ids of all groups, for the season's own match counts below.
        std::set<std::string> ids;
        int finished = 0;
        Json groups = Json::array();
        for (const Json& group : season["groups"]) {
            ids.insert(group["id"]);
            finished += group["is_finished"].get<bool>();
            groups.push_back({ { "id", group["id"] } });
            groups.back().update(matchCounts(call, { group["id"] }));
        }
        // A season without groups is neither initialised nor finished; without the check for
        // empty, 0 of 0 groups would count as finished. With 3 of 4 groups over, it has 3 finished
        // instances, 1 unfinished, and isn't finished.
        Json record { { "id", season["id"] }, { "start_time", season["start"] },
            { "initialised", !groups.empty() },
            { "finished", !groups.empty() && finished == int(groups.size()) },
            { "finished_instances", finished }, { "unfinished_instances", groups.size() - finished },
            { "instances", groups } };
        record.update(matchCounts(call, ids));
        records.push_back(record);
    }
    return records;
}

/// A number stays one.
void change(Json& record, const std::string& key, const std::string& value)
{
    // Refuses unknown keys, so that a typing error can't add a field.
    if (!record.contains(key))
        throw Refusal(Refusal::BAD_REQUEST, "There is no \"" + key + "\" to change");
    Json& field = record[key];
    // The stored type decides how the text is read, so a field keeps its kind. For a flag, "0",
    // "false" and an empty text mean false, and all else means true.
    if (field.is_boolean())
        field = value != "0" && value != "false" && !value.empty();
    else if (field.is_number())
        field = std::stoll(value); // an error answers the call
    else if (field.is_string())
        field = value;
    else
        throw Refusal(Refusal::BAD_REQUEST, "\"" + key + "\" is no single value");
}

/// Users and teams can be changed; all else is made of what happens in the game.
Json updateValue(Call& call)
{
    const std::string object = call.text("object"), key = call.text("key"), value = call.text("value");
    // The id is also the key under which the world keeps a user, so the two must stay equal.
    // "can_cheat" is what opens this console.
    if (key == "id" || key == "can_cheat" || key == "is_admin")
        throw Refusal(Refusal::NOT_ALLOWED, "\"" + key + "\" can't be changed");
    // The change comes before the event, which thus carries the new value; a refused change tells
    // nothing.
    if (object == "user") {
        Player& player = chosenUser(call);
        change(player["user"], key, value);
        call.tellTo(call.text("id"), "User::UPDATED", player["user"]);
    } else if (object == "team") {
        Player& club = clubOf(call, call.text("id"));
        change(club["team"], key, value);
        tellTeam(call, club);
    } else
        throw Refusal(Refusal::BAD_REQUEST, "The local backend changes users and teams only");
    return true;
}

Json loginAs(Call& call)
{
    // The result isn't needed. The lookup goes first so that, should it throw, the session keeps
    // its user.
    chosenUser(call);
    call.signIn(call.text("id"));
    return true;
}

Json sendMessage(Call& call)
{
    // The same record is stored and sent, so the event and the stored message share id and time.
    const Json message { { "id", call.world.newId() }, { "time", call.seconds() },
        { "data", { { "title", call.text("title") }, { "body", call.text("body") } } } };
    chosenUser(call)["messages"].push_back(message);
    call.tellTo(call.text("id"), "Message::CREATED", message);
    return true;
}

/// Nobody pays or invites here.
Json noneOf(Call& call) { return chosenUser(call), Json::array(); }

} // namespace

Feature localbackend::console()
{
    Feature feature { {
        { "cheat/user/search", searchUsers },
        { "cheat/user/get/grids", getGrids },
        { "cheat/user/get/action_cards", getCollection(CARDS) },
        { "cheat/user/get/loot_items", getCollection(LOOT) },
        { "cheat/grid/get/teams", getTeams },
        { "cheat/grid/get/item_instances", getItemInstances },
        { "cheat/team/get/players", getPlayers },
        { "cheat/tournament/getstatus", getTournaments },
        { "cheat/user/payments", noneOf },
        { "cheat/user/syncpayments", noneOf },
        { "cheat/user/invitations",
            [](Call& call) {
                return Json { { "invitations", noneOf(call) } };
            } },
        { "cheat/UpdateValue", updateValue },
        { "cheat/login", loginAs },
        { "cheat/user/message", sendMessage },
    } };
    // Wrapping the finished table guards whatever is listed above, so a new endpoint needs no
    // check of its own as long as it is added there.
    for (auto& [path, endpoint] : feature.endpoints)
        endpoint = forEditors(endpoint);
    return feature;
}
