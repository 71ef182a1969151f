/*
 * Keeps the items on a player's grid: where they may stand, how many there may be and which state
 * each is in. begin() and enter() write down in advance when each state starts, and entry() finds
 * the present one by comparing with `m_second`, so nothing has to run while time passes. isGone()
 * builds on that and tells which items no longer count, although they are still stored. The checks
 * throw a Refusal and change nothing; record(), records() and grid() make what goes out.
 */
#include "Grounds.h"

#include "Catalogue.h"

using namespace localbackend;

namespace {

constexpr int TICKET_PRICE = 3;

const Json& kindOf(const Json& item) { return itemKind(item["item_id"]); }

// The cells an item takes up. `right` and `low` are the first cells beyond it: at 4 with width 3
// it covers 4, 5 and 6, and `right` is 7. Neighbours that share just an edge therefore don't
// touch.
struct Area {
    explicit Area(const Json& item)
        : left(item["first_horizontal_cell"])
        , top(item["first_vertical_cell"])
        , right(left + kindOf(item)["width"].get<int>())
        , low(top + kindOf(item)["depth"].get<int>())
    {
    }
    bool touches(const Area& other) const
    {
        return left < other.right && other.left < right && top < other.low && other.top < low;
    }
    bool covers(int x, int y) const { return x >= left && x < right && y >= top && y < low; }

    // Members are initialised in this order, and `right` and `low` are computed from `left` and
    // `top`, which must stay in front.
    int left, top, right, low;
};

bool standsDirectlyOn(const Json& kind, const Json& lower)
{
    for (const char* parents : { "mandatory_parent_item_ids", "optional_parent_item_ids" })
        for (const Json& parent : kind[parents])
            if (parent == lower["id"])
                return true;
    return false;
}

} // namespace

Json& Grounds::item(const std::string& flashId) const
{
    // Asked first because operator[] would add an empty entry for an unknown id.
    if (!m_items.contains(flashId))
        throw Refusal(Refusal::BAD_REQUEST, "No item \"" + flashId + "\" stands on the grid");
    return m_items[flashId];
}

void Grounds::begin(Json& item, const Json& kind) const
{
    // The site comes first: when all are busy, siteFor() throws before kind and states have
    // changed. "item_id" must be set before enter(), which looks up the kind by it.
    item["site"] = siteFor(kind);
    item["item_id"] = kind["id"];
    enter(item, firstState(kind));
}

void Grounds::enter(Json& item, const Json& first) const
{
    Json& states = item["states"] = Json::array();
    std::int64_t begins = m_second;
    // Goes on while a state ends by itself and has exactly one successor. Entered at second 1000
    // with a duration of 60, the next one is noted for 1060. With several successors the list
    // stops, since somebody has to choose.
    for (const Json* state = &first; state;) {
        states.push_back({ { "name", (*state)["source_state"] }, { "time", begins },
            { "profile_id", (*state)["profile_id"] }, { "profile_uuid", (*state)["profile_uuid"] } });
        begins += (*state)["duration"].get<int>();
        const auto next = nextStates(kindOf(item), *state);
        state = runsOn(*state) && next.size() == 1 ? next[0] : nullptr;
    }
}

const Json& Grounds::entry(const Json& item) const
{
    const Json& states = item["states"];
    // The times ascend, so this stops at the last state that has begun. With 1000, 1060 and 1200
    // at second 1100 it is the one of 1060. The list must not be empty.
    size_t now = 0;
    while (now + 1 < states.size() && states[now + 1]["time"] <= m_second)
        ++now;
    return states[now];
}

const Json& Grounds::state(const Json& item) const
{
    const Json& now = entry(item);
    return stateOf(kindOf(item), now["profile_id"], now["name"]);
}

// True once a state that ends in removal has lasted its full duration. The item itself stays in
// `m_items`.
bool Grounds::isGone(const Json& item) const
{
    const Json& now = state(item);
    return now.contains("remove")
        && entry(item)["time"].get<std::int64_t>() + now["duration"].get<int>() <= m_second;
}

// Returns copies, so changing them doesn't change the grid.
std::vector<Json> Grounds::stackOn(const Json& item) const
{
    std::vector<Json> stack;
    for (const Json& other : m_items)
        if (Area(item).touches(Area(other)) && liesUnder(kindOf(item), kindOf(other)))
            stack.push_back(other);
    return stack;
}

