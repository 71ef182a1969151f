/*
 * Runs the league on a clock: it draws groups of eight clubs, plans their matches, and at the end
 * pays rewards and moves players' clubs between the steps. The state lies in the world's list of
 * seasons and its matches, and the list's order matters: the last entry is the next season, the
 * one before it the running one. pass() ends groups, starts the next season, appends another and
 * drops old ones, in that order. The handlers answer questions and let teams join or leave;
 * openLeague() may open a group in mid-season, whose past matches are then decided at once.
 */
#include "../Clubs.h"
#include "../Dice.h"
#include "../League.h"
#include "../MatchPlay.h"
#include "../Matches.h"
#include "features.h"

#include <set>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60, LOWEST_STEP = 13;
constexpr int STRONGER = 4; ///< footballers on each step than on the one below
constexpr int CLUBS = 8, MATCH_DAYS = CLUBS - 1; ///< of a group, in which everybody plays everybody once
// In seconds, a season takes 7 * 900 = 6300. Its last kick-off comes 180 + 6 * 900 = 5580 after
// the start, which leaves 720 for that match and the ceremony.
constexpr int KICK_OFF = 3 * MINUTE, MATCH_EVERY = 15 * MINUTE, SEASON_LASTS = MATCH_DAYS * MATCH_EVERY;
constexpr int CEREMONY = 3 * MINUTE; ///< from the last whistle to the end of a season
constexpr int TIME_TO_JOIN = 5 * MINUTE; ///< from there to the next one, at least

// Three seasons are kept: the last one, the one that is played, and the next, which has no groups yet. Of
// older ones those groups are left whose player hasn't played since. "joined" are the teams that want to play
// in a season. A group has its clubs, "teams", and the "player" whose group it is.

std::int64_t kickOff(const Json& season, int matchDay)
{
    return season["start"].get<std::int64_t>() + KICK_OFF + matchDay * MATCH_EVERY;
}

// Appending can move the whole array, so a reference to a season taken before this call must not
// be used after it.
void addSeason(World& world, std::int64_t start)
{
    world.common["seasons"].push_back({ { "id", world.newId() }, { "start", start },
        { "joined", Json::array() }, { "groups", Json::array() } });
}

/// The first season has one match day left.
Json& seasons(Call& call)
{
    Json& all = call.world.common["seasons"];
    if (all.is_null()) {
        // The start lies 6 * 900 = 5400 seconds back, so the last kick-off is 180 seconds from now
        // and the next season is planned for 900 seconds from now.
        const std::int64_t start = call.seconds() - (MATCH_DAYS - 1) * MATCH_EVERY;
        addSeason(call.world, start);
        addSeason(call.world, start + SEASON_LASTS);
    }
    return all;
}
Json& nextSeason(Call& call) { return seasons(call).back(); }
// Needs at least two seasons, since size() - 2 would wrap around below that.
Json& runningSeason(Call& call) { return seasons(call)[seasons(call).size() - 2]; }

Json seasonRecord(Call& call, const Json& season)
{
    return { { "id", season["id"] }, { "tournament_id", season["id"] }, { "type", "league" },
        { "is_finished", false }, { "is_started", season["start"] <= call.seconds() },
        { "time", season["start"] } };
}

Json groupRecord(Call& call, const Json& season, const Json& group)
{
    Json competitors = Json::array();
    for (const std::string id : group["teams"])
        competitors.push_back({ { "user_id", ownerOf(clubOf(call, id)) }, { "team_id", id } });
    return { { "id", group["id"] }, { "tournament_id", season["id"] }, { "league_step", group["step"] },
        { "is_finished", group["is_finished"] }, { "competitor_data", competitors } };
}

// A season begins

