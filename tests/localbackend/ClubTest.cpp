/*
 * Plays a club's life against the local backend: founding it, its name, line-up, transfers,
 * treatment, training and ageing. Each test makes its own guest, sends requests as a client would,
 * and compares the answers with the events told and the money left. A refused request answers
 * null. Requests that may be sent again after a lost answer must give the same result without a
 * second charge. Time passes by shifting the backend's clock, and states that are hard to reach by
 * play are written into its world.
 */
#include "Guest.h"

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Json;

namespace {

// Percent-encoded, so that it can stand in a query; the tests read the shape back as 3.
const std::string EMBLEM = "%7B%22shape%22%3A3%2C%22icons%22%3A%5B%5D%7D";

// Turns a JSON string into a std::string by the implicit conversion, where an operator or a
// template would otherwise see a Json.
std::string text(const Json& json) { return json; }

} // namespace

TEST(Clubs, areFoundedOnceWithASquadThatCanPlay)
{
    Guest guest("new player");
    EXPECT_FALSE(guest.user.contains("team_id"));
    for (const char* name :
        { "Abc", "Fourteen signs", "%20%20%20%20%20", "Marta%20FC", "%E2%9A%BD%E2%9A%BD" })
        EXPECT_EQ(guest.ask("team/CreateTeam?club=heide&logo_data=" + EMBLEM + "&name=" + name), nullptr)
            << name;

    // Five characters with an ampersand, which has to arrive as %26 or it would end the parameter.
    const Json team
        = guest.ask("team/CreateTeam?club=heide&logo_data=" + EMBLEM + "&name=K%26Q%20%F0%9F%A6%8A");
    EXPECT_EQ(team["name"], "K&Q 🦊");
    EXPECT_EQ(team["logo_data"]["shape"], 3);
    EXPECT_EQ(team["club_id"], "heide");
    EXPECT_EQ(guest.teamId(), team["id"]);
    // The repeated request leaves out the club and still gets the team founded before, unchanged.
    EXPECT_EQ(guest.ask("team/CreateTeam?logo_data=" + EMBLEM + "&name=K%26Q%20%F0%9F%A6%8A"), team)
        << "sent again after a lost answer";

    std::map<std::string, std::string> positions;
    std::set<std::string> names;
    for (const Json& player : guest.ask("player/GetPlayersByTeam?team=" + guest.teamId())) {
        positions[player["id"]] = player["player_type"];
        names.insert(text(player["firstname"]) + text(player["lastname"]));
        EXPECT_EQ(player["team_id"], team["id"]);
        EXPECT_EQ(player["domain_type"], "Player");
        // No footballer may start above the limit of his own values.
        for (const std::string value : { "offense", "midfield", "defense" })
            EXPECT_LE(player["base_" + value], player[value + "_maximum_value"]);
    }
    EXPECT_EQ(positions.size(), 18);
    // Names may coincide now and then, so 18 different ones aren't asked for.
    EXPECT_GT(names.size(), 15);
    // One, four, four and two make the eleven of a match, and each has to play in his own
    // position.
    for (auto [position, count] :
        { std::pair { "keeper", 1 }, { "defender", 4 }, { "midfielder", 4 }, { "offender", 2 } }) {
        EXPECT_EQ(team["line_up"][position].size(), count);
        for (const std::string id : team["line_up"][position])
            EXPECT_EQ(positions[id], position);
    }
}

TEST(Clubs, changeTheirNameAndEmblem)
{
    Guest guest("running club");
    const std::string id = guest.teamId();
    EXPECT_EQ(guest.ask("team/ChangeName?logo_data=null&name=Marta%20FC&team=" + id), nullptr) << "taken";
    EXPECT_TRUE(guest.ask("team/ChangeName?logo_data=null&name=Rovers&team=" + id));
    EXPECT_TRUE(guest.ask("team/ChangeLogo?logo_data=" + EMBLEM + "&team=" + id));
    // A lone opening brace isn't complete JSON, so the emblem is refused and the one set before
    // stays.
    EXPECT_EQ(guest.ask("team/ChangeLogo?logo_data=%7B&team=" + id), nullptr);
    ASSERT_EQ(guest.events.back().first, "Team::UPDATED");
    const Json team = guest.ask("team/GetTeam?team=" + id);
    // The event carries the whole team, the same as a request for it returns.
    EXPECT_EQ(team, guest.events.back().second);
    EXPECT_EQ(team["name"], "Rovers");
    EXPECT_EQ(team["logo_data"]["shape"], 3);
    // Ids that nobody has are left out of the answer and don't make it fail.
    EXPECT_EQ(guest.ask("team/GetTeams?teams=nobody," + id), Json::array({ team }));
}

