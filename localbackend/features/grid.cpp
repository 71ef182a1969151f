#include "../Catalogue.h"
#include "features.h"

#include <algorithm>
#include <cmath>

using namespace localbackend;

namespace {

constexpr int SIZE = 30, CENTRE = SIZE / 2;

// What a player keeps here: "grid", "items" (the placed ones by their flash id) and "inventory" (counts by
// item id).

/// The states that follow on from `state`, each with the second in which it begins, up to the one that waits
/// for the player.
Json schedule(const Json& kind, std::string state, std::int64_t at)
{
    Json states = Json::array();
    for (size_t i = 0; i < kind["item_state_transitions"].size(); ++i) {
        const Json& now = stateOf(kind, state);
        const int duration = now["duration"];
        if (!runsOn(now) || duration > 0)
            states.push_back({ { "name", state }, { "time", at }, { "profile_id", now["profile_id"] },
                { "profile_uuid", now["profile_uuid"] } });
        if (!runsOn(now))
            break;
        at += duration;
        state = now["destination_state"];
    }
    return states;
}

const Json& running(const Json& item, std::int64_t second)
{
    const Json& states = item["states"];
    size_t now = 0;
    while (now + 1 < states.size() && states[now + 1]["time"] <= second)
        ++now;
    return states[now];
}

bool isUnderConstruction(const Json& item, std::int64_t second)
{
    return running(item, second)["name"] == "Building";
}

/// The constructions that a building site runs.
Json activities(const Player& player, const std::string& site, std::int64_t second)
{
    Json result = Json::array();
    for (const Json& item : player.at("items"))
        if (item.value("site", "") == site && isUnderConstruction(item, second))
            result.push_back({ { "started_timestamp", item["states"][0]["time"] },
                { "finished_timestamp", item["states"][1]["time"] }, { "type", "constructing" },
                { "data", { { "flash_id", item["flash_id"] } } } });
    return result;
}

std::string freeSite(const Player& player, std::int64_t second)
{
    for (const auto& [id, item] : player.at("items").items()) {
        const Json& kind = itemKind(item["item_id"]);
        if (kind.contains("additional_properties") && !isUnderConstruction(item, second)
            && int(activities(player, id, second).size()) < kind["additional_properties"]["max_activities"])
            return id;
    }
    throw Refusal(Refusal::NOT_ALLOWED, "All building sites are busy");
}

/// An item as it goes out.
Json record(const Player& player, Json item, std::int64_t second)
{
    if (itemKind(item["item_id"]).contains("additional_properties"))
        item["active_activities_data"] = activities(player, item["flash_id"], second);
    return item;
}

void countSeatsAndFans(Player& player)
{
    int seats = 0, fans = 0;
    for (const Json& item : player["items"]) {
        const Json& kind = itemKind(item["item_id"]);
        seats += kind["stadium_capacity"].get<int>();
        fans += kind["fans"].get<int>();
    }
    player["grid"]["stadium_capacity"] = seats;
    player["grid"]["population"] = fans;
}

void tellItem(Call& call, const std::string& flashId)
{
    call.tell(
        "ItemInstance::UPDATED", record(call.player(), call.player()["items"][flashId], call.seconds()));
}

Json& placedItem(Call& call)
{
    Json& items = call.player()["items"];
    const std::string id = call.text("flash_id");
    if (!items.contains(id))
        throw Refusal(Refusal::BAD_REQUEST, "No item \"" + id + "\" stands on the grid");
    return items[id];
}

void changeInventory(Call& call, const std::string& itemId, int by)
{
    Json& inventory = call.player()["inventory"];
    const int count = inventory.value(itemId, 0) + by;
    if (count > 0)
        inventory[itemId] = count;
    else
        inventory.erase(itemId);
    call.tell(by > 0 ? "Inventory::ITEM_ADDED" : "Inventory::ITEM_REMOVED",
        { { "item_id", itemId }, { "count", count } });
}

void setPlace(Call& call, Json& item)
{
    item["first_horizontal_cell"] = call.number("first_horizontal_cell");
    item["first_vertical_cell"] = call.number("first_vertical_cell");
    item["position_angle"] = call.text("position_angle");
}

/// Makes an item of this kind out of a record, on a building site if it needs one.
void build(Call& call, Json& item, const Json& kind)
{
    item["site"] = hasTag(kind, "requires_constructing") ? freeSite(call.player(), call.seconds()) : "";
    item["item_id"] = kind["id"];
    item["states"] = schedule(kind, "Placing", call.seconds());
}

/// Tells of a new or upgraded item, of the site that builds it and of what it means for the grounds.
void tellBuilt(Call& call, const Json& item)
{
    tellItem(call, item["flash_id"]);
    if (item["site"] != "")
        tellItem(call, item["site"]);
    countSeatsAndFans(call.player());
    call.tell("Grid::UPDATED", call.player()["grid"]);
}

Json getGrids(Call& call) { return Json::array({ call.world.player(call.text("user"))["grid"] }); }

Json getItemInstances(Call& call)
{
    for (const auto& [id, player] : call.world.players) {
        if (player.at("grid")["id"] != call.text("grid"))
            continue;
        Json items = Json::array();
        for (const Json& item : player.at("items"))
            items.push_back(record(player, item, call.seconds()));
        return items;
    }
    throw Refusal(Refusal::BAD_REQUEST, "There is no grid \"" + call.text("grid") + "\"");
}

Json placeItem(Call& call)
{
    const std::string id = call.text("flash_id");
    if (call.player()["items"].contains(id))
        return true; // sent again after its answer was lost
    const Json& kind = itemKind(call.text("item"));
    Json item { { "flash_id", id } };
    setPlace(call, item);
    build(call, item, kind);
    if (call.player()["inventory"].contains(kind["id"]))
        changeInventory(call, kind["id"], -1);
    else
        pay(call, kind["buy_standard_price"], kind["buy_premium_price"], call.number("with_premium_money"));
    call.player()["items"][id] = item;
    tellBuilt(call, item);
    return true;
}

Json moveItem(Call& call)
{
    setPlace(call, placedItem(call));
    return true;
}

Json upgradeItem(Call& call)
{
    Json& item = placedItem(call);
    const Json& kind = itemKind(itemKind(item["item_id"]).value("upgrade_item_id", ""));
    Json upgraded = item;
    build(call, upgraded, kind);
    pay(call, kind["buy_standard_price"], kind["buy_premium_price"], call.number("with_premium_money"));
    setPlace(call, upgraded);
    item = upgraded;
    tellBuilt(call, item);
    return true;
}

/// Collects what a state pays and goes on to the next one. A running production may be collected early, for
/// the share that it has made; a running construction may be finished for premium money.
Json changeState(Call& call)
{
    Json& item = placedItem(call);
    const Json& kind = itemKind(item["item_id"]);
    const Json& now = running(item, call.seconds());
    const Json* state = &stateOf(kind, now["name"]);
    Json reward { { "flash_id", item["flash_id"] } };
    double share = 1;
    if (now["name"] == "Producing")
        share = double(call.seconds() - now["time"].get<std::int64_t>()) / (*state)["duration"].get<int>();
    else if (runsOn(*state))
        pay(call, 0, std::max<std::int64_t>(1, call.number("with_premium_money")));
    for (const char* amount : { "standard_money", "contracts", "experience_points" })
        if (state->contains(amount))
            reward[amount] = std::lround((*state)[amount].get<int>() * share);

    while (now["name"] == "Producing" && runsOn(*state))
        state = &stateOf(kind, (*state)["destination_state"]);
    if (!state->contains("destination_state"))
        throw Refusal(
            Refusal::BAD_REQUEST, "Nothing follows on the state \"" + now["name"].get<std::string>() + "\"");
    item["states"] = schedule(kind, (*state)["destination_state"], call.seconds());
    if (reward.size() > 1) {
        call.tell("User::REWARDS_RECEIVED", reward);
        earn(call, reward);
    }
    tellItem(call, item["flash_id"]);
    return true;
}

Json removeItem(Call& call, bool toInventory)
{
    const Json item = placedItem(call);
    call.player()["items"].erase(item["flash_id"].get<std::string>());
    if (toInventory)
        changeInventory(call, item["item_id"], 1);
    else
        earn(call, { { "standard_money", itemKind(item["item_id"])["sell_standard_price"] } });
    countSeatsAndFans(call.player());
    call.tell("Grid::UPDATED", call.player()["grid"]);
    return true;
}

Json getInventory(Call& call)
{
    Json items = Json::array();
    for (const auto& [id, count] : call.player()["inventory"].items())
        items.push_back({ { "item_id", id }, { "count", count } });
    return items;
}

/// The grounds of a ready-made world. Positions count from the centre, as the game's do.
class Grounds {
public:
    Grounds(World& world, Player& player, std::int64_t now)
        : m_world(world)
        , m_items(player["items"])
        , m_now(now)
    {
    }

