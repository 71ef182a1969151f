/*
 * Takes bets on other clubs' matches, decides them after the match and pays the winners. placeBet
 * stores a bet as unfinished, pass fills in the result once the match is over and erases it if
 * lost, and a won bet stays until collectRewards pays and erases it. Stake and rewards all derive
 * from the "bet_max_value" of the player's league step.
 */
#include "../Clubs.h"
#include "../League.h"
#include "../Matches.h"
#include "features.h"

using namespace localbackend;

namespace {

/// What the step of a player's club pays for the exact score; everything else is a share of it.
std::int64_t shareOf(const Player& player, const char* factor)
{
    // The cast drops the fraction: a maximum of 250 with a factor of 0.15 gives 37.
    const Json& rules = leagueStepOf(player);
    return std::int64_t(rules["bet_max_value"].get<int>() * rules[factor].get<double>());
}

/// Kept by the match's id, as they go out.
Json& bets(Player& player)
{
    // This feature equips nobody, so the object is made on first use.
    Json& all = player["bets"];
    if (all.is_null())
        all = Json::object();
    return all;
}

Json getMyBets(Call& call)
{
    Json records = Json::array();
    for (const Json& bet : bets(call.player()))
        records.push_back(bet);
    return records;
}

Json placeBet(Call& call)
{
    const std::string id = call.text("match");
    // Comes before the payment, so a repeat costs nothing and the first bet stands.
    if (bets(call.player()).contains(id))
        return true; // sent again after its answer was lost
    const std::int64_t home = call.number("home_result"), guest = call.number("guest_result");
    const std::string own = teamId(ownClub(call));
    // Checked before the match is looked up, as indexing by an unknown id gives no usable match.
    if (!matches(call.world).contains(id) || home < 0 || guest < 0)
        throw Refusal(Refusal::BAD_REQUEST, "This can't be bet on");
    const Json& match = matches(call.world)[id];
    if (match["state"] != "coming" || plays(match, own))
        throw Refusal(Refusal::NOT_ALLOWED, "Bets are taken on others' matches until the kick-off");
    // Paid before the bet is stored, so a refusal leaves no bet behind.
    pay(call, shareOf(call.player(), "wage_factor"), 0, call.number("with_premium_money"));
    // The result of 0:0 means nothing until "is_match_finished" is set.
    bets(call.player())[id] = { { "match_id", id }, { "home_team_id", match["home_team_id"] },
        { "guest_team_id", match["guest_team_id"] }, { "home_result_bet", home },
        { "guest_result_bet", guest }, { "home_result", 0 }, { "guest_result", 0 },
        { "is_match_finished", false } };
    return true;
}

bool isExact(const Json& bet)
{
    return bet["home_result"] == bet["home_result_bet"] && bet["guest_result"] == bet["guest_result_bet"];
}

/// Whether the right side wins, or nobody.
bool hasWon(const Json& bet)
{
    // Gives 1, 0 or -1 for home, draw or guest. A bet on 2:1 wins with 3:0, as both give 1.
    const auto winner
        = [](const Json& home, const Json& guest) { return int(home > guest) - int(home < guest); };
    return winner(bet["home_result"], bet["guest_result"])
        == winner(bet["home_result_bet"], bet["guest_result_bet"]);
}

void payOut(Call& call, Player& player, const Json& bet)
{
    // Uses the league step at the time of payment, which may differ from the one when the bet was
    // placed.
    const std::int64_t reward = isExact(bet) ? leagueStepOf(player)["bet_max_value"].get<std::int64_t>()
                                             : shareOf(player, "bet_win_factor");
    earn(call, player, { { "standard_money", reward } });
}

Json collectRewards(Call& call)
{
    Json& all = bets(call.player());
    const auto bet = all.find(call.text("match"));
    if (bet == all.end())
        return true; // collected before
    if (!(*bet)["is_match_finished"])
        throw Refusal(Refusal::NOT_ALLOWED, "The match isn't over");
    // Erasing comes last, because payOut reads the bet through a reference to the entry.
    payOut(call, call.player(), *bet);
    all.erase(bet);
    return true;
}

/// Decides a bet if its match is over.
void decide(Call& call, const std::string& userId, Json& bet)
{
    const Json& match = matches(call.world)[bet["match_id"].get<std::string>()];
    // A decided bet is left alone, so its player hears of it once.
    if (bet["is_match_finished"] || match["state"] != "over")
        return;
    for (const char* result : { "home_result", "guest_result" })
        bet[result] = match[result];
    bet["is_match_finished"] = true;
    call.tellTo(userId, !hasWon(bet) ? "Bet::LOST" : isExact(bet) ? "Bet::EXACTLY_WON" : "Bet::WON", bet);
}

/// Lost bets are forgotten. So a bet whose match is unknown, which accounts of earlier versions may have, has
/// won: nobody could collect it any more.
void pass(Call& call)
{
    for (auto& [userId, player] : call.world.players)
        if (player.count("bets"))
            eraseIf(player["bets"], [&](Json& bet) {
                if (!matches(call.world).contains(bet["match_id"].get<std::string>())) {
                    payOut(call, player, bet);
                    return true;
                }
                decide(call, userId, bet);
                return bet["is_match_finished"] && !hasWon(bet);
            });
}

} // namespace

bool localbackend::isBetOn(const World& world, const Json& match)
{
    // Finds undecided bets and won ones not yet collected, since lost ones are erased.
    return std::ranges::any_of(world.players, [&](const auto& entry) {
        const auto bets = entry.second.find("bets");
        return bets != entry.second.end() && bets->second.contains(match["id"].template get<std::string>());
    });
}

Feature localbackend::betting()
{
    // The nullptr fills the place of equip, so that pass lands in its own.
    return {
        {
            { "bet/GetMyBets", getMyBets },
            { "bet/PlaceBet", placeBet },
            { "bet/GetBetRewards", collectRewards },
        },
        nullptr,
        pass,
    };
}