void Grounds::checkPlace(const Json& item) const
{
    const auto refuse = [&](const std::string& why) {
        throw Refusal(Refusal::NOT_ALLOWED, kindOf(item)["name"].get<std::string>() + " can't stand " + why);
    };
    const Json& grid = m_player["grid"];
    // The usable part lies in the middle: of 100 cells with 60 usable, it begins at 50 - 30 = 20
    // and ends before 80.
    const auto edge = [&](const char* all, const char* usable) {
        return grid[all].get<int>() / 2 - grid[usable].get<int>() / 2;
    };
    const int left = edge("width", "usable_width"), top = edge("depth", "usable_depth");
    const Area area(item);
    if (area.left < left || area.top < top || area.right > left + grid["usable_width"].get<int>()
        || area.low > top + grid["usable_depth"].get<int>())
        refuse("outside the grounds");

    const Json& kind = kindOf(item);
    std::vector<Area> below;
    for (const Json& other : m_items) {
        // Skips the item itself, which may already stand on the grid when it is moved.
        if (other["flash_id"] == item["flash_id"] || !area.touches(Area(other)) || isGone(other))
            continue;
        // Overlapping is allowed if either kind may lie under the other, in whichever order they
        // were placed.
        if (!liesUnder(kind, kindOf(other)) && !liesUnder(kindOf(other), kind))
            refuse("where " + kindOf(other)["name"].get<std::string>() + " stands");
        if (standsDirectlyOn(kind, kindOf(other)))
            below.emplace_back(other);
    }
    if (kind["mandatory_parent_item_ids"].empty())
        return;
    // Each cell needs a direct parent below, but several parents may share the work: two of width
    // 1 can carry one of width 2.
    for (int x = area.left; x < area.right; ++x)
        for (int y = area.top; y < area.low; ++y)
            if (std::none_of(below.begin(), below.end(), [&](const Area& a) { return a.covers(x, y); }))
                refuse("here: what it needs below is missing");
}

void Grounds::checkLimits(const Json& kind) const
{
    // A limit of 0 means none. The new item must not be in `m_items` yet, as it would count
    // itself: with a limit of 1, one that is placed already refuses the next.
    const auto check = [&](int most, const auto& counts) {
        int placed = 0;
        for (const Json& item : m_items)
            placed += counts(kindOf(item)) && !isGone(item);
        if (most > 0 && placed >= most)
            throw Refusal(Refusal::NOT_ALLOWED, "There can't be more of " + kind["name"].dump());
    };
    check(kind.value("max_amount_of_this_item", 0),
        [&](const Json& other) { return other["id"] == kind["id"]; });
    for (const Json& category : itemCategories("en")) {
        if (category["id"] != kind.value("category_id", ""))
            continue;
        check(category["max_amount_of_this_category"],
            [&](const Json& other) { return other.value("category_id", "") == category["id"]; });
        check(category["max_amount_of_this_item"],
            [&](const Json& other) { return other["uuid"] == kind["uuid"]; });
    }
}

/// The constructions that a building site runs.
Json Grounds::constructions(const std::string& site) const
{
    Json result = Json::array();
    for (const Json& item : m_items)
        if (item.value("site", "") == site && isUnderConstruction(item))
            result.push_back({ { "started_timestamp", item["states"][0]["time"] },
                { "finished_timestamp", item["states"][1]["time"] }, { "type", "constructing" },
                { "data", { { "flash_id", item["flash_id"] } } } });
    return result;
}

// Gives the id of a building site with room for one more construction, or an empty string for what
// needs none. A site without "max_activities" counts as having no room.
std::string Grounds::siteFor(const Json& construction) const
{
    if (!hasTag(construction, "requires_constructing"))
        return "";
    for (const auto& [id, item] : m_items.items()) {
        const Json& kind = kindOf(item);
        if (kind.contains("additional_properties")
            && int(constructions(id).size()) < kind["additional_properties"].value("max_activities", 0))
            return id;
    }
    throw Refusal(Refusal::NOT_ALLOWED, "All building sites are busy");
}

Json Grounds::record(const Json& item) const
{
    Json record = item;
    record.erase("site");
    if (kindOf(item).contains("additional_properties"))
        record["active_activities_data"] = constructions(item["flash_id"]);
    return record;
}

Json Grounds::records() const
{
    Json records = Json::array();
    for (const Json& item : m_items)
        if (!isGone(item))
            records.push_back(record(item));
    return records;
}

Json Grounds::grid() const
{
    int seats = 0, fans = 0;
    std::map<std::int64_t, int> opening; // seats that are being built, by the second in which they are ready
    for (const Json& item : m_items) {
        if (isGone(item))
            continue;
        const Json& kind = kindOf(item);
        // Fans count from the start of construction, seats only when it is finished.
        fans += kind["fans"].get<int>();
        (isUnderConstruction(item) ? opening[item["states"][1]["time"]] : seats)
            += kind["stadium_capacity"].get<int>();
    }
    Json grid = m_player["grid"];
    grid["population"] = fans;
    grid["stadium_capacity"] = seats;
    grid["ticket_base_price"] = TICKET_PRICE;
    grid["delayed_value_updates"] = Json::array();
    // The map goes by time, so the totals add up in order: 1000 seats now, 200 ready first and 300
    // later are announced as 1200 and 1500. `seats` grows here, which is why the present capacity
    // is stored before.
    for (const auto& [second, more] : opening)
        if (more)
            grid["delayed_value_updates"].push_back({ { "name", "stadium_capacity" },
                { "value", seats += more }, { "time", second * 1000 }, { "is_incremental", false } });
    return grid;
}
