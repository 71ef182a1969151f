/*
 * Plays league seasons and bets against the local backend, with the test itself acting as the
 * player's game. The fixture is a Guest as well, so a test has a started backend and an admitted
 * player of its own. Time passes through play(), which shifts the clock and polls for events, or
 * through one large jump. Where a result matters, the test writes it into the stored matches with
 * backend.edit() and lets the backend draw the conclusions. These are then checked by further
 * requests and by told(), which looks through the events gathered so far.
 */
#include "Guest.h"

#include <gmock/gmock.h>

using namespace testing;
using localbackend::Json;

namespace {

// In seconds, like the timestamps in the answers; shiftClock() takes milliseconds, hence the
// factor of 1000 wherever the two meet.
constexpr int MINUTE = 60;

struct LeagueTest : Test, Guest {
    // The default lets TEST_F create the fixture without arguments, while derived fixtures can
    // choose another world.
    explicit LeagueTest(const std::string& world = "running club")
        : Guest(world)
    {
    }

    // teamId() reads the current user, so after a change of user this and the other helpers ask
    // for the new club.
    Json groups() { return ask("tournament/GetTournamentInstances?team=" + teamId()); }
    Json schedule(const Json& group)
    {
        return ask(
            "tournament/GetTournamentMatchesSchedule?tournament_instance=" + group["id"].get<std::string>());
    }
    /// The ids of those that can be bet on.
    std::vector<std::string> othersMatches()
    {
        std::vector<std::string> ids;
        // Uses the latest group. With eight clubs and one match day left there are four open
        // matches, one of them the player's own, so three remain.
        for (const Json& match : schedule(groups()[0]))
            if (!match["is_finished"] && match["home_team_id"] != teamId()
                && match["guest_team_id"] != teamId())
                ids.push_back(match["id"]);
        return ids;
    }
    Json seasons() { return ask("tournament/GetTournaments?team=" + teamId()); }
    Json pending(const std::string& team) { return ask("tournament/GetPendingMatches?team=" + team); }
    static std::set<std::string> clubs(const Json& group)
    {
        // A set, so that two groups can be compared whatever the order of their clubs.
        std::set<std::string> ids;
        for (const Json& club : group["competitor_data"])
            ids.insert(club["team_id"]);
        return ids;
    }
    /// Lets so many minutes pass, and the backend see each, or one in so many.
    void play(int minutes, int step = 1)
    {
        // Rounds up to whole steps: 200 minutes in steps of 15 are 14 rounds, or 210 minutes.
        for (; minutes > 0; minutes -= step) {
            backend.shiftClock(step * MINUTE * 1000);
            // The answer itself isn't needed. Asking makes the backend catch up and adds its
            // events to the list that told() searches.
            ask("user/GetAsynchronousEvents");
        }
    }
};

struct NewcomerTest : LeagueTest {
    NewcomerTest()
        : LeagueTest("new player")
    {
    }
};

} // namespace

