#include "Catalogue.h"

#include <algorithm>
#include <cmath>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60, HOUR = 60 * MINUTE;
constexpr int HIGHEST_LEVEL = 60;

struct Size {
    int width, depth, height;
};

struct Kind {
    std::string id;
    Texts names;
    Size size;
    std::string category;
    std::vector<std::string> tags = {};
    std::string standsOn = "ground";
    int price = 0, premiumPrice = 0, level = 1;
    int building = 0; // seconds of construction; 0: stands at once
    int producing = 0; // seconds of a production; 0: produces nothing
    int money = 0, contracts = 0;
    int fans = 0, seats = 0;
    int sites = 0; // how many constructions it can run at once
    int upgrades = 0; // each dearer and better, all drawn from the same uuid
    std::string uuid = id;
};

// clang-format off
const std::vector<Kind> KINDS {
    { .id = "ground", .names = { "Ground 5x5", "Ground 5x5", "Ground 5x5", "Ground 5x5" }, .size = { 5, 5, 0 },
      .category = "ground", .tags = { "ground" }, .standsOn = "", .price = 4000, .level = 2 },
    { .id = "road", .names = { "Road", "Weg", "Camino", "Chemin" }, .size = { 1, 1, 0 },
      .category = "roads", .tags = { "road", "moveable", "instant_destroyable" }, .price = 20, .uuid = "50bf74bdaa41e4.23697674" },
    { .id = "fence", .names = { "Fence", "Zaun", "Valla", "Clôture" }, .size = { 1, 1, 1 },
      .category = "roads", .tags = { "fence", "moveable", "instant_destroyable" }, .price = 30 },

    { .id = "stadium_area", .names = { "Stadium", "Stadion", "Estadio", "Stade" }, .size = { 12, 15, 0 },
      .category = "stadium", .tags = { "stadium_area" } },
    { .id = "stand_place", .names = { "Place for a stand", "Tribünenplatz", "Sitio para grada", "Place de tribune" }, .size = { 3, 3, 0 },
      .category = "stadium", .tags = { "stadium_and_ground_area" }, .standsOn = "stadium_area" },
    { .id = "pitch", .names = { "Pitch", "Spielfeld", "Campo", "Terrain" }, .size = { 6, 9, 0 },
      .category = "pitch", .tags = { "stadium_pitch" }, .standsOn = "stadium_area" },
    { .id = "stand", .names = { "Stand", "Tribüne", "Grada", "Tribune" }, .size = { 3, 3, 2 },
      .category = "stadium", .tags = { "stadium_element", "labeled", "moveable", "storeable", "destroyable" }, .standsOn = "stand_place",
      .price = 2500, .building = 5 * MINUTE, .seats = 500, .upgrades = 2 },

    { .id = "club_house", .names = { "Club House", "Vereinsheim", "Sede del club", "Club-house" }, .size = { 4, 4, 3 },
      .category = "club", .price = 5000, .building = MINUTE, .fans = 50, .sites = 2, .upgrades = 1 },
    { .id = "training_ground", .names = { "Training Ground", "Trainingsplatz", "Campo de entrenamiento", "Terrain d'entraînement" }, .size = { 5, 4, 1 },
      .category = "club", .tags = { "training_center" }, .price = 8000, .level = 2, .building = 10 * MINUTE, .upgrades = 1 },
    { .id = "youth_academy", .names = { "Youth Academy", "Jugendakademie", "Escuela juvenil", "Centre de formation" }, .size = { 4, 3, 3 },
      .category = "club", .price = 15000, .level = 6, .building = HOUR, .fans = 80 },
    { .id = "medical_centre", .names = { "Medical Centre", "Medizinisches Zentrum", "Centro médico", "Centre médical" }, .size = { 3, 3, 2 },
      .category = "club", .price = 12000, .level = 5, .building = 30 * MINUTE },
    { .id = "office", .names = { "Office", "Büro", "Oficina", "Bureau" }, .size = { 3, 3, 3 },
      .category = "club", .tags = { "betting_office" }, .price = 6000, .level = 3, .building = 10 * MINUTE,
      .producing = 4 * HOUR, .contracts = 12, .upgrades = 1 },

    { .id = "snack_bar", .names = { "Snack Bar", "Imbissbude", "Bar", "Buvette" }, .size = { 2, 2, 2 },
      .category = "shops", .price = 900, .building = MINUTE, .producing = 15 * MINUTE, .money = 90, .fans = 20, .upgrades = 2 },
    { .id = "fan_shop", .names = { "Fan Shop", "Fanshop", "Tienda", "Boutique" }, .size = { 3, 3, 2 },
      .category = "shops", .price = 3500, .level = 3, .building = 5 * MINUTE, .producing = HOUR, .money = 420, .fans = 60, .upgrades = 2 },
    { .id = "car_park", .names = { "Car Park", "Parkplatz", "Aparcamiento", "Parking" }, .size = { 4, 3, 1 },
      .category = "shops", .price = 7000, .level = 4, .building = 10 * MINUTE, .producing = 8 * HOUR, .money = 2400, .fans = 120 },

    { .id = "floodlight", .names = { "Floodlight", "Flutlicht", "Foco", "Projecteur" }, .size = { 1, 1, 6 },
      .category = "decoration", .price = 1500, .level = 2, .fans = 10 },
    { .id = "statue", .names = { "Statue", "Statue", "Estatua", "Statue" }, .size = { 1, 1, 3 },
      .category = "decoration", .premiumPrice = 15, .fans = 75 },
    { .id = "fountain", .names = { "Fountain", "Brunnen", "Fuente", "Fontaine" }, .size = { 2, 2, 2 },
      .category = "decoration", .price = 2200, .level = 4, .fans = 30 },
    { .id = "tree", .names = { "Tree", "Baum", "Árbol", "Arbre" }, .size = { 1, 1, 3 },
      .category = "decoration", .price = 120, .fans = 2 },
};
// clang-format on