TEST(Clubs, saveALineUpThatTheRulesAllow)
{
    Guest guest("running club");
    const Json lineUp = guest.ask("team/GetTeam?team=" + guest.teamId())["line_up"];
    const auto joined = [](const Json& ids) {
        std::string all;
        for (const std::string id : ids)
            all += (all.empty() ? "" : ",") + id;
        return all;
    };
    // Varies only the keeper and the defenders; midfield and attack are sent as they were.
    const auto save = [&](const std::string& keeper, const std::string& defender) {
        return guest.ask("team/SetLineUp?team=" + guest.teamId() + "&keeper=" + keeper
            + "&defender=" + defender + "&midfielder=" + joined(lineUp["midfielder"])
            + "&offender=" + joined(lineUp["offender"]));
    };
    const std::string keeper = lineUp["keeper"][0], defender = lineUp["defender"][0];
    EXPECT_EQ(save(defender, ""), nullptr) << "out of position";
    EXPECT_EQ(save(keeper, defender + "," + defender), nullptr) << "twice";
    // An unknown id is dropped and the rest is saved.
    EXPECT_TRUE(save(keeper, "gone," + defender));
    EXPECT_EQ(guest.events.back().first, "Team::VALUES_UPDATED");
    // One keeper, one defender, four midfielders and two offenders.
    EXPECT_EQ(guest.events.back().second["num_players"], 8);
    EXPECT_EQ(
        guest.ask("team/GetTeam?team=" + guest.teamId())["line_up"]["defender"], Json::array({ defender }));

    EXPECT_TRUE(guest.ask("team/SetTactics?hardness=70&tactical_alignment=-100"));
    EXPECT_EQ(guest.ask("team/SetTactics?hardness=101&tactical_alignment=0"), nullptr);
    // The refused request carried an alignment of 0 as well; -100 shows that nothing of it was
    // kept.
    EXPECT_EQ(guest.ask("team/GetTeam?team=" + guest.teamId())["tactical_alignment"], -100);
}

TEST(TransferMarket, sellsAndBuysWhatTheClubCanPay)
{
    Guest guest("running club");
    const auto squad = [&] { return guest.ask("player/GetPlayersByTeam?team=" + guest.teamId()); };
    // The text goes to the end of the query, so a filter can be passed along with the page, as is
    // done for the keepers below.
    const auto market = [&](const std::string& page) {
        return Json(guest.ask("player/GetPlayersFromTransferMarket?page=" + page)["result_data"]);
    };
    const Json players = market("1");
    EXPECT_EQ(players.size(), 30);
    EXPECT_EQ(guest.ask("player/GetPlayersFromTransferMarket?page=1")["result_size"], 90);
    std::set<std::string> ids;
    // Three pages of 30 hold all 90, so the fourth must add no new id.
    for (const char* page : { "1", "2", "3", "4" })
        for (const Json& player : market(page))
            ids.insert(text(player["id"]));
    EXPECT_EQ(ids.size(), 90) << "each on one page";
    for (const Json& player : market("1&player_type=keeper"))
        EXPECT_EQ(player["player_type"], "keeper");

    const int money = guest.money();
    // Takes a footballer who costs something and can be paid with standard money, so that the
    // balance has to change.
    const Json player = *std::ranges::find_if(players, [&](const Json& player) {
        return !player["is_premium_player"] && player["price"] > 0 && player["price"] <= money;
    });
    const std::string buy
        = "player/BuyPlayerFromTransferMarket?with_premium_money=0&player=" + text(player["id"]);
    const int price = player["price"];
    guest.backend.edit([&](localbackend::World& world) { // as accounts of earlier versions have it
        // The squad has 25 already, so a limit of 25 would refuse the purchase if it were still
        // applied.
        world.players[text(guest.user["id"])]["team"]["player_limit"] = 25;
    });
    EXPECT_TRUE(guest.ask(buy));
    // The answer is yes again, but the money below shows that the price was taken once.
    EXPECT_TRUE(guest.ask(buy)) << "sent again after a lost answer";
    EXPECT_EQ(guest.money(), money - price);
    EXPECT_EQ(guest.events.back().first, "Player::BOUGHT");
    EXPECT_EQ(guest.events.back().second["team_id"], guest.teamId());
    EXPECT_EQ(squad().size(), 26);

    const std::string sell = "player/AddPlayerToTransferMarket?with_premium_money=0&player=";
    EXPECT_TRUE(guest.ask(sell + text(player["id"])));
    // Selling again is answered alike and must not pay twice.
    EXPECT_TRUE(guest.ask(sell + text(player["id"])));
    // The half is a whole number: a price of 501 would bring 250.
    EXPECT_EQ(guest.money(), money - price + price / 2) << "half of it is gone";
    EXPECT_EQ(guest.events.back().first, "Player::SOLD");
    // Who was just sold comes first on the market.
    EXPECT_EQ(market("1")[0]["id"], player["id"]);

    guest.backend.edit([&](localbackend::World& world) {
        // Only these two values are replaced; update leaves the rest of the user as it is.
        world.players[text(guest.user["id"])]["user"].update(
            { { "standard_money", 0 }, { "premium_money", 0 } });
    });
    EXPECT_EQ(guest.ask(buy), nullptr) << "can't pay";
    int sold = 0;
    // The squad is asked for once, before the loop, so the list doesn't shrink while its members
    // are sold. Of 25, seven go before the backend refuses.
    for (const Json& own : squad())
        sold += !guest.ask(sell + text(own["id"])).is_null();
    EXPECT_EQ(sold, 7);
    EXPECT_EQ(squad().size(), 18) << "enough for a match remain";
}