TEST_F(LeagueTest, aSeasonEndsAndTheNextOneBegins)
{
    const Json group = groups()[0];
    EXPECT_EQ(group["competitor_data"].size(), 8);
    std::map<std::string, int> matches;
    int played = 0, goals = 0, results = 0;
    for (const Json& match : schedule(group)) {
        results += match.contains("rewards");
        ++matches[match["home_team_id"]];
        ++matches[match["guest_team_id"]];
        played += match["is_finished"].get<bool>();
        goals += match["home_result"].get<int>() + match["guest_result"].get<int>();
    }
    // Everybody meets the seven others once, which makes 8 * 7 / 2 = 28 matches. With four on a
    // match day, 24 of them are six days.
    EXPECT_THAT(matches, AllOf(SizeIs(8), Each(Pair(_, 7))));
    EXPECT_EQ(played, 24) << "one match day is left";
    EXPECT_EQ(results, 6) << "of the own matches, for the magazine";
    EXPECT_GT(goals, 24);

    // The running season comes first, then the coming one, for which the club is already entered.
    const Json joined = seasons();
    ASSERT_EQ(joined.size(), 2);
    EXPECT_EQ(joined[1]["id"], ask("tournament/GetNextTournament")["id"]);
    // Has to be read before the season ends, since promotion changes the step and pays premium
    // money.
    const int step = ask("team/GetTeam?team=" + teamId())["league_step"], premiumBefore = premium();
    backend.edit([&](localbackend::World& world) { // the champion can't be caught any more
        for (Json& match : world.common["matches"]) {
            // Gives the own club 5:0 in all its matches, at home or away, and leaves the others at
            // 0:0.
            match["home_result"] = match["home_team_id"] == teamId() ? 5 : 0;
            match["guest_result"] = match["guest_team_id"] == teamId() ? 5 : 0;
        }
    });
    play(12);
    EXPECT_EQ(told("TournamentInstance::FINISHED")["id"], group["id"]);
    for (const Json& match : schedule(group))
        EXPECT_TRUE(match["is_finished"]);
    // A smaller step is a higher league.
    EXPECT_EQ(told("Team::PROMOTED")["league_step"], step - 1);
    EXPECT_EQ(told("Team::PROMOTED")["league_stars"][0]["wins"], 1);
    EXPECT_GE(premium(), premiumBefore + 10);
    // Between the final table and the new group there is a gap. After 12 minutes the old season is
    // over, and 5 more bring the next one.
    EXPECT_EQ(told("TournamentInstance::TEAM_ADDED"), nullptr);

    play(5);
    const Json next = told("TournamentInstance::TEAM_ADDED");
    EXPECT_NE(clubs(next), clubs(group)) << "not the same opponents again";
    EXPECT_EQ(next["tournament_id"], joined[1]["id"]);
    EXPECT_EQ(next["league_step"], ask("team/GetTeam?team=" + teamId())["league_step"]);
    EXPECT_EQ(pending(teamId()).size(), 7);
    ASSERT_EQ(groups().size(), 2);
    EXPECT_EQ(groups()[0]["id"], next["id"]) << "the latest first";
    EXPECT_NE(ask("tournament/GetNextTournament")["id"], joined[1]["id"]);

    // One jump instead of play(): the backend sees only the end of the day and has to make up for
    // what lies between.
    backend.shiftClock(24 * 60 * MINUTE * 1000);
    ask("user/GetAsynchronousEvents");
    EXPECT_EQ(pending(teamId()).size(), 6) << "who comes back has missed one match";
}

TEST_F(LeagueTest, whoTakesOverANeighboursClubEndsItsSeason)
{
    const Json group = groups()[0];
    const Json neighbours = ask("user/GetFriends");
    // Needs a friend whose club plays in the same group, since the result is used without a check.
    const Json& neighbour = *std::ranges::find_if(
        neighbours, [&](const Json& each) { return clubs(group).contains(each["team_id"]); });
    backend.edit([&](localbackend::World& world) {
        // Comes before the loop over the matches, because teamId() there must already be the
        // neighbour's club. The sessions are redirected as well, so that later requests are
        // answered for the neighbour.
        user = world.players[neighbour["id"]]["user"];
        for (auto& [session, id] : world.sessions)
            id = neighbour["id"];
        world.people.insert(neighbour["id"]);
        for (Json& match : world.common["matches"]) // which is the champion
            for (const std::string side : { "home", "guest" })
                match[side + "_result"] = match[side + "_team_id"] == teamId() ? 5 : 0;
    });
    ASSERT_EQ(groups().size(), 1) << "nobody plays in two";
    EXPECT_EQ(groups()[0]["id"], group["id"]);
    play(12);
    EXPECT_EQ(told("TournamentInstance::FINISHED")["id"], group["id"]);
    EXPECT_EQ(told("Team::PROMOTED")["id"], teamId());
    play(5);
    EXPECT_EQ(pending(teamId()).size(), 7);
}

TEST_F(LeagueTest, whoLeavesASeasonDoesNotPlayInIt)
{
    const std::string season = ask("tournament/GetNextTournament")["id"];
    // The action is the first word of the request's name, as in "LeaveTournament".
    const auto call = [&](const std::string& action, const std::string& id) {
        return ask("tournament/" + action + "Tournament?team=" + teamId() + "&tournament=" + id);
    };
    EXPECT_EQ(seasons().size(), 2);
    EXPECT_TRUE(call("Leave", season));
    EXPECT_EQ(told("Tournament::TEAM_REMOVED")["tournament_id"], season);
    EXPECT_EQ(seasons().size(), 1);
    EXPECT_TRUE(call("Join", season));
    // Joining again is accepted but must not enter the club twice; the count below stays at 2.
    EXPECT_TRUE(call("Join", season));
    EXPECT_EQ(told("Tournament::TEAM_ADDED")["tournament_id"], season);
    EXPECT_EQ(seasons().size(), 2);
    EXPECT_EQ(call("Join", "another"), nullptr);
    EXPECT_TRUE(call("Leave", season));
    // The same step for everybody, so that any promotion or relegation would show in the check
    // further down.
    backend.edit([](localbackend::World& world) {
        for (auto& [id, player] : world.players)
            player["team"]["league_step"] = 9;
    });
    play(17);
    EXPECT_EQ(pending(teamId()).size(), 0);
    const std::string neighbour = ask("user/GetFriends")[0]["team_id"];
    EXPECT_EQ(pending(neighbour).size(), 1) << "a season without players is short";
    EXPECT_EQ(ask("team/GetTeam?team=" + neighbour)["league_step"], 9) << "and relegates nobody";

    const Json last = groups();
    play(45, 15);
    EXPECT_EQ(groups(), last) << "its clubs can still be visited";
    const Json next = ask("tournament/GetNextTournament");
    EXPECT_LE(next["time"], backend.now() / 1000 + 15 * MINUTE);
    // Staying away from one season doesn't shut the club out of later ones.
    EXPECT_TRUE(call("Join", next["id"]));
}