/// The result of a match that nobody saw. It follows from both line-ups.
void decide(Call& call, Json& match)
{
    const Json home = lineUpValues(clubOf(call, match["home_team_id"]), call.seconds());
    const Json guest = lineUpValues(clubOf(call, match["guest_team_id"]), call.seconds());
    // The added 1 keeps the division below from being 0 / 0 when both midfields are worth nothing.
    const auto value = [](const Json& values, const char* name) { return values[name].get<double>() + 1; };
    const double midfield = value(home, "midfield");
    Dice dice(match["id"]);
    int goals[] = { 0, 0 };
    for (const int number : { 1, 2 }) {
        int scored[] = { 0, 0 };
        for (int attack = 0; attack < ATTACKS; ++attack) {
            // The stronger midfield gets more attacks. With 60 for the home team and 40 for the
            // guests the limit is 600, so throws from 601 to 999 give the attack to the guests.
            const bool isGuest
                = dice.between(0, 999) > 1000 * midfield / (midfield + value(guest, "midfield"));
            const double success = successOf(
                value(isGuest ? guest : home, "offense"), value(isGuest ? home : guest, "defense"));
            // isGuest is the index, 0 for home and 1 for the guests, and the comparison adds 1 or
            // 0. A success of .25 scores on throws from 0 to 249.
            scored[isGuest] += dice.between(0, 999) < 1000 * success;
        }
        match["halftimes_data"].push_back({ { "id", match["id"].get<std::string>() + std::to_string(number) },
            { "number", number }, { "home_result", scored[0] }, { "guest_result", scored[1] },
            { "start_timestamp", match["start_timestamp"] }, { "halftime_segments_data", Json::array() } });
        goals[0] += scored[0];
        goals[1] += scored[1];
    }
    match["home_team_strength"] = home;
    match["guest_team_strength"] = guest;
    match["home_result"] = goals[0];
    match["guest_result"] = goals[1];
    match["state"] = "over";
    for (const char* team : { "home_team_id", "guest_team_id" })
        if (Player& club = clubOf(call, match[team]); call.world.isPerson(ownerOf(club)))
            recall(call, match, club);
}

/// The team's opponents in its latest season.
Json lastOpponents(Call& call, const std::string& player)
{
    // Seasons are listed from old to new, so a later find replaces an earlier one. Without an
    // earlier group the list stays empty.
    Json last = Json::array();
    for (const Json& season : seasons(call))
        for (const Json& group : season["groups"])
            if (group["player"] == player)
                last = group["teams"];
    return last;
}

template <class List> void shuffle(List& list, Dice& dice, int from = 0)
{
    for (int i = from; i < int(list.size()); ++i)
        std::swap(list[i], list[dice.between(i, int(list.size()) - 1)]);
}

/// The clubs of a new group: neighbours that don't play elsewhere, and clubs of the computer, rather others
/// than last time. Their order decides who plays whom when.
Json opponents(Call& call, const Json& season, const std::string& player)
{
    Json busy = Json::array();
    for (const Json& group : season["groups"])
        busy.insert(busy.end(), group["teams"].begin(), group["teams"].end());
    std::vector<std::string> neighbours, computers;
    // A neighbour is in one group of a season at most, while a club of the computer may be in
    // several if there are too few.
    for (const auto& [userId, neighbour] : call.world.players)
        if (neighbour.count("team") && !call.world.isPerson(userId) && !has(busy, teamId(neighbour)))
            neighbours.push_back(teamId(neighbour));
    for (const auto& [id, club] : call.world.clubs)
        computers.push_back(id);

    const Json last = lastOpponents(call, player);
    Dice dice(season["id"].get<std::string>() + player);
    shuffle(computers, dice);
    // False sorts before true: free clubs that weren't there last time lead, then free ones that
    // were, then the busy ones. The sort must be stable to keep the shuffled order within each of
    // these.
    std::ranges::stable_sort(
        computers, {}, [&](const std::string& id) { return std::pair(has(busy, id), has(last, id)); });

    Json teams = Json::array();
    if (!player.empty())
        teams.push_back(player);
    while (teams.size() < CLUBS) {
        // Odd sizes draw from the computer's clubs, even ones from the neighbours while there are
        // some. Behind a player this gives at most three neighbours and at least four computer
        // clubs. There must be enough computer clubs to fill up the group, as front() of an empty
        // list is undefined.
        auto& from = teams.size() % 2 || neighbours.empty() ? computers : neighbours;
        teams.push_back(from.front());
        from.erase(from.begin());
    }
    // The player keeps place 0, because stepOf() takes the league from the first club with an
    // owner.
    shuffle(teams, dice, player.empty() ? 0 : 1);
    return teams;
}

/// The league of the group's player, who stands first. Without one the neighbours stay where they are.
int stepOf(Call& call, const Json& teams)
{
    const auto first = std::find_if(teams.begin(), teams.end(),
        [&](const std::string& team) { return !ownerOf(clubOf(call, team)).empty(); });
    return first == teams.end() ? LOWEST_STEP : clubOf(call, *first)["team"]["league_step"].get<int>();
}