const std::map<std::string, Texts> CATEGORIES {
    { "shops", { "Shops", "Läden", "Tiendas", "Boutiques" } },
    { "club", { "Club", "Verein", "Club", "Club" } },
    { "stadium", { "Stadium", "Stadion", "Estadio", "Stade" } },
    { "ground", { "Ground", "Gelände", "Terreno", "Terrain" } },
    { "roads", { "Roads", "Wege", "Caminos", "Chemins" } },
    { "decoration", { "Decoration", "Dekoration", "Decoración", "Décoration" } },
};

Json states(const Kind& kind, int upgrade, size_t language)
{
    static const Texts constructing { "Under construction", "Im Bau", "En obras", "En travaux" };
    const bool isBuilding = kind.category == "club" || kind.category == "shops";
    const std::string profile = isBuilding ? "shop" : kind.category;
    const auto state = [&](const char* name, const char* next, int seconds, bool runsOn) {
        Json row { { "profile_id", profile }, { "profile_name", profile + "_state_transition_profiles" },
            { "profile_uuid", profile }, { "source_state", name }, { "duration", seconds },
            { "is_autostart", runsOn } };
        if (next)
            row["destination_state"] = next;
        return row;
    };

    const char* const settled = kind.producing ? "Producing" : "Pending";
    Json rows = Json::array({ state("Placing", kind.building ? "Building" : settled, 0, true) });
    rows[0]["is_placing_state"] = 1;
    if (kind.building) {
        rows.push_back(state("Building", settled, kind.building * (upgrade + 1), true));
        rows.back()["label"] = constructing[language];
    }
    if (!kind.producing) {
        rows.push_back(state("Pending", nullptr, 0, false));
        return rows;
    }
    rows.push_back(state("Producing", "Produced", kind.producing, true));
    rows.push_back(state("Produced", "Producing", 0, false));
    for (size_t i = rows.size() - 2; i < rows.size(); ++i) {
        rows[i]["standard_money"] = int(kind.money * std::pow(1.8, upgrade));
        rows[i]["contracts"] = int(kind.contracts * std::pow(1.8, upgrade));
        rows[i]["experience_points"] = std::max(1, kind.producing / (10 * MINUTE));
        rows[i]["is_entrance_connection_required"] = true;
    }
    return rows;
}

Json record(const Kind& kind, int upgrade, size_t language)
{
    const auto idOf = [&](int level) { return level ? kind.id + "_" + std::to_string(level + 1) : kind.id; };
    std::vector<std::string> tags = kind.tags;
    if (kind.category == "club" || kind.category == "shops")
        tags.insert(tags.end(), { "labeled", "moveable", "destroyable" });
    else if (kind.category == "decoration")
        tags.insert(tags.end(), { "moveable", "storeable", "destroyable" });
    if (kind.producing)
        tags.insert(tags.end(), { "iconed", "reqiresConnection" });
    if (kind.building && !kind.sites)
        tags.push_back("requires_constructing");

    const double dearer = std::pow(2.5, upgrade);
    Json item {
        { "id", idOf(upgrade) },
        { "uuid", kind.uuid },
        { "name", kind.names[language] },
        { "width", kind.size.width },
        { "depth", kind.size.depth },
        { "height", kind.size.height },
        { "tag_names", tags },
        { "mandatory_parent_item_ids", Json::array() },
        { "optional_parent_item_ids", Json::array() },
        { "category_id", kind.category },
        { "buy_standard_price", int(kind.price * dearer) },
        { "buy_premium_price", int(kind.premiumPrice * dearer) },
        { "sell_standard_price", int(kind.price * dearer / 4) },
        { "required_level", kind.level + 3 * upgrade },
        { "fans", int(kind.fans * (upgrade + 1)) },
        { "stadium_capacity", int(kind.seats * dearer) },
        { "shop_image_url", "static/images/shop/" + kind.id + ".png" },
        { "item_state_transitions", states(kind, upgrade, language) },
    };
    if (!kind.standsOn.empty())
        item["mandatory_parent_item_ids"].push_back(kind.standsOn);
    if (upgrade > 0)
        item["parent_item_id"] = idOf(upgrade - 1);
    if (upgrade < kind.upgrades)
        item["upgrade_item_id"] = idOf(upgrade + 1);
    if (kind.sites)
        item["additional_properties"]
            = { { "activity_type", "constructing" }, { "max_activities", kind.sites + upgrade } };
    return item;
}

} // namespace