TEST_F(LeagueTest, afterTheFinalTableThereIsTimeToJoinTheNextSeason)
{
    groups();
    play(17);
    const Json coming = pending(teamId());
    // Stops the test here if matches are missing, because the seventh is read below.
    ASSERT_EQ(coming.size(), 7) << "a whole season";
    // Ends the first six match days by hand, so that only the final one is left to be played.
    backend.edit([](localbackend::World& world) {
        for (Json& match : world.common["matches"])
            if (match["matchday"] != 7)
                match["state"] = "over";
    });
    waitUntil(coming[6]["start_timestamp"]);
    // From here on the list holds only what the final day and the time after it bring, which the
    // checks below rely on.
    events.clear();
    play(1);
    backend.shiftClock(24 * 60 * MINUTE * 1000); // however late that is
    ask("user/GetAsynchronousEvents");
    EXPECT_NE(told("TournamentInstance::FINISHED"), nullptr);
    const std::int64_t closing = ask("tournament/GetNextTournament")["time"].get<std::int64_t>() - MINUTE;
    // Entries are taken to close a minute before the season begins, so a player who returns a day
    // late still has more than three minutes to join.
    EXPECT_GT(closing, backend.now() / 1000 + 3 * MINUTE);
    // The neighbours' clubs have changed, too.
    std::set<std::string> updated;
    for (const auto& [event, values] : events)
        if (event == "Team::UPDATED")
            updated.insert(values["id"]);
    for (const Json& neighbour : ask("user/GetFriends"))
        EXPECT_TRUE(updated.count(neighbour["team_id"])) << neighbour["name"];
}

TEST_F(NewcomerTest, playsFromTheNextSeasonOn)
{
    const std::string season = ask("tournament/GetNextTournament")["id"];
    const std::string neighbour = ask("user/GetFriends")[0]["team_id"];
    EXPECT_EQ(pending(neighbour).size(), 1) << "can be bet on";
    ASSERT_TRUE(ask("team/CreateTeam?name=Anfang+09&logo_data=null").is_object());
    // Sizes can't be negative, so a sum of 0 means that all three are empty: founding a club
    // doesn't enter it for a season.
    EXPECT_EQ(groups().size() + seasons().size() + pending(teamId()).size(), 0);
    EXPECT_TRUE(ask("tournament/JoinTournament?tournament=" + season));
    play(17);
    EXPECT_EQ(groups().size(), 1);
    EXPECT_EQ(pending(teamId()).size(), 7);
}

TEST_F(NewcomerTest, meetsStrongerFootballersInAHigherLeague)
{
    ASSERT_TRUE(ask("team/CreateTeam?name=Anfang+09&logo_data=null").is_object());
    const auto strength = [](const Json& footballers) {
        double sum = 0;
        for (const Json& footballer : footballers)
            for (const char* value : { "base_offense", "base_midfield", "base_defense" })
                sum += footballer[value].get<int>() / 3.;
        // The mean over the footballers of the mean of their three values; 30, 60 and 90 count as
        // 60. An empty list gives 0 / 0, which is not a number, and the comparisons below would
        // then fail.
        return sum / double(footballers.size());
    };
    const auto strengthOf
        = [&](const std::string& team) { return strength(ask("player/GetPlayersByTeam?team=" + team)); };
    // Measured before the league changes, as the yardstick for the checks before and after.
    const double own = strengthOf(teamId());
    EXPECT_LT(strengthOf(ask("user/GetFriends")[0]["team_id"]), own + 5);

    // Must be done before joining and playing on, so that the coming group is made up for the
    // higher league.
    backend.edit([&](localbackend::World& world) {
        world.players[user["id"].get<std::string>()]["team"]["league_step"] = 4;
    });
    ask("tournament/JoinTournament?tournament="
        + ask("tournament/GetNextTournament")["id"].get<std::string>());
    play(17);
    ASSERT_EQ(groups().size(), 1);
    std::set<std::string> updated;
    for (const auto& [event, values] : events)
        if (event == "Team::VALUES_UPDATED")
            updated.insert(values["id"]);
    for (const std::string& team : clubs(groups()[0]))
        if (team != teamId()) {
            EXPECT_GT(strengthOf(team), own + 20);
            EXPECT_TRUE(updated.contains(team)) << "the game may know how strong they were";
        }
    // The footballers on offer become stronger with the league, not just the opponents.
    EXPECT_GT(strength(ask("player/GetPlayersFromTransferMarket")["result_data"]), own + 20);
}