TEST(Footballers, areHealedAndRefreshedForTheAgreedPrice)
{
    Guest guest("running club");
    std::string hurt, tired;
    int missing = 0;
    for (const Json& player : guest.ask("player/GetPlayersByTeam?team=" + guest.teamId())) {
        // The club is expected to have someone injured and someone tired. Of several, the last one
        // found is used.
        if (player["injuries_data"]["time"] > 0)
            hurt = player["id"];
        if (player["freshness"] < 90) {
            tired = player["id"];
            missing = 100 - player["freshness"].get<int>();
            // The last of the planned updates has to lie in the future, or the footballer would
            // stay tired.
            const Json& last = player["delayed_value_updates"].back();
            EXPECT_GT(last["time"], guest.backend.now()) << "rest brings back the rest";
        }
    }
    // Each unit of premium money restores 20, and a started 20 costs a whole one: 45 missing make
    // (45 + 19) / 20 = 3.
    const int premium = guest.premium(), price = (missing + 19) / 20;
    const auto refresh = [&](int offered) {
        return guest.ask(
            "player/BoostFreshness?players=" + tired + "&with_premium_money=" + std::to_string(offered));
    };
    EXPECT_TRUE(refresh(price - 1)) << "a match may have ended since the price was told";
    // With 45 missing and 2 offered, freshness goes from 55 to 95.
    EXPECT_EQ(guest.told("Player::UPDATED")["freshness"], 100 - missing + 20 * (price - 1));
    EXPECT_TRUE(refresh(1));
    // The last unit brings more than is missing, so the value has to stop at 100.
    EXPECT_EQ(guest.told("Player::UPDATED")["freshness"], 100);
    EXPECT_TRUE(refresh(price)) << "fresh already: costs nothing";
    // Both payments together make the full price, and the third request took nothing.
    EXPECT_EQ(guest.premium(), premium - price);

    EXPECT_TRUE(guest.ask("player/HealPlayers?with_premium_money=12&players=" + hurt));
    EXPECT_EQ(guest.events.back().first, "Player::UPDATED");
    EXPECT_EQ(guest.events.back().second["injuries_data"]["time"], 0);
    // Only asks that healing costs something; the 12 is what the client offers.
    EXPECT_LT(guest.premium(), premium - price);
}

