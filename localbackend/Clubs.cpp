/*
 * Finds clubs, those of players and of the computer alike, and changes their squads, line-ups and
 * values. clubOf and ownClub give a club its squad on first use, so their callers can count on
 * one. "squad" holds the footballers by id, and "line_up" inside "team" names some of these ids by
 * position. The two must agree, because lineUpValues looks up each id of the line-up in the squad.
 * The tell functions send the state as it stands, so they belong after a change.
 */
#include "Clubs.h"

#include "Footballers.h"
#include "League.h"
#include "features/features.h"

#include <algorithm>
#include <cmath>

using namespace localbackend;

namespace {

/// Gives a club that has played before its footballers: some are tired, one is hurt.
Player& settled(Call& call, Player& club)
{
    if (club.count("squad"))
        return club;
    // Must come first, since the steps below change the footballers it creates.
    recruit(call.world, club, usualStrength(call.world, club), ownerOf(club).empty() ? SMALLEST_SQUAD : 25,
        call.seconds());
    // Every third footballer is more tired than the one before: 94 for the third, 88 for the
    // sixth, 52 for the twenty-fourth.
    int n = 0;
    for (Json& footballer : club["squad"])
        if (++n % 3 == 0)
            setFreshness(footballer, 100 - n * 2, call.seconds());
    injure(club["squad"].back(), call.seconds());
    // recruit chose a line-up before the injury, so it is chosen again without those who are hurt.
    lineUpTheBest(club, call.seconds());
    return club;
}

} // namespace

Player& localbackend::clubOf(Call& call, const std::string& teamId)
{
    const auto computer = call.world.clubs.find(teamId);
    if (computer != call.world.clubs.end())
        return settled(call, computer->second);
    // Computer clubs are found by their key, but players are kept by user id, so their teams have
    // to be searched.
    for (auto& [userId, player] : call.world.players)
        if (player.count("team") && player["team"]["id"] == teamId)
            return settled(call, player);
    throw Refusal(Refusal::BAD_REQUEST, "There is no team \"" + teamId + "\"");
}

std::string localbackend::ownerOf(const Player& club)
{
    return club.count("user") ? club.at("user")["id"].get<std::string>() : "";
}

Player& localbackend::ownClub(Call& call)
{
    if (!call.player().count("team"))
        throw Refusal(Refusal::NOT_ALLOWED, "There is no club yet");
    return settled(call, call.player());
}

// Replaces the whole "team" and sets no "line_up", so it has to come before recruit or
// lineUpTheBest, which add one.
Json& localbackend::foundClub(World& world, Player& club, const std::string& name)
{
    const std::string owner = ownerOf(club);
    return club["team"] = { { "id", world.newId() }, { "user_id", owner }, { "name", name },
        { "domain_type", owner.empty() ? "NpcTeam" : "Team" }, { "gender", 0 }, { "rank", 1 },
        { "fans", 400 }, { "fan_bonus", 0 }, { "morale", 80 }, { "league_step", 13 }, { "hardness", 50 },
        { "tactical_alignment", 0 }, { "logo_data", nullptr }, { "club_id", nullptr },
        { "league_stars", Json::array() } };
}

void localbackend::recruit(World& world, Player& club, int strength, int footballers, std::int64_t second)
{
    club["squad"] = Json::object();
    // The offset runs from -5 to 5 and takes each value once in eleven footballers, so their
    // average stays at the strength: -5, 2, -2 for the first three.
    for (int i = 0; i < footballers; ++i)
        join(club, newFootballer(world, positionOf(i), strength + i * 7 % 11 - 5, second));
    lineUpTheBest(club, second);
}

// Moves all footballers by the same amount, which keeps the differences between them except where
// 1 or 100 stops a value. The squad must not be empty, as its size divides the sum. With an
// average of 55 and a strength of 60, each value rises by 5.
void localbackend::adapt(Player& club, int strength)
{
    Json& squad = club["squad"];
    int sum = 0;
    for (const Json& footballer : squad)
        sum += strengthOf(footballer);
    const int by = strength - sum / int(squad.size());
    for (Json& footballer : squad)
        for (const char* value : { "base_offense", "base_midfield", "base_defense", "offense_maximum_value",
                 "midfield_maximum_value", "defense_maximum_value" })
            footballer[value] = std::clamp(footballer[value].get<int>() + by, 1, 100);
}

// Repeats after nine, so 25 footballers make 3 keepers, 8 defenders, 8 midfielders and 6
// offenders.
std::string localbackend::positionOf(int n)
{
    static const char* const positions[] = { "keeper", "defender", "midfielder", "offender", "defender",
        "midfielder", "offender", "defender", "midfielder" };
    return positions[n % std::size(positions)];
}

