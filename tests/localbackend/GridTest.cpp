/*
 * Drives the local backend over HTTP as a player would and checks what happens on a club's
 * grounds: building, producing, moving, upgrading, storing, selling and refusing. Manager keeps a
 * copy of the items, which load() fetches and ask() then updates from the events that come with an
 * answer. The tests compare that copy, the user's money and the refusal text with what is
 * expected. They shift the backend's clock instead of waiting, so a state can change without a
 * request. Many requests are sent twice under the same id, and the repeat must be accepted without
 * paying or charging again.
 */
#include "Guest.h"

#include "localbackend/Catalogue.h"
#include "localbackend/Grounds.h"

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Grounds;
using localbackend::Json;
using localbackend::World;

namespace {

/// A player on the grounds.
class Manager : public Guest {
public:
    // Guest has to be built first, because the request for the grid needs the started backend and
    // the admitted user.
    explicit Manager(const std::string& world)
        : Guest(world)
        , gridId(text(ask("user/GetGrids?grid_version=2&user=" + text(user["id"]))[0]["id"]))
    {
        load();
    }

    void load()
    {
        // Update events only add or replace items, so one that has left the grounds disappears
        // from the copy here and nowhere else.
        items.clear();
        for (const Json& item :
            ask("grid/GetItemInstances?grid=" + gridId + "&user=" + text(user["user_server_id"])))
            items[item["flash_id"]] = item;
    }

    /// The id of the first item of that kind.
    std::string find(const std::string& kind) const
    {
        // The map is sorted by id, so "first" means the smallest id, not the one that was placed
        // first.
        for (const auto& [id, item] : items)
            if (item["item_id"] == kind)
                return id;
        return "none";
    }

    /// The answer's data; false when the backend refused.
    Json ask(const std::string& request)
    {
        // Events pile up over all requests. Applying the older ones again would bring back items
        // that load() has dropped.
        const size_t known = events.size();
        const Json data = Guest::ask(request);
        for (size_t i = known; i < events.size(); ++i)
            if (events[i].first == "ItemInstance::UPDATED")
                items[events[i].second["flash_id"]] = events[i].second;
        // The tests use the answer as a condition, and a null doesn't convert to bool but throws.
        return data.is_null() ? Json(false) : data;
    }

    // Begins with "&" because it is appended to requests that already have a parameter. The angle
    // is fixed, so comparing placeOf() with at() says nothing about how an item is turned.
    static std::string at(int column, int row)
    {
        return "&first_horizontal_cell=" + std::to_string(column)
            + "&first_vertical_cell=" + std::to_string(row) + "&position_angle=N";
    }

    std::string placeOf(const std::string& id) const
    {
        return at(items.at(id)["first_horizontal_cell"], items.at(id)["first_vertical_cell"]);
    }

    /// Where there is room for one of this kind, seen from the lower end of the grounds.
    std::string roomFor(const std::string& kind)
    {
        std::string place;
        // The backend counts in milliseconds, the grounds in seconds.
        const std::int64_t now = backend.now() / 1000;
        backend.edit([&](World& world) {
            const Grounds grounds(world.player(user["id"]), now);
            // Tries cells from (40, 40) downwards, the rows of a column first. The first cell that
            // checkPlace() doesn't refuse fills the string, which ends both loops. With no room at
            // all the result stays empty.
            for (int column = 40; place.empty() && column > 0; --column)
                for (int row = 40; place.empty() && row > 0; --row)
                    try {
                        grounds.checkPlace({ { "flash_id", "" }, { "item_id", kind },
                            { "first_horizontal_cell", column }, { "first_vertical_cell", row } });
                        place = at(column, row);
                    } catch (const localbackend::Refusal&) {
                    }
        });
        return place;
    }

    // The caller chooses the id of the new item. Using an id again therefore means repeating the
    // request, not building another one.
    bool place(const std::string& id, const std::string& kind, const std::string& where)
    {
        return ask("grid/PlaceItem?flash_id=" + id + "&item=" + kind + "&grid=" + gridId + where
            + "&with_premium_money=0");
    }
    bool place(const std::string& id, const std::string& kind) { return place(id, kind, roomFor(kind)); }

