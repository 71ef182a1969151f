#include "../Catalogue.h"
#include "../Clubs.h"
#include "../Dice.h"
#include "../Footballers.h"
#include "../League.h"
#include "../Matches.h"
#include "features.h"

#include <cmath>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60;
constexpr size_t MARKET_SIZE = 90, PAGE_SIZE = 30;

/// The offers by the footballer's id: {"footballer", "until", "seller"}, the newest last. Some have ended
/// since somebody last looked, and others have taken their place.
Json& market(Call& call)
{
    Json& offers = call.world.common["market"];
    Json standing = Json::object();
    for (const auto& [id, offer] : offers.items())
        if (offer["until"] > call.seconds())
            standing[id] = std::move(offer);
    offers = std::move(standing);
    const int usual = usualStrength(call.world, call.player());
    while (offers.size() < MARKET_SIZE) {
        Dice dice("offer " + std::to_string(call.world.lastId));
        const bool isPremium = dice.between(1, 8) == 1;
        Json footballer = newFootballer(call.world, positionOf(dice.between(0, 8)),
            usual + dice.between(-14, 28) + (isPremium ? 15 : 0), call.seconds());
        footballer["is_premium_player"] = isPremium;
        offers[footballer["id"].get<std::string>()] = { { "footballer", footballer },
            { "until", call.seconds() + dice.between(20, 180) * MINUTE }, { "seller", nullptr } };
    }
    return offers;
}

/// A footballer of the own squad. Refuses another.
Json& ownFootballer(Call& call, const std::string& id)
{
    Json& squad = ownClub(call)["squad"];
    if (!squad.contains(id))
        throw Refusal(Refusal::BAD_REQUEST, "No footballer \"" + id + "\" plays for this club");
    return squad[id];
}

Json getPlayersByTeam(Call& call)
{
    const Player& club = clubOf(call, call.text("team"));
    Json footballers = Json::array();
    for (const Json& footballer : club.at("squad"))
        footballers.push_back(footballerRecord(footballer, teamId(club), call.seconds()));
    return footballers;
}

Json getPlayersFromTransferMarket(Call& call)
{
    std::vector<const Json*> found;
    for (const Json& offer : market(call))
        if (const Json& footballer = offer["footballer"];
            (!call.has("player_type") || footballer["player_type"] == call.text("player_type"))
            && (!call.has("country") || footballer["country_id"] == call.text("country")))
            found.push_back(&footballer);

    const size_t page = std::max<std::int64_t>(1, call.number("page"));
    Json players = Json::array();
    for (size_t i = (page - 1) * PAGE_SIZE; i < std::min(found.size(), page * PAGE_SIZE); ++i)
        players.push_back(footballerRecord(*found[found.size() - 1 - i], "", call.seconds()));
    return { { "page", page }, { "result_size", found.size() }, { "result_data", players } };
}

Json buyPlayer(Call& call)
{
    Player& club = ownClub(call);
    const std::string id = call.text("player");
    if (club["squad"].contains(id))
        return true; // sent again after its answer was lost
    Json& offers = market(call);
    if (!offers.contains(id))
        throw Refusal(Refusal::NOT_ALLOWED, "Another club was faster");
    const Json price = footballerRecord(offers[id]["footballer"], "", call.seconds());
    if (price["is_premium_player"])
        payAgreed(call, price["premium_price"]);
    else
        pay(call, price["price"], 0, call.number("with_premium_money"));
    join(club, offers[id]["footballer"]);
    offers.erase(id);
    tellFootballer(call, club, id, "Player::BOUGHT");
    return true;
}

