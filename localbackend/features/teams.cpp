/*
 * Founds and looks after teams: their name, emblem, line-up, tactics and morale, and the
 * computer's clubs, which pass() makes from a table. A player gets a team in one of two ways,
 * through createTeam() when the game asks or through equip() in a world that starts running; both
 * call foundClub() and then enrol(), which relies on the new team. The handlers that change a team
 * make their own checks before they write, so that a refusal there leaves the team as it was, and
 * then tell the game.
 */
#include "../Catalogue.h"
#include "../Clubs.h"
#include "../Footballers.h"
#include "../Grounds.h"
#include "../Text.h"
#include "features.h"

#include <set>

using namespace localbackend;

namespace {

// Both ends are allowed, counted by lengthOf() and not in bytes.
constexpr size_t SHORTEST_NAME = 4, LONGEST_NAME = 13;

/// The places of shape, pattern and icon in the game's own lists, and the colours.
struct Emblem {
    int shape, pattern, icon;
    // Colours are numbers of the form 0xRRGGBB. In the record, ground becomes the primary colour,
    // stripes the secondary one and border the colour of the shape.
    int ground, stripes, icons, border;
};

/// Three icons always: the game's editor counts on them.
Json recordOf(const Emblem& emblem)
{
    Json icons = Json::array();
    // The two places that aren't used get the type -1.
    for (const int type : { emblem.icon, -1, -1 })
        icons.push_back(
            { { "x", 0 }, { "y", 0 }, { "scale", 1 }, { "type", type }, { "color", emblem.icons } });
    return { { "shapeColor", emblem.border }, { "primaryColor", emblem.ground },
        { "secondaryColor", emblem.stripes }, { "shape", emblem.shape }, { "pattern", emblem.pattern },
        { "icons", icons } };
}

// pass() unpacks this into exactly two names, so another field needs a change there too.
struct ComputerClub {
    const char* name;
    Emblem emblem;
};

// A group in the league without players or neighbours takes eight of these, so the table must not
// get shorter than that.
const ComputerClub COMPUTER_CLUBS[] = {
    { "Rotfels 09", { 0, 14, 15, 0xC0392B, 0xA52A1E, 0xFFFFFF, 0x4A1410 } },
    { "FC Anker", { 1, 29, 17, 0x1D3F72, 0x27528F, 0xFFFFFF, 0xFFFFFF } },
    { "Morgenrot", { 2, 25, 37, 0xF2870A, 0xF7A531, 0xFFFFFF, 0xB03A2E } },
    { "Kiesgrube", { 3, 27, 31, 0x7A8794, 0x8E9AA6, 0xFFE37A, 0x39434D } },
    { "Blitz Aue", { 5, 10, 9, 0x6B3FA0, 0x7F53B5, 0xFFE37A, 0xFFE37A } },
    { "SV Windrad", { 10, 6, 33, 0x1AA39A, 0xFFFFFF, 0x0E5F5A, 0x0E5F5A } },
    { "Nordhafen", { 8, 21, 19, 0x3A8FD9, 0x1D5A9E, 0xFFFFFF, 0x12283A } },
    { "Alte Ziegelei", { 7, 35, 18, 0xA9502F, 0xB9613F, 0xFFF0DC, 0x4E2413 } },
    { "Falkental", { 6, 24, 23, 0x5A3E2B, 0x7A5539, 0xF4D9A8, 0xF4D9A8 } },
    { "Union Deich", { 11, 5, 16, 0x8CC84B, 0x2F7F25, 0xFFFFFF, 0x1F4F1A } },
    { "Grünau 1911", { 4, 1, 13, 0x2F8F4E, 0xE9F6E4, 0x2F8F4E, 0xE9F6E4 } },
    { "Bergwacht", { 12, 22, 12, 0xF4F6F8, 0xD64545, 0x24478F, 0x24478F } },
    { "Salzwiesen", { 9, 32, 20, 0xD9A5C7, 0xE9C3DA, 0x6A2C58, 0x6A2C58 } },
    { "Eisvogel", { 13, 20, 90, 0x35B6E6, 0xF2870A, 0xFFFFFF, 0x0C5F80 } },
};

// The id is stored as a team's "club_id" and also names the picture and the news channel. If one
// is changed, teams that have the old id no longer find their club's name.
struct FavouriteClub {
    const char *id, *name, *league;
};

const FavouriteClub FAVOURITE_CLUBS[] = {
    { "isarwinkel", "FC Isarwinkel", "1" },
    { "elbdeich", "SV Elbdeich", "1" },
    { "zechenstadt", "Zechenstadt 99", "1" },
    { "domplatz", "FC Domplatz", "1" },
    { "schwarztann", "SC Schwarztann", "1" },
    { "seenplatte", "VfL Seenplatte", "1" },
    { "weinberg", "TSG Weinberg", "1" },
    { "heide", "Heide Kickers", "1" },
    { "foerde", "Möwe Förde", "1" },
    { "kreidefelsen", "SV Kreidefelsen", "2" },
    { "rhoen", "Rhönbullen", "2" },
    { "saaleturm", "Saaleturm 03", "2" },
    { "vulkane", "Eifel Vulkane", "2" },
    { "glocken", "Allgäuer Glocken", "2" },
    { "odertal", "FC Odertal", "2" },
    { "spreekahn", "Spreekahn 47", "2" },
    { "hexen", "Harzer Hexen", "2" },
    { "moor", "Rot-Weiß Moor", "2" },
};

Json getAllClubs(Call& call)
{
    Json clubs = Json::array();
    for (const FavouriteClub& club : FAVOURITE_CLUBS)
        clubs.push_back({ { "id", club.id }, { "name", club.name }, { "league", club.league },
            { "shop_image_url", std::string("static/images/clubs/") + club.id + ".png" },
            { "rss_url", call.baseUrl + "news/feed?channel=" + club.id } });
    return clubs;
}

/// For players whose club has played for a while.
Json emblemOfPlayer(size_t number)
{
    static const int icons[] = { 6, 24, 8, 32, 14, 27, 50, 54 };
    static const int colours[] = { 0xE5484D, 0x3B9E2F, 0x1D5A9E, 0x8E5BD0, 0xF2A900, 0x3A8FD9, 0xF2870A };
    const int ground = colours[number % std::size(colours)], light = 0xFFFFFF;
    // 4 and 19 have no common divisor, nor have 11 and 36, so shapes repeat only after 19 numbers
    // and patterns after 36. Number 3 gets shape 12, pattern 33 and icon 32. The stripes are two
    // colours further on than the ground and so differ from it.
    return recordOf({ int(number * 4 % 19), int(number * 11 % 36), icons[number % std::size(icons)], ground,
        colours[(number + 2) % std::size(colours)], light, light });
}

/// The length as the game counts it, in UTF-16 units.
size_t lengthOf(const std::string& text)
{
    size_t units = 0;
    for (const unsigned char byte : text)
        units += (byte & 0xC0) == 0x80 ? 0 : byte >= 0xF0 ? 2 : 1;
    return units;
}

std::string freeName(Call& call, const std::string& ownTeamId)
{
    const std::string name = call.text("name");
    // A name made of spaces alone is refused even if its length fits.
    if (lengthOf(name) < SHORTEST_NAME || lengthOf(name) > LONGEST_NAME
        || name.find_first_not_of(' ') == std::string::npos)
        throw Refusal(Refusal::BAD_REQUEST, "A team can't be called \"" + name + "\"");
    // The own team is left out, so a player can keep the name when only the emblem changes. A new
    // team passes an empty id and is compared with all that are visited.
    eachClub(call.world, "team", [&](Player& club) {
        if (club["team"]["name"] == name && teamId(club) != ownTeamId)
            throw Refusal(Refusal::NOT_ALLOWED, "Another team is called \"" + name + "\"");
    });
    return name;
}

Json emblemOf(Call& call)
{
    const Json emblem = fromText(call.text("logo_data"));
    // Null is let through and stored as it is; lists, numbers and plain strings are refused.
    if (!emblem.is_object() && !emblem.is_null())
        throw Refusal(Refusal::BAD_REQUEST, "An emblem is an object");
    return emblem;
}

Json getTeams(Call& call)
{
    std::set<std::string> known;
    eachClub(call.world, "team", [&](Player& club) { known.insert(teamId(club)); });
    Json teams = Json::array();
    // The answer keeps the order of the question. Ids that no club has are left out instead of
    // failing the whole call.
    for (const std::string& id : call.list("teams"))
        if (known.count(id))
            teams.push_back(clubOf(call, id)["team"]);
    return teams;
}

/// Makes a new team the player's own. The fans of the grounds are its fans.
void enrol(Player& player, std::int64_t second)
{
    player["user"]["team_id"] = player["grid"]["team_id"] = teamId(player);
    Json& fans = player["team"]["fans"];
    // The population is added to the fans the team already has, so a second call for the same team
    // would count it twice.
    fans = fans.get<int>() + Grounds(player, second).grid()["population"].get<int>();
}

Json createTeam(Call& call)
{
    Player& player = call.player();
    // The game may also call this for a player who has a team; then only the name, the emblem and
    // perhaps the favourite club change. Name and emblem are checked before foundClub(), so a
    // refusal leaves no half-made team behind.
    const bool isNew = !player.count("team");
    const std::string name = freeName(call, isNew ? "" : teamId(player));
    const Json emblem = emblemOf(call);
    if (isNew) {
        foundClub(call.world, player, name);
        recruit(call.world, player, 30, SMALLEST_SQUAD, call.seconds());
        enrol(player, call.seconds());
    }
    Json& team = player["team"];
    team["name"] = name;
    team["logo_data"] = emblem;
    if (call.has("club"))
        team["club_id"] = call.text("club");
    call.tellUser();
    call.tell("Grid::UPDATED", Grounds(player, call.seconds()).grid());
    return team;
}

Json changeLogo(Call& call)
{
    ownClub(call)["team"]["logo_data"] = emblemOf(call);
    tellTeam(call, call.player());
    return true;
}

Json changeName(Call& call)
{
    Player& club = ownClub(call);
    club["team"]["name"] = freeName(call, teamId(club));
    tellTeam(call, club);
    return true;
}

Json boostMorale(Call& call)
{
    Player& club = ownClub(call);
    Json& morale = club["team"]["morale"];
    const double missing = 100. - morale.get<int>();
    // The price is for all the missing morale, and the morale rises by the part that payPart()
    // returns. With 60 there are 40 missing, and a part of .5 adds 20.
    morale = morale.get<int>() + std::lround(missing * payPart(call, missing / MORALE_PER_PREMIUM));
    tellTeam(call, club);
    tellValues(call, club);
    return true;
}

Json setLineUp(Call& call)
{
    Player& club = ownClub(call);
    // The new line-up is built apart and stored only after all checks, so a refusal keeps the old
    // one.
    Json lineUp = Json::object();
    size_t players = 0;
    for (auto [position, most] :
        { std::pair { "keeper", 1 }, { "defender", 5 }, { "midfielder", 5 }, { "offender", 3 } }) {
        Json& zone = lineUp[position] = Json::array();
        for (const std::string& id : call.list(position)) {
            // Somebody may have retired since the game last heard of the squad.
            if (!club["squad"].contains(id))
                continue;
            // Having to match the position also keeps a footballer out of two zones; has() catches
            // the same id twice in one.
            if (club["squad"][id]["player_type"] != position || zone.size() >= size_t(most) || has(zone, id))
                throw Refusal(Refusal::NOT_ALLOWED, id + " can't be lined up as " + position);
            zone.push_back(id);
        }
        players += zone.size();
    }
    // The zones together could hold 1 + 5 + 5 + 3 = 14, hence the separate limit. Fewer than
    // eleven are accepted.
    if (players > 11)
        throw Refusal(Refusal::NOT_ALLOWED, "Eleven can play, not " + std::to_string(players));
    club["team"]["line_up"] = lineUp;
    tellValues(call, club);
    return true;
}

Json setTactics(Call& call)
{
    Player& club = ownClub(call);
    const std::int64_t hardness = call.number("hardness"), alignment = call.number("tactical_alignment");
    if (hardness < 0 || hardness > 100 || alignment < -100 || alignment > 100)
        throw Refusal(Refusal::BAD_REQUEST, "There are no such tactics");
    club["team"]["hardness"] = hardness;
    club["team"]["tactical_alignment"] = alignment;
    tellValues(call, club);
    return true;
}

void equip(World& world, Player& player, std::int64_t second)
{
    // In other worlds a player begins without a team and founds one through createTeam().
    if (!world.startsRunning())
        return;
    foundClub(world, player, player["user"]["name"].get<std::string>() + " FC")["logo_data"]
        = emblemOfPlayer(world.players.size());
    // The number of players in the world picks both the emblem and the favourite club, going round
    // the table when it is larger.
    player["team"]["club_id"] = FAVOURITE_CLUBS[world.players.size() % std::size(FAVOURITE_CLUBS)].id;
    enrol(player, second);
}

/// Founds the computer's clubs.
void pass(Call& call)
{
    // The table is read only while the world has no clubs, so later changes to it don't reach a
    // world that has them.
    if (!call.world.clubs.empty())
        return;
    for (const auto& [name, emblem] : COMPUTER_CLUBS) {
        Player club;
        Json& team = foundClub(call.world, club, name);
        team["logo_data"] = recordOf(emblem);
        // "team" refers into "club", so it must not be used once the club has been moved. The id
        // is still read in time, as the move itself happens in the assignment.
        call.world.clubs[team["id"]] = std::move(club);
    }
}

} // namespace

std::string localbackend::favouriteClubName(const std::string& id)
{
    // An unknown id gives an empty name and not an error.
    for (const FavouriteClub& club : FAVOURITE_CLUBS)
        if (club.id == id)
            return club.name;
    return "";
}

Feature localbackend::teams()
{
    return {
        {
            { "game/GetAllClubs", getAllClubs },
            { "team/GetTeam", [](Call& call) { return clubOf(call, call.text("team"))["team"]; } },
            { "team/GetTeams", getTeams },
            { "team/CreateTeam", createTeam },
            { "team/ChangeLogo", changeLogo },
            { "team/ChangeName", changeName },
            { "team/BoostMorale", boostMorale },
            { "team/SetLineUp", setLineUp },
            { "team/SetTactics", setTactics },
        },
        equip,
        pass,
    };
}
