/*
 * Turns one table of items into the JSON catalogues that the game reads, and answers lookups about
 * them. record() expands a kind and its upgrades into item records, and Life adds the rows of
 * states that an item passes through; rows refer to one another by state name and profile id. The
 * shop's tiles are filled from the same table. itemKinds() keeps one English copy of the records,
 * and the functions for states hand out pointers and references into the record that they are
 * given. Level thresholds and exchange rates stand apart at the end.
 */
#include "Catalogue.h"

#include <algorithm>
#include <cmath>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60, HOUR = 60 * MINUTE;
constexpr int HIGHEST_LEVEL = 200; // who plays each day reaches 60 in six weeks

// In the table, whatever other things stand on has height 0: grounds, the stadium's area, the
// places for stands, the square and the mosaic.
struct Size {
    int width, depth, height;
};

// One run of work and what it yields before upgrades improve it. The name is read only for a kind
// with several productions, so a single one can leave it empty.
struct Production {
    int duration; // seconds
    int money = 0, contracts = 0;
    Texts name = {}; // when the player has a choice
};

// One row of the table, from which record() makes an item for each upgrade. The table names the
// fields, and C++ wants them in the order of their declaration: a new field has to be placed with
// that in mind. What a row leaves out keeps its default here.
struct Kind {
    std::string id;
    Texts names;
    Size size;
    std::string category; // of the shop; empty: not for sale
    std::vector<std::string> tags = {};
    // Both are ids of kinds, and liesUnder() looks each of them up: an id that the table lacks is
    // refused there, and a circle of kinds that stand on each other would never end.
    std::vector<std::string> standsOn = {}, alsoOn = {}; // on one of these
    int price = 0, premiumPrice = 0, level = 1;
    int building = 0; // seconds of construction; 0: stands at once
    std::vector<Production> productions = {}; // several: the player chooses one each time
    // 2 means three records: "stand", "stand_2" and "stand_3".
    int upgrades = 0; // each dearer and better, all drawn from the same uuid
    // For a kind without upgrades the plain item is the last, so the museum wants step 13 from the
    // start.
    int leagueStep = 0; // that the last of them wants
    int fans = 0, seats = 0;
    int sites = 0; // how many constructions it can run at once
    int most = 0; // how many of them a club may have
    // Also switches the shop picture to that of the uuid, so that the three grounds for sale share
    // one.
    int expansion = 0; // place in the order in which grounds are sold
    // A kind should have at most one of these and no productions beside them: Life::pending()
    // looks at tidyFor first, then at productions, and at lastsFor last.
    int tidyFor = 0, lastsFor = 0; // seconds until it needs a hand, or goes by itself
    // Its default copies the id, so it has to be declared after it.
    std::string uuid = id; // names its pictures
};

// The game's own rules know the large grounds by this name, in any language.
constexpr Texts GROUND { "Ground 5x5", "Ground 5x5", "Ground 5x5", "Ground 5x5" };
// These lists come before the table because it copies them: objects in one file are initialized
// from top to bottom.
const std::vector<std::string> LAND { "ground", "ground_1", "ground_2", "ground_3" };

const std::vector<std::string> BUILDING { "labeled", "moveable", "destroyable" };
const std::vector<std::string> DECORATION { "moveable", "storeable", "destroyable" };

const std::vector<std::string> EVENT { "moveable", "destroyable" };
const std::vector<std::string> ROAD { "road", "moveable", "instant_destroyable" };
const std::vector<std::string> FENCE { "fence", "moveable", "instant_destroyable" };

// Takes the first list by value and extends the copy, so the shared lists above stay as they are.
// A bare list in braces can't be an operand, so the table spells out the vector's type.
std::vector<std::string> operator+(std::vector<std::string> all, const std::vector<std::string>& more)
{
    all.insert(all.end(), more.begin(), more.end());
    return all;
}

