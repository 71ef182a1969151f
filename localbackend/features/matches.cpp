/*
 * Plays matches from their creation to the rewards. They lie in the world's common "matches", and
 * a match's "state" moves from "coming" through "running" to "over". pass lets play catch up on
 * those that are due: play adds segment after segment until the present, then finish or callOff
 * ends the match, and conclude changes and rewards both clubs. Since the segments are stored, a
 * later pass goes on where the last one stopped. The endpoints answer with copies made by record;
 * what they write, such as a played card, is read when the next segment is due.
 */
#include "../Matches.h"
#include "../ActionCards.h"
#include "../Catalogue.h"
#include "../Clubs.h"
#include "../Dice.h"
#include "../Footballers.h"
#include "../Grounds.h"
#include "../League.h"
#include "../MatchPlay.h"
#include "features.h"

#include <iostream>

using namespace localbackend;

namespace {

constexpr int MINUTE = 60;
constexpr int FRIENDLY = MINUTE; ///< seconds ahead
constexpr int GIFT_LASTS = 2 * MINUTE;
// With fewer than FEWEST_PLAYERS on a side, play calls the match off. The refusal in selectCards
// spells out MOST_CARDS as a word, so both have to change together.
constexpr size_t FRIENDLIES_KEPT = 30, FEWEST_PLAYERS = 7, MOST_CARDS = 4;
constexpr int ELEVEN = 11;
constexpr int LEAST_MORALE = 50; ///< below, who loses often would lose ever more often

bool isLeague(const Json& match) { return !match["tournament_instance_id"].is_null(); }

/// The players of a side who got a card.
Json cardsOf(const Json& match, const Json& teamId)
{
    // Whatever is neither an injury nor YELLOW counts as red, so someone with YELLOW and then
    // YELLOW_RED stands in both lists. A colour that nobody got has no key, which is why sideOf
    // asks for it with a default.
    Json cards = Json::object();
    for (const Json& incident : match["incidents"])
        if (incident["team_id"] == teamId && incident["type"] != INJURY)
            cards[incident["type"] == YELLOW ? "yellow" : "red"].push_back(incident["player_id"]);
    return cards;
}

/// A match as this player gets it.
Json record(Call& call, const Json& match, const Player& player)
{
    // Without a team the id is empty and matches no side, so the record then has no chosen cards
    // and no rewards.
    const std::string own = player.count("team") ? teamId(player) : "";
    Json record = match;
    for (const char* kept : { "state", "cards", "contracted", "contracts", "incidents", "results" })
        record.erase(kept);
    record["is_finished"] = match["state"] == "over";
    record["halftimes_data"] = toldHalves(match, own, call.language(), call.seconds());
    record["action_cards"] = match["cards"].value(own, Json::array());
    for (const std::string side : { "home", "guest" })
        record[side + "_cards_data"] = cardsOf(match, match[side + "_team_id"]);
    if (match["results"].contains(own))
        record["rewards"] = match["results"][own];
    // Before the kick-off the strengths follow the line-ups of the moment; later the copy brings
    // those that play stored with the first segment.
    if (match["state"] == "coming")
        for (const std::string side : { "home", "guest" })
            record[side + "_team_strength"]
                = lineUpValues(clubOf(call, match[side + "_team_id"]), call.seconds());
    return record;
}

/// Whether a team has no other match at that time. Those of the next season aren't there before it begins.
bool isFree(Call& call, const std::string& teamId, std::int64_t start)
{
    constexpr int APART = MATCH_LASTS + MINUTE;
    for (const Json& match : matches(call.world))
        if (match["state"] != "over" && plays(match, teamId)
            && std::abs(match["start_timestamp"].get<std::int64_t>() - start) < APART)
            return false;
    return start + APART <= nextFirstKickOff(call);
}

/// Those of a team that are to come, the next one first.
std::vector<const Json*> comingMatches(World& world, const std::string& teamId)
{
    std::vector<const Json*> coming;
    for (const Json& match : matches(world))
        if (match["state"] == "coming" && plays(match, teamId))
            coming.push_back(&match);
    std::stable_sort(coming.begin(), coming.end(), [](const Json* left, const Json* right) {
        return (*left)["start_timestamp"] < (*right)["start_timestamp"];
    });
    return coming;
}

/// Who has been sent off misses the next match.
void suspend(Call& call, Player& club)
{
    // The match that is missed must already exist. If none is coming, the count stays as it is
    // until announce brings one.
    const auto coming = comingMatches(call.world, teamId(club));
    if (coming.empty())
        return;
    for (const auto& [footballerId, footballer] : club["squad"].items())
        if (footballer.value("suspensions", 0) > 0) {
            // One suspension is turned into one match: after a red card the count goes from 1 to
            // 0, and the id noted here is what sideOf checks at that match.
            footballer["suspensions"] = footballer["suspensions"].get<int>() - 1;
            footballer["suspended_match_ids"] = { (*coming[0])["id"] };
            tellFootballer(call, club, footballerId);
        }
}

/// Of old matches the results are enough, but each club's latest can be told whole; old friendlies are
/// forgotten.
void tidy(World& world, std::int64_t second)
{
    Json& all = matches(world);
    // The latest start among the finished matches of each team. The second loop empties the
    // segments of a match only if both of its teams have a later one.
    std::map<std::string, std::int64_t> latest;
    size_t friendlies = 0;
    for (const Json& match : all)
        if (match["state"] == "over")
            for (const char* team : { "home_team_id", "guest_team_id" }) {
                std::int64_t& start = latest[match[team]];
                start = std::max(start, match["start_timestamp"].get<std::int64_t>());
            }
    for (Json& match : all) {
        friendlies += !isLeague(match);
        const std::int64_t start = match["start_timestamp"];
        if (match["state"] == "over" && start < second - 15 * MINUTE && start < latest[match["home_team_id"]]
            && start < latest[match["guest_team_id"]])
            for (Json& half : match["halftimes_data"])
                half["halftime_segments_data"] = Json::array();
    }
    // The decrement comes last in the condition, so just the matches that go are counted off: with
    // 32 friendlies two can go, then the count is 30 and the rest stay. Friendlies still to come
    // are in the count too, but stay themselves.
    eraseIf(all, [&](const Json& match) {
        return match["state"] == "over" && !isLeague(match) && friendlies > FRIENDLIES_KEPT
            && !isBetOn(world, match) && friendlies--;
    });
}

/// A match costs contracts: the owner's, once for each who plays. False if there aren't enough.
bool takeContracts(Call& call, Json& match, Player& club, const std::string& id, int needed)
{
    // Whoever is in the list has been paid for, so later segments of the same match cost nothing
    // more.
    if (has(match["contracted"][teamId(club)], id))
        return true;
    if (call.world.isPerson(ownerOf(club))) {
        // With 10 owned and 3 needed, 7 remain and 3 are added to what the match took. With 2
        // owned nothing changes and the footballer isn't listed, so the next segment tries again.
        Json &owned = club["user"]["contracts"], &taken = match["contracts"][teamId(club)];
        if (owned < needed)
            return false;
        owned = owned.get<int>() - needed;
        taken = (taken.is_null() ? 0 : taken.get<int>()) + needed;
    }
    match["contracted"][teamId(club)].push_back(id);
    return true;
}

/// Those of the line-up who play in that second, and what they add up to.
Side sideOf(Call& call, Json& match, Player& club, std::int64_t second)
{
    Side side { club["team"], Json::object() };
    // A copy from before, to see at the end whether sendOn took contracts: the owner is then told
    // once and not for each footballer.
    const Json taken = match["contracts"][teamId(club)];
    const Json sentOff = cardsOf(match, teamId(club)).value("red", Json::array());
    const size_t most = ELEVEN - sentOff.size();
    const bool isPerson = call.world.isPerson(ownerOf(club)); // the others train for those who visit them
    // Goes through the line-up in order and stops adding at upTo. takeContracts has to be the last
    // condition, as it pays: ahead of the others it would charge for someone who then doesn't
    // play.
    const auto sendOn = [&](bool areTraining, size_t upTo) {
        for (const Json& zone : club["team"]["line_up"])
            for (const std::string id : zone) {
                const Json& footballer = club["squad"][id];
                const Json player = footballerRecord(footballer, "", second);
                if (side.players.size() < upTo && (isPerson && trains(footballer, second)) == areTraining
                    && !isInjured(footballer, second) && !has(footballer["suspended_match_ids"], match["id"])
                    && !has(sentOff, id) && takeContracts(call, match, club, id, player["needed_contracts"]))
                    side.players[id] = player;
            }
    };
    sendOn(false, most);
    // upTo counts those of the first round too: with 5 of them, 2 in training can join; with 7 or
    // more, none.
    sendOn(true, std::min(most, FEWEST_PLAYERS)); // only if the match would be called off without them
    if (match["contracts"][teamId(club)] != taken)
        call.tellTo(ownerOf(club), "User::UPDATED", club["user"]);

    const Json values = lineUpValues(club, second);
    // With morale 100, hardness 50 and alignment 50, spirit is 1.1 and forward 0.05: offense
    // counts 1.15 times, midfield 1.1 times and defense 1.05 times.
    const double spirit = .5 + values["morale"].get<int>() / 200. + values["hardness"].get<int>() / 500.;
    const double forward = values["tactical_alignment"].get<int>() / 1000.;
    for (const Json& player : side.players) {
        side.offense += player["offense"].get<int>() * (spirit + forward);
        side.midfield += player["midfield"].get<int>() * spirit;
        side.defense += player["defense"].get<int>() * (spirit - forward);
    }
    return side;
}

/// Both sides see which card was played.
void showCard(
    Call& call, Json& match, const std::string& side, const std::string& cardId, const std::string& userId)
{
    match[side + "_team_action_card_played"] = true;
    for (const auto& [id, player] : call.world.players)
        if (player.count("team") && plays(match, teamId(player)))
            call.tellTo(id, "ActionCard::Played", { { "id", cardId }, { "user_id", userId } });
}

/// What the cards that were played in the latest segment do to the attack. Clubs that nobody plays for use
/// one now and then.
int bonusOf(Call& call, Json& match)
{
    // play asks for this at odd segment numbers, before it adds the new segment, so the latest one
    // is still the one in which the cards were played.
    Json& segment = *lastSegment(match);
    int bonus = 0;
    for (const std::string side : { "home", "guest" }) {
        const std::string team = match[side + "_team_id"], key = side + "_team_action_card";
        const bool attacks = segment["moves"].back()["attacker_team_id"] == team;
        Player& club = clubOf(call, team);
        // The dice come from the segment's and the team's ids, and one number of six plays a card
        // that fits the side's role.
        if (!segment.contains(key) && !call.world.isPerson(ownerOf(club))
            && Dice(segment["id"].get<std::string>() + team).between(1, 6) == 1) {
            segment[key] = attacks ? "hard_shot" : "offside_trap";
            showCard(call, match, side, segment[key], ownerOf(club));
        }
        // A card for the other role is spent without effect. An attacking card with success 30
        // against a defending one with 20 leaves a bonus of 10.
        if (segment.contains(key) && segment[key].is_string()) // refused ones left a null in older accounts
            if (const Card& card = cardOf(segment[key]); card.attacks == attacks)
                bonus += attacks ? card.success : -card.success;
    }
    return bonus;
}

// Keeps the latest six cards: at six the first goes before the new one is added. An injury must
// not come here, since types has no entry for it and at would throw.
void noteCard(const Json& match, int incident, Json& footballer)
{
    static const std::map<int, const char*> types { { YELLOW, "y" }, { RED, "r" }, { YELLOW_RED, "yr" } };
    Json& cards = footballer["cards_data"];
    if (cards.size() > 5)
        cards.erase(0);
    cards.push_back({ { "match_id", match["id"] }, { "type", types.at(incident) } });
    footballer["suspensions"] = footballer.value("suspensions", 0) + (incident == YELLOW ? 0 : 1);
}

/// Marks of the match: tiredness, experience and cards. Gives what each player was changed by.
Json leaveMarks(Call& call, const Json& match, Player& club)
{
    Json effects = Json::array();
    // takeContracts listed whoever played in some segment, so someone sent off or hurt on the way
    // counts as having played.
    const Json& played = match["contracted"][teamId(club)];
    // If it was due while nobody played, they have rested since.
    const std::int64_t end = std::min(call.seconds(), segmentBegins(match, SEGMENTS));
    for (const auto& [id, footballer] : club["squad"].items()) {
        Json effect { { "player_id", id }, { "offense", 0 }, { "midfield", 0 }, { "defense", 0 },
            { "freshness", 0 } };
        const int fresh = freshnessOf(footballer, end);
        Dice dice(match["id"].get<std::string>() + id);
        if (!has(played, id)) {
            effect["freshness"] = std::min(10, 100 - fresh);
            setFreshness(footballer, fresh + 10, end);
        } else {
            // Hardness 50 costs 20 points of freshness, 15 and 5. The effect is read back
            // afterwards, so it tells the change that was really kept.
            setFreshness(footballer, fresh - 15 - club["team"]["hardness"].get<int>() / 10, end);
            effect["freshness"] = freshnessOf(footballer, end) - fresh;
            const std::string value
                = dice.oneOf(std::vector<std::string> { "offense", "midfield", "defense" });
            // One throw in three raises the drawn value by a point, as long as it is below the
            // footballer's maximum.
            if (dice.between(1, 3) == 1
                && footballer["base_" + value] < footballer[value + "_maximum_value"]) {
                footballer["base_" + value] = footballer["base_" + value].get<int>() + 1;
                effect[value] = 1;
            }
        }
        for (const Json& incident : match["incidents"])
            if (incident["player_id"] == id && incident["type"] != INJURY)
                noteCard(match, incident["type"], footballer);
        effects.push_back(effect);
        tellFootballer(call, club, id);
    }
    return effects;
}

/// What a match meant for a club.
struct Outcome {
    int success = 0; ///< 1 for a win, -1 for a defeat
    int fans = 0, morale = 0;
    Json effects = Json::array(); ///< on its footballers
};

int contractsOf(const Json& match, const Player& club)
{
    // Missing and null both mean none: sideOf leaves a null for a club that paid nothing.
    // "contracts" itself isn't made by addMatch but by sideOf or recall, so one of them has to
    // come first.
    const Json taken = match["contracts"].value(teamId(club), Json());
    return taken.is_null() ? 0 : taken.get<int>();
}

/// About ten matches bring a level.
std::int64_t experienceFor(const Player& club, int success)
{
    // A defeat adds 0, a draw 15 and a win 30 to a tenth of the way between two levels: with 1000
    // points between them a win gives 130.
    const int level = club.at("user")["experience_level"];
    return (pointsForLevel(level + 1) - pointsForLevel(level)) / 10 + 15 * (success + 1);
}

Outcome outcomeOf(const Json& match, const Player& club)
{
    const bool isHome = match["home_team_id"] == teamId(club);
    // Seen from the club: a guest at 1:3 has a lead of 2 and wins 12 + 6 = 18 fans.
    const int lead = (isHome ? 1 : -1) * (match["home_result"].get<int>() - match["guest_result"].get<int>());
    const int morale = club.at("team")["morale"];
    Outcome outcome;
    outcome.success = (lead > 0) - (lead < 0);
    if (!match["is_canceled"])
        outcome.fans = outcome.success > 0 ? 12 + 3 * lead : outcome.success < 0 ? -5 : 2;
    // The difference that fits within the limits: a win at 98 gives 2, a defeat at 52 takes 2.
    outcome.morale = std::clamp(morale + 6 * outcome.success, LEAST_MORALE, 100) - morale;
    return outcome;
}

/// A draw brings back the contracts that it took, and those of eleven at least.
int contractsFor(const Json& match, const Player& club, int success)
{
    // Who paid 14 and won gets 17; who paid 5 and lost gets 8.
    return std::max(ELEVEN, contractsOf(match, club)) + 3 * success;
}

/// What the game shows a club's owner of a match.
Json resultOf(Call& call, const Json& match, Player& club, const Outcome& outcome)
{
    const Json grid = Grounds(club, call.seconds()).grid();
    // Only the home club has visitors, and no more than it has seats or fans: 5000 seats and 3200
    // fans make 3200. conclude has updated the fans by the time it gets here.
    const int visitors = match["home_team_id"] == teamId(club) && !match["is_canceled"]
        ? std::min(grid["stadium_capacity"].get<int>(), club["team"]["fans"].get<int>())
        : 0;
    // The contracts are shown net: a win that took 11 pays 14 and shows 3.
    Json result { { "match_id", match["id"] }, { "fans_difference", outcome.fans }, { "visitors", visitors },
        { "ticket_price", grid["ticket_base_price"] }, { "morale_difference", outcome.morale },
        { "experience_points", experienceFor(club, outcome.success) },
        { "contracts", contractsFor(match, club, outcome.success) - contractsOf(match, club) },
        { "loot_items", { someLoot(match["id"]) } }, { "expire_time", call.seconds() + GIFT_LASTS },
        { "collected", false }, { "show_reward_counter", true }, { "player_effects", outcome.effects } };
    // reward pays the experience from this result, so setting it to 0 here withholds it as well;
    // the contracts stay.
    if (match["is_canceled"])
        result.update(Json { { "experience_points", 0 }, { "loot_items", Json::array() } });
    return result;
}

/// Pays a club's owner, and keeps what the game shows of that.
void reward(Call& call, Json& match, Player& club, const Outcome& outcome)
{
    // Stored first: the experience and visitors that are paid for and the event to the owner are
    // read from the stored result, so they agree with what record shows later.
    const Json& result = match["results"][teamId(club)] = resultOf(call, match, club, outcome);
    earn(call, club,
        { { "experience_points", result["experience_points"] },
            { "contracts", contractsFor(match, club, outcome.success) },
            { "standard_money",
                result["visitors"].get<int>() * result["ticket_price"].get<int>()
                    + (outcome.success > 0 ? WIN_BONUS : 0) } });
    call.tellTo(ownerOf(club), "User::MATCH_REWARDS_RECEIVED", result);
}

/// Changes a club by a match that is over.
void conclude(Call& call, Json& match, Player& club)
{
    Json& team = club["team"];
    // Worked out before the team changes, because the morale difference is measured from the old
    // morale.
    Outcome outcome = outcomeOf(match, club);
    if (!match["halftimes_data"].empty()) // it was played, or some of it
        outcome.effects = leaveMarks(call, match, club);
    team["fans"] = std::max(100, team["fans"].get<int>() + outcome.fans);
    team["morale"] = team["morale"].get<int>() + outcome.morale;
    // Comes after leaveMarks, so the line-up is chosen from footballers that already bear the
    // marks of this match.
    if (!call.world.isPerson(ownerOf(club)))
        lineUpTheBest(club, call.seconds());
    tellTeam(call, club);
    if (!ownerOf(club).empty())
        reward(call, match, club, outcome);
}

/// Ends a match: its result, and what it means for both clubs.
void finish(Call& call, Json& match)
{
    match["state"] = "over";
    // The halves are added to what the match has: 0 from addMatch, or the score that callOff set.
    for (const Json& half : match["halftimes_data"])
        for (const char* result : { "home_result", "guest_result" })
            match[result] = match[result].get<int>() + half[result].get<int>();
    for (const char* team : { "home_team_id", "guest_team_id" })
        conclude(call, match, clubOf(call, match[team]));
}

/// Who can't field enough has lost, whatever the score was.
void callOff(Call& call, Json& match, bool canHomePlay, bool canGuestPlay)
{
    constexpr int GOALS = 3;
    match["is_canceled"] = true;
    // finish adds the halves to the score, so goals already shot would spoil it: 3 set here and 2
    // from a half would make 5. If neither side can play, it stays 0:0 and counts as a draw.
    for (Json& half : match["halftimes_data"])
        half["home_result"] = half["guest_result"] = 0;
    match["home_result"] = canHomePlay ? GOALS : 0;
    match["guest_result"] = canGuestPlay ? GOALS : 0;
    finish(call, match);
}

/// Who is hurt is so from the moment in which the game shows it.
void leaveHurt(Call& call, const Json& match, const Json& incident)
{
    if (incident["type"] != INJURY)
        return;
    Player& club = clubOf(call, incident["team_id"]);
    const std::string id = incident["player_id"];
    // The segment has just been added, hence the - 1. Counting from its beginning and not from now
    // keeps the time right when play catches up late.
    injure(club["squad"][id], segmentBegins(match, segmentsOf(match) - 1) + FOUL_AFTER);
    tellFootballer(call, club, id);
}

/// Plays a match up to now.
void play(Call& call, Json& match)
{
    // Starts with the number of segments already stored and goes on until one lies ahead, the
    // match is over or a side is too small. Both sides are reckoned at begin rather than now, so a
    // match caught up late gets the training and injuries of that moment.
    for (int n = segmentsOf(match);; ++n) {
        // The first segment is there at the kick-off, while the game still compares both teams.
        const std::int64_t begin = n ? segmentBegins(match, n) : match["start_timestamp"].get<std::int64_t>();
        if (call.seconds() < begin)
            return;
        // One past the last segment: its beginning is the end of the match.
        if (n == SEGMENTS)
            return finish(call, match);
        match["state"] = "running";
        Player &home = clubOf(call, match["home_team_id"]), &guest = clubOf(call, match["guest_team_id"]);
        const Side sides[] = { sideOf(call, match, home, begin), sideOf(call, match, guest, begin) };
        const bool canPlay[]
            = { sides[0].players.size() >= FEWEST_PLAYERS, sides[1].players.size() >= FEWEST_PLAYERS };
        if (!canPlay[0] || !canPlay[1])
            return callOff(call, match, canPlay[0], canPlay[1]);
        if (n == 0) { // as the game shows them from then on
            match["home_team_strength"] = lineUpValues(home, begin);
            match["guest_team_strength"] = lineUpValues(guest, begin);
        }
        const Json& incidents = match["incidents"];
        const size_t before = incidents.size();
        playOn(match, sides[0], sides[1], n % 2 ? bonusOf(call, match) : 0);
        if (incidents.size() > before)
            leaveHurt(call, match, incidents.back());
    }
}

void pass(Call& call)
{
    postponeMatchDays(call);
    // The teams are gathered and dealt with after the loop: by then whatever is still "coming"
    // starts later than now, so suspend finds a match that is really ahead, and tidy erases
    // nothing while the loop runs over it.
    std::vector<std::string> ended;
    for (auto& [id, match] : matches(call.world).items()) {
        if (match["state"] == "over" || match["start_timestamp"] > call.seconds())
            continue;
        try {
            play(call, match);
        } catch (const std::exception& error) { // the others go on
            std::clog << "Match " << id << " can't be played: " << error.what() << std::endl;
            // Closed as it stands; left open, it would be tried again in the next pass.
            match["state"] = "over";
            continue;
        }
        if (match["state"] == "over")
            for (const char* team : { "home_team_id", "guest_team_id" })
                ended.push_back(match[team]);
    }
    for (const std::string& team : ended)
        suspend(call, clubOf(call, team));
    if (!ended.empty())
        tidy(call.world, call.seconds());
}

/// A match that the player's own team plays. Refuses another.
Json& ownMatch(Call& call)
{
    Json& all = matches(call.world);
    const std::string id = call.text("match");
    // contains comes first, since [] would add an empty match for an unknown id.
    if (!all.contains(id) || !plays(all[id], teamId(ownClub(call))))
        throw Refusal(Refusal::BAD_REQUEST, "The own team plays no match \"" + id + "\"");
    return all[id];
}

Json getMatches(Call& call)
{
    Json records = Json::array();
    for (const std::string& id : call.list("matches")) {
        if (!matches(call.world).contains(id))
            continue;
        Json& match = matches(call.world)[id];
        const Player& player = call.player();
        if (match["state"] == "running" && player.count("team"))
            for (const std::string side : { "home", "guest" })
                if (match[side + "_team_id"] == teamId(player))
                    match[side + "_team_viewed"] = true;
        records.push_back(matchRecord(call, match));
    }
    return records;
}

Json getPendingMatches(Call& call)
{
    const std::string team = teamId(clubOf(call, call.text("team")));
    openLeague(call);
    Json records = Json::array();
    for (const Json& match : matches(call.world))
        if (match["state"] == "running" && plays(match, team))
            records.push_back(matchRecord(call, match));
    for (const Json* match : comingMatches(call.world, team))
        records.push_back(matchRecord(call, *match));
    return records;
}

Json scheduleFriendly(Call& call)
{
    const std::string own = teamId(ownClub(call)), other = call.text("opposing_team");
    const std::int64_t start = call.seconds() + FRIENDLY;
    // Goes by the pair of teams and not by who asked, so a friendly that the other team arranged
    // also answers true and no second one is made.
    for (const Json& match : matches(call.world))
        if (match["state"] == "coming" && !isLeague(match) && plays(match, own) && plays(match, other))
            return true; // sent again after its answer was lost
    clubOf(call, other);
    if (own == other || !isFree(call, own, start) || !isFree(call, other, start))
        throw Refusal(Refusal::NOT_ALLOWED, "One of the teams plays soon");
    // The team that was asked plays at home, so it gets the visitors and their money.
    announce(call, addMatch(call.world, other, own, start));
    return true;
}

Json selectCards(Call& call)
{
    Json& match = ownMatch(call);
    const std::vector<std::string> ids = call.list("action_cards");
    if (match["state"] != "coming" || ids.size() > MOST_CARDS)
        throw Refusal(Refusal::NOT_ALLOWED, "Up to four cards can be chosen until the kick-off");
    // A card can be chosen more than once if the player owns as many: three of a kind with two
    // owned are refused. Nothing is taken here, that is left to playCard.
    for (const std::string& id : ids)
        if (std::count(ids.begin(), ids.end(), id) > countOf(call.player(), CARDS, id))
            throw Refusal(Refusal::NOT_ALLOWED, "There aren't so many cards \"" + id + "\"");
    match["cards"][teamId(call.player())] = ids;
    return true;
}

/// Takes a card as long as the attack goes on that it shall decide.
Json playCard(Call& call)
{
    const std::string own = teamId(ownClub(call)), cardId = call.text("action_card");
    for (Json& match : matches(call.world)) {
        Json* segment = match["state"] == "running" && plays(match, own) ? lastSegment(match) : nullptr;
        if (!segment || (*segment)["id"] != call.text("halftime_segment"))
            continue;
        const std::string side = match["home_team_id"] == own ? "home" : "guest";
        const std::string key = side + "_team_action_card";
        // Null means that this side has played nothing in the segment. Another card there, one
        // that wasn't chosen or a segment that isn't a flow leaves the loop and is refused.
        const Json played = segment->value(key, Json());
        if (played == cardId)
            return true; // sent again after its answer was lost
        if (!played.is_null() || !has(match["cards"].value(own, Json::array()), cardId)
            || (*segment)["type"] != "halftime_segment_flow")
            break;
        Json& cards = match["cards"][own];
        cards.erase(std::find(cards.begin(), cards.end(), cardId));
        (*segment)[key] = cardId;
        take(call, call.player(), CARDS, cardId);
        showCard(call, match, side, cardId, call.userId());
        return true;
    }
    throw Refusal(Refusal::NOT_ALLOWED, "This card can't be played now");
}

Json collectLoot(Call& call)
{
    Json& results = ownMatch(call)["results"];
    const std::string own = teamId(call.player());
    // A gift that was collected is answered with true even after its time, and isn't given twice.
    // An uncollected one with an expire_time of 1120 can be had at 1120 but not at 1121.
    if (const Json result = results.value(own, Json());
        result.is_null() || (!result["collected"] && result["expire_time"] < call.seconds()))
        throw Refusal(Refusal::NOT_ALLOWED, "There is no gift any more");
    Json& result = results[own];
    if (!result["collected"])
        for (const std::string id : result["loot_items"])
            give(call, call.player(), LOOT, id);
    result["collected"] = true;
    result["show_reward_counter"] = false;
    return true;
}

} // namespace

