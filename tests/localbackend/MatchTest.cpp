#include "Guest.h"

#include "localbackend/MatchPlay.h"

#include <gmock/gmock.h>

using namespace testing;
using localbackend::has;
using localbackend::Json;

namespace {

/// Plays for a running club and watches its matches, as the game does.
class Coach : public Guest {
public:
    Coach()
        : Guest("running club")
    {
    }

    Json next() { return ask("tournament/GetPendingMatches?team=" + teamId()).at(0); }
    Json load(const Json& match)
    {
        return ask("tournament/GetMatches?matches=" + match["id"].get<std::string>())[0];
    }
    Json squad() { return ask("player/GetPlayersByTeam?team=" + teamId()); }
    /// From the keeper to the offence.
    std::vector<std::string> lineUp()
    {
        std::vector<std::string> ids;
        const Json zones = ask("team/GetTeam?team=" + teamId())["line_up"];
        for (const char* zone : { "keeper", "defender", "midfielder", "offender" })
            ids.insert(ids.end(), zones[zone].begin(), zones[zone].end());
        return ids;
    }
};

std::string joined(const std::vector<std::string>& ids)
{
    std::string list;
    for (const std::string& id : ids)
        list += (list.empty() ? "" : ",") + id;
    return list;
}

} // namespace

TEST(MatchDay, isServedPieceByPieceAndEndsWithAResult)
{
    Coach coach;
    const Json coming = coach.next();
    EXPECT_EQ(coming["home_team_id"], coach.teamId());
    EXPECT_FALSE(coming["is_finished"]);
    EXPECT_GT(coming["guest_team_strength"]["offense"], 0);
    const std::int64_t start = coming["start_timestamp"];
    const int contracts = coach.user["contracts"];
    const auto moraleOf = [&](const std::string& team) {
        return coach.ask("team/GetTeam?team=" + team)["morale"].get<int>();
    };
    const int guestsMorale = moraleOf(coming["guest_team_id"]);
    coach.backend.edit([&](localbackend::World& world) { // so that the hosts win
        for (auto* clubs : { &world.players, &world.clubs })
            for (auto& [id, club] : *clubs)
                if (club.count("squad") && club["team"]["id"] == coming["guest_team_id"])
                    for (Json& footballer : club["squad"])
                        for (const char* value : { "base_offense", "base_midfield", "base_defense" })
                            footballer[value] = 5;
    });

    std::vector<std::string> segments;
    int goals[] = { 0, 0 };
    std::set<std::string> types;
    Json match;
    coach.waitUntil(start);
    for (int n = 0; n < localbackend::SEGMENTS; ++n) {
        match = coach.load(coming);
        ASSERT_FALSE(match["is_finished"]);
        const Json& half = match["halftimes_data"].back();
        const Json& segment = half["halftime_segments_data"].back();
        EXPECT_FALSE(segment["is_finished"]) << n;
        segments.push_back(segment["id"]);
        double highlights = 0;
        for (const Json& move : segment["moves"])
            for (const Json& event : move["events"]) {
                EXPECT_FALSE(move["has_countdown"]) << "no card was chosen";
                highlights += event["duration"].get<double>();
                EXPECT_THAT(event["intro"].get<std::string>(), AllOf(Not(IsEmpty()), Not(HasSubstr("%"))));
                if (event["type"] == 1)
                    ++goals[event["team_id"] != match["home_team_id"]];
            }
        EXPECT_LE(highlights, segment["duration"]) << "the game needs the time to show them";
        const std::int64_t end = segment["start_timestamp"].get<int>() + segment["duration"].get<int>();
        coach.waitUntil(end);
        if (n == 7) {
            match = coach.load(coming);
            EXPECT_TRUE(match["halftimes_data"][0]["is_finished"]) << "the break";
            EXPECT_EQ(match["halftimes_data"].size(), 1);
            coach.waitUntil(end + localbackend::PAUSE);
        }
    }
    EXPECT_EQ(std::set(segments.begin(), segments.end()).size(), localbackend::SEGMENTS);
    EXPECT_LT(coach.user["contracts"], contracts);

    match = coach.load(coming);
    EXPECT_TRUE(match["is_finished"]);
    EXPECT_EQ(match["home_result"], goals[0]);
    EXPECT_EQ(match["guest_result"], goals[1]);
    EXPECT_EQ(coach.told("User::MATCH_REWARDS_RECEIVED")["match_id"], match["id"]);
    EXPECT_GT(match["rewards"]["visitors"], 0);
    ASSERT_GT(goals[0], goals[1]);
    EXPECT_GT(match["rewards"]["morale_difference"], 0);
    EXPECT_LT(moraleOf(coming["guest_team_id"]), guestsMorale) << "they have lost";
    EXPECT_NEAR(match["rewards"]["experience_points"], 1200 / 10, 30) << "ten matches bring a level";
    EXPECT_EQ(match["rewards"]["contracts"], coach.user["contracts"].get<int>() - contracts);
    EXPECT_THAT(match["rewards"]["player_effects"],
        Contains(ResultOf([](const Json& effect) { return effect["freshness"].get<int>(); }, Lt(0))));

    const std::string gift = "actioncard/CollectLootItemsForMatch?match=" + match["id"].get<std::string>();
    EXPECT_TRUE(coach.ask(gift));
    EXPECT_EQ(coach.told("LootItemInventory::ADDED")["loot_item_id"], match["rewards"]["loot_items"][0]);
    coach.events.clear();
    EXPECT_TRUE(coach.ask(gift));
    EXPECT_EQ(coach.told("LootItemInventory::ADDED"), nullptr) << "once only";
}

