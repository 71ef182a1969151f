/*
 * Draws a new player's grounds from maps made of characters. furnish picks the map by the number
 * of players in the world, writes the grid record, empties the items and fills the inventory, then
 * calls build. build lays pieces of ground first, then the stadium area, then whatever the letters
 * stand for, each with a new id from the world and a start time set back by its age. A last pass
 * looks at all items as of the present and sorts out which are still under construction.
 */
#include "ReadyMade.h"

#include "Catalogue.h"
#include "Grounds.h"

#include <sstream>

using namespace localbackend;

namespace {

// A map of 30 rows starts at cell 25 - 15 = 10 of this area, and one of 40 rows at cell 25 - 20 =
// 5.
constexpr int TOTAL = 50; // cells along the whole area; the usable part lies in its middle
constexpr int PARCEL = 5; // cells along a piece of ground
// All in seconds, the unit of the time that furnish gets, so ages can be subtracted from it
// directly.
constexpr int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

/// What a letter of a map stands for. It marks the corner of a footprint; "-" and what stands on it fill the
/// rest. "." is grass, a blank is no ground. The stadium lies around its pitch, "P".
struct Mark {
    // The kind, which is also the key for itemKind.
    const char* item;
    // A short age puts the start of the first state close to the present, so the item may still be
    // busy with it; 11 * MINUTE is 660 seconds.
    int age = DAY; // seconds since it was placed
    // A kind to put on the same cell before the item itself; null if it stands straight on the
    // ground.
    const char* under = nullptr;
};
// Letters that differ only in case may share a kind and differ in age, as "U" and "u" do.
// Characters without an entry, such as "-", "." and the blank, put nothing here, so a mistyped
// letter vanishes without an error.
const std::map<char, Mark> MARKS {
    { '#', { "road" } },
    { '+', { "fence" } },
    { 't', { "tree" } },
    { 'n', { "fir" } },
    { 'i', { "flowers" } },
    { '!', { "club_flag" } },
    { 'l', { "floodlight" } },
    { 's', { "statue" } },
    { 'U', { "fountain" } },
    { 'u', { "fountain", HOUR } },
    { 'Q', { "square" } },
    { 'm', { "mosaic" } },
    { 'x', { "star" } },
    { 'J', { "bouncy_castle", HOUR } },
    { 'K', { "carousel", HOUR } },
    { 'c', { "cherry_tree" } },
    { 'k', { "birch" } },
    { 'h', { "hedge" } },
    { 'e', { "park_bench" } },
    { 'L', { "lantern" } },
    { 'w', { "pond" } },
    { 'p', { "pavilion" } },
    { 'g', { "giant_ball" } },
    { 'W', { "hotel" } },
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
     ..t.....n....t.....n....+
     t............t..........+
     ....t..t......t.....t.t.+
     ......n.....tn.n......t.+
     .....##############.....+
     .....#1--o--1--o--#.....+
     ...t.#------------#i.n.t+
     .....#------------#O--t.+
     .....#1--P-----1--#---..+
..........#------------#---.t+
..t..t....#------------#....t+
.......M--#1--------o--#T----+
......t---#------------#-----+
.......---#------------#-----+
n.......n.#1--------o--#-----+
n.......tt#------------#...n.+
......i!.t#------------#..n..+
t.....H---#1--1--1--o--#.nttt+
...t..----#------------#.t...+
......----#------------#..t..+
.....n----#t......tt...#t....+
########################......
.......b-..B-i..#.............
.......--.i--...#.t.t.t.t.t.t.
     ........Q--#B-...........
     .......i-u-#--.t.t.t.t.t.
     ........---#.............
     ........i..#.t.t.t.t.t.t.
     ...........#.............)";

/// A club that likes to walk.
const char* const GARDENS = R"(
          .n..#.....
          ...t#t....
          ....#....t
          .u-t#t....
          .--.#.....
...tt........t#b-t............
....t..l.....!#--!....l.....t.
........##############H---....
.....f--#2--2--2--2--#----....
.....---#------------#----....
.....---#------------#----....
.......n#2--P-----2--#ii......
....tO--#------------#C---t...
.t..n---#------------#----..t.
n....---#2--------1--#----..t.
..t.....#------------#....t...
.....F--#------------#T----...
.....---#1--------1--#-----...
..tn.---#------------#-----n..
......t.#------------#-----.t.
......B-#o--o--1--1--#.......+
..t...--#------------#...J-..+
........#------------#...--..+
...t....##############.......+
.c.w-.cliQU-.i.Qm-..iQ--l.w-c+
n..--..t.---i..--xii.-s-..--.+
..kt.p-..-s-c..-s-.c.---.K-..+
...c.--..L..ie.g-.iL....i--.t+
..n...n..k...t.--.....k..t.n.+
hhhhhhhhhhhhhhhhhhhhhhhhhhhhhh)";

/// A big club in its city.
const char* const CITY = R"(
..t.........t#t..........t#t.........n..
.............#..t..t.....n#......n......
...n........t#t...n......t#t............
..........F--#.t..........#B-...........
...t......---#t..........t#--t.........t
..........---#...tn.......#.......t...t.
............t#t..........t#t......t.....
.n.t....t....#.i.i.i.i.i.i#.............
.Q--C---t...t#F--.Q--.f--t#t..F--.C---..
.-U-----.B-B-#---.-s-.---t#B-t---t----..
.-------.----#---.---.---t#--.---.----.n
########################################
..........M--#3--3--3--3--#H---.........
n....t....---#------------#----...t.....
..........---#------------#----.........
..t..........#3--P-----3--#----.........
.........Y---#------------#t.....n.....t
.........----#------------#T----...n....
......t.n----#3--------3--#-----.....t..
.........n...#------------#-----........
..........F--#------------#-----........
.n..t....t---#3--------3--#....t..t...t.
n...t.....---#------------#O--..t.......
.......n....n#------------#---..........
t........C---#3--3--3--3--#---n.......n.
....n....----#------------#.............
..nt....n----#------------#l............
########################################
..B-.F--.Q--l#F--.Q-s.b-B-#W---.F--.F--.
..--.---.-U-!#---t-m-.----#----.---t---.
..t..---.---t#---.--x...nt#----.---.---.
...........t.#i.i.iti.i.i.#!............
............t#t.......t..t#t............
.............#.....Q--Q--.#C---.........
...........B-#t....-U--s-t#----.....t...
..t....t...--#.....------.#----.t.......
........t...t#t.....t....t#t............
......t......#.........t..#...........t.
.....n....t.t#t..........t#t.....t......
....t.....n..#t....t......#.t...t......n)";

/// What a player of some weeks has.
const char* const RUNNING_CLUB = R"(