Json& localbackend::matches(World& world)
{
    Json& all = world.common["matches"];
    if (all.is_null())
        all = Json::object();
    return all;
}

bool localbackend::plays(const Json& match, const std::string& teamId)
{
    return match["home_team_id"] == teamId || match["guest_team_id"] == teamId;
}

bool localbackend::isPlaying(World& world, const std::string& teamId)
{
    return std::ranges::any_of(matches(world),
        [&](const Json& match) { return match["state"] == "running" && plays(match, teamId); });
}

Json& localbackend::addMatch(World& world, const std::string& home, const std::string& guest,
    std::int64_t start, const Json& group, int matchday)
{
    // The returned reference leads into the stored match. Both results begin at 0 because finish
    // adds the halves to them.
    const std::string id = world.newId();
    return matches(world)[id] = { { "id", id }, { "home_team_id", home }, { "guest_team_id", guest },
        { "start_timestamp", start }, { "tournament_instance_id", group }, { "matchday", matchday },
        { "is_first_leg", true }, { "pause_duration", PAUSE }, { "is_canceled", false }, { "home_result", 0 },
        { "guest_result", 0 }, { "halftimes_data", Json::array() }, { "home_team_viewed", false },
        { "guest_team_viewed", false }, { "home_team_action_card_played", false },
        { "guest_team_action_card_played", false }, { "state", "coming" }, { "cards", Json::object() },
        { "contracted", Json::object() }, { "incidents", Json::array() }, { "results", Json::object() } };
}