/// What lies before now has been played already. Clubs of the computer have no grounds and always travel.
void openGroup(Call& call, Json& season, const std::string& player)
{
    const Json teams = opponents(call, season, player);
    const int step = stepOf(call, teams);
    const std::string id = call.world.newId();
    for (const std::string team : teams) {
        Player& club = clubOf(call, team);
        // exchange() returns the old step, so only clubs that move are reported. The new step must
        // be set before usualStrength() reads it below.
        if (std::exchange(club["team"]["league_step"], step) != step)
            tellTeam(call, club);
        if (!call.world.isPerson(ownerOf(club))) {
            // On step 10 of a world that doesn't start running this is 25 + 4 * 3 = 37, give or
            // take 5. It has to happen before the matches, since decide() uses the line-ups.
            adapt(club, usualStrength(call.world, club) + Dice(id + team).between(-5, 5));
            tellValues(call, club);
        }
    }
    // With the clubs numbered 0 to 7, day 0 pairs 0-1, 2-7, 3-6 and 4-5, day 1 pairs 0-2, 3-1, 4-7
    // and 5-6. After seven days everybody has met everybody.
    for (int day = 0; day < MATCH_DAYS; ++day)
        for (int pair = 0; pair < CLUBS / 2; ++pair) {
            // One stays, the others turn around it.
            std::string home = teams[pair ? 1 + (day + pair) % MATCH_DAYS : 0];
            // MATCH_DAYS is added because day - pair can be negative, and so would be its
            // remainder.
            std::string guest = teams[1 + (day + MATCH_DAYS - pair) % MATCH_DAYS];
            const bool canHost = !ownerOf(clubOf(call, home)).empty();
            // If only one of the two has an owner, it is at home. Otherwise the sides are swapped
            // on odd days, so that the club at place 0 doesn't host every time.
            if (canHost == !ownerOf(clubOf(call, guest)).empty() ? day % 2 : !canHost)
                std::swap(home, guest);
            Json& match = addMatch(call.world, home, guest, kickOff(season, day), id, day + 1);
            if (kickOff(season, day) < call.seconds())
                decide(call, match);
        }
    // Entered last, so that opponents() and lastOpponents() don't find this group while it is
    // being drawn.
    season["groups"].push_back({ { "id", id }, { "step", step }, { "player", player }, { "teams", teams },
        { "is_finished", false } });
}

/// A season without players has one match day left, so that nobody waits long for the next.
void start(Call& call, Json& season)
{
    // The real start replaces the planned one. With joined teams the first kick-off is 180 seconds
    // from now; without any, six days lie in the past and openGroup() decides them at once.
    season["start"] = call.seconds() - (season["joined"].empty() ? (MATCH_DAYS - 1) * MATCH_EVERY : 0);
    for (const std::string team : season["joined"])
        openGroup(call, season, team);
    if (season["groups"].empty())
        openGroup(call, season, "");
    for (const Json& group : season["groups"]) {
        const std::string player = group["player"];
        if (player.empty())
            continue;
        call.tellTo(ownerOf(clubOf(call, player)), "TournamentInstance::TEAM_ADDED",
            groupRecord(call, season, group));
        for (const Json& match : matches(call.world))
            if (match["tournament_instance_id"] == group["id"] && plays(match, player))
                announce(call, match);
    }
}

void forgetOldSeasons(Call& call)
{
    Json& all = seasons(call);
    // The seasons are walked from new to old, collecting the players seen so far. The empty name
    // is there from the start, so groups without a player go once their season is older than the
    // last three.
    std::set<std::string> players { "" }, groups;
    for (size_t i = all.size(); i-- > 0;) {
        // With five seasons, 1 and 0 are thinned out and 2 to 4 stay whole. The sum avoids size()
        // - 3, which would wrap around for a short list.
        if (i + 3 < all.size())
            eraseIf(all[i]["groups"],
                [&](const Json& group) { return players.contains(group["player"].get<std::string>()); });
        for (const Json& group : all[i]["groups"]) {
            players.insert(group["player"]);
            groups.insert(group["id"]);
        }
    }
    // A copy, because erasing may move the seasons while the id is still being compared. The next
    // season has no groups yet and would otherwise be erased with the empty ones.
    const Json next = all.back()["id"];
    eraseIf(all, [&](const Json& season) { return season["groups"].empty() && season["id"] != next; });
    // Matches outside a group stay, and so do those with a bet on them, even when their group is
    // gone.
    eraseIf(matches(call.world), [&](const Json& match) {
        const Json& group = match["tournament_instance_id"];
        return !group.is_null() && !groups.contains(group.get<std::string>()) && !isBetOn(call.world, match);
    });
}