     t.l...n.t..n...t...l.t.nn
     ...##############H---..n.
     F--#2--2--2--2--#----i.t.
     ---#------------#----i...
     ---#------------#----!.t.
     t.l#2--P-----2--#T----.nt
     O--#------------#-----...
     ---#------------#-----.t.
     ---#2--------2--#-----n..
     .ti#------------#C---.tn.
     M--#------------#----....
     ---#1--------1--#----..t.
     ---#------------#y---...n
     nti#------------#----.t..
     .B-#o--1--1--o--#----..n.
     t--#------------#.J-.t...
     n.t#------------#i--...t.
     ..!##############i.t...n.
     .t..ii.Q--#Q--b-...t...t.
     n.t....-m-#-s---..n...t..
     .....ti--x#---it....t....
     .t.U-i...i#B-it...tn..t..
     .n.--.t..!#--!..i..t...t.
     t..i......#....t..n....t.
     ++++++++++#++++++++++++++)";

/// What everybody begins with.
const char* const BEGINNING = R"(





     n.t..........t...t....n..
     .n.##############H---...t
     .t.#o--o--o--o--#----..nt
     ...#------------#----!...
     ...#------------#----.t..
     ...#o--P-----o--#........
     ...#------------#........
     t..#------------#.......t
     n..#1--------o--#........
     ...#------------#......tn
     ...#------------#........
     .t.#1--------o--#........
     ...#------------#.......t
     ...#------------#........
     .B-#o--o--o--o--#.....tn.
     i--#------------#...
     .i.#------------#.t.
     ...##############n..
     ....................
     ..tn..........t.....
     ...............
     ...............
     n..........n...
     nt.........t...
     ...............)";

using Map = std::vector<std::string>;

// Splits a map into its rows, which are also taken for its columns: the number of rows is the side
// of a square. Empty rows count, like the five at the top of BEGINNING, since dropping them would
// shift all that follows. Spaces at the end of a row may be left out, as letterAt fills them in.
Map rowsOf(const char* text)
{
    Map rows;
    // The raw strings open with a line break straight after the bracket, which would otherwise
    // become an empty row 0.
    std::istringstream lines(text + 1); // from the first line on
    for (std::string row; std::getline(lines, row);)
        rows.push_back(row);
    return rows;
}

// Counted from the corner of the map, not of the whole area; put adds the edge.
struct Cell {
    int column, row;
};

// Finds the first "P", row by row. Both the stadium area and the sides of the stands are measured
// from it, so a map needs exactly one.
Cell pitchOf(const Map& map)
{
    for (size_t row = 0; row < map.size(); ++row)
        if (const size_t column = map[row].find('P'); column != std::string::npos)
            return { int(column), int(row) };
    throw std::logic_error("Grounds without a pitch");
}

/// Stands turn their backs outwards, and the corners follow each other like the blades of a windmill.
const char* sideOf(Cell pitch, Cell stand)
{
    // Stands lie 3 cells apart around the pitch: right runs from -3 to 6, down from -3 to 9.
    const int right = stand.column - pitch.column, down = stand.row - pitch.row;
    // The order of the tests settles the corners. Top left (-3, -3) is "N", top right (6, -3)
    // fails the first test and is "E", bottom right (6, 9) is "S", and bottom left (-3, 9) falls
    // through to "W".
    return down < 0 && right < 6 ? "N" : right >= 6 && down < 9 ? "E" : down >= 9 && right >= 0 ? "S" : "W";
}

