#include "../Catalogue.h"
#include "../Clubs.h"
#include "../Grounds.h"
#include "../ReadyMade.h"
#include "features.h"

#include <algorithm>

using namespace localbackend;

namespace {

Grounds groundsOf(Call& call) { return { call.player(), call.seconds() }; }

void tellItem(Call& call, const Json& item)
{
    call.tell("ItemInstance::UPDATED", groundsOf(call).record(item));
}

/// Tells of an item, of the site that builds it or did so, and of what it means for the grounds.
void tellConstruction(Call& call, const Json& item)
{
    tellItem(call, item);
    const Json& items = call.player()["items"];
    if (const std::string site = item.value("site", ""); items.contains(site))
        tellItem(call, items[site]);
    call.tell("Grid::UPDATED", groundsOf(call).grid());
}

/// Pays what a state yields, or the share that has grown so far.
void payOut(Call& call, const Json& item, const Json& state, double share = 1)
{
    Json reward { { "flash_id", item["flash_id"] } };
    for (const char* amount : { "standard_money", "contracts", "experience_points" })
        if (const int grown = state.value(amount, 0) * share)
            reward[amount] = grown;
    if (reward.size() == 1)
        return;
    call.tell("User::REWARDS_RECEIVED", reward);
    earn(call, reward);
}

/// How much of its yield a running production has made; all of it in any other state.
double shareOf(Call& call, const Json& item)
{
    const Grounds grounds = groundsOf(call);
    const Json& state = grounds.state(item);
    const std::int64_t begun = grounds.entry(item)["time"];
    return state["source_state"] == "Producing"
        ? std::min(1., (call.now / 1000. - begun) / state["duration"].get<int>())
        : 1;
}

/// The club's fans come with an item, and go with it.
void changeFans(Call& call, Player& player, int by)
{
    if (by == 0 || !player.count("team"))
        return;
    Json& fans = player["team"]["fans"];
    fans = std::max(0, fans.get<int>() + by);
    tellTeam(call, player);
}

/// Pays for what has been built since the player was last heard of.
void settle(Call& call)
{
    const Grounds grounds = groundsOf(call);
    for (Json& item : call.player()["items"])
        if (Json& states = item["states"];
            states[0]["name"] == "Building" && !grounds.isUnderConstruction(item)) {
            payOut(call, item, firstState(itemKind(item["item_id"])));
            states.erase(0);
        }
}

/// What came for a while leaves, and its fans with it. So does what the catalogue no longer has, in accounts
/// of earlier versions.
void pass(Call& call)
{
    for (auto& [userId, player] : call.world.players) {
        eraseIf(player["items"], [](const Json& item) { return !itemKinds().contains(item["item_id"]); });
        const Grounds grounds(player, call.seconds());
        int fans = 0;
        eraseIf(player["items"], [&](const Json& item) {
            const bool isGone = grounds.isGone(item);
            fans += isGone ? itemKind(item["item_id"])["fans"].get<int>() : 0;
            return isGone;
        });
        if (fans == 0)
            continue;
        changeFans(call, player, -fans);
        call.tellTo(userId, "Grid::UPDATED", grounds.grid());
    }
}

/// An endpoint that changes the signed-in player's own grounds.
Endpoint onOwnGrounds(Endpoint endpoint)
{
    return [=](Call& call) {
        settle(call);
        return endpoint(call);
    };
}

/// Editors needn't keep to the rules of the grounds.
bool isEditor(Call& call) { return call.user()["can_cheat"]; }

Json& placedItem(Call& call) { return groundsOf(call).item(call.text("flash_id")); }

void need(Call& call, const Json& kind, const std::string& tag)
{
    if (!hasTag(kind, tag) && !isEditor(call))
        throw Refusal(Refusal::NOT_ALLOWED, kind["name"].get<std::string>() + " is not " + tag);
}

/// Changes the placed items unless one of `touched` could no longer stand where it is.
void rearrange(Call& call, Json items, const std::vector<Json>& touched)
{
    Player trial { { "grid", call.player()["grid"] }, { "items", std::move(items) } };
    if (!isEditor(call))
        for (const Json& item : touched)
            Grounds(trial, call.seconds()).checkPlace(item);
    call.player()["items"] = std::move(trial["items"]);
}

void setPlace(Call& call, Json& item)
{
    const std::string angle = call.text("position_angle");
    if (angle.size() != 1 || std::string("NESW").find(angle) == std::string::npos)
        throw Refusal(Refusal::BAD_REQUEST, "Nothing can look to \"" + angle + "\"");
    for (const char* cell : { "first_horizontal_cell", "first_vertical_cell" })
        item[cell] = int(call.number(cell));
    item["position_angle"] = angle;
}

/// Takes an item's price. What the player is short of, premium money makes up for if some is offered.
void buy(Call& call, const Json& kind)
{
    const std::int64_t offered = call.number("with_premium_money");
    const int missingLevels
        = std::max(0, kind["required_level"].get<int>() - call.user()["experience_level"].get<int>());
    if (missingLevels && !offered)
        throw Refusal(Refusal::NOT_ALLOWED, "That needs a higher level");
    const int step = kind["required_league_step_number"];
    const Player& player = call.player();
    if (step && (!player.count("team") || player.at("team")["league_step"] > step))
        throw Refusal(Refusal::NOT_ALLOWED, "That needs a higher league");
    pay(call, kind["buy_standard_price"],
        kind["buy_premium_price"].get<int>() + missingLevels * PREMIUM_PER_LEVEL, offered);
}

Json getGrids(Call& call)
{
    return Json::array({ Grounds(call.world.player(call.text("user")), call.seconds()).grid() });
}

Json getItemInstances(Call& call)
{
    if (call.player()["grid"]["id"] == call.text("grid"))
        settle(call);
    for (auto& [id, player] : call.world.players)
        if (player["grid"]["id"] == call.text("grid"))
            return Grounds(player, call.seconds()).records();
    throw Refusal(Refusal::BAD_REQUEST, "There is no grid \"" + call.text("grid") + "\"");
}

/// The game asks when a state has ended by itself, on the grounds of friends too.
Json getItemInstance(Call& call)
{
    settle(call);
    const std::string flashId = call.text("flash_id");
    for (auto& [id, player] : call.world.players)
        if (player["items"].contains(flashId))
            call.tell(
                "ItemInstance::UPDATED", Grounds(player, call.seconds()).record(player["items"][flashId]));
    return true;
}

Json placeItem(Call& call)
{
    Player& player = call.player();
    const std::string id = call.text("flash_id");
    if (player["items"].contains(id))
        return true; // sent again after its answer was lost
    if (id.empty() || player["grid"]["id"] != call.text("grid"))
        throw Refusal(Refusal::NOT_ALLOWED, "Items can only be placed on the own grid");

    const Json& kind = itemKind(call.text("item"));
    const bool isStored = !call.number("with_premium_money") && player["inventory"].contains(kind["id"]);
    if (!isStored && (!kind.contains("category_id") || kind.contains("parent_item_id")))
        throw Refusal(Refusal::NOT_ALLOWED, "That isn't for sale");
    const Grounds grounds = groundsOf(call);
    grounds.checkLimits(kind);
    Json item { { "flash_id", id }, { "item_id", kind["id"] } };
    setPlace(call, item);
    if (!isEditor(call))
        grounds.checkPlace(item);
    grounds.begin(item, kind);
    if (isStored)
        changeInventory(call, kind["id"], -1);
    else
        buy(call, kind);
    player["items"][id] = item;
    changeFans(call, call.player(), kind["fans"]);
    tellConstruction(call, item);
    return true;
}

/// What stands on the item goes with it.
Json moveItem(Call& call)
{
    const Json& item = placedItem(call);
    need(call, itemKind(item["item_id"]), "moveable");
    Json moved = item;
    setPlace(call, moved);
    Json items = call.player()["items"];
    std::vector<Json> touched;
    for (Json& above : groundsOf(call).stackOn(item)) {
        for (const char* cell : { "first_horizontal_cell", "first_vertical_cell" })
            above[cell] = above[cell].get<int>() + moved[cell].get<int>() - item[cell].get<int>();
        touched.push_back(items[above["flash_id"].get<std::string>()] = above);
    }
    touched.push_back(items[moved["flash_id"].get<std::string>()] = moved);
    rearrange(call, std::move(items), touched);
    return true;
}

Json upgradeItem(Call& call)
{
    Json& item = placedItem(call);
    const Grounds grounds = groundsOf(call);
    const Json& before = itemKind(item["item_id"]);
    if (grounds.isUnderConstruction(item)) {
        if (before.contains("parent_item_id"))
            return true; // sent again after its answer was lost
        throw Refusal(Refusal::NOT_ALLOWED, "It is still being built");
    }
    const Json& kind = itemKind(before.value("upgrade_item_id", ""));
    Json upgraded = item;
    grounds.begin(upgraded, kind);
    setPlace(call, upgraded);
    grounds.checkPlace(upgraded);
    buy(call, kind);
    payOut(call, item, grounds.state(item), shareOf(call, item));
    item = upgraded;
    changeFans(call, call.player(), kind["fans"].get<int>() - before["fans"].get<int>());
    tellConstruction(call, item);
    return true;
}

/// Ends a construction for premium money, at the price that the player was told.
void finishConstruction(Call& call, const Json& item)
{
    const std::int64_t offered = call.number("with_premium_money");
    const std::int64_t left = item["states"][1]["time"].get<std::int64_t>() * 1000 - call.now;
    const std::int64_t price = (left + SECONDS_PER_PREMIUM * 1000 - 1) / (SECONDS_PER_PREMIUM * 1000);
    if (offered < std::max<std::int64_t>(price - 1, 1)) // clocks differ a little
        throw Refusal(Refusal::NOT_ALLOWED, "It is still being built");
    pay(call, 0, std::min(offered, price));
}

/// Goes on to the next state, which the request names by its profile, and pays for the one that ends. A
/// running production may be collected early, for what it has made.
Json changeState(Call& call)
{
    Json& item = placedItem(call);
    const Grounds grounds = groundsOf(call);
    const Json& kind = itemKind(item["item_id"]);
    const Json* state = &grounds.state(item);
    const std::string name = (*state)["source_state"];
    const int duration = (*state)["duration"];
    std::vector<const Json*> next = nextStates(kind, *state);
    if (name == "Producing")
        next = nextStates(kind, *next.at(0));

    const std::string profile = call.text("profile_id");
    const auto chosen = std::find_if(next.begin(), next.end(),
        [&](const Json* candidate) { return profile.empty() || (*candidate)["profile_id"] == profile; });
    const bool isSentAgain
        = chosen == next.end() || (call.number("with_premium_money") && name != "Building");
    if (!isSentAgain) {
        if (name == "Building")
            finishConstruction(call, item);
        else if (name != "Producing" && duration)
            throw Refusal(Refusal::NOT_ALLOWED, "That takes its time");
        payOut(call, item, *state, shareOf(call, item));
        grounds.enter(item, **chosen);
    }
    if (name == "Building")
        tellConstruction(call, item);
    else
        tellItem(call, item);
    return true;
}

/// Takes an item off the grid if it is there: the request may come again after its answer was lost.
Endpoint removing(const char* tag, void (*use)(Call&, const Json& item))
{
    return [=](Call& call) -> Json {
        Json items = call.player()["items"];
        const std::string id = call.text("flash_id");
        if (!items.contains(id))
            return true;
        const Json item = items[id];
        const Json& kind = itemKind(item["item_id"]);
        need(call, kind, tag);
        items.erase(id);
        rearrange(call, items, groundsOf(call).stackOn(item));
        use(call, item);
        changeFans(call, call.player(), -kind["fans"].get<int>());
        if (const std::string site = item.value("site", ""); items.contains(site))
            tellItem(call, items[site]);
        call.tell("Grid::UPDATED", groundsOf(call).grid());
        return true;
    };
}

void store(Call& call, const Json& item) { changeInventory(call, item["item_id"], 1); }

void sell(Call& call, const Json& item)
{
    payOut(call, item, { { "standard_money", itemKind(item["item_id"])["sell_standard_price"] } });
}

Json getInventory(Call& call)
{
    Json items = Json::array();
    for (const auto& [id, count] : call.player()["inventory"].items())
        items.push_back({ { "item_id", id }, { "count", count } });
    return items;
}

} // namespace

