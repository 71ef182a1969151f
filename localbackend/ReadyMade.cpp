#include "ReadyMade.h"

#include "Catalogue.h"
#include "Grounds.h"

#include <sstream>

using namespace localbackend;

namespace {

constexpr int TOTAL = 50; // cells along the whole area; the usable part lies in its middle
constexpr int PARCEL = 5; // cells along a piece of ground
constexpr int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

/// What a letter of a map stands for. It marks the corner of a footprint; "-" and what stands on it fill the
/// rest. "." is grass, a blank is no ground. The stadium lies around its pitch, "P".
struct Mark {
    const char* item;
    int age = DAY; // seconds since it was placed
    const char* under = nullptr;
};
const std::map<char, Mark> MARKS {
    { '#', { "road" } },
    { '+', { "fence" } },
    { 't', { "tree" } },
    { 'l', { "floodlight" } },
    { 's', { "statue" } },
    { 'U', { "fountain" } },
    { 'u', { "fountain", HOUR } },
    { 'Q', { "square" } },
    { 'm', { "mosaic" } },
    { 'x', { "star" } },
    { 'J', { "bouncy_castle", HOUR } },
    { 'B', { "snack_bar" } },
    { 'b', { "snack_bar", 11 * MINUTE } },
    { 'F', { "fan_shop" } },
    { 'f', { "fan_shop", 30 * MINUTE } },
    { 'C', { "car_park", 6 * HOUR } },
    { 'O', { "office" } },
    { 'M', { "medical_centre" } },
    { 'H', { "club_house" } },
    { 'T', { "training_ground" } },
    { 'Y', { "youth_academy" } },
    { 'y', { "youth_academy", 15 * MINUTE } },
    { 'P', { "pitch" } },
    { 'o', { "stand_place" } },
    { '1', { "stand", DAY, "stand_place" } },
    { '2', { "stand_2", DAY, "stand_place" } },
    { '3', { "stand_3", DAY, "stand_place" } },
};

/// A village club among its trees.
const char* const VILLAGE = R"(
     +++++++++++++++++++++++++
     ..t..........t..........+
     ...............t...tt...+
     ......tt....tt......t.t.+
     ......t.....t..t......t.+
     .....##############...t.+
     ..t..#1--o--1--o--#.....+
     ...t.#------------#..t..+
     .....#------------#O--t.+
     ...t.#1--P-----1--#---..+
..t...t.t.#------------#---.t+
t.t.......#------------#.....+
tt.....M--#1--------o--#T----+
....t..---#------------#-----+
.......---#------------#-----+
..........#1--------o--#-----+
.t......tt#------------#.....+
........tt#------------#.....+
t.....H---#1--1--1--o--#.tt.t+
.tt...----#------------#.t...+
.t....----#------------#.....+
tt....----#........t...#.....+
########################......
.......b-..B-...#.............
.......--..--...#.t.t.t.t.t.t.
     ........Q--#B-...........
     ........-u-#--.t.t.t.t.t.
     ........---#.............
     ...........#.t.t.t.t.t.t.
     ...........#.............)";

/// A club that likes to walk.
const char* const GARDENS = R"(
          ....#.....
          ...t#t.t..
          ...t#...tt
          .u-t#t...t
          .--t#.....
.............t#b-t......t....+
t......l......#--.....l......+
....t...##############H---...+
.....f--#2--2--2--2--#----...+
t....---#------------#----...+
.t...---#------------#----...+
....t..t#2--P-----2--#.......+
.....O--#------------#C---t..+
.....---#------------#----..t+
.....---#2--------1--#----...+
..t.....#------------#....t..+
.....F--#------------#T----..+
.....---#1--------1--#-----..+
.....---#------------#-----t.+
........#------------#-----..+
......B-#o--o--1--1--#......t+
...t.t--#------------#...J-..+
t.....tt#------------#...--..+
........##############.......+
.....t.l.QU-...Qm-...Q--l....+
t.t......---...--x...-s-.....+
.........-s-...-s-...---.....+
.....................t......t+
......t......t..t.t........t.+
++++++++++++++++++++++++++++++)";

/// A big club in its city.
const char* const CITY = R"(
t...........t#t..........t#t............
.............#..t..t......#.............
...........tt#t..........t#t.......t.t..
.........tF--#.t..........#B-...........
..........---#t.t....t...t#--...........
...t......---#....t.......#.............
............t#t..........t#t......t.....
........t.t.t#............#.............
.Q--C---....t#F--.O--.f--t#t..F--.C---..
.-U-----.B-B-#---.---.---t#B-.---.----..
.-------.----#---.---.---t#--.---.----.t
########################################
..........M--#3--3--3--3--#H---.........
t....t....---#------------#----.........
..........---#------------#----.........
.............#3--P-----3--#----.....t...
.........Y---#------------#t...t...t...t
.........----#------------#T----...t....
.........----#3--------3--#-----........
.....t...t...#------------#-----........
..........F--#------------#-----........
.........t---#3--------3--#....t........
....t.....---#------------#O--..t.......
.............#------------#---..t......t
.......t.C---#3--3--3--3--#---..........
.........----#------------#.............
........t----#------------#l.t...t......
########################################
..B-.F--.O--l#F--.Q-s.b-B-#C---.O--.F--.
.t--.---.---.#---.-m-.----#----.---.---.
t....---.---t#---.--x..t.t#----.---.---.
..t..........#............#.............
............t#t......tt..t#t............
.........t...#.....Q--Q--.#O--..........
...........B-#t..t.-U--s-t#---........t.
.t.........--#.....------.#---..t.......
........t...t#t..........t#t............
......t....t.#..........t.#...........tt
t...........t#tt.........t#t............
........t..t.#.....t......#.t...........)";