size_t localbackend::languageIndex(const std::string& language)
{
    static const std::vector<std::string> languages { "en", "de", "es", "fr" };
    const auto found = std::find(languages.begin(), languages.end(), language);
    return found == languages.end() ? 0 : found - languages.begin();
}

Json localbackend::itemCatalogue(const std::string& language)
{
    const size_t index = languageIndex(language);
    Json items = Json::array();
    for (const Kind& kind : KINDS)
        for (int upgrade = 0; upgrade <= kind.upgrades; ++upgrade)
            items.push_back(record(kind, upgrade, index));
    return items;
}

const Json& localbackend::itemKind(const std::string& id)
{
    static const std::map<std::string, Json> kinds = [] {
        std::map<std::string, Json> byId;
        for (const Json& item : itemCatalogue("en"))
            byId[item["id"]] = item;
        return byId;
    }();
    const auto found = kinds.find(id);
    if (found == kinds.end())
        throw Refusal(Refusal::BAD_REQUEST, "There is no item \"" + id + "\"");
    return found->second;
}

bool localbackend::hasTag(const Json& itemKind, const std::string& tag)
{
    const Json& tags = itemKind["tag_names"];
    return std::find(tags.begin(), tags.end(), tag) != tags.end();
}

const Json& localbackend::stateOf(const Json& itemKind, const std::string& name)
{
    for (const Json& state : itemKind["item_state_transitions"])
        if (state["source_state"] == name)
            return state;
    throw Refusal(Refusal::BAD_REQUEST, "An item of this kind has no state \"" + name + "\"");
}

Json localbackend::itemCategories(const std::string& language)
{
    Json categories = Json::array();
    for (const auto& [id, names] : CATEGORIES)
        categories.push_back({ { "id", id }, { "name", names[languageIndex(language)] },
            { "max_amount_of_this_category", 0 }, { "max_amount_of_this_item", id == "club" ? 1 : 0 } });
    return categories;
}

Json localbackend::shop(const std::string& language)
{
    const auto tile = [](const std::string& id, const std::string& name, Json items) {
        return Json { { "id", id }, { "name", name }, { "dataset_name", id },
            { "category_image", "static/images/shop/category_" + id + ".png" },
            { "items", std::move(items) } };
    };
    Json categories = Json::array({ tile("packages", "Packages", Json::array()) });
    for (const auto& [id, names] : CATEGORIES) {
        Json items = Json::array();
        for (const Kind& kind : KINDS)
            if (kind.category == id && kind.price + kind.premiumPrice > 0)
                items.push_back(kind.id);
        categories.push_back(tile(id, names[languageIndex(language)], std::move(items)));
    }
    categories.push_back(tile("inventory", "Inventory", Json::array()));
    return { { "id", "shop" }, { "name", "Shop" }, { "dataset_name", "shop" }, { "categories", categories } };
}

Json localbackend::portalConfiguration()
{
    return {
        { "contracts_to_premium", 25 },
        { "experience_level_to_premium", 0.05 },
        { "freshness_to_premium", 20 },
        { "league_step_to_premium", 0.02 },
        { "morale_to_premium", 10 },
        { "standard_to_premium", STANDARD_PER_PREMIUM },
        { "time_to_premium", SECONDS_PER_PREMIUM },
        { "healing_to_premium_per_day", 0.5 },
        { "environment", "local" },
        { "match_day_duration", { 5 * MINUTE } },
        { "tournament_offset", "5 minutes" },
    };
}

std::int64_t localbackend::pointsForLevel(int level) { return 50 * std::int64_t(level - 1) * level; }

Json localbackend::levelTables()
{
    Json levels = Json::array();
    for (int level = 1; level <= HIGHEST_LEVEL; ++level)
        levels.push_back({ { "reached_level", level }, { "required_points", pointsForLevel(level) },
            { "standard_money", level * 250 }, { "premium_money", 2 }, { "contracts", 5 } });
    return { { "user_experience", levels }, { "user_sabotage", Json::array() },
        { "user_reputation", Json::array() } };
}
