#include "Guest.h"

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Json;

namespace {

const std::string EMBLEM = "%7B%22shape%22%3A3%2C%22icons%22%3A%5B%5D%7D";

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

    const Json team
        = guest.ask("team/CreateTeam?club=heide&logo_data=" + EMBLEM + "&name=K%26Q%20%F0%9F%A6%8A");
    EXPECT_EQ(team["name"], "K&Q 🦊");
    EXPECT_EQ(team["logo_data"]["shape"], 3);
    EXPECT_EQ(team["club_id"], "heide");
    EXPECT_EQ(guest.teamId(), team["id"]);
    EXPECT_EQ(guest.ask("team/CreateTeam?logo_data=" + EMBLEM + "&name=K%26Q%20%F0%9F%A6%8A"), team)
        << "sent again after a lost answer";

    std::map<std::string, std::string> positions;
    std::set<std::string> names;
    for (const Json& player : guest.ask("player/GetPlayersByTeam?team=" + guest.teamId())) {
        positions[player["id"]] = player["player_type"];
        names.insert(text(player["firstname"]) + text(player["lastname"]));
        EXPECT_EQ(player["team_id"], team["id"]);
        EXPECT_EQ(player["domain_type"], "Player");
        for (const std::string value : { "offense", "midfield", "defense" })
            EXPECT_LE(player["base_" + value], player[value + "_maximum_value"]);
    }
    EXPECT_EQ(positions.size(), 18);
    EXPECT_GT(names.size(), 15);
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
    EXPECT_EQ(guest.ask("team/ChangeLogo?logo_data=%7B&team=" + id), nullptr);
    ASSERT_EQ(guest.events.back().first, "Team::UPDATED");
    const Json team = guest.ask("team/GetTeam?team=" + id);
    EXPECT_EQ(team, guest.events.back().second);
    EXPECT_EQ(team["name"], "Rovers");
    EXPECT_EQ(team["logo_data"]["shape"], 3);
    EXPECT_EQ(guest.ask("team/GetTeams?teams=nobody," + id), Json::array({ team }));
}
