/*
 * Keeps the trainings of footballers: a fixed table is widened once to the list on offer, and a
 * run is stored as the "training" entry of each footballer who takes part, null when there is
 * none. startTraining checks, takes the money and writes the entries, and runs reads them back for
 * the game. A run ends in finish, reached through finishTrainingInstantly for payment or through
 * pass once its time is over. pass also drops runs of unknown trainings and starts new ones for
 * clubs that no person owns.
 */
#include "../Catalogue.h"
#include "../Clubs.h"
#include "../Dice.h"
#include "../Footballers.h"
#include "../Grounds.h"
#include "features.h"

#include <cmath>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60;
constexpr size_t MOST_PLAYERS = 5;
constexpr int TIRES = 8; ///< points of freshness

// The gains are the most that one footballer gets from one run. A freshness of 0 doesn't mean no
// change: finish then takes TIRES points away.
struct Training {
    std::string id;
    Texts names, descriptions;
    const char* colour;
    int price, duration; ///< of one footballer; seconds
    int offense, midfield, defense, freshness;
    int upTo; ///< the value up to which it helps
    std::string building; ///< the kind of item that offers it
    // Set from id when the table is built. A copy for an upgraded building changes its id but
    // keeps this, so both show the same picture.
    std::string picture = id;
};

// clang-format off
const Training TRAININGS[] = {
    { "shooting", { "Shooting", "Torschuss", "Tiro a puerta", "Frappes au but" },
      { "Ten balls, one goal.", "Zehn Bälle, ein Tor.", "Diez balones, una portería.", "Dix ballons, un but." },
      "E5484D", 120, 3 * MINUTE, 2, 0, 0, 0, 60, "training_ground" },
    { "passing", { "Passing", "Passspiel", "Pases", "Passes" },
      { "Short, flat and quick.", "Kurz, flach und schnell.", "Cortos, rasos y rápidos.", "Courtes, au sol et rapides." },
      "3A8FD9", 120, 3 * MINUTE, 0, 2, 0, 0, 60, "training_ground" },
    { "tackling", { "Tackling", "Zweikampf", "Entradas", "Tacles" },
      { "First the ball, then the leg.", "Erst der Ball, dann das Bein.", "Primero el balón.", "D'abord le ballon." },
      "3B9E2F", 120, 3 * MINUTE, 0, 0, 2, 0, 60, "training_ground" },
    { "match_play", { "Match Play", "Trainingsspiel", "Partidillo", "Petit match" },
      { "Everybody learns something.", "Hier lernen alle etwas.", "Todos aprenden algo.", "Tout le monde apprend." },
      "8E5BD0", 300, 15 * MINUTE, 1, 1, 1, 0, 70, "training_ground" },

    { "free_kicks", { "Free Kicks", "Freistöße", "Tiros libres", "Coups francs" },
      { "Over the wall and in.", "Über die Mauer und rein.", "Por encima de la barrera.", "Par-dessus le mur." },
      "E5484D", 400, 10 * MINUTE, 4, 0, 0, 0, 85, "training_ground_2" },
    { "playmaking", { "Playmaking", "Spielaufbau", "Creación de juego", "Construction du jeu" },
      { "See the gap before it opens.", "Die Lücke sehen, bevor sie da ist.", "Ver el hueco antes que nadie.", "Voir la brèche avant les autres." },
      "3A8FD9", 400, 10 * MINUTE, 0, 4, 0, 0, 85, "training_ground_2" },
    { "back_four", { "Back Four", "Viererkette", "Línea de cuatro", "Défense à quatre" },
      { "Four move as one.", "Vier bewegen sich wie eine Person.", "Cuatro se mueven como uno.", "Quatre bougent comme un seul." },
      "3B9E2F", 400, 10 * MINUTE, 0, 0, 4, 0, 85, "training_ground_2" },

    { "recovery", { "Recovery Run", "Auslaufen", "Carrera suave", "Décrassage" },
      { "Easy steps, new strength.", "Lockere Schritte, neue Kraft.", "Pasos suaves, fuerza nueva.", "Petits pas, forces neuves." },
      "F2A900", 60, 5 * MINUTE, 0, 0, 0, 40, 100, "medical_centre" },
};
// clang-format on

/// With those that an upgraded building still offers. The game shows for a building only what names its very
/// kind, so they stand there once more.
const std::vector<Training>& trainings()
{
    static const std::vector<Training> all = [] {
        std::vector<Training> all(std::begin(TRAININGS), std::end(TRAININGS));
        // An index is needed, as push_back may move the elements. Copies are visited too, since
        // size() grows: a building with two upgrades in a row yields "shooting", "shooting_2" and
        // "shooting_2_2".
        for (size_t i = 0; i < all.size(); ++i)
            if (const Json& kind = itemKind(all[i].building); kind.contains("upgrade_item_id")) {
                Training again = all[i];
                again.id += "_2";
                again.building = kind["upgrade_item_id"];
                all.push_back(again);
            }
        return all;
    }();
    return all;
}