/// What a player of some weeks has.
const char* const RUNNING_CLUB = R"(





     t.l.....t......t...l.t..t
     ...##############H---..t.
     F--#2--2--2--2--#----.t..
     ---#------------#----....
     ---#------------#----.t..
     t.l#2--P-----2--#T----..t
     O--#------------#-----...
     ---#------------#-----.t.
     ---#2--------2--#-----...
     .t.#------------#C---.t..
     M--#------------#----....
     ---#1--------1--#----..t.
     ---#------------#y---....
     .t.#------------#----.t..
     .B-#o--1--1--o--#----....
     t--#------------#.J-.t...
     ..t#------------#.--...t.
     ...##############..t.....
     .t.....Q--#Q--b-...t...t.
     ..t....-m-#-s---......t..
     .....t.--x#---.t....t....
     .t.U-.....#B-.t...t...t..
     ...--.t...#--......t.....
     t.........#....t.......t.
     ++++++++++#++++++++++++++)";

/// What everybody begins with.
const char* const BEGINNING = R"(





     ..t..............t.......
     ...##############H---...t
     .t.#o--o--o--o--#----....
     ...#------------#----....
     ...#------------#----.t..
     ...#o--P-----o--#........
     ...#------------#........
     t..#------------#...t....
     ...#1--------o--#........
     ...#------------#......t.
     ...#------------#........
     .t.#1--------o--#........
     ...#------------#..t.....
     ...#------------#........
     .B-#o--o--o--o--#.....t..
     .--#------------#...
     ...#------------#.t.
     ...##############...
     ....................
     ..t..........t......
     ...............
     ......t........
     ...........t...
     .t.............
     ...............)";

using Map = std::vector<std::string>;

Map rowsOf(const char* text)
{
    Map rows;
    std::istringstream lines(text + 1); // from the first line on
    for (std::string row; std::getline(lines, row);)
        rows.push_back(row);
    return rows;
}

char letterAt(const Map& map, size_t column, size_t row)
{
    return column < map[row].size() ? map[row][column] : ' ';
}

/// Puts on a player's empty grounds what a map shows.
void build(World& world, Player& player, const Map& map, std::int64_t now)
{
    const int size = map.size(), edge = TOTAL / 2 - size / 2;
    Json& items = player["items"];
    const auto put = [&](const std::string& kind, int column, int row, int age = DAY) {
        const std::string id = world.newId();
        items[id] = { { "flash_id", id }, { "item_id", kind }, { "position_angle", "N" },
            { "first_horizontal_cell", column + edge }, { "first_vertical_cell", row + edge } };
        Grounds(player, now - age).enter(items[id], firstState(itemKind(kind)));
    };

    int bought = 0;
    for (int row = 0; row < size; row += PARCEL)
        for (int column = 0; column < size; column += PARCEL) {
            if (letterAt(map, column, row) == ' ')
                continue;
            // The corner that a beginner hasn't got was sold in parcels, the first two at the first price.
            const bool isSold = column + row >= size + PARCEL * 3 && column > size / 2 && row > size / 2;
            put(!isSold ? "ground" : bought++ < 2 ? "ground_1" : "ground_2", column, row);
        }
    for (int row = 0; row < size; ++row)
        for (int column = 0; column < size; ++column)
            if (letterAt(map, column, row) == 'P')
                put("stadium_area", column - 3, row - 3);
    for (int row = 0; row < size; ++row)
        for (int column = 0; column < size; ++column)
            if (const auto mark = MARKS.find(letterAt(map, column, row)); mark != MARKS.end()) {
                if (mark->second.under)
                    put(mark->second.under, column, row);
                put(mark->second.item, column, row, mark->second.age);
            }

    const Grounds grounds(player, now);
    for (Json& item : items)
        item["site"] = grounds.isUnderConstruction(item) ? grounds.siteFor(itemKind(item["item_id"])) : "";
}

} // namespace

void localbackend::furnish(World& world, Player& player, std::int64_t second)
{
    static const char* const neighbours[] = { VILLAGE, CITY, GARDENS };
    const size_t index = world.players.size() - 1;
    const Map map = rowsOf(index < std::size(neighbours) ? neighbours[index]
            : world.startsRunning()                      ? RUNNING_CLUB
                                                         : BEGINNING);
    const std::string gridId = world.newId();
    player["grid"]
        = { { "id", gridId }, { "user_id", player["user"]["id"] }, { "name", "" }, { "width", TOTAL },
              { "depth", TOTAL }, { "usable_width", map.size() }, { "usable_depth", map.size() },
              { "population_capacity", 5000 }, { "team_id", nullptr }, { "ticket_base_price", 10 } };
    player["user"]["grid_id"] = gridId;
    player["items"] = Json::object();
    player["inventory"]
        = world.startsRunning() ? Json { { "tree", 3 }, { "floodlight", 1 }, { "star", 1 } } : Json::object();
    build(world, player, map, second);
}