// A season ends

/// The place of a team in the final table, from 1.
int placeOf(Call& call, const Json& group, const std::string& team)
{
    std::map<std::string, std::array<int, 3>> table; // points, difference and goals
    for (const Json& match : matches(call.world))
        if (match["tournament_instance_id"] == group["id"]) {
            const int home = match["home_result"], guest = match["guest_result"];
            // Each match counts from both sides: 2:1 gives the home team 3 points, +1 and 2 goals,
            // the guests 0, -1 and 1. In a draw, own == other adds the 1 point.
            for (const auto& [side, own, other] :
                { std::tuple { "home_team_id", home, guest }, { "guest_team_id", guest, home } }) {
                auto& [points, difference, goals] = table[match[side]];
                points += own > other ? 3 : own == other;
                difference += own - other;
                goals += own;
            }
        }
    // Arrays compare from the left: points, then difference, then goals. Teams equal in all three
    // share the better place, so two level at the top are both 1 and the next is 3.
    return 1 + int(std::count_if(table.begin(), table.end(), [&](const auto& line) {
        return line.second > table[team];
    }));
}

/// What the season means for one of its players.
void reward(Call& call, const Json& season, const Json& group, const std::string& player)
{
    Player& club = clubOf(call, player);
    Json& team = club["team"];
    // This refers to the fixed list of steps, so it stays with the step that was played when the
    // club's own step changes below.
    const Json& rules = leagueStepOf(club);
    const int place = placeOf(call, group, player);
    earn(call, club, rules["rewards_data"][place - 1]);
    if (place == 1) {
        Json& stars = team["league_stars"];
        const auto known = std::find_if(stars.begin(), stars.end(),
            [&](const Json& star) { return star["league_step"] == team["league_step"]; });
        if (known == stars.end())
            stars.push_back({ { "team_id", player }, { "league_step", team["league_step"] }, { "wins", 1 } });
        else
            (*known)["wins"] = (*known)["wins"].get<int>() + 1;
    }
    call.tellTo(ownerOf(club), "TournamentInstance::FINISHED", groupRecord(call, season, group));
    // Where two rise and two fall, places 1 and 2 go up and 7 and 8 go down; a smaller number is
    // the higher step. Step 1 promotes nobody and the lowest relegates nobody, which keeps the
    // step within the list.
    const bool rises = place <= rules["promoted_teams"];
    if (rises || place > CLUBS - rules["relegated_teams"].get<int>()) {
        team["league_step"] = team["league_step"].get<int>() + (rises ? -1 : 1);
        call.tellTo(ownerOf(club), rises ? "Team::PROMOTED" : "Team::RELEGATED", team);
    }
    tellTeam(call, club);
}

/// A neighbour's club may have found its player since the season began.
void end(Call& call, const Json& season, Json& group)
{
    // Set first, so that the record which reward() sends already says that the group is finished.
    group["is_finished"] = true;
    for (const std::string team : group["teams"])
        if (call.world.isPerson(ownerOf(clubOf(call, team))))
            reward(call, season, group, team);
}

void postpone(Call& call, Json& season, std::int64_t start)
{
    season["start"] = start;
    for (const std::string team : season["joined"])
        call.tellTo(ownerOf(clubOf(call, team)), "Tournament::TEAM_ADDED", seasonRecord(call, season));
}