Json getAllTrainings(Call& call)
{
    const size_t language = languageIndex(call.language());
    Json records = Json::array();
    for (const Training& training : trainings()) {
        const std::string picture = "static/images/trainings/" + training.picture + ".png";
        records.push_back({ { "id", training.id }, { "item_id", training.building },
            { "name", training.names[language] }, { "description", training.descriptions[language] },
            { "color", training.colour }, { "price", training.price }, { "duration", training.duration },
            { "offense_strength", training.offense }, { "midfield_strength", training.midfield },
            { "defense_strength", training.defense }, { "freshness_strength", training.freshness },
            { "training_max", training.upTo }, { "thumbnail_image_url", picture },
            { "has_original_image", true }, { "original_image_url", picture } });
    }
    return records;
}

// Refuses an unknown id. The reference stays valid, as the list is static and isn't changed once
// it is built; finish relies on this when it clears the footballer's entry and still reads the
// training.
const Training& trainingOf(const std::string& id)
{
    for (const Training& training : trainings())
        if (training.id == id)
            return training;
    throw Refusal(Refusal::BAD_REQUEST, "There is no training \"" + id + "\"");
}

/// The runs of a club, with an entry for each footballer.
Json runs(const Player& club)
{
    Json entries = Json::array();
    for (const auto& [id, footballer] : club.at("squad").items())
        if (const Json& run = footballer["training"]; !run.is_null())
            entries.push_back({ { "training_id", run["id"] }, { "player_id", id },
                { "started_timestamp", run["started"] }, { "finished_timestamp", run["finished"] } });
    return entries;
}

Json runOf(const Player& club, const std::string& trainingId)
{
    Json entries = Json::array();
    for (const Json& entry : runs(club))
        if (entry["training_id"] == trainingId)
            entries.push_back(entry);
    return entries;
}

/// Refuses a training whose building the club lacks. One that is only being upgraded trains on.
void checkBuilding(Call& call, const Training& training)
{
    // An item under construction counts only if its kind has a "parent_item_id", so is itself the
    // upgrade of another; a first building has to be finished. One fitting item is enough.
    const Grounds grounds(call.player(), call.seconds());
    for (const Json& item : call.player()["items"])
        if (item["item_id"] == training.building
            && (!grounds.isUnderConstruction(item) || itemKind(training.building).contains("parent_item_id")))
            return;
    throw Refusal(Refusal::NOT_ALLOWED, "There is no place for this training");
}

// Checks nothing and replaces a training that is there, so callers have to choose footballers of
// the squad who are free. Shooting begun at second 1000 finishes at 1180.
void start(Player& club, const Training& training, const std::vector<std::string>& ids, std::int64_t second)
{
    for (const std::string& id : ids)
        club["squad"][id]["training"]
            = { { "id", training.id }, { "started", second }, { "finished", second + training.duration } };
}

// The order matters: a repeated request is answered before anything is charged, and all checks
// come before pay, which itself refuses before it changes anything. So a refusal leaves the money
// as it was and starts nobody.
Json startTraining(Call& call)
{
    Player& club = ownClub(call);
    const Training& training = trainingOf(call.text("training"));
    const std::vector<std::string> ids = call.list("players");
    // The same footballers must be meant: with A and B in training, a request for B and A gets the
    // running entries, while A alone or A and C is refused.
    if (const Json running = runOf(club, training.id); !running.empty()) {
        for (const Json& entry : running)
            if (running.size() != ids.size() || !has(ids, entry["player_id"]))
                throw Refusal(Refusal::NOT_ALLOWED, "This training is still running");
        return running; // sent again after its answer was lost
    }
    checkBuilding(call, training);
    if (ids.empty() || ids.size() > MOST_PLAYERS)
        throw Refusal(Refusal::BAD_REQUEST, "One to five can train together");
    for (const std::string& id : ids)
        if (!club["squad"].contains(id) || !club["squad"][id]["training"].is_null()
            || isInjured(club["squad"][id], call.seconds()))
            throw Refusal(Refusal::NOT_ALLOWED, "The footballer \"" + id + "\" can't train now");
    pay(call, training.price * std::int64_t(ids.size()), 0, call.number("with_premium_money"));
    start(club, training, ids, call.seconds());
    return runOf(club, training.id);
}