TEST(MatchDay, isMissedByThoseWhoTrain)
{
    for (const std::int64_t comesBackAfter : { 0, 24 * 3600 }) {
        Coach coach;
        const Json coming = coach.next();
        const auto lineUp = coach.lineUp();
        const std::vector<std::string> trained(lineUp.begin() + 1, lineUp.begin() + 6);
        ASSERT_TRUE(
            coach.ask("player/StartTraining?training=match_play&players=" + joined(trained)).is_array());
        coach.waitUntil(coming["start_timestamp"].get<std::int64_t>() + comesBackAfter);
        EXPECT_FALSE(coach.load(coming)["is_canceled"]);
        coach.backend.edit([&](localbackend::World& world) {
            const Json& match = world.common["matches"][coming["id"].get<std::string>()];
            const Json& played = match["contracted"][coach.teamId()];
            EXPECT_EQ(played.size(), 7) << "six and one who was fetched";
            EXPECT_EQ(std::ranges::count_if(played, [&](const Json& id) { return has(trained, id); }), 1);
        });
    }
}

TEST(MatchDay, isLostByWhoCantFieldSeven)
{
    for (const int second : { -10, 120 }) {
        Coach coach;
        const Json coming = coach.next();
        const int morale = coach.ask("team/GetTeam?team=" + coach.teamId())["morale"];
        coach.waitUntil(coming["start_timestamp"].get<std::int64_t>() + second);
        ASSERT_TRUE(coach.ask("team/SetLineUp?keeper=&defender=&midfielder=&offender="));
        coach.backend.shiftClock(30'000);
        const Json match = coach.load(coming);
        EXPECT_TRUE(match["is_canceled"] && match["is_finished"]);
        EXPECT_EQ(match["home_result"], 0);
        EXPECT_EQ(match["guest_result"], 3);
        EXPECT_LT(coach.ask("team/GetTeam?team=" + coach.teamId())["morale"], morale);
    }
}

TEST(MatchDay, hurtsPlayersUntilTheyAreHealed)
{
    Coach coach;
    const Json coming = coach.next();
    const auto sideOf = [&](const std::string& team) {
        localbackend::Side side { coach.ask("team/GetTeam?team=" + team), Json::object() };
        for (const Json& player : coach.ask("player/GetPlayersByTeam?team=" + team))
            side.players[player["id"].get<std::string>()] = player;
        return side;
    };
    const auto home = sideOf(coming["home_team_id"]), guest = sideOf(coming["guest_team_id"]);
    const auto hurtsAHost = [&](const std::string& id) {
        Json match { { "id", id }, { "start_timestamp", 0 }, { "halftimes_data", Json::array() },
            { "incidents", Json::array() } };
        playOn(match, home, guest, 0);
        const Json& incidents = match["incidents"];
        return !incidents.empty() && incidents[0]["type"] == localbackend::INJURY
            && incidents[0]["team_id"] == coach.teamId();
    };
    std::string id = "1"; // which decides what happens in a match
    while (!hurtsAHost(id))
        id += "1";
    const Json match { { "id", id } };
    coach.backend.edit([&](localbackend::World& world) {
        Json& matches = world.common["matches"];
        matches[id] = matches[coming["id"].get<std::string>()];
        matches[id]["id"] = id;
        matches.erase(coming["id"].get<std::string>());
    });

    coach.waitUntil(coming["start_timestamp"]);
    coach.load(match);
    const Json player = coach.told("Player::UPDATED");
    const Json injury = player["delayed_value_updates"][0];
    ASSERT_EQ(injury["name"], "injuries_data");
    EXPECT_EQ(player["injuries_data"]["time"], 0) << "the game shows it later";
    const std::int64_t begin = injury["time"].get<std::int64_t>() / 1000, end = injury["value"]["time"];
    const auto fitAt = [&]() -> std::int64_t {
        for (const Json& each : coach.squad())
            if (each["id"] == player["id"])
                return each["injuries_data"]["time"];
        return -1;
    };
    coach.waitUntil(begin);
    EXPECT_EQ(fitAt(), end);

    const int before = coach.premium(), price = int(end - begin + 299) / 300 * 2;
    const auto heal = [&](int offered) {
        return coach.ask("player/HealPlayers?players=" + player["id"].get<std::string>()
            + "&with_premium_money=" + std::to_string(offered));
    };
    EXPECT_EQ(heal(price - 1), nullptr);
    EXPECT_TRUE(heal(price));
    EXPECT_EQ(coach.premium(), before - price);
    EXPECT_THAT(coach.told("Team::UPDATED")["line_up"].dump(), HasSubstr(player["id"].dump())) << "plays on";
    coach.backend.shiftClock(localbackend::MATCH_LASTS * 1000);
    ASSERT_TRUE(coach.load(match)["is_finished"]);
    EXPECT_EQ(fitAt(), 0);
}

TEST(MatchDay, goesOnWhileNobodyWatches)
{
    Coach coach;
    const Json coming = coach.next();
    coach.backend.shiftClock(24 * 3600'000);
    const Json match = coach.load(coming);
    EXPECT_TRUE(match["is_finished"]);
    EXPECT_EQ(match["halftimes_data"][0]["halftime_segments_data"].size(), localbackend::SEGMENTS / 2)
        << "who missed it can still hear of it";
    for (const Json& player : coach.squad())
        EXPECT_TRUE(player["freshness"] == 100 && player["injuries_data"]["time"] == 0)
            << "that was yesterday";
    coach.backend.shiftClock(5 * 60'000);
    EXPECT_GT(coach.next()["start_timestamp"], coach.backend.now() / 1000)
        << "one match missed, not a hundred";
}

TEST(MatchDay, letsCardsDecideAnAttack)
{
    Coach coach;
    const Json coming = coach.next();
    const std::string id = coming["id"];
    EXPECT_EQ(coach.ask("actioncard/SelectActionCardsForMatch?action_cards=feint,feint&match=" + id), nullptr)
        << "owns one";
    EXPECT_TRUE(coach.ask("actioncard/SelectActionCardsForMatch?action_cards=feint,wall&match=" + id));
    EXPECT_EQ(coach.next()["action_cards"], Json({ "feint", "wall" }));
    coach.waitUntil(coming["start_timestamp"]);
    const auto play = [&](const std::string& card, const Json& segment) {
        return coach.ask("actioncard/PlayActionCardForMove?action_card=" + card
            + "&halftime_segment=" + segment["id"].get<std::string>());
    };
    const Json match = coach.load(coming);
    const Json& segment = match["halftimes_data"][0]["halftime_segments_data"][0];
    EXPECT_EQ(play("hard_shot", segment), nullptr) << "wasn't chosen";
    EXPECT_TRUE(play("feint", segment));
    EXPECT_TRUE(play("feint", segment)) << "sent again after a lost answer";
    EXPECT_EQ(play("wall", segment), nullptr) << "one for each attack";
    EXPECT_EQ(coach.told("ActionCard::Played")["user_id"], coach.user["id"]);
    EXPECT_EQ(coach.told("ActionCardInventory::REMOVED")["action_card_id"], "feint");
    EXPECT_EQ(coach.load(coming)["action_cards"], Json::array({ "wall" }));
    EXPECT_EQ(coach.load(coming)["halftimes_data"][0]["halftime_segments_data"][0]["home_team_action_card"],
        "feint");
    coach.backend.shiftClock(50'000);
    const Json next = coach.load(coming)["halftimes_data"][0]["halftime_segments_data"].back();
    EXPECT_EQ(play("wall", segment), nullptr) << "too late";
    EXPECT_EQ(play("hard_shot", next), nullptr) << "the match goes on without it";

    coach.backend.shiftClock(localbackend::MATCH_LASTS * 1000);
    const Json over = coach.load(coming);
    ASSERT_TRUE(over["is_finished"]);
    for (const Json& half : over["halftimes_data"])
        for (const Json& later : half["halftime_segments_data"]) {
            const Json& attack = later["moves"].back();
            if (later["type"] != "halftime_segment_flow" || later.contains("home_team_action_card"))
                continue;
            const bool canPlayWall = attack["attacker_team_id"] != coach.teamId()
                && (attack["move_type"] == "free_kick" || attack["move_type"] == "corner");
            EXPECT_EQ(attack["has_countdown"], canPlayWall) << "the only card left: " << attack;
        }
}

TEST(MatchDay, findsATimeForFriendlies)
{
    Coach coach;
    const Json league = coach.next();
    const Json others = coach.ask("user/GetFriends");
    const std::string challenge = "tournament/ScheduleFriendlyMatch?opposing_team=";
    coach.waitUntil(league["start_timestamp"].get<std::int64_t>() - 60);
    EXPECT_EQ(coach.ask(challenge + others[0]["team_id"].get<std::string>()), nullptr)
        << "a league match starts soon";
    coach.waitUntil(league["start_timestamp"].get<std::int64_t>() + localbackend::MATCH_LASTS);
    coach.load(league);
    coach.events.clear();
    EXPECT_TRUE(coach.ask(challenge + others[0]["team_id"].get<std::string>()));
    const Json match = coach.told("Match::CREATED");
    EXPECT_EQ(match["home_team_id"], others[0]["team_id"]);
    EXPECT_EQ(match["tournament_instance_id"], nullptr);
    EXPECT_EQ(coach.ask(challenge + others[1]["team_id"].get<std::string>()), nullptr)
        << "one match at a time";

    for (int i = 0; i < 2; ++i) // who comes late to a season's end puts off the next one
        coach.waitUntil(coach.ask("tournament/GetNextTournament")["time"].get<std::int64_t>() - 60);
    EXPECT_EQ(coach.ask(challenge + others[1]["team_id"].get<std::string>()), nullptr)
        << "its first matches would begin meanwhile";
}

TEST(Crafting, turnsLootAndMoneyIntoCards)
{
    Coach coach;
    const int money = coach.money();
    const char* order
        = "actioncard/CraftActionCard?action_card=long_run&loot_items=laces,bottle&with_premium_money=0";
    EXPECT_TRUE(coach.ask(order));
    EXPECT_EQ(coach.told("ActionCardInventory::ADDED")["action_card_id"], "long_run");
    EXPECT_EQ(coach.told("LootItemInventory::REMOVED"), nullptr) << "the game has put it away by itself";
    EXPECT_EQ(coach.money(), money);
    EXPECT_TRUE(coach.ask(order)) << "its answer may have been lost";
    EXPECT_EQ(coach.ask(order), nullptr) << "there was one bottle";
    EXPECT_TRUE(
        coach.ask("actioncard/CraftActionCard?action_card=long_run&loot_items=laces&with_premium_money=0"));
    EXPECT_EQ(coach.money(), money - 200);
    EXPECT_THAT(coach.ask("actioncard/GetActionCardInventory"),
        Contains(Json { { "action_card_id", "long_run" }, { "count", 2 } }));
}