void pass(Call& call)
{
    // Asking for the seasons would create them, and the league shall not begin before something
    // else has asked.
    if (!call.world.common.count("seasons"))
        return;
    Json& running = runningSeason(call);
    // hasEnded holds only in the pass that closes a group. If isOver alone were enough for the
    // postponement below, each pass would push the start ahead again and the next season wouldn't
    // begin.
    bool isOver = true, hasEnded = false;
    for (Json& group : running["groups"]) {
        std::int64_t lastMatch = 0;
        for (const Json& match : matches(call.world))
            if (match["tournament_instance_id"] == group["id"])
                lastMatch = std::max(lastMatch, match["start_timestamp"].get<std::int64_t>());
        if (!group["is_finished"] && call.seconds() >= lastMatch + MATCH_LASTS + CEREMONY) {
            end(call, running, group);
            hasEnded = true;
        }
        isOver &= group["is_finished"].get<bool>();
    }
    // Who comes back long after the last match sees the final table too, before the next season begins.
    if (const std::int64_t earliest = call.seconds() + TIME_TO_JOIN;
        isOver && hasEnded && nextSeason(call)["start"] < earliest)
        postpone(call, nextSeason(call), earliest);
    if (isOver && nextSeason(call)["start"] <= call.seconds()) {
        start(call, nextSeason(call));
        // Comes after start(), which sets the date this one is counted from. Appending makes the
        // season that has just begun the second last and thereby the running one, as
        // forgetOldSeasons() expects.
        addSeason(call.world, nextSeason(call)["start"].get<std::int64_t>() + SEASON_LASTS);
        forgetOldSeasons(call);
    }
}

// What the game asks

Json getNextTournament(Call& call)
{
    const Json& season = nextSeason(call);
    return { { "id", season["id"] }, { "time", season["start"] } };
}

Json getTournaments(Call& call)
{
    openLeague(call);
    Json records = Json::array();
    const std::string team = call.text("team");
    for (const Json& group : runningSeason(call)["groups"])
        if (!group["is_finished"] && has(group["teams"], team))
            records.push_back(seasonRecord(call, runningSeason(call)));
    if (has(nextSeason(call)["joined"], team))
        records.push_back(seasonRecord(call, nextSeason(call)));
    return records;
}

Json getInstances(Call& call)
{
    openLeague(call);
    Json records = Json::array(); // the latest first: the game doesn't know when those that are over began
    for (const Json& season : seasons(call))
        for (const Json& group : season["groups"])
            if (has(group["teams"], call.text("team")))
                records.insert(records.begin(), groupRecord(call, season, group));
    return records;
}

Json getSchedule(Call& call)
{
    Json records = Json::array();
    for (const Json& match : matches(call.world))
        if (match["tournament_instance_id"] == call.text("tournament_instance")) {
            Json& record = records.emplace_back(matchRecord(call, match));
            record["tournament_phase"] = "season";
            record["tournament_group"] = "1";
        }
    return records;
}

/// The season that the call names, if it can be joined and left.
Json& openSeason(Call& call)
{
    // Only the next season qualifies, so an id the game remembers from before the start is
    // refused.
    Json& season = nextSeason(call);
    if (season["id"] != call.text("tournament"))
        throw Refusal(Refusal::NOT_ALLOWED, "This season has begun, or there is none such");
    return season;
}

Json joinSeason(Call& call)
{
    Json& season = openSeason(call);
    const std::string own = teamId(ownClub(call));
    // start() opens a group for each entry, so a team must not be listed twice.
    if (!has(season["joined"], own))
        season["joined"].push_back(own);
    call.tell("Tournament::TEAM_ADDED", seasonRecord(call, season));
    return true;
}

Json leaveSeason(Call& call)
{
    Json& season = openSeason(call);
    Json& joined = season["joined"];
    joined.erase(std::remove(joined.begin(), joined.end(), teamId(ownClub(call))), joined.end());
    call.tell("Tournament::TEAM_REMOVED", { { "tournament_id", season["id"] } });
    return true;
}

} // namespace