/// Gives a footballer what the training brings, and tells the owner.
void finish(Call& call, Player& club, const std::string& id)
{
    Json& footballer = club["squad"][id];
    const Training& training = trainingOf(footballer["training"]["id"]);
    // An instant finish comes before the planned end, a late pass after it. The earlier of the two
    // moments counts for freshness and injury.
    const std::int64_t end // also if nobody played then
        = std::min(call.seconds(), footballer["training"]["finished"].get<std::int64_t>());
    Json result { { "training_id", training.id }, { "player_id", id } };
    for (auto [value, gain] : { std::pair { "offense", training.offense }, { "midfield", training.midfield },
             { "defense", training.defense } }) {
        Json& base = footballer[std::string("base_") + value];
        // With a gain of 2 up to 60, a base of 59 and a maximum of 80, most is 60 and the
        // footballer gains 1. A base of 65 gives -5, which clamp raises to 0, so a training
        // doesn't lower a value that is already beyond its reach.
        const int most
            = std::min(training.upTo, footballer[std::string(value) + "_maximum_value"].get<int>());
        const int gained = std::clamp(most - base.get<int>(), 0, gain);
        base = base.get<int>() + gained;
        result[value] = gained;
    }
    const int fresh = freshnessOf(footballer, end);
    setFreshness(footballer, fresh + (training.freshness ? training.freshness : -TIRES), end);
    result["freshness"] = freshnessOf(footballer, end) - fresh;
    footballer["training"] = nullptr;
    if (!training.freshness && Dice(id + std::to_string(call.world.lastId)).between(1, 25) == 1)
        injure(footballer, end);
    call.tellTo(ownerOf(club), "TrainingInstance::FINISHED", result);
    tellFootballer(call, club, id);
}

// Footballers without a run, or not in the squad, are passed over and not paid for. Paying comes
// before finishing, which clears the entries that the price is worked out from.
Json finishTrainingInstantly(Call& call)
{
    Player& club = ownClub(call);
    std::vector<std::string> training;
    std::int64_t left = 0;
    for (const std::string& id : call.list("players"))
        if (club["squad"].contains(id) && !club["squad"][id]["training"].is_null()) {
            training.push_back(id);
            // The longest time left sets the price for all: with 100 and 400 seconds left, both
            // count as 400.
            left = std::max(
                left, club["squad"][id]["training"]["finished"].get<std::int64_t>() - call.seconds());
        }
    // A run with no more than CLOCKS_DIFFER seconds left costs nothing. Beyond that, a begun unit
    // of SECONDS_PER_PREMIUM counts in full: 2.1 units cost 3 for each footballer.
    left = std::max<std::int64_t>(0, left - CLOCKS_DIFFER);
    payAgreed(call, std::ceil(double(left) / SECONDS_PER_PREMIUM) * double(training.size())); // for each
    for (const std::string& id : training)
        finish(call, club, id);
    return true;
}

bool isKnown(const Json& trainingId)
{
    return std::ranges::any_of(
        trainings(), [&](const Training& training) { return training.id == trainingId; });
}

/// Three who are fit.
std::vector<std::string> someOf(const Player& club, std::int64_t second)
{
    // The first three in the order of the squad, or fewer, even none, in which case start does
    // nothing. Trainings aren't looked at, since pass asks only for clubs without a run.
    std::vector<std::string> ids;
    for (const auto& [id, footballer] : club.at("squad").items())
        if (ids.size() < 3 && !isInjured(footballer, second))
            ids.push_back(id);
    return ids;
}

// runs makes a new array, so entries can be cleared while it is walked through. The check for
// neighbours comes after the loop: a club whose last run has just ended begins the next in the
// same call. That one costs nothing and needs no building.
void pass(Call& call)
{
    eachClub(call.world, "squad", [&](Player& club) {
        for (const Json& entry : runs(club))
            if (!isKnown(entry["training_id"])) // it was begun in an earlier version
                club["squad"][entry["player_id"].get<std::string>()]["training"] = nullptr;
            else if (entry["finished_timestamp"] <= call.seconds())
                finish(call, club, entry["player_id"]);
        // Neighbours keep their pitch busy, for those who visit them.
        if (!ownerOf(club).empty() && !call.world.isPerson(ownerOf(club)) && runs(club).empty())
            start(club, trainingOf("recovery"), someOf(club, call.seconds()), call.seconds());
    });
}

} // namespace

// Within the unnamed namespace, trainings() means the list there and not this function, as the
// inner name is found first.
Feature localbackend::trainings()
{
    return {
        {
            { "game/GetAllTrainings", getAllTrainings },
            { "team/GetTrainingInstances", [](Call& call) { return runs(clubOf(call, call.text("team"))); } },
            { "player/StartTraining", startTraining },
            { "player/FinishTrainingInstantly", finishTrainingInstantly },
        },
        nullptr,
        pass,
    };
}
