#include "../Catalogue.h"
#include "../Clubs.h"
#include "../Footballers.h"
#include "features.h"

using namespace localbackend;

namespace {

constexpr int MINUTE = 60;

struct Training {
    const char* id;
    Texts names, descriptions;
    const char* colour;
    int price, duration; ///< of one footballer; seconds
    int offense, midfield, defense, freshness;
    int upTo; ///< the value up to which it helps
    const char* building = nullptr; ///< the kind of item that offers it; none: all training buildings
};

// clang-format off
const Training TRAININGS[] = {
    { "shooting", { "Shooting", "Torschuss", "Tiro a puerta", "Tirs au but" },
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
      "F2A900", 60, 5 * MINUTE, 0, 0, 0, 40, 100 },
};
// clang-format on

Json getAllTrainings(Call& call)
{
    const size_t language = languageIndex(call.text("lang"));
    Json trainings = Json::array();
    for (const Training& training : TRAININGS) {
        const std::string picture = std::string("static/images/trainings/") + training.id + ".png";
        trainings.push_back({ { "id", training.id },
            { "item_id", training.building ? Json(training.building) : Json(nullptr) },
            { "name", training.names[language] }, { "description", training.descriptions[language] },
            { "color", training.colour }, { "price", training.price }, { "duration", training.duration },
            { "offense_strength", training.offense }, { "midfield_strength", training.midfield },
            { "defense_strength", training.defense }, { "freshness_strength", training.freshness },
            { "training_max", training.upTo }, { "thumbnail_image_url", picture },
            { "has_original_image", true }, { "original_image_url", picture } });
    }
    return trainings;
}

/// The entries of one run: one for each footballer.
void listRun(Json& entries, const std::string& trainingId, const Json& run)
{
    for (const Json& id : run["players"])
        entries.push_back({ { "training_id", trainingId }, { "player_id", id },
            { "started_timestamp", run["started"] }, { "finished_timestamp", run["finished"] } });
}

Json getTrainingInstances(Call& call)
{
    Json entries = Json::array();
    for (const auto& [trainingId, run] : clubOf(call.world, call.text("team"))["trainings"].items())
        listRun(entries, trainingId, run);
    return entries;
}

} // namespace

Feature localbackend::trainings()
{
    return { {
        { "game/GetAllTrainings", getAllTrainings },
        { "team/GetTrainingInstances", getTrainingInstances },
    } };
}