const Json& localbackend::leagueSteps()
{
    // Built on the first call and kept until the program ends, so references to single steps stay
    // valid.
    static const Json steps = [] {
        Json all = Json::array();
        for (int step = 1; step <= LOWEST_STEP; ++step) {
            const int level = LOWEST_STEP + 1 - step;
            Json rewards = Json::array();
            // On step 13, level 1, the first gets 10 premium money, places 2 to 5 get 2500, 2000,
            // 1500 and 1000 standard money, and places 6 to 8 get 15, 10 and 5 contracts. Money
            // grows with the level, contracts don't.
            for (int place = 1; place <= CLUBS; ++place)
                rewards.push_back({ { "place", place }, { "contracts", place > 5 ? 45 - 5 * place : 0 },
                    { "premium_money", place == 1 ? 5 + 5 * level : 0 },
                    { "standard_money", place > 1 && place <= 5 ? (7 - place) * 500 * level : 0 } });
            all.push_back({ { "step", step }, { "promoted_teams", step > 1 ? 2 : 0 },
                { "relegated_teams", step < LOWEST_STEP ? 2 : 0 }, { "num_teams", CLUBS },
                { "bet_max_value", 1000 * level }, { "bet_win_factor", .25 }, { "wage_factor", .1 },
                { "required_players", SMALLEST_SQUAD }, { "win_reward_tournament", WIN_BONUS },
                { "win_reward_friendly", WIN_BONUS }, { "rewards_data", rewards } });
        }
        return all;
    }();
    return steps;
}

int localbackend::usualStrength(const World& world, const Player& club)
{
    // A club without a team counts as one on the lowest step. The strength goes from 25 there to
    // 25 + 4 * 12 = 73 on step 1, or from 42 to 90 in a world that starts running.
    const int step = club.count("team") ? club.at("team")["league_step"].get<int>() : LOWEST_STEP;
    return (world.startsRunning() ? 42 : 25) + STRONGER * (LOWEST_STEP - step);
}

const Json& localbackend::leagueStepOf(const Player& club)
{
    return leagueSteps()[club.at("team")["league_step"].get<int>() - 1];
}

void localbackend::openLeague(Call& call)
{
    Player& player = call.player();
    // The mark makes this happen once for a player. Without it, leaving the next season would be
    // undone as soon as the game asks again.
    if (call.world.startsRunning() && player.count("team") && !player.count("plays_league")) {
        player["plays_league"] = true;
        const std::string own = teamId(ownClub(call));
        // The team may be in a running group already, and a second one would give it two matches
        // at each kick-off.
        if (std::ranges::none_of(runningSeason(call)["groups"],
                [&](const Json& group) { return !group["is_finished"] && has(group["teams"], own); }))
            openGroup(call, runningSeason(call), own);
        if (Json& joined = nextSeason(call)["joined"]; !has(joined, own))
            joined.push_back(own);
    } else if (runningSeason(call)["groups"].empty())
        openGroup(call, runningSeason(call), "");
}

std::int64_t localbackend::nextFirstKickOff(Call& call) { return kickOff(nextSeason(call), 0); }

void localbackend::postponeMatchDays(Call& call)
{
    const auto isComing = [](const Json& match) {
        return match["state"] == "coming" && !match["tournament_instance_id"].is_null();
    };
    std::set<std::int64_t> days;
    for (const Json& match : matches(call.world))
        if (isComing(match))
            days.insert(match["start_timestamp"].get<std::int64_t>());
    // A single overdue day keeps its time. Only when the second one is due as well do the days
    // move, from that one on.
    if (days.size() < 2 || *std::next(days.begin()) > call.seconds())
        return;
    // The second day is put 180 seconds from now and later ones keep their distance. With days at
    // 1000, 1900 and 2800 and now at 2000, "by" is 280, which gives 2180 and 3080.
    const std::int64_t second = *std::next(days.begin()), by = call.seconds() + KICK_OFF - second;
    const auto delay = [&](Json& time) { time = time.get<std::int64_t>() + by; };
    for (Json& match : matches(call.world))
        if (isComing(match) && match["start_timestamp"] >= second) {
            delay(match["start_timestamp"]);
            announce(call, match);
        }
    // The season's start moves along, so that kickOff() gives a group opened later the same coming
    // days as the others.
    delay(runningSeason(call)["start"]);
    postpone(call, nextSeason(call), nextSeason(call)["start"].get<std::int64_t>() + by);
}

Feature localbackend::leagues()
{
    return {
        {
            { "game/GetAllLeagueSteps", [](Call&) { return leagueSteps(); } },
            { "tournament/GetNextTournament", getNextTournament },
            { "tournament/GetTournaments", getTournaments },
            { "tournament/GetTournamentInstances", getInstances },
            { "tournament/GetTournamentMatchesSchedule", getSchedule },
            { "tournament/JoinTournament", joinSeason },
            { "tournament/LeaveTournament", leaveSeason },
        },
        nullptr,
        pass,
    };
}