// Rows may be shorter than the map is wide, and what lies beyond their end reads as a blank, that
// is, no ground. Row 25 of BEGINNING has 20 characters, so column 20 is blank there. The row
// itself isn't checked and must exist.
char letterAt(const Map& map, size_t column, size_t row)
{
    return column < map[row].size() ? map[row][column] : ' ';
}

/// Puts on a player's empty grounds what a map shows.
void build(World& world, Player& player, const Map& map, std::int64_t now)
{
    // The edge centres the map in the whole area, equally in both directions.
    const int size = map.size(), edge = TOTAL / 2 - size / 2;
    Json& items = player["items"];
    // Adds one item at a cell of the map and lets it enter its first state as of now - age.
    const auto put
        = [&](const std::string& kind, int column, int row, int age = DAY, const char* angle = "N") {
              const std::string id = world.newId();
              items[id] = { { "flash_id", id }, { "item_id", kind }, { "position_angle", angle },
                  { "first_horizontal_cell", column + edge }, { "first_vertical_cell", row + edge } };
              // The item is looked up by its id and no reference to it is kept: ordered_json holds
              // its members in a vector, so the next item may move them.
              Grounds(player, now - age).enter(items[id], firstState(itemKind(kind)));
          };

    // Counts the parcels sold so far, including the current one, since the price class depends on
    // the order of buying.
    int bought = 0;
    for (int row = 0; row < size; row += PARCEL)
        for (int column = 0; column < size; column += PARCEL) {
            // The first cell decides for the whole parcel of 5 by 5, so the edge of the ground
            // must follow multiples of PARCEL.
            if (letterAt(map, column, row) == ' ')
                continue;
            // The corner that a beginner hasn't got was bought in parcels, which become dearer.
            const bool isSold = column + row >= size + PARCEL * 3 && column > size / 2 && row > size / 2;
            // With 30 rows the parcels at (25, 20), (20, 25) and (25, 25) count as sold, which
            // gives two "ground_1" and one "ground_2". With 40 rows there are eight: two, four and
            // two of the three kinds.
            bought += isSold;
            put(!isSold           ? "ground"
                    : bought <= 2 ? "ground_1"
                    : bought <= 6 ? "ground_2"
                                  : "ground_3",
                column, row);
        }
    const Cell pitch = pitchOf(map);
    // The area starts at the first stand, 3 cells left of the pitch and 3 above it, just inside
    // the ring of roads.
    put("stadium_area", pitch.column - 3, pitch.row - 3);
    for (int row = 0; row < size; ++row)
        for (int column = 0; column < size; ++column)
            if (const auto mark = MARKS.find(letterAt(map, column, row)); mark != MARKS.end()) {
                const auto& [item, age, under] = mark->second;
                // The place comes before its stand, a day old and facing "N"; only the stand is
                // turned to its side.
                if (under)
                    put(under, column, row);
                put(item, column, row, age, under ? sideOf(pitch, { column, row }) : "N");
            }

    // Runs once everything is placed, and with the present time, whereas put worked with the time
    // at which each item was begun.
    const Grounds grounds(player, now);
    for (Json& item : items) {
        const bool isBuilding = grounds.isUnderConstruction(item);
        // Only what is still being built gets a site; the rest gets an empty text, so that the key
        // is there for each item.
        item["site"] = isBuilding ? grounds.siteFor(itemKind(item["item_id"])) : "";
        if (Json& states = item["states"]; !isBuilding && states[0]["name"] == "Building")
            states.erase(0); // it has paid long ago
    }
}

} // namespace

void localbackend::furnish(World& world, Player& player, std::int64_t second)
{
    // In the order in which players are added: the first gets VILLAGE, the second CITY, the third
    // GARDENS.
    static const char* const neighbours[] = { VILLAGE, CITY, GARDENS };
    // The new player must already be among the world's players, and have a "user" with an "id".
    // The fourth has index 3, past the neighbours, so the kind of world decides between
    // RUNNING_CLUB and BEGINNING.
    const size_t index = world.players.size() - 1;
    const Map map = rowsOf(index < std::size(neighbours) ? neighbours[index]
            : world.startsRunning()                      ? RUNNING_CLUB
                                                         : BEGINNING);
    const std::string gridId = world.newId();
    // The usable sides are both the number of rows, as maps are square.
    player["grid"] = { { "id", gridId }, { "user_id", player["user"]["id"] }, { "name", "" },
        { "width", TOTAL }, { "depth", TOTAL }, { "usable_width", map.size() },
        { "usable_depth", map.size() }, { "population_capacity", 5000 }, { "team_id", nullptr } };
    player["user"]["grid_id"] = gridId;
    // build only adds items, so whatever was there has to go first.
    player["items"] = Json::object();
    player["inventory"]
        = world.startsRunning() ? Json { { "tree", 3 }, { "floodlight", 1 }, { "star", 1 } } : Json::object();
    build(world, player, map, second);
}