void localbackend::changeInventory(Call& call, const std::string& itemId, int by)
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

Endpoint localbackend::forEditors(Endpoint endpoint)
{
    return [=](Call& call) {
        if (!isEditor(call))
            throw Refusal(Refusal::NOT_ALLOWED, "Only editors may do that");
        return endpoint(call);
    };
}

Feature localbackend::grid()
{
    return {
        {
            { "user/GetGrids", getGrids },
            { "user/GetInventory", getInventory },
            { "grid/GetItemInstances", getItemInstances },
            { "grid/GetItemInstance", getItemInstance },
            { "grid/PlaceItem", onOwnGrounds(placeItem) },
            { "cheat/PlaceItem", forEditors(onOwnGrounds(placeItem)) },
            { "grid/MoveItem", onOwnGrounds(moveItem) },
            { "cheat/MoveItem", forEditors(onOwnGrounds(moveItem)) },
            { "grid/UpgradeItem", onOwnGrounds(upgradeItem) },
            { "grid/ChangeState", onOwnGrounds(changeState) },
            { "grid/StoreItem", onOwnGrounds(removing("storeable", store)) },
            { "grid/DestroyItem", onOwnGrounds(removing("destroyable", sell)) },
            { "cheat/DestroyItem", onOwnGrounds(removing("instant_destroyable", sell)) },
        },
        furnish,
        pass,
    };
}