Json sellPlayer(Call& call)
{
    Player& club = ownClub(call);
    const std::string id = call.text("player");
    Json& offers = market(call);
    if (offers.contains(id) && offers[id]["seller"] == teamId(club))
        return true; // sent again after its answer was lost
    const Json& footballer = ownFootballer(call, id);
    const int price = salePriceOf(footballer);
    if (club["squad"].size() <= SMALLEST_SQUAD)
        throw Refusal(Refusal::NOT_ALLOWED, "The squad would be too small");
    if (price == 0 || isInjured(footballer, call.seconds()))
        throw Refusal(Refusal::NOT_ALLOWED, "Nobody buys who retires or is injured");
    offers[id] = { { "footballer", leave(club, id) }, { "until", call.seconds() + 60 * MINUTE },
        { "seller", teamId(club) } };
    earn(call, { { "standard_money", price } });
    call.tell("Player::SOLD", { { "id", id }, { "team_id", teamId(club) } });
    return true;
}

Json boostFreshness(Call& call)
{
    double missing = 0;
    for (const std::string& id : call.list("players"))
        missing += 100 - freshnessOf(ownFootballer(call, id), call.seconds());
    const double part = payPart(call, missing / FRESHNESS_PER_PREMIUM);
    for (const std::string& id : call.list("players")) {
        Json& footballer = ownFootballer(call, id);
        const int freshness = freshnessOf(footballer, call.seconds());
        setFreshness(footballer, freshness + int(std::lround((100 - freshness) * part)), call.seconds());
        tellFootballer(call, call.player(), id);
    }
    tellValues(call, call.player());
    return true;
}

Json healPlayers(Call& call)
{
    double price = 0;
    for (const std::string& id : call.list("players")) {
        const std::int64_t left
            = ownFootballer(call, id)["fit_at"].get<std::int64_t>() - call.seconds() - CLOCKS_DIFFER;
        price += std::ceil(
            std::ceil(double(std::max<std::int64_t>(0, left)) / MATCH_DAY) / HEALING_PER_PREMIUM);
    }
    payAgreed(call, price);
    for (const std::string& id : call.list("players")) {
        ownFootballer(call, id)["fit_at"] = 0;
        tellFootballer(call, call.player(), id);
    }
    if (isPlaying(call.world, teamId(call.player()))) // the game has taken who was hurt out of the line-up
        tellTeam(call, call.player());
    return true;
}

/// Footballers have their birthdays. Some announce their last year or retire, and make room for young ones.
void growOlder(Call& call, Player& club)
{
    std::vector<std::string> retired;
    for (const auto& [id, footballer] : club["squad"].items())
        if (hasBirthday(footballer, call.seconds())) {
            if (hasRetired(footballer))
                retired.push_back(id);
            else
                tellFootballer(
                    call, club, id, retiresNext(footballer) ? "Player::WILL_RETIRE" : "Player::UPDATED");
        }
    for (const std::string& id : retired) {
        const Json gone = leave(club, id);
        call.tellTo(ownerOf(club), "Player::RETIRED",
            { { "id", id }, { "team_id", teamId(club) }, { "firstname", gone["firstname"] },
                { "lastname", gone["lastname"] } });
        if (club["squad"].size() < SMALLEST_SQUAD) {
            const Json young = newFootballer(
                call.world, gone["player_type"], strengthOf(gone) * 4 / 5, call.seconds(), 19);
            join(club, young);
            tellFootballer(call, club, young["id"], "Player::ADDED");
        }
    }
    if (!retired.empty() && !call.world.isPerson(ownerOf(club)))
        lineUpTheBest(club, call.seconds());
}

void pass(Call& call)
{
    eachClub(call.world, "squad", [&](Player& club) { growOlder(call, club); });
}

} // namespace

Feature localbackend::players()
{
    return {
        {
            { "game/GetAllCountries", [](Call& call) { return countries(call.language()); } },
            { "player/GetPlayersByTeam", getPlayersByTeam },
            { "player/GetPlayersFromTransferMarket", getPlayersFromTransferMarket },
            { "player/BuyPlayerFromTransferMarket", buyPlayer },
            { "player/AddPlayerToTransferMarket", sellPlayer },
            { "player/BoostFreshness", boostFreshness },
            { "player/HealPlayers", healPlayers },
        },
        nullptr,
        pass,
    };
}