    std::string state(const std::string& id) const
    {
        std::string name;
        // Takes the last state that has begun, so the states must be in order of time. With states
        // from 0, 100 and 200 and the clock at 150 it is the second. The first one counts even if
        // its time is still to come.
        for (const Json& state : items.at(id)["states"])
            if (name.empty() || state["time"] <= backend.now() / 1000)
                name = state["name"];
        return name;
    }

    // Read from the copy, as of the last update of the club house. Throws if there is none.
    int constructions() const { return items.at(find("club_house"))["active_activities_data"].size(); }

    static std::string text(const Json& json) { return json; }

    // Must stay declared before gridId: the request that initialises gridId goes through ask(),
    // which may already write to this map.
    std::map<std::string, Json> items;
    const std::string gridId;
};

} // namespace

TEST(ReadyMadeGrounds, keepToTheRulesOfTheGrounds)
{
    for (const char* kind : { "new player", "running club" }) {
        LocalBackend backend({ .world = kind });
        backend.admit();
        backend.edit([](World& world) {
            for (auto& [id, player] : world.players) {
                const Grounds grounds(player, std::time(nullptr));
                // Collected in a pass of its own, as a road may come later in the list than what
                // it leads to. Only its first cell is entered, so a road counts as one cell.
                std::set<std::pair<int, int>> roads;
                for (const Json& item : player["items"]) {
                    EXPECT_NO_THROW(grounds.checkPlace(item)) << item;
                    if (localbackend::hasTag(localbackend::itemKind(item["item_id"]), "road"))
                        roads.emplace(item["first_horizontal_cell"], item["first_vertical_cell"]);
                }
                for (const Json& item : player["items"]) {
                    const Json& kind = localbackend::itemKind(item["item_id"]);
                    const int x = item["first_horizontal_cell"], y = item["first_vertical_cell"],
                              width = kind["width"], depth = kind["depth"];
                    bool isAtRoad = !localbackend::hasTag(kind, "reqiresConnection");
                    // Looks along the four sides but not at the corners. An item 2 wide and 3 deep
                    // at (10, 20) needs a road at row 19 or 23 in columns 10 to 11, or at column 9
                    // or 12 in rows 20 to 22.
                    for (int i = 0; i < width; ++i)
                        isAtRoad |= roads.contains({ x + i, y - 1 }) || roads.contains({ x + i, y + depth });
                    for (int i = 0; i < depth; ++i)
                        isAtRoad |= roads.contains({ x - 1, y + i }) || roads.contains({ x + width, y + i });
                    EXPECT_TRUE(isAtRoad) << "no road leads to " << item << " of " << player["user"]["name"];
                }
            }
        });
    }
}