    /// `age`: seconds since it was placed.
    void put(const std::string& itemId, int x, int y, std::int64_t age = 0, const char* angle = "N")
    {
        const std::string id = m_world.newId();
        m_items[id] = { { "flash_id", id }, { "item_id", itemId }, { "position_angle", angle },
            { "first_horizontal_cell", x + CENTRE }, { "first_vertical_cell", y + CENTRE },
            { "states", schedule(itemKind(itemId), "Placing", m_now - age) } };
    }

    void road(int x1, int y1, int x2, int y2)
    {
        for (int x = x1; x <= x2; ++x)
            for (int y = y1; y <= y2; ++y)
                put("road", x, y);
    }

private:
    World& m_world;
    Json& m_items;
    const std::int64_t m_now;
};

constexpr int HOUR = 3600, DAY = 24 * HOUR;

void equip(World& world, Player& player, std::int64_t now)
{
    const bool running = world.startsRunning();
    const std::string gridId = world.newId();
    player["grid"] = { { "id", gridId }, { "user_id", player["user"]["id"] }, { "name", "" },
        { "width", SIZE }, { "depth", SIZE }, { "usable_width", SIZE }, { "usable_depth", SIZE },
        { "population", 0 }, { "population_capacity", 5000 }, { "stadium_capacity", 0 },
        { "team_id", nullptr }, { "ticket_base_price", 10 } };
    player["user"]["grid_id"] = gridId;
    player["inventory"] = running ? Json { { "tree", 3 }, { "floodlight", 1 } } : Json::object();
    player["items"] = Json::object();
    Grounds grounds(world, player, now);

    // A 5x5 ground nearer than 15 cells to the centre can't be bought later, so everybody has those.
    for (int x = -CENTRE; x < CENTRE; x += 5)
        for (int y = -CENTRE; y < CENTRE; y += 5)
            if (std::abs(x) + std::abs(y) < 15
                || (std::abs(x) <= 10 && std::abs(y) <= 10 && (running || x + y < 10)))
                grounds.put("ground", x, y);

    // The stadium: a pitch in a ring of places for stands.
    grounds.put("stadium_area", -6, -8);
    grounds.put("pitch", -3, -5);
    for (int x = -6; x <= 3; x += 3)
        for (int y = -8; y <= 4; y += 3)
            if (x == -6 || x == 3 || y == -8 || y == 4) {
                grounds.put("stand_place", x, y);
                if (running ? y != 4 : x == -6 && (y == -2 || y == 1))
                    grounds.put("stand", x, y, DAY, y == -8 ? "N" : x == -6 ? "W" : "E");
            }

    // The road around it, and what stands beside.
    grounds.road(-7, -9, 6, -9);
    grounds.road(-7, -8, -7, 6);
    grounds.road(6, -8, 6, 6);
    grounds.road(-7, 7, 6, 7);
    grounds.put("club_house", 7, -9, DAY);
    grounds.put("snack_bar", -9, 4, DAY);
    for (auto [x, y] : { std::pair { -10, -10 }, { -8, -10 }, { 12, -6 }, { -9, 8 }, { -3, 8 }, { 2, 9 } })
        grounds.put("tree", x, y);
    if (!running)
        return;
    grounds.put("fan_shop", -10, -8, HOUR / 2);
    grounds.put("office", -10, -4, DAY);
    grounds.put("medical_centre", -10, 0, DAY);
    grounds.put("training_ground", 7, -4, DAY);
    grounds.put("car_park", 7, 1, 6 * HOUR);
    grounds.put("youth_academy", 7, 5, HOUR / 4);
    grounds.put("snack_bar", -6, 8, 10 * 60);
    grounds.put("fountain", -1, 10);
    grounds.put("statue", 1, 11);
    for (auto [x, y] : { std::pair { -8, -9 }, { 7, -10 }, { -8, 7 }, { 7, 8 } })
        grounds.put("floodlight", x, y);
    for (auto [x, y] :
        { std::pair { 12, -8 }, { 13, -4 }, { 13, 3 }, { 10, 10 }, { 12, 12 }, { 5, 11 }, { -7, 11 } })
        grounds.put("tree", x, y);
    for (int x = -10; x < CENTRE; ++x)
        grounds.put("fence", x, CENTRE - 1);
}

} // namespace

Feature localbackend::grid()
{
    const Endpoint store = [](Call& call) { return removeItem(call, true); };
    const Endpoint destroy = [](Call& call) { return removeItem(call, false); };
    return {
        {
            { "user/GetGrids", getGrids },
            { "user/GetInventory", getInventory },
            { "grid/GetItemInstances", getItemInstances },
            { "grid/GetItemInstance",
                [](Call& call) { return tellItem(call, placedItem(call)["flash_id"]), Json(true); } },
            { "grid/PlaceItem", placeItem },
            { "cheat/PlaceItem", placeItem },
            { "grid/MoveItem", moveItem },
            { "cheat/MoveItem", moveItem },
            { "grid/UpgradeItem", upgradeItem },
            { "grid/ChangeState", changeState },
            { "grid/StoreItem", store },
            { "grid/DestroyItem", destroy },
            { "cheat/DestroyItem", destroy },
        },
        [](World& world, Player& player, std::int64_t now) {
            equip(world, player, now);
            countSeatsAndFans(player);
        },
    };
}