void localbackend::announce(Call& call, const Json& match)
{
    for (const char* team : { "home_team_id", "guest_team_id" }) {
        Player& club = clubOf(call, match[team]);
        // Someone sent off may have had no coming match to miss until this one.
        suspend(call, club);
        if (call.world.isSignedIn(ownerOf(club)))
            call.tellTo(ownerOf(club), "Match::CREATED", record(call, match, club));
    }
}

void localbackend::recall(Call& call, Json& match, Player& club)
{
    // Taken as paid, 11 contracts make the net figure 3 times the outcome: 3 after a win, 0 after
    // a draw, -3 after a defeat. The result is stored for record without a call to earn, so
    // nothing is paid out.
    match["contracts"][teamId(club)] = ELEVEN;
    Json result = resultOf(call, match, club, outcomeOf(match, club));
    result.update(Json { { "loot_items", Json::array() }, { "show_reward_counter", false } });
    match["results"][teamId(club)] = std::move(result);
}

Json localbackend::matchRecord(Call& call, const Json& match) { return record(call, match, call.player()); }

Feature localbackend::matchDays()
{
    return {
        {
            { "tournament/GetMatches", getMatches },
            { "tournament/GetPendingMatches", getPendingMatches },
            { "tournament/ScheduleFriendlyMatch", scheduleFriendly },
            { "actioncard/SelectActionCardsForMatch", selectCards },
            { "actioncard/PlayActionCardForMove", playCard },
            { "actioncard/CollectLootItemsForMatch", collectLoot },
        },
        nullptr,
        pass,
    };
}