TEST(Grid, buildsProducesAndPays)
{
    Manager manager("new player");
    const int before = manager.money();
    ASSERT_TRUE(manager.place("bar", "snack_bar"));
    ASSERT_TRUE(manager.place("bar", "snack_bar")) << "sent again after a lost answer: placed once";
    EXPECT_EQ(manager.money(), before - 900);
    EXPECT_EQ(manager.state("bar"), "Building");

    // The club house builds two things at a time.
    ASSERT_TRUE(manager.place("second", "snack_bar"));
    EXPECT_FALSE(manager.place("third", "snack_bar"));
    EXPECT_EQ(manager.constructions(), 2);
    EXPECT_FALSE(manager.ask("grid/ChangeState?flash_id=bar")) << "a construction takes its time";
    EXPECT_TRUE(manager.ask("grid/ChangeState?flash_id=bar&with_premium_money=1"));
    EXPECT_TRUE(manager.ask("grid/ChangeState?flash_id=bar&with_premium_money=1")) << "sent again";
    EXPECT_EQ(manager.user["premium_money"], 19);
    EXPECT_EQ(manager.state("bar"), "Producing");
    // The first snack bar is finished, the second one still under construction.
    EXPECT_EQ(manager.constructions(), 1);

    const int poor = manager.money();
    manager.backend.shiftClock(10 * 60'000);
    manager.ask("grid/ChangeState?flash_id=bar");
    // A full production is 90 in 15 minutes, so 10 minutes give 60. Collecting starts a new one,
    // and the 16 minutes below complete it: 60 + 90 = 150.
    EXPECT_NEAR(manager.money(), poor + 60, 1) << "two thirds of the production";
    manager.backend.shiftClock(16 * 60'000);
    // No request since the clock was shifted: the copy already holds the coming states with their
    // times.
    EXPECT_EQ(manager.state("bar"), "Produced");
    manager.ask("grid/ChangeState?flash_id=bar");
    EXPECT_NEAR(manager.money(), poor + 150, 1);
    EXPECT_THAT(manager.events, Contains(Key("User::REWARDS_RECEIVED")));
    EXPECT_EQ(manager.state("bar"), "Producing");
}

TEST(Grid, letsThePlayerChooseAProduction)
{
    Manager manager("running club");
    const std::string office = manager.find("office");
    EXPECT_EQ(manager.state(office), "Pending");
    const int before = manager.money();
    for (int i = 0; i < 2; ++i) // the second one sent again
        manager.ask("grid/ChangeState?profile_id=shop_14400&flash_id=" + office);
    EXPECT_EQ(manager.state(office), "Producing");
    // 4 * 3600 seconds are the 14400 in the name of the chosen production.
    manager.backend.shiftClock(4 * 3600'000);
    EXPECT_EQ(manager.state(office), "Produced");
    // The repeat finds the office Pending again and must neither pay twice nor start anything.
    for (int i = 0; i < 2; ++i)
        manager.ask("grid/ChangeState?profile_id=shop&flash_id=" + office);
    EXPECT_EQ(manager.state(office), "Pending");
    EXPECT_EQ(manager.money(), before + 1600);
}

TEST(Grid, goesOnWhileNobodyPlays)
{
    Manager manager("running club");
    const std::string fountain = manager.find("fountain"), castle = manager.find("bouncy_castle");
    EXPECT_TRUE(manager.place("stand", "stand"));
    const auto grid
        = [&] { return manager.ask("user/GetGrids?user=" + Manager::text(manager.user["id"]))[0]; };
    // The stand isn't finished yet, so its 500 seats are only announced. The copies are kept to
    // compare them with the grid a day later.
    const Json before = grid(), later = before["delayed_value_updates"][0];
    EXPECT_EQ(later["name"], "stadium_capacity");
    EXPECT_EQ(later["value"], before["stadium_capacity"].get<int>() + 500);

    const auto fans = [&]() -> int {
        return manager.ask("team/GetTeam?team=" + Manager::text(manager.user["team_id"]))["fans"];
    };
    const int fansBefore = fans();
    manager.backend.shiftClock(24 * 3600'000);
    EXPECT_EQ(fans(), fansBefore - 100) << "those of the castle have left with it";
    // Read after the request for the fans and before load(), so the points gained must come with
    // the answer to load().
    const int points = manager.user["experience_points"];
    manager.load();
    EXPECT_EQ(manager.state("stand"), "Pending");
    EXPECT_GT(manager.user["experience_points"], points) << "for what has been built";
    EXPECT_EQ(grid()["stadium_capacity"], later["value"]);
    EXPECT_EQ(manager.state(fountain), "Suffering");
    EXPECT_FALSE(manager.items.contains(castle)) << "stays for a day only";
    EXPECT_TRUE(manager.ask("grid/GetItemInstance?flash_id=" + castle));
}

TEST(Grid, movesUpgradesStoresAndSells)
{
    Manager manager("running club");
    const auto fans = [&]() -> int {
        return manager.ask("team/GetTeam?team=" + Manager::text(manager.user["team_id"]))["fans"];
    };
    const int fansBefore = fans();
    manager.place("shop", "snack_bar");
    EXPECT_EQ(fans(), fansBefore + 20);
    // Searched while the shop stands, so it is free for the move. The upgrade then names the place
    // where the shop already is.
    const std::string place = manager.roomFor("snack_bar");
    EXPECT_FALSE(manager.ask("grid/UpgradeItem?flash_id=shop" + place)) << "not while it is being built";
    manager.backend.shiftClock(60'000);
    EXPECT_TRUE(manager.ask("grid/MoveItem?flash_id=shop" + place));
    manager.backend.shiftClock(15 * 60'000);
    for (int i = 0; i < 2; ++i) // the second one sent again
        EXPECT_TRUE(manager.ask("grid/UpgradeItem?flash_id=shop" + place));
    EXPECT_EQ(manager.told("User::REWARDS_RECEIVED")["standard_money"], 90) << "what was ready to collect";
    EXPECT_EQ(manager.items["shop"]["item_id"], "snack_bar_2");
    EXPECT_EQ(manager.placeOf("shop"), place);

    const int before = manager.money();
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(manager.ask("grid/DestroyItem?flash_id=shop"));
    // Both requests succeed, but the shop is paid for once.
    EXPECT_EQ(manager.money(), before + 562);
    EXPECT_EQ(fans(), fansBefore);

    manager.place("tree", "tree");
    EXPECT_EQ(manager.money(), before + 562) << "the inventory had three";
    manager.ask("grid/StoreItem?flash_id=tree");
    // Three in the inventory, less the one placed, plus the one stored, makes three again.
    EXPECT_THAT(manager.ask("user/GetInventory"), Contains(Json { { "item_id", "tree" }, { "count", 3 } }));
}

TEST(Grid, movesWhatStandsOnAPieceOfGround)
{
    Manager manager("running club");
    const std::string ground = manager.find("ground_1");
    const int column = manager.items[ground]["first_horizontal_cell"],
              row = manager.items[ground]["first_vertical_cell"];
    // The id is "tree" though the kind is flowers; the backend goes by the kind.
    ASSERT_TRUE(manager.place("tree", "flowers", Manager::at(column + 2, row + 1))) << manager.refusal;
    EXPECT_TRUE(manager.ask("grid/MoveItem?flash_id=" + ground + Manager::at(10, 20))) << manager.refusal;
    manager.load();
    // The flowers keep their offset of (2, 1) from the ground, which now begins at (10, 20).
    EXPECT_EQ(manager.placeOf("tree"), Manager::at(12, 21));
}

TEST(Grid, refusesWhatIsNotAllowed)
{
    Manager manager("running club");
    // One search serves all rows, since refused requests leave the grounds as they are.
    const std::string room = manager.roomFor("snack_bar");
    for (const auto& [kind, where, why] :
        std::initializer_list<std::tuple<const char*, std::string, const char*>> {
            { "tree", Manager::at(12, 20), "what it needs below is missing" },
            { "mosaic", room, "what it needs below is missing" },
            { "tree", Manager::at(0, 0), "outside the grounds" },
            { "tree", manager.placeOf(manager.find("road")), "where Road stands" },
            { "club_house", room, "can't be more" },
            { "pitch", room, "isn't for sale" },
            { "snack_bar_2", room, "isn't for sale" },
        }) {
        EXPECT_FALSE(manager.place("new", kind, where)) << kind;
        // The next request overwrites the refusal, so it has to be checked before anything else is
        // asked.
        EXPECT_THAT(manager.refusal, HasSubstr(why)) << kind;
    }
    for (const auto& [request, kind, why] :
        std::initializer_list<std::tuple<const char*, const char*, const char*>> {
            { "grid/StoreItem", "club_house", "not storeable" },
            { "grid/StoreItem", "square", "what it needs below is missing" },
            { "grid/DestroyItem", "pitch", "not destroyable" },
            { "grid/MoveItem", "ground", "not moveable" },
            { "cheat/MoveItem", "tree", "Only editors" },
        }) {
        EXPECT_FALSE(manager.ask(std::string(request) + "?flash_id=" + manager.find(kind))) << request;
        EXPECT_THAT(manager.refusal, HasSubstr(why)) << kind;
    }
    // Unlike the cheat/MoveItem above, this one is open to players.
    EXPECT_TRUE(manager.ask("cheat/DestroyItem?flash_id=" + manager.find("road")));
}