// clang-format off
const std::vector<Kind> KINDS {
    // What a club begins with stays where it is; what it buys can be moved, with all that stands on it.
    { .id = "ground", .names = GROUND, .size = { 5, 5, 0 }, .tags = { "ground" } },
    { .id = "ground_1", .names = GROUND, .size = { 5, 5, 0 }, .category = "ground", .tags = { "ground", "moveable" },
      .price = 4000, .level = 2, .most = 2, .expansion = 1, .uuid = "ground" },
    { .id = "ground_2", .names = GROUND, .size = { 5, 5, 0 }, .category = "ground", .tags = { "ground", "moveable" },
      .price = 9000, .level = 5, .most = 4, .expansion = 2, .uuid = "ground" },
    { .id = "ground_3", .names = GROUND, .size = { 5, 5, 0 }, .category = "ground", .tags = { "ground", "moveable" },
      .price = 20000, .level = 9, .most = 8, .expansion = 3, .uuid = "ground" },

    { .id = "road", .names = { "Road", "Weg", "Camino", "Chemin" }, .size = { 1, 1, 0 }, .category = "roads",
      .tags = ROAD, .standsOn = LAND, .price = 20, .uuid = "50bf74bdaa41e4.23697674" },
    { .id = "fence", .names = { "Fence", "Zaun", "Valla", "Clôture" }, .size = { 1, 1, 1 }, .category = "roads",
      .tags = FENCE, .standsOn = LAND, .price = 30 },
    { .id = "gravel", .names = { "Gravel Path", "Kiesweg", "Camino de grava", "Allée de gravier" }, .size = { 1, 1, 0 }, .category = "roads",
      .tags = ROAD, .standsOn = LAND, .price = 10 },
    { .id = "asphalt", .names = { "Street", "Straße", "Calle", "Rue" }, .size = { 1, 1, 0 }, .category = "roads",
      .tags = ROAD, .standsOn = LAND, .price = 40, .level = 2 },
    { .id = "carpet", .names = { "Red Carpet", "Roter Teppich", "Alfombra roja", "Tapis rouge" }, .size = { 1, 1, 0 }, .category = "roads",
      .tags = ROAD, .standsOn = LAND, .price = 150, .level = 5 },
    { .id = "hedge", .names = { "Hedge", "Hecke", "Seto", "Haie" }, .size = { 1, 1, 1 }, .category = "roads",
      .tags = FENCE, .standsOn = LAND, .price = 35 },
    { .id = "wall", .names = { "Brick Wall", "Mauer", "Muro", "Mur" }, .size = { 1, 1, 1 }, .category = "roads",
      .tags = FENCE, .standsOn = LAND, .price = 60, .level = 3 },
    { .id = "rope", .names = { "Rope", "Kordel", "Cordón", "Cordon" }, .size = { 1, 1, 1 }, .category = "roads",
      .tags = FENCE, .standsOn = LAND, .price = 80, .level = 4 },

    { .id = "stadium_area", .names = { "Stadium", "Stadion", "Estadio", "Stade" }, .size = { 12, 15, 0 },
      .tags = { "stadium_area" }, .standsOn = LAND },
    { .id = "stand_place", .names = { "Place for a stand", "Tribünenplatz", "Sitio para grada", "Place de tribune" }, .size = { 3, 3, 0 },
      .tags = { "stadium_and_ground_area" }, .standsOn = { "stadium_area" } },
    { .id = "pitch", .names = { "Pitch", "Spielfeld", "Campo", "Terrain" }, .size = { 6, 9, 0 },
      .tags = { "stadium_pitch" }, .standsOn = { "stadium_area" } },
    { .id = "stand", .names = { "Stand", "Tribüne", "Grada", "Tribune" }, .size = { 3, 3, 2 }, .category = "stadium",
      .tags = DECORATION + std::vector<std::string> { "stadium_element", "labeled" }, .standsOn = { "stand_place" },
      .price = 2500, .building = 5 * MINUTE, .upgrades = 2, .leagueStep = 11, .seats = 500 },
    { .id = "floodlight", .names = { "Floodlight", "Flutlicht", "Foco", "Projecteur" }, .size = { 1, 1, 6 }, .category = "stadium",
      .tags = DECORATION, .standsOn = LAND, .price = 1500, .level = 2, .fans = 10 },
    { .id = "turnstiles", .names = { "Turnstiles", "Drehkreuze", "Tornos", "Tourniquets" }, .size = { 2, 1, 2 }, .category = "stadium",
      .tags = DECORATION, .standsOn = LAND, .price = 700, .fans = 12 },
    { .id = "dugout", .names = { "Dugout", "Trainerbank", "Banquillo", "Banc de touche" }, .size = { 2, 1, 1 }, .category = "stadium",
      .tags = DECORATION, .standsOn = LAND, .price = 900, .fans = 15 },
    { .id = "stadium_gate", .names = { "Stadium Gate", "Stadiontor", "Puerta del estadio", "Porte du stade" }, .size = { 3, 1, 3 }, .category = "stadium",
      .tags = DECORATION, .standsOn = LAND, .price = 3200, .level = 3, .fans = 55 },
    { .id = "camera_tower", .names = { "Camera Tower", "Kameraturm", "Torre de cámara", "Tour de caméra" }, .size = { 1, 1, 3 }, .category = "stadium",
      .tags = DECORATION, .standsOn = LAND, .price = 2400, .level = 6, .fans = 35 },
    { .id = "video_wall", .names = { "Video Wall", "Videowand", "Videomarcador", "Écran géant" }, .size = { 3, 1, 3 }, .category = "stadium",
      .tags = DECORATION, .standsOn = LAND, .price = 6500, .level = 10, .fans = 90 },
    { .id = "lounge", .names = { "Lounge", "Lounge", "Palco", "Salon" }, .size = { 3, 3, 2 }, .category = "stadium",
      .tags = BUILDING, .standsOn = LAND, .premiumPrice = 30, .level = 12, .building = 10 * MINUTE, .fans = 220 },

    { .id = "club_house", .names = { "Club House", "Vereinsheim", "Sede del club", "Club-house" }, .size = { 4, 4, 3 }, .category = "club",
      .tags = BUILDING, .standsOn = LAND, .price = 5000, .building = MINUTE, .upgrades = 1, .fans = 50, .sites = 2, .most = 1 },
    { .id = "training_ground", .names = { "Training Ground", "Trainingsplatz", "Campo de entrenamiento", "Terrain d'entraînement" }, .size = { 5, 4, 1 },
      .category = "club", .tags = BUILDING + std::vector<std::string> { "training_center" }, .standsOn = LAND,
      .price = 8000, .level = 5, .building = 10 * MINUTE, .upgrades = 1 },
    { .id = "youth_academy", .names = { "Youth Academy", "Jugendakademie", "Escuela juvenil", "Centre de formation" }, .size = { 4, 3, 3 },
      .category = "club", .tags = BUILDING, .standsOn = LAND, .price = 15000, .level = 6, .building = HOUR, .leagueStep = 12, .fans = 80 },
    { .id = "medical_centre", .names = { "Medical Centre", "Medizinisches Zentrum", "Centro médico", "Centre médical" }, .size = { 3, 3, 2 },
      .category = "club", .tags = BUILDING + std::vector<std::string> { "training_center" }, .standsOn = LAND,
      .price = 12000, .level = 5, .building = 30 * MINUTE },
    { .id = "office", .names = { "Office", "Büro", "Oficina", "Bureau" }, .size = { 3, 3, 3 }, .category = "club",
      .tags = BUILDING + std::vector<std::string> { "betting_office" }, .standsOn = LAND, .price = 6000, .level = 3, .building = 10 * MINUTE,
      .productions = { { .duration = HOUR, .contracts = 4, .name = { "with players", "mit Spielern", "con jugadores", "avec des joueurs" } },
                       { .duration = 4 * HOUR, .money = 1600, .name = { "with sponsors", "mit Sponsoren", "con patrocinadores", "avec des sponsors" } } },
      .upgrades = 1 },
    { .id = "gym", .names = { "Gym", "Kraftraum", "Gimnasio", "Salle de sport" }, .size = { 3, 3, 2 }, .category = "club",
      .tags = BUILDING, .standsOn = LAND, .price = 9000, .level = 4, .building = 20 * MINUTE, .fans = 40 },
    { .id = "museum", .names = { "Museum", "Museum", "Museo", "Musée" }, .size = { 3, 3, 3 }, .category = "club",
      .tags = BUILDING, .standsOn = LAND, .price = 14000, .level = 9, .building = HOUR, .productions = { { .duration = 8 * HOUR, .money = 1900 } }, .leagueStep = 13, .fans = 180 },
    { .id = "press_centre", .names = { "Press Centre", "Pressezentrum", "Sala de prensa", "Centre de presse" }, .size = { 3, 3, 2 }, .category = "club",
      .tags = BUILDING, .standsOn = LAND, .price = 16000, .level = 11, .building = HOUR, .productions = { { .duration = 4 * HOUR, .contracts = 12 } }, .leagueStep = 10, .fans = 60 },

    { .id = "snack_bar", .names = { "Snack Bar", "Imbissbude", "Bar", "Buvette" }, .size = { 2, 2, 2 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 900, .building = MINUTE, .productions = { { .duration = 15 * MINUTE, .money = 90 } }, .upgrades = 2, .fans = 20 },
    { .id = "fan_shop", .names = { "Fan Shop", "Fanshop", "Tienda del club", "Boutique du club" }, .size = { 3, 3, 2 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 3500, .level = 3, .building = 5 * MINUTE, .productions = { { .duration = HOUR, .money = 420 } }, .upgrades = 2, .fans = 60 },
    { .id = "car_park", .names = { "Car Park", "Parkplatz", "Aparcamiento", "Parking" }, .size = { 4, 3, 1 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 7000, .level = 4, .building = 10 * MINUTE, .productions = { { .duration = 8 * HOUR, .money = 2400 } }, .fans = 120 },
    { .id = "ice_cream", .names = { "Ice Cream", "Eisdiele", "Heladería", "Glacier" }, .size = { 2, 2, 2 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 1200, .level = 2, .building = 2 * MINUTE, .productions = { { .duration = 30 * MINUTE, .money = 170 } }, .fans = 25 },
    { .id = "scarf_stall", .names = { "Scarf Stall", "Schalstand", "Puesto de bufandas", "Stand d'écharpes" }, .size = { 2, 2, 2 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 1800, .level = 2, .building = 3 * MINUTE, .productions = { { .duration = 45 * MINUTE, .money = 270 } }, .fans = 45 },
    { .id = "ticket_booth", .names = { "Ticket Booth", "Kassenhaus", "Taquilla", "Billetterie" }, .size = { 2, 2, 2 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 2800, .level = 4, .building = 5 * MINUTE, .productions = { { .duration = 2 * HOUR, .money = 720 } }, .fans = 30 },
    { .id = "pizzeria", .names = { "Pizzeria", "Pizzeria", "Pizzería", "Pizzeria" }, .size = { 3, 3, 2 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 5200, .level = 6, .building = 10 * MINUTE, .productions = { { .duration = 2 * HOUR, .money = 900 } }, .fans = 80 },
    { .id = "hotel", .names = { "Hotel", "Hotel", "Hotel", "Hôtel" }, .size = { 4, 3, 4 }, .category = "shops",
      .tags = BUILDING, .standsOn = LAND, .price = 18000, .level = 13, .building = HOUR, .productions = { { .duration = 12 * HOUR, .money = 5200 } }, .fans = 200 },

    { .id = "tree", .names = { "Tree", "Baum", "Árbol", "Arbre" }, .size = { 1, 1, 3 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 120, .fans = 2 },
    { .id = "fir", .names = { "Fir Tree", "Tanne", "Abeto", "Sapin" }, .size = { 1, 1, 3 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 150, .fans = 2 },
    { .id = "flowers", .names = { "Flower Bed", "Blumenbeet", "Parterre", "Massif de fleurs" }, .size = { 1, 1, 1 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 90, .fans = 1 },
    { .id = "club_flag", .names = { "Flag of the Club", "Fahne des Vereins", "Bandera del club", "Drapeau du club" }, .size = { 1, 1, 3 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 300, .fans = 8 },
    { .id = "statue", .names = { "Statue", "Statue", "Estatua", "Statue" }, .size = { 1, 1, 3 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .alsoOn = { "square" }, .premiumPrice = 15, .fans = 75 },
    { .id = "fountain", .names = { "Fountain", "Brunnen", "Fuente", "Fontaine" }, .size = { 2, 2, 2 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .alsoOn = { "square" }, .price = 2200, .level = 4, .fans = 30, .tidyFor = 12 * HOUR },
    { .id = "birch", .names = { "Birch", "Birke", "Abedul", "Bouleau" }, .size = { 1, 1, 3 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 140, .fans = 2 },
    { .id = "cherry_tree", .names = { "Cherry Tree", "Kirschbaum", "Cerezo", "Cerisier" }, .size = { 1, 1, 3 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 220, .level = 2, .fans = 4 },
    { .id = "park_bench", .names = { "Bench", "Parkbank", "Banco", "Banc" }, .size = { 1, 1, 1 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 160, .fans = 3 },
    { .id = "lantern", .names = { "Lantern", "Laterne", "Farola", "Lanterne" }, .size = { 1, 1, 2 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 180, .fans = 3 },
    { .id = "rose_arch", .names = { "Rose Arch", "Rosenbogen", "Arco de rosas", "Arche de roses" }, .size = { 2, 1, 2 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 450, .level = 2, .fans = 9 },
    { .id = "pond", .names = { "Duck Pond", "Ententeich", "Estanque", "Mare aux canards" }, .size = { 2, 2, 0 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 1400, .level = 3, .fans = 20 },
    { .id = "pavilion", .names = { "Pavilion", "Pavillon", "Cenador", "Pavillon" }, .size = { 2, 2, 2 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 2600, .level = 7, .fans = 35 },
    { .id = "giant_ball", .names = { "Giant Ball", "Riesenball", "Balón gigante", "Ballon géant" }, .size = { 2, 2, 2 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 3500, .level = 12, .fans = 55 },
    { .id = "trophy", .names = { "Golden Cup", "Goldener Pokal", "Copa de oro", "Coupe en or" }, .size = { 1, 1, 2 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .premiumPrice = 25, .level = 15, .fans = 130 },

    { .id = "bouncy_castle", .names = { "Bouncy Castle", "Hüpfburg", "Castillo hinchable", "Château gonflable" }, .size = { 2, 2, 2 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 400, .fans = 100, .lastsFor = 24 * HOUR },
    { .id = "popcorn_cart", .names = { "Popcorn", "Popcornwagen", "Palomitas", "Pop-corn" }, .size = { 1, 1, 2 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 150, .fans = 40, .lastsFor = 24 * HOUR },
    { .id = "goal_wall", .names = { "Goal Wall", "Torwand", "Tiro al hueco", "Mur de tir" }, .size = { 2, 1, 2 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 250, .fans = 60, .lastsFor = 24 * HOUR },
    { .id = "food_truck", .names = { "Food Truck", "Imbisswagen", "Food truck", "Food-truck" }, .size = { 3, 2, 2 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 600, .level = 2, .fans = 130, .lastsFor = 24 * HOUR },
    { .id = "carousel", .names = { "Carousel", "Karussell", "Tiovivo", "Manège" }, .size = { 2, 2, 3 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 1100, .level = 3, .fans = 180, .lastsFor = 48 * HOUR },
    { .id = "stage", .names = { "Concert", "Konzert", "Concierto", "Concert" }, .size = { 3, 3, 2 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 1800, .level = 8, .fans = 320, .lastsFor = 24 * HOUR },
    { .id = "ferris_wheel", .names = { "Ferris Wheel", "Riesenrad", "Noria", "Grande roue" }, .size = { 3, 2, 4 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .price = 3200, .level = 14, .fans = 450, .lastsFor = 72 * HOUR },
    { .id = "air_balloon", .names = { "Hot-Air Balloon", "Heißluftballon", "Globo", "Montgolfière" }, .size = { 2, 2, 5 }, .category = "events",
      .tags = EVENT, .standsOn = LAND, .premiumPrice = 12, .level = 9, .fans = 300, .lastsFor = 72 * HOUR },

    // Three flat things that lie on each other.
    { .id = "square", .names = { "Square", "Platz", "Plaza", "Place" }, .size = { 3, 3, 0 }, .category = "decoration",
      .tags = DECORATION, .standsOn = LAND, .price = 600, .fans = 5 },
    { .id = "mosaic", .names = { "Mosaic", "Mosaik", "Mosaico", "Mosaïque" }, .size = { 2, 2, 0 }, .category = "decoration",
      .tags = DECORATION, .standsOn = { "square" }, .price = 800, .fans = 15 },
    { .id = "star", .names = { "Star of Fame", "Ruhmesstern", "Estrella de la fama", "Étoile de la gloire" }, .size = { 1, 1, 0 }, .category = "decoration",
      .tags = DECORATION, .standsOn = { "mosaic" }, .alsoOn = { "square" }, .price = 500, .level = 3, .fans = 25 },
};
// clang-format on

struct Category {
    std::string id;
    Texts names;
    // For "club" and "events" the pair is 0 and 1: any number of different items, but one of each.
    // These are limits for a whole category; a kind's own limit is Kind::most.
    int most = 0, mostOfOneItem = 0; // on a club's grounds; 0: as many as there is room for
};
const std::vector<Category> CATEGORIES {
    { "shops", { "Shops", "Läden", "Tiendas", "Boutiques" } },
    { "club", { "Club", "Verein", "Club", "Club" }, 0, 1 },
    { "stadium", { "Stadium", "Stadion", "Estadio", "Stade" } },
    { "decoration", { "Decoration", "Dekoration", "Decoración", "Décoration" } },
    { "events", { "Events", "Feste", "Fiestas", "Fêtes" }, 0, 1 },
    { "roads", { "Roads", "Wege", "Caminos", "Chemins" } },
    { "ground", { "Ground", "Gelände", "Terreno", "Terrain" } },
};

/// The game looks for an item's pictures by its size and by what it belongs to.
std::string familyOf(const Kind& kind)
{
    // Clubs' buildings and shops share one set of profiles. The result names an item's profile as
    // well as the table of transitions in state().
    if (kind.category == "club" || kind.category == "shops")
        return "shop";
    // Only the stand has seats, so it alone stays in the family "stadium"; a floodlight or the
    // lounge becomes "decoration".
    if (kind.category == "stadium" && !kind.seats)
        return "decoration"; // it stands around the stadium
    // What isn't for sale, such as the pitch, counts as ground.
    return kind.category.empty() ? "ground" : kind.category;
}

/// What an item goes through, one row for each state. `next` is the name of the state that follows.
class Life {
public:
    Life(const Kind& kind, int upgrade, size_t language)
        : m_kind(kind)
        , m_upgrade(upgrade)
        , m_language(language)
    {
    }

    // Puts the rows together in the order of an item's life. A snack bar gets Building, Producing
    // and Produced, and then goes round between the last two. A tree gets a single Pending row.
    // The fountain gets Building, Pending and Suffering, and alternates between the last two.
    Json rows() const
    {
        const std::string profile = familyOf(m_kind);
        Json rows = Json::array();
        if (m_kind.building) {
            // Each upgrade adds the first duration once more: a stand takes 5 minutes, "stand_2"
            // 10 and "stand_3" 15.
            Json building = state(profile, "Building", settled(), m_kind.building * (m_upgrade + 1));
            building["label"]
                = Texts { "Under construction", "Im Bau", "En obras", "En travaux" }[m_language];
            // One point for each 500 of the price, times the step: 5 for a stand of 2500, 10 for
            // its first upgrade. The lounge has no standard price and gets the minimum of 1.
            building["experience_points"] = std::max(1, m_kind.price * (m_upgrade + 1) / 500);
            if (!m_upgrade) // nobody trains on a building site, but on a ground that is being upgraded
                building["temporally_removed_tags"] = { "training_center" };
            rows.push_back(building);
        } else if (m_kind.tidyFor || m_kind.lastsFor) {
            // Or else the shop would take that time for the construction's.
            Json building = state(profile, "Building", settled(), 0);
            // state() sets this only for a duration above 0. Here the state takes no time and
            // still has to move on by itself.
            building["is_autostart"] = true;
            rows.push_back(building);
        }
        // With exactly one production there is nothing to choose, so the work begins again after
        // each collection and no Pending row exists. None or several productions need that row.
        if (m_kind.productions.size() == 1)
            for (const Json& row : production(m_kind.productions[0], profile, "Producing"))
                rows.push_back(row);
        else
            rows.push_back(pending(profile));
        if (m_kind.tidyFor) {
            // Entered when tidyFor has run out. It lasts until somebody acts, since 0 seconds mean
            // no automatic start, and leads back to Pending, where the time begins anew.
            Json untidy = state(profile, "Suffering", "Pending", 0);
            untidy.update({ { "standard_money", 40 }, { "experience_points", 2 },
                { "temporally_added_tags", { "iconed" } } });
            rows.push_back(untidy);
        }
        // There is at least one row by now, from a production or from pending(). firstState()
        // relies on the same position.
        rows[0]["is_placing_state"] = 1;
        return rows;
    }

private:
    // Has to agree with the choice in rows(): it names the state after the construction, and that
    // row must exist.
    const char* settled() const { return m_kind.productions.size() == 1 ? "Producing" : "Pending"; }

    // Without a next state the row has no destination, which nextStates() takes for the end. A
    // duration of 0 means that the state waits and doesn't go on by itself.
    Json state(const std::string& profile, const char* name, const char* next, int seconds) const
    {
        Json row { { "profile_id", profile }, { "profile_uuid", profile },
            { "profile_name", familyOf(m_kind) + "_state_transition_profiles" }, { "source_state", name },
            { "duration", seconds }, { "is_autostart", seconds > 0 } };
        if (next)
            row["destination_state"] = next;
        return row;
    }

    Json pending(const std::string& profile) const
    {
        // Suffering leads back here, so the two states follow each other for as long as the item
        // stands.
        if (m_kind.tidyFor)
            return state(profile, "Pending", "Suffering", m_kind.tidyFor);
        if (m_kind.productions.empty()) {
            // Nothing follows. With a lifetime the state runs out and the item is to be removed;
            // without one the duration is 0 and the item simply stays.
            Json row = state(profile, "Pending", nullptr, m_kind.lastsFor);
            if (m_kind.lastsFor)
                row["remove"] = true;
            return row;
        }
        // The item waits here for the player's choice. Each choice has its own Producing and
        // Produced rows below this one, and all of them come back to Pending.
        Json row = state(profile, "Pending", "Producing", 0);
        row["next_step"] = Texts { "Negotiate", "Verhandeln", "Negociar", "Négocier" }[m_language];
        row["temporally_removed_tags"] = { "iconed" };
        for (const Production& choice : m_kind.productions) {
            // The duration tells the choices apart: the office has "shop_3600" and "shop_14400".
            // Two choices of equal length in one kind would share a profile, and stateOf()
            // couldn't separate them.
            const std::string id = profile + "_" + std::to_string(choice.duration);
            for (Json& made : production(choice, id, "Pending")) {
                made["name"] = choice.name[m_language];
                // The first push turns the missing entry into a list.
                row["children_data"].push_back(made);
            }
        }
        return row;
    }

    /// It can be collected while it runs too, so both states name what it yields.
    Json production(const Production& made, const std::string& profile, const char* next) const
    {
        // Each upgrade yields 1.8 times as much, cut to whole numbers: a snack bar makes 90, then
        // 162, then 291. Experience depends on the duration alone, one point for ten minutes and
        // at least one: 1 for the snack bar's 15 minutes, 48 for the museum's 8 hours.
        const double better = std::pow(1.8, m_upgrade);
        Json rows = Json::array(
            { state(profile, "Producing", "Produced", made.duration), state(profile, "Produced", next, 0) });
        for (Json& row : rows)
            row.update({ { "standard_money", int(made.money * better) },
                { "contracts", int(made.contracts * better) },
                { "experience_points", std::max(1, made.duration / (10 * MINUTE)) },
                { "is_entrance_connection_required", true } });
        return rows;
    }

    // Only a reference: the kind must outlive this object. The rows of the table do.
    const Kind& m_kind;
    const int m_upgrade;
    const size_t m_language;
};

// Makes the item for one step of a kind; step 0 is the plain one. Texts are taken in the given
// language, while ids, prices and states' names are the same in all of them.
Json record(const Kind& kind, int upgrade, size_t language)
{
    // Counts from 2 for the first upgrade: "snack_bar", "snack_bar_2", "snack_bar_3". A kind with
    // upgrades must therefore not have a neighbour in the table with such an id, or itemKinds()
    // would keep only one of the two.
    const auto idOf = [&](int level) { return level ? kind.id + "_" + std::to_string(level + 1) : kind.id; };
    std::vector<std::string> tags = kind.tags;
    if (!kind.productions.empty())
        tags = tags + std::vector<std::string> { "iconed", "reqiresConnection" };
    // The club house, the only kind with sites, offers them to others and isn't marked as needing
    // one itself.
    if (kind.building && !kind.sites)
        tags.push_back("requires_constructing");

    // Stands have a picture for each step, such as "stand_2.png". Other upgrades keep the picture
    // of the plain item, and grounds for sale use the one named by their uuid.
    const std::string picture = kind.expansion ? kind.uuid : kind.seats ? idOf(upgrade) : kind.id;
    // Prices and seats grow by 2.5 with each step, fans by the plain number, the level by 3. A
    // snack bar costs 900, 2250 and 5625, sells for 225, 562 and 1406, brings 20, 40 and 60 fans,
    // and wants level 1, 4 and 7. A stand has 500, 1250 and 3125 seats.
    const double dearer = std::pow(2.5, upgrade);
    Json item {
        { "id", idOf(upgrade) },
        { "uuid", kind.uuid },
        { "name", kind.names[language] },
        { "width", kind.size.width },
        { "depth", kind.size.depth },
        { "height", kind.size.height },
        { "tag_names", tags },
        { "mandatory_parent_item_ids", kind.standsOn },
        { "optional_parent_item_ids", kind.alsoOn },
        { "buy_standard_price", int(kind.price * dearer) },
        { "buy_premium_price", int(kind.premiumPrice * dearer) },
        { "sell_standard_price", int(kind.price * dearer / 4) },
        { "required_level", kind.level + 3 * upgrade },
        { "required_league_step_number", upgrade == kind.upgrades ? kind.leagueStep : 0 },
        { "fans", kind.fans * (upgrade + 1) },
        { "stadium_capacity", int(kind.seats * dearer) },
        { "shop_image_url", "static/images/shop/" + picture + ".png" },
        { "item_state_transitions", Life(kind, upgrade, language).rows() },
    };
    if (kind.building) {
        item["building_sound_id"] = "construction";
        item["pending_sound_id"] = "finished";
        item["producing_sound_id"] = "till";
        item["produced_sound_id"] = "ready";
    }
    // Left out for what can't be bought, as the stadium's area.
    if (!kind.category.empty())
        item["category_id"] = kind.category;
    // The steps are linked in both directions. The first has no parent and the last no upgrade, so
    // following either link comes to an end.
    if (upgrade > 0)
        item["parent_item_id"] = idOf(upgrade - 1);
    if (upgrade < kind.upgrades)
        item["upgrade_item_id"] = idOf(upgrade + 1);
    if (kind.most)
        item["max_amount_of_this_item"] = kind.most;
    // This and the next block write the same entry, and the later one replaces the earlier. A kind
    // may therefore have an expansion or sites, but not both.
    if (kind.expansion)
        item["additional_properties"] = { { "shopIndex", kind.expansion } };
    if (kind.sites)
        item["additional_properties"]
            = { { "activity_type", "constructing" }, { "max_activities", kind.sites + upgrade } };
    return item;
}

/// All states of a kind, those of its profiles too.
std::vector<const Json*> allStates(const Json& itemKind)
{
    // The pointers lead into the given record and are good only as long as it lives unchanged. A
    // state's choices come directly after it; they have none of their own, so one level is enough.
    std::vector<const Json*> all;
    for (const Json& state : itemKind["item_state_transitions"]) {
        all.push_back(&state);
        if (state.contains("children_data"))
            for (const Json& below : state["children_data"])
                all.push_back(&below);
    }
    return all;
}

} // namespace

size_t localbackend::languageIndex(const std::string& language)
{
    // The order is that of the entries in every Texts of the table. An unknown language falls back
    // to English.
    static const std::vector<std::string> languages { "en", "de", "es", "fr" };
    const auto found = std::find(languages.begin(), languages.end(), language);
    return found == languages.end() ? 0 : found - languages.begin();
}

// Builds the whole list anew at each call, in the table's order, with a kind's upgrades directly
// after it.
Json localbackend::itemCatalogue(const std::string& language)
{
    const size_t index = languageIndex(language);
    Json items = Json::array();
    for (const Kind& kind : KINDS)
        for (int upgrade = 0; upgrade <= kind.upgrades; ++upgrade)
            items.push_back(record(kind, upgrade, index));
    return items;
}

// Built once, at the first call, and unchanged from then on, so references into it last. English
// serves for everybody, because lookups go by ids. It reads the table and must not be called
// before that is initialized, as from a static object in another file.
const std::map<std::string, Json>& localbackend::itemKinds()
{
    static const std::map<std::string, Json> kinds = [] {
        std::map<std::string, Json> byId;
        for (const Json& item : itemCatalogue("en"))
            byId[item["id"]] = item;
        return byId;
    }();
    return kinds;
}

// Throws for an unknown id, so callers needn't check for one. Ids of upgrades, such as "stand_2",
// are known as well.
const Json& localbackend::itemKind(const std::string& id)
{
    const auto found = itemKinds().find(id);
    if (found == itemKinds().end())
        throw Refusal(Refusal::BAD_REQUEST, "There is no item \"" + id + "\"");
    return found->second;
}

bool localbackend::hasTag(const Json& itemKind, const std::string& tag)
{
    // Sees just the item's lasting tags, not those that a state adds or removes for a time.
    return has(itemKind["tag_names"], tag);
}

// Whether the upper kind may stand on the lower one, directly or with others between. For the star
// and "ground": the star stands on the mosaic, that on the square, and the square on "ground", so
// the answer is true. A kind without parents ends the search.
bool localbackend::liesUnder(const Json& lower, const Json& upper)
{
    for (const char* parents : { "mandatory_parent_item_ids", "optional_parent_item_ids" })
        for (const Json& parent : upper[parents])
            if (parent == lower["id"] || liesUnder(lower, itemKind(parent)))
                return true;
    return false;
}

const Json& localbackend::firstState(const Json& itemKind) { return itemKind["item_state_transitions"][0]; }

// Finds the best match in three steps: name and profile, then the first state of that name, then
// the item's first state. So it returns something even for a stored state that the catalogue no
// longer has.
const Json& localbackend::stateOf(const Json& itemKind, const Json& profile, const Json& name)
{
    const Json* found = nullptr; // an item that has stood for long may know profiles that are gone
    for (const Json* state : allStates(itemKind))
        if ((*state)["source_state"] == name && (!found || (*state)["profile_id"] == profile))
            found = state;
    return found ? *found : firstState(itemKind);
}

// One state as a rule, several when the player has to choose, none at the end of an item's life.
// The pointers lead into itemKind, as those of allStates() do.
std::vector<const Json*> localbackend::nextStates(const Json& itemKind, const Json& state)
{
    if (!state.contains("destination_state"))
        return {};
    std::vector<const Json*> below;
    const Json* above = nullptr;
    for (const Json* other : allStates(itemKind)) {
        if ((*other)["source_state"] != state["destination_state"])
            continue;
        // The same profile goes before everything else. So a choice that is Producing leads to its
        // own Produced and not to that of another choice.
        if ((*other)["profile_id"] == state["profile_id"])
            return { other };
        // From the office's Pending no Producing has the same profile, and the state has choices:
        // both are gathered. From the Produced of a choice the way leads up instead, to the
        // Pending of the profile "shop".
        if (state.contains("children_data"))
            below.push_back(other);
        else if (!above)
            above = other;
    }
    return above ? std::vector { above } : below;
}

// In the order of CATEGORIES. The limits go out as they are, with 0 for no limit.
Json localbackend::itemCategories(const std::string& language)
{
    Json categories = Json::array();
    for (const Category& category : CATEGORIES)
        categories.push_back({ { "id", category.id }, { "name", category.names[languageIndex(language)] },
            { "max_amount_of_this_category", category.most },
            { "max_amount_of_this_item", category.mostOfOneItem } });
    return categories;
}

Json localbackend::shopCategories(const std::string& language)
{
    // With packages and stock they fill the game's first page: nothing there points to a second one.
    struct Tile {
        Texts name;
        std::vector<std::string> categories; // the first one's picture
    };
    const std::vector<Tile> tiles {
        { { "Shops", "Läden", "Tiendas", "Boutiques" }, { "shops" } },
        { { "Club & Stadium", "Verein & Stadion", "Club y estadio", "Club et stade" },
            { "club", "stadium" } },
        { { "Decor & Events", "Deko & Feste", "Adornos y fiestas", "Déco et fêtes" },
            { "decoration", "events" } },
        { { "Roads & Ground", "Wege & Gelände", "Caminos y terreno", "Chemins et terrain" },
            { "roads", "ground" } },
    };
    // The id serves three times: as the tile's id, as the name of its data, and in its picture's
    // address. A tile with two categories goes by the first, so "Club & Stadium" shows
    // "category_club.png".
    const auto tile = [](const std::string& id, const std::string& name, Json items) {
        return Json { { "id", id }, { "name", name }, { "dataset_name", id },
            { "category_image", "static/images/shop/category_" + id + ".png" },
            { "items", std::move(items) } };
    };
    const size_t index = languageIndex(language);
    // Packages, and the stock at the end, have no items here.
    Json categories = Json::array(
        { tile("packages", Texts { "Packages", "Pakete", "Paquetes", "Packs" }[index], Json::array()) });
    for (const auto& [name, members] : tiles) {
        Json items = Json::array();
        // Category by category, so that the club's buildings come before all of the stadium's.
        // Only plain kinds are listed, not their upgrades.
        for (const std::string& category : members)
            for (const Kind& kind : KINDS)
                if (kind.category == category)
                    items.push_back(kind.id);
        categories.push_back(tile(members.front(), name[index], std::move(items)));
    }
    categories.push_back(
        tile("inventory", Texts { "Stock", "Lager", "Almacén", "Réserve" }[index], Json::array()));
    return { { "id", "shop" }, { "name", "Shop" }, { "dataset_name", "shop" }, { "categories", categories } };
}

// Mostly rates of exchange, from the constants that are shared with the backend. The base address
// has to end with a slash, because the path is put directly behind it.
Json localbackend::portalConfiguration(const std::string& baseUrl)
{
    return {
        { "contracts_to_premium", CONTRACTS_PER_PREMIUM },
        { "experience_level_to_premium", 1. / PREMIUM_PER_LEVEL },
        { "freshness_to_premium", FRESHNESS_PER_PREMIUM },
        { "league_step_to_premium", 0.02 },
        { "morale_to_premium", MORALE_PER_PREMIUM },
        { "standard_to_premium", STANDARD_PER_PREMIUM },
        { "time_to_premium", SECONDS_PER_PREMIUM },
        { "healing_to_premium_per_day", HEALING_PER_PREMIUM },
        { "global_rss_feed", baseUrl + "news/feed?channel=welt" },
        { "revision", "1" },
        { "environment", "local" },
        { "match_day_duration", { MATCH_DAY } },
        { "tournament_offset", "1 minutes" },
    };
}

// Going from one level to the next takes 100 points times the present level: level 1 begins at 0,
// level 2 at 100, level 3 at 300 and level 60 at 177000. The product is computed in 64 bits.
std::int64_t localbackend::pointsForLevel(int level) { return 50 * std::int64_t(level - 1) * level; }

// One row for each level from 1 to the highest. The reward in money grows with the level, 500 for
// level 2 and 50000 for level 200, while premium money and contracts stay the same. Sabotage and
// reputation share a table with even steps of 100 points.
Json localbackend::levelTables()
{
    Json levels = Json::array(), others = Json::array();
    for (int level = 1; level <= HIGHEST_LEVEL; ++level) {
        levels.push_back({ { "reached_level", level }, { "required_points", pointsForLevel(level) },
            { "standard_money", level * 250 }, { "premium_money", 2 }, { "contracts", 5 } });
        others.push_back({ { "reached_level", level }, { "required_points", (level - 1) * 100 } });
    }
    return { { "user_experience", levels }, { "user_sabotage", others }, { "user_reputation", others } };
}