TEST(Footballers, trainAndTire)
{
    Guest guest("running club");
    std::string ids;
    std::map<std::string, Json> before;
    for (const Json& player : guest.ask("player/GetPlayersByTeam?team=" + guest.teamId()))
        if (player["injuries_data"]["time"] == 0 && before.size() < 2) {
            before[player["id"]] = player;
            ids += (ids.empty() ? "" : ",") + text(player["id"]);
        }
    const auto start = [&](const std::string& training) {
        return guest.ask(
            "player/StartTraining?with_premium_money=0&training=" + training + "&players=" + ids);
    };
    const int money = guest.money();
    EXPECT_EQ(start("free_kicks"), nullptr) << "takes a better training ground";
    const Json entries = start("shooting");
    ASSERT_EQ(entries.size(), 2);
    // In seconds, while the clock below is shifted by the same time in milliseconds.
    EXPECT_EQ(entries[0]["finished_timestamp"].get<int>() - entries[0]["started_timestamp"].get<int>(), 180);
    EXPECT_EQ(start("shooting"), entries) << "sent again after a lost answer";
    // Both trainings together cost 240, and the repeated start added nothing.
    EXPECT_EQ(guest.money(), money - 240);
    EXPECT_EQ(start("passing"), nullptr) << "nobody trains twice at once";
    EXPECT_EQ(guest.ask("team/GetTrainingInstances?team=" + guest.teamId()), entries);

    guest.events.clear();
    // Exactly the length of the training, so it has to count as finished at its very end and not a
    // moment later.
    guest.backend.shiftClock(180'000);
    guest.ask("user/GetAsynchronousEvents");
    // Each of the two footballers gets one event for the training and one for his new values.
    for (const char* event : { "TrainingInstance::FINISHED", "Player::UPDATED" })
        EXPECT_EQ(std::count_if(guest.events.begin(), guest.events.end(),
                      [&](const auto& told) { return told.first == event; }),
            2);
    for (const auto& [event, values] : guest.events)
        if (event == "TrainingInstance::FINISHED") {
            EXPECT_EQ(values["offense"], 2);
            EXPECT_EQ(values["defense"], 0);
            EXPECT_EQ(values["freshness"], -8);
        } else if (event == "Player::UPDATED") {
            const Json& old = before[values["id"]];
            // What the training told has to be what was added to the footballer: two more in
            // offense and eight less in freshness.
            EXPECT_EQ(values["base_offense"], old["base_offense"].get<int>() + 2);
            EXPECT_EQ(values["freshness"], old["freshness"].get<int>() - 8);
        }
    EXPECT_EQ(guest.ask("team/GetTrainingInstances?team=" + guest.teamId()), Json::array());

    const int premium = guest.premium();
    ASSERT_EQ(start("recovery").size(), 2);
    // The offer goes last, so that the same request can be sent with one unit and with two.
    const std::string finish
        = "player/FinishTrainingInstantly?time_left=300000&players=" + ids + "&with_premium_money=";
    EXPECT_EQ(guest.ask(finish + "1"), nullptr) << "one for each of them";
    EXPECT_TRUE(guest.ask(finish + "2"));
    EXPECT_EQ(guest.premium(), premium - 2);
    EXPECT_EQ(guest.ask("team/GetTrainingInstances?team=" + guest.teamId()), Json::array());

    // Selling a footballer in the middle of his training has to end it, while the other one trains
    // on.
    ASSERT_EQ(start("recovery").size(), 2);
    EXPECT_TRUE(
        guest.ask("player/AddPlayerToTransferMarket?with_premium_money=0&player=" + before.begin()->first));
    EXPECT_EQ(guest.ask("team/GetTrainingInstances?team=" + guest.teamId()).size(), 1)
        << "who is sold is gone";
}

TEST(Footballers, trainOnWhileTheirGroundIsUpgraded)
{
    Guest guest("running club");
    std::map<std::string, std::set<std::string>> offers;
    // Gathers the names of the trainings by the ground that offers them.
    for (const Json& training : guest.ask("game/GetAllTrainings"))
        offers[training["item_id"]].insert(text(training["name"]));
    // The better ground has to offer all that the lesser one does, or an upgrade would take
    // trainings away.
    for (const std::string& name : offers["training_ground"])
        EXPECT_TRUE(offers["training_ground_2"].count(name)) << name;

    Json ground;
    for (const Json& item : guest.ask("grid/GetItemInstances?grid=" + text(guest.user["grid_id"])))
        if (item["item_id"] == "training_ground")
            ground = item;
    EXPECT_TRUE(guest.ask("grid/UpgradeItem?flash_id=" + text(ground["flash_id"]) + "&position_angle=N"
        + "&first_horizontal_cell=" + ground["first_horizontal_cell"].dump()
        + "&first_vertical_cell=" + ground["first_vertical_cell"].dump()));
    const std::string id = guest.ask("player/GetPlayersByTeam?team=" + guest.teamId())[0]["id"];
    // The upgrade has just been started and the clock hasn't moved, yet the training is accepted.
    EXPECT_EQ(
        guest.ask("player/StartTraining?with_premium_money=0&training=shooting_2&players=" + id).size(), 1);
}

TEST(Footballers, growOldAndMakeRoomForYoungOnes)
{
    Guest guest("running club");
    const auto ages = [&] {
        std::map<std::string, int> ages;
        for (const Json& player : guest.ask("player/GetPlayersByTeam?team=" + guest.teamId()))
            ages[player["id"]] = player["age"];
        return ages;
    };
    std::map<std::string, int> before = ages(), told;
    for (int year = 0; year < 25; ++year) {
        guest.events.clear();
        // Four days in milliseconds, which make one year of a footballer's life.
        guest.backend.shiftClock(4 * 24 * 3600'000);
        // This request also brings the events of the year, so it has to come before they are
        // counted.
        const auto now = ages();
        // However many retire, enough for a match have to remain each year.
        EXPECT_GE(now.size(), 18);
        for (const auto& [id, age] : now)
            EXPECT_TRUE(!before.count(id) || before[id] + 1 == age) << "a year in four days";
        before = now;
        for (const auto& [event, values] : guest.events)
            ++told[event];
    }
    EXPECT_GE(told["Player::RETIRED"], 25) << "all who were there at first";
    EXPECT_GE(told["Player::WILL_RETIRE"], 25);
    // All 25 of the first squad are gone and at least 18 are there, so at least 18 must have come
    // in.
    EXPECT_GE(told["Player::ADDED"], 18);
}
