#include "localbackend/Catalogue.h"
#include "localbackend/LocalBackend.h"

#include <httplib.h>

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Json;

namespace {

/// A player on his grounds. Remembers what the server events tell, as the game does.
class Manager {
public:
    explicit Manager(const std::string& world)
        : backend({ .world = world })
    {
        backend.start();
        user = backend.admit();
        const Json grid = ask("user/GetGrids?grid_version=2&user=" + text(user["id"]))[0];
        gridId = text(grid["id"]);
        for (const Json& item :
            ask("grid/GetItemInstances?grid=" + gridId + "&user=" + text(user["user_server_id"])))
            items[item["flash_id"]] = item;
    }

    /// The answer's data; null when the backend refused.
    Json ask(const std::string& request)
    {
        httplib::Client http("127.0.0.1", backend.port());
        const Json answer = Json::parse(http.Get("/index.php/api/" + request)->body);
        for (const Json& event : answer["events"]) {
            events.push_back(event["name"]);
            if (event["name"] == "User::UPDATED")
                user = event["values"];
            if (event["name"] == "ItemInstance::UPDATED")
                items[event["values"]["flash_id"]] = event["values"];
        }
        return answer["status"] == 1 ? answer["data"] : Json();
    }

    bool place(const std::string& id, const std::string& kind, int column, int row)
    {
        return !ask("grid/PlaceItem?flash_id=" + id + "&item=" + kind + "&grid=" + gridId
            + "&first_horizontal_cell=" + std::to_string(column)
            + "&first_vertical_cell=" + std::to_string(row) + "&position_angle=N&with_premium_money=0")
                    .is_null();
    }

    std::string state(const std::string& id) const
    {
        std::string name;
        for (const Json& state : items.at(id)["states"])
            if (name.empty() || state["time"] <= backend.now() / 1000)
                name = state["name"];
        return name;
    }

    int money() const { return user["standard_money"]; }

    static std::string text(const Json& json) { return json; }

    LocalBackend backend;
    Json user;
    std::string gridId;
    std::map<std::string, Json> items;
    std::vector<std::string> events;
};

} // namespace

TEST(ReadyMadeWorlds, standAsTheRulesOfTheGroundsWant)
{
    for (const char* world : { "new player", "running club" }) {
        Manager manager(world);
        std::map<std::pair<int, int>, std::vector<std::string>> cells;
        const auto eachCell = [&](const Json& item, int margin, const auto& visit) {
            const Json& kind = localbackend::itemKind(item["item_id"]);
            const int x = item["first_horizontal_cell"], y = item["first_vertical_cell"];
            for (int i = x - margin; i < x + kind["width"].get<int>() + margin; ++i)
                for (int j = y - margin; j < y + kind["depth"].get<int>() + margin; ++j)
                    visit(cells[{ i, j }]);
        };
        for (const auto& [id, item] : manager.items)
            eachCell(item, 0, [&](auto& cell) { cell.push_back(item["item_id"]); });

        for (const auto& [id, item] : manager.items) {
            const Json& kind = localbackend::itemKind(item["item_id"]);
            const std::string name = item["item_id"];
            eachCell(item, 0, [&](const auto& cell) {
                std::vector<std::string> siblings;
                for (const std::string& other : cell)
                    if (localbackend::itemKind(other)["mandatory_parent_item_ids"]
                        == kind["mandatory_parent_item_ids"])
                        siblings.push_back(other);
                EXPECT_THAT(siblings, ElementsAre(name)) << "share a cell in the world " << world;
                for (const std::string parent : kind["mandatory_parent_item_ids"])
                    EXPECT_THAT(cell, Contains(parent)) << "under " << name << " in the world " << world;
            });
            bool isAtRoad = false;
            eachCell(item, 1,
                [&](const auto& cell) { isAtRoad |= std::count(cell.begin(), cell.end(), "road") > 0; });
            EXPECT_TRUE(isAtRoad || !localbackend::hasTag(kind, "reqiresConnection")) << name;
        }
    }
}

TEST(Grid, buildsProducesAndPays)
{
    Manager manager("new player");
    const int before = manager.money();
    ASSERT_TRUE(manager.place("bar", "snack_bar", 22, 17));
    ASSERT_TRUE(manager.place("bar", "snack_bar", 22, 17)) << "sent again after a lost answer: placed once";
    EXPECT_EQ(manager.money(), before - 900);
    EXPECT_EQ(manager.state("bar"), "Building");

    // The club house builds two things at a time.
    ASSERT_TRUE(manager.place("second", "snack_bar", 22, 20));
    EXPECT_FALSE(manager.place("third", "snack_bar", 17, 23));
    EXPECT_THAT(manager.items, Contains(Pair(_, Truly([](const Json& item) {
        return item["item_id"] == "club_house" && item["active_activities_data"].size() == 2;
    }))));
    EXPECT_FALSE(manager.place("ground", "ground", 25, 15)) << "costs more than there is";

    EXPECT_TRUE(manager.ask("grid/ChangeState?flash_id=bar&with_premium_money=1"))
        << "finishes the construction";
    EXPECT_EQ(manager.user["premium_money"], 19);
    EXPECT_EQ(manager.state("bar"), "Producing");

    const int poor = manager.money();
    manager.backend.shiftClock(10 * 60'000);
    manager.ask("grid/ChangeState?flash_id=bar");
    EXPECT_NEAR(manager.money(), poor + 60, 1) << "two thirds of the production";
    manager.backend.shiftClock(16 * 60'000);
    EXPECT_EQ(manager.state("bar"), "Produced");
    manager.ask("grid/ChangeState?flash_id=bar");
    EXPECT_NEAR(manager.money(), poor + 150, 1);
    EXPECT_THAT(manager.events, Contains("User::REWARDS_RECEIVED"));
    EXPECT_EQ(manager.state("bar"), "Producing");
}

TEST(Grid, movesUpgradesStoresAndSells)
{
    Manager manager("running club");
    manager.place("shop", "fan_shop", 0, 0);
    manager.ask("grid/MoveItem?flash_id=shop&first_horizontal_cell=3&first_vertical_cell=4&position_angle=E");
    manager.ask(
        "grid/UpgradeItem?flash_id=shop&first_horizontal_cell=3&first_vertical_cell=4&position_angle=E");
    EXPECT_EQ(manager.items["shop"]["item_id"], "fan_shop_2");
    EXPECT_EQ(manager.items["shop"]["first_horizontal_cell"], 3);

    const int before = manager.money();
    EXPECT_TRUE(manager.ask("grid/DestroyItem?flash_id=shop"));
    EXPECT_EQ(manager.money(), before + 2187);
    EXPECT_EQ(manager.ask("grid/MoveItem?flash_id=shop"), nullptr);

    manager.place("tree", "tree", 0, 0);
    EXPECT_EQ(manager.money(), before + 2187) << "the inventory had three";
    manager.ask("grid/StoreItem?flash_id=tree");
    EXPECT_THAT(manager.ask("user/GetInventory"), Contains(Json { { "item_id", "tree" }, { "count", 3 } }));
}