void localbackend::lineUpTheBest(Player& club, std::int64_t second)
{
    Json& lineUp = club["team"]["line_up"] = Json::object();
    for (auto [position, places] :
        { std::pair { "keeper", 1 }, { "defender", 4 }, { "midfielder", 4 }, { "offender", 2 } }) {
        // Strengths are negated so that the ascending sort puts the strongest first; equals follow
        // by id. With too few fit footballers, places stay empty.
        std::vector<std::pair<int, std::string>> best;
        for (const auto& [id, footballer] : club["squad"].items())
            if (footballer["player_type"] == position && !isInjured(footballer, second))
                best.emplace_back(-strengthOf(footballer), id);
        std::sort(best.begin(), best.end());
        lineUp[position] = Json::array();
        for (size_t i = 0; i < best.size() && int(i) < places; ++i)
            lineUp[position].push_back(best[i].second);
    }
}

void localbackend::eachClub(World& world, const char* records, const std::function<void(Player&)>& visit)
{
    for (auto* clubs : { &world.players, &world.clubs })
        for (auto& [id, club] : *clubs)
            if (club.count(records))
                visit(club);
}

void localbackend::join(Player& club, Json footballer)
{
    // Copied before the move, which empties the footballer.
    const std::string id = footballer["id"];
    club["squad"][id] = std::move(footballer);
}

// The footballer must be in the squad. His place in the line-up is not filled again.
Json localbackend::leave(Player& club, const std::string& footballerId)
{
    for (Json& zone : club["team"]["line_up"])
        zone.erase(std::remove(zone.begin(), zone.end(), footballerId), zone.end());
    // The move leaves an empty entry under the id, hence the erase.
    Json footballer = std::move(club["squad"][footballerId]);
    club["squad"].erase(footballerId);
    footballer["training"] = nullptr;
    return footballer;
}

// Sums over the line-up, not averages: eleven footballers with a freshness of 90 give 990.
Json localbackend::lineUpValues(const Player& club, std::int64_t second)
{
    const Json& team = club.at("team");
    Json values { { "id", team["id"] }, { "time_stamp", second * 1000 }, { "num_players", 0 } };
    for (const char* name : { "morale", "hardness", "tactical_alignment", "fan_bonus", "fans" })
        values[name] = team[name];
    static const char* const sums[]
        = { "freshness", "base_offense", "base_defense", "base_midfield", "offense", "defense", "midfield" };
    for (const char* name : sums)
        values[name] = 0;
    for (const Json& zone : team["line_up"])
        for (const Json& id : zone) {
            const Json& footballer = club.at("squad").at(id);
            const Json now = valuesAt(footballer, freshnessOf(footballer, second));
            values["num_players"] = values["num_players"].get<int>() + 1;
            // What depends on freshness comes from the values of this second, the rest from the
            // footballer's record.
            for (const char* name : sums)
                values[name]
                    = values[name].get<int>() + (now.contains(name) ? now : footballer)[name].get<int>();
        }
    return values;
}

void localbackend::tellFootballer(Call& call, const Player& club, const std::string& id, const char* event)
{
    if (const std::string owner = ownerOf(club); call.world.isSignedIn(owner))
        call.tellTo(owner, event, footballerRecord(club.at("squad").at(id), teamId(club), call.seconds()));
}

void localbackend::tellTeam(Call& call, const Player& club)
{
    for (const auto& [userId, player] : call.world.players)
        call.tellTo(userId, "Team::UPDATED", club.at("team"));
}

void localbackend::tellValues(Call& call, const Player& club)
{
    // Worked out once, so that all players get the same numbers and time stamp.
    const Json values = lineUpValues(club, call.seconds());
    for (const auto& [userId, player] : call.world.players)
        call.tellTo(userId, "Team::VALUES_UPDATED", values);
}

// Returns the share of the price that was paid, for callers to scale what they give. At a price of
// 8 with 6 agreed, it takes 6 and returns 0.75; a price of 0 returns 1 without dividing.
double localbackend::payPart(Call& call, double price)
{
    const double agreed = double(std::max<std::int64_t>(0, call.number("with_premium_money")));
    payAgreed(call, std::min(price, agreed));
    return price > agreed ? agreed / price : 1;
}

void localbackend::payAgreed(Call& call, double price)
{
    // Rounded up, so 2.1 costs 3. The limit is checked on the rounded price, before anything is
    // paid.
    const auto premium = std::int64_t(std::ceil(price));
    if (premium > call.number("with_premium_money"))
        throw Refusal(Refusal::NOT_ALLOWED, "It costs " + std::to_string(premium) + " golden balls now");
    if (premium > 0)
        pay(call, 0, premium);
}