TEST_F(LeagueTest, winningsWaitForThePlayer)
{
    const std::string match = othersMatches().at(0);
    EXPECT_TRUE(ask("bet/PlaceBet?with_premium_money=0&home_result=1&guest_result=0&match=" + match));
    const auto edit = [&](const std::function<void(Json & matches)>& change) {
        backend.edit([&](localbackend::World& world) { change(world.common["matches"]); });
    };
    // Merges two fields into the match and leaves the rest, such as guest_result, as it is.
    edit([&](Json& matches) { matches[match].update(Json { { "state", "over" }, { "home_result", 2 } }); });
    play(200, 15); // four seasons
    EXPECT_EQ(ask("tournament/GetMatches?matches=" + match).size(), 1) << "the game shows it with the bet";
    EXPECT_EQ(ask("bet/GetMyBets").size(), 1);

    edit([&](Json& matches) { matches.erase(match); }); // as earlier versions did
    // Read after the seasons above, because they may have moved the club to another step. The win
    // depends on it: 250 at step 13, 500 at step 12.
    const int before = money(), step = ask("team/GetTeam?team=" + teamId())["league_step"];
    play(1);
    EXPECT_EQ(ask("bet/GetMyBets").size(), 0);
    EXPECT_EQ(money(), before + 250 * (14 - step));
}

TEST_F(LeagueTest, betsAreTakenDecidedAndPaid)
{
    const auto others = othersMatches();
    const auto bet = [](const std::string& match, int home, int guest) {
        return "bet/PlaceBet?with_premium_money=0&match=" + match + "&home_result=" + std::to_string(home)
            + "&guest_result=" + std::to_string(guest);
    };
    EXPECT_EQ(ask(bet(pending(teamId())[0]["id"], 1, 0)), nullptr) << "on the own match";
    // The matches end 2:1. A bet on 2:1 is exact, 1:0 has the right winner and 1:1 is lost.
    const struct {
        int home, guest;
        const char* event;
        int reward;
    } cases[] = { { 2, 1, "Bet::EXACTLY_WON", 1000 }, { 1, 0, "Bet::WON", 250 }, { 1, 1, "Bet::LOST", 0 } };
    for (int i = 0; i < 3; ++i) {
        const std::string match = others.at(i);
        const int before = money();
        EXPECT_TRUE(ask(bet(match, cases[i].home, cases[i].guest)));
        // Must not replace the first bet either, or the exact win in the first round would be
        // lost. The stake of 100 is taken once.
        EXPECT_TRUE(ask(bet(match, 9, 9))) << "sent again";
        EXPECT_EQ(money(), before - 100);
        const std::string collect = "bet/GetBetRewards?match=" + match;
        EXPECT_EQ(ask(collect), nullptr) << "not yet";

        backend.edit([&](localbackend::World& world) {
            world.common["matches"][match].update(
                Json { { "state", "over" }, { "home_result", 2 }, { "guest_result", 1 } });
        });
        backend.shiftClock(1000);
        // This request brings the event that is checked next, so it can't be moved below told().
        const Json left = ask("bet/GetMyBets");
        EXPECT_EQ(told(cases[i].event)["match_id"], match);
        // A won bet stays listed until it is collected, a lost one doesn't. Earlier rounds have
        // collected theirs, so there is at most one.
        EXPECT_EQ(left.size(), cases[i].reward ? 1 : 0);
        EXPECT_TRUE(ask(collect));
        EXPECT_TRUE(ask(collect)) << "sent again";
        // Over the whole round that is +900 for the exact bet, +150 for the right winner and -100
        // for the lost one, however often it is collected.
        EXPECT_EQ(money(), before - 100 + cases[i].reward);
    }
}
