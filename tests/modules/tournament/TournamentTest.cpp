/*
 * Tests the models behind the tournament feature: joined seasons, the open season, groups, league
 * steps and the results table. Each test prepares backend answers, calls start(), and then drives
 * the models by loading, by messages pushed with tell(), by commands or by moving the clock.
 * Changes that need a backend answer are checked after settle() or a wait, while pushed messages
 * and passed time show their effect at once.
 */
#include "modules/tournament/TournamentTest.h"
#include "modules/tournament/model/LeagueStepProxy.h"
#include "modules/tournament/model/TournamentMatchScheduleProxy.h"

using namespace TournamentDefines;

TEST_F(TournamentTest, joinedSeasonsFollowEachOther)
{
    start();
    // A finished season with none to follow counts as declined, so its id is stored. A season that
    // is merely running leaves the stored answer alone, and an upcoming one replaces it with "-1".
    load({ season("over", -MINUTE, true) });
    EXPECT_EQ(declined(), "over");
    load({ season("running", -MINUTE) });
    EXPECT_EQ(declined(), "over") << "says nothing of the next one";

    // Listed out of order on purpose: the next season is the one that starts first, not the one
    // that comes first in the list.
    load({ season("third", 3 * MINUTE), season("first", MINUTE) });
    EXPECT_EQ(declined(), "-1");
    EXPECT_EQ(next(), "first");
    tell("Tournament::TEAM_ADDED", season("second", 2 * MINUTE));
    // The same message may arrive twice and must not add a second entry. The update below
    // therefore holds three seasons: third, first and second, with the one that has begun still
    // among them.
    tell("Tournament::TEAM_ADDED", season("second", 2 * MINUTE));
    listen({ INFO_UPCOMMING_TOURNAMENT_UPDATE });
    pass(MINUTE + 1);
    ASSERT_EQ(heard.size(), 1) << "the first one begins";
    EXPECT_EQ(bodies["INFO_UPCOMMING_TOURNAMENT_UPDATE"].as<AnyList>()->size(), 3);
    EXPECT_EQ(next(), "second");
    tell("Tournament::TEAM_REMOVED", { { "tournament_id", "second" } });
    EXPECT_EQ(next(), "third");

    tell("Tournament::TEAM_ADDED", season("fourth", 3 * MINUTE));
    // A known id with another time moves the season instead of adding one. It now starts in four
    // minutes, behind "fourth" with three.
    tell("Tournament::TEAM_ADDED", season("third", 4 * MINUTE)); // it is put off
    EXPECT_EQ(next(), "fourth");
    pass(3 * MINUTE + 1);
    EXPECT_EQ(next(), "third");
    heard.clear();
    // 181 seconds have passed since the new time was told, and 60 more make 241, one second past
    // the start at 240. Exactly one update may come from this.
    pass(MINUTE);
    EXPECT_EQ(heard.size(), 1) << "it begins later than it was told at first";
}

TEST_F(TournamentTest, theOpenSeasonClosesBeforeItStarts)
{
    // The fixture's offset of two minutes closes this season one minute from now, although it
    // starts in three.
    answer("tournament/GetNextTournament", season("spring", 3 * MINUTE));
    start();
    ASSERT_TRUE(schedule->getNextSchedule());
    EXPECT_EQ(schedule->getNextSchedule()->id, "spring");

    // The backend still names the season that has just closed.
    pass(MINUTE + 1);
    EXPECT_FALSE(schedule->getNextSchedule());
    settle();
    EXPECT_FALSE(schedule->getNextSchedule());
    // One request came from the start and one from the closing. The second answer named "spring"
    // again, which is not taken back once it has closed.
    EXPECT_EQ(asked("tournament/GetNextTournament"), 2);
    pass(MINUTE);
    settle();
    EXPECT_EQ(asked("tournament/GetNextTournament"), 2) << "nothing new before it has started";
    answer("tournament/GetNextTournament", season("summer", 9 * MINUTE));
    // Now 181 seconds have gone by and "spring" has started, so the backend is asked again and
    // "summer" is accepted.
    pass(MINUTE);
    settle();
    ASSERT_TRUE(schedule->getNextSchedule());
    EXPECT_EQ(schedule->getNextSchedule()->id, "summer");

    // A season that already began can't be offered, and the model will want to ask again. Fifty
    // seconds later it still may not, or an outdated answer would cause one request after another.
    answer("tournament/GetNextTournament", season("lost", -MINUTE));
    schedule->loadSchedule();
    settle();
    const int before = asked("tournament/GetNextTournament");
    pass(50);
    settle();
    EXPECT_EQ(asked("tournament/GetNextTournament"), before) << "at most once a minute";
}

TEST_F(TournamentTest, playersJoinAndDecline)
{
    answer("tournament/GetNextTournament", season("open", 9 * MINUTE));
    start();
    load({});
    // Without a joined season there is nothing to leave at the backend: the id of the open season
    // is stored as declined and no request goes out.
    core->send(CMD_LEAVE_TOURNAMENT);
    settle();
    EXPECT_EQ(declined(), "open");
    EXPECT_EQ(asked("tournament/LeaveTournament"), 0);

    core->send(CMD_JOIN_TOURNAMENT, schedule->getNextSchedule());
    // Sent before the first request is answered. The command works with or without a season as its
    // body, and the second one must not join again.
    core->send(CMD_JOIN_TOURNAMENT);
    EXPECT_EQ(declined(), "-1");
    settle();
    EXPECT_EQ(asked("tournament/JoinTournament"), 1);

    // From here the team is in a season, so leaving it stores that season's id and does reach the
    // backend.
    tell("Tournament::TEAM_ADDED", season("joined", MINUTE));
    core->send(CMD_LEAVE_TOURNAMENT);
    settle();
    EXPECT_EQ(declined(), "joined");
    EXPECT_EQ(asked("tournament/LeaveTournament"), 1);
}

TEST_F(TournamentTest, groupsAreCurrentUntilTheyEnd)
{
    start();
    // As the backend sends it, league_step is text and competitor_data is a JSON text inside the
    // record. Both have to be read into a number and a list of competitors.
    const auto group = [](const char* id, const char* season) {
        return Json { { "id", id }, { "tournament_id", season }, { "league_step", "7" },
            { "competitor_data", R"([{"user_id": "u", "team_id": "t"}])" } };
    };
    load({ season("old", -9 * MINUTE), season("new", -MINUTE) });
    Json older = group("a", "old");
    // A number instead of a boolean also marks the group as finished, which makes it the last
    // group and leaves "b" as the current one.
    older["is_finished"] = 1;
    answer("tournament/GetTournamentInstances", { older, group("b", "new") });
    listen({ INFO_CURRENT_TOURNAMENT_UPDATE, INFO_TOURNAMENT_FINISHED, INFO_TEAM_PROMOTED });
    groups->loadTournamentInstance(teams->myTeam());
    ASSERT_TRUE(hears("INFO_CURRENT_TOURNAMENT_UPDATE"));
    EXPECT_EQ(groups->getCurrentTournamentInstance()->id, "b");
    EXPECT_EQ(groups->getCurrentTournamentInstance()->leagueStep, 7);
    EXPECT_EQ(groups->currentCompetitors()->get(0).as<CompetitorVo>()->teamId, "t");
    EXPECT_EQ(groups->getLastTournamentInstance()->id, "a");

    // Also when the season was left before its end was told, and when that comes twice.
    tell("Tournament::TEAM_REMOVED", { { "tournament_id", "new" } });
    for (int i = 0; i < 2; ++i) {
        tell("TournamentInstance::FINISHED", group("b", "new"));
        EXPECT_FALSE(groups->getCurrentTournamentInstance());
        EXPECT_EQ(groups->getLastTournamentInstance()->id, "b");
        EXPECT_TRUE(bodies["INFO_TOURNAMENT_FINISHED"].as<TournamentInstanceVo>()->isFinished);
    }
    // The end of a group that was never loaded is ignored and doesn't replace the last group.
    tell("TournamentInstance::FINISHED", group("unknown", "new"));
    EXPECT_EQ(groups->getLastTournamentInstance()->id, "b");

    // Promotions of other teams arrive too. Only the one that carries the id of the player's own
    // team is passed on.
    tell("Team::PROMOTED", { { "id", "nobody" } });
    EXPECT_FALSE(heard.contains("INFO_TEAM_PROMOTED"));
    tell("Team::PROMOTED", { { "id", teams->myTeam()->id.toStdString() }, { "league_step", 6 } });
    EXPECT_EQ(bodies["INFO_TEAM_PROMOTED"].as<TeamVO>()->leagueStep, 6);
}

TEST_F(TournamentTest, leagueStepsCountFromTheHighestAndPayOneThingAPlace)
{
    // Place 3 offers 5 contracts, 20 premium and 10000 standard money and pays the 10000 alone.
    // Place 1 offers 50 of either money and pays premium. "12.7" is cut to 12, and place 4 with 0
    // contracts yields no reward. Places come unsorted and must be put in order.
    answer("game/GetAllLeagueSteps", Json::parse(R"([{"step": 9, "bet_max_value": "1000", "rewards_data": [
            {"place": 3, "contracts": 5, "premium_money": 20, "standard_money": 10000},
            {"place": 1, "premium_money": 50, "standard_money": 50},
            {"place": 4, "contracts": 0},
            {"place": 2, "contracts": "12.7"}]}, {"step": 8}])"));
    start();
    const auto steps = core->proxy<LeagueStepProxy>();
    // Indices start at 1 and there are two steps, so 0 and 3 are the nearest values outside; they
    // give null.
    for (const int outside : { -1, 0, 3 })
        EXPECT_FALSE(steps->getLeageStepByIndex(outside));
    EXPECT_EQ(steps->getLeageStepByIndex(2)->step, 8);
    // The record names no number of players, so this is the default.
    EXPECT_EQ(steps->getLeageStepByIndex(2)->requiredPlayers, 18);
    EXPECT_EQ(steps->getLeageStepByIndex(1)->betMaxValue, 1000);
    QStringList rewards;
    for (const auto& reward : *steps->getLeageStepByIndex(1)->rewards)
        rewards << QString("%1. %2 %3").arg(reward->rank).arg(reward->amount).arg(reward->type);
    EXPECT_EQ(rewards.join(", "), "1. 50 premiumMoney, 2. 12 contracts, 3. 10000 standardMoney");
}

TEST_F(TournamentTest, theTableFollowsFromTheMatches)
{
    start();
    // Home, guest, match day, their goals, and whether the first half and the match are over.
    struct Played {
        const char *home, *guest;
        int day, goals, against;
        bool half, full;
    };
    const auto results = core->proxy<TournamentMatchScheduleProxy>();
    // Loads the given matches for the four clubs A to D and returns the table as one line of text,
    // with the former rank of each club at the end.
    const auto table = [&](const std::vector<Played>& matches) {
        Json records = Json::array(), clubs = Json::array();
        for (const char* id : { "A", "B", "C", "D" })
            clubs.push_back({ { "id", id }, { "name", id } });
        for (const Played& match : matches)
            records.push_back({ { "id", std::string(match.home) + match.guest },
                { "home_team_id", match.home }, { "guest_team_id", match.guest }, { "matchday", match.day },
                { "home_result", match.goals }, { "guest_result", match.against },
                { "is_finished", match.full }, { "start_timestamp", match.day * MINUTE },
                { "tournament_phase", "season" }, { "tournament_group", "1" },
                { "halftimes_data", { { { "id", "1" }, { "is_finished", match.half } } } } });
        answer("team/GetTeams", clubs);
        answer("tournament/GetTournamentMatchesSchedule", records);
        bodies.clear();
        // A new group for each call, so that a table left from the call before can't pass for the
        // new one. The old standings are gone as soon as the command is sent.
        const auto group = make<TournamentInstanceVo>();
        core->send(CMD_LOAD_TOURNAMENT_RESULTS, group);
        EXPECT_FALSE(results->standings());
        EXPECT_TRUE(waitUntil([&] { return bool(results->standings()); }));
        EXPECT_EQ(results->tournamentInstance(), group);
        QStringList lines;
        for (const auto& line :
            *bodies["INFO_TOURNAMENT_RESULTS_UPDATE"].as<TournamentMatchScheduleProxy::Table>())
            lines << QString("%1 %2 %3:%4 was %5")
                         .arg(line->team->name)
                         .arg(line->points)
                         .arg(line->goals)
                         .arg(line->goalsAgainst)
                         .arg(line->oldRank);
        return QString("day %1: ").arg(results->currentMatchDay()) + lines.join(", ");
    };
    listen({ INFO_TOURNAMENT_RESULTS_UPDATE });

    EXPECT_EQ(table({}), "day 1: ");
    // The values left out are zero and false, so these matches haven't been played. All clubs are
    // listed all the same, with former rank 0 as there is no earlier day.
    EXPECT_EQ(table({ { "A", "B", 1 }, { "C", "D", 1 } }),
        "day 1: A 0 0:0 was 0, B 0 0:0 was 0, C 0 0:0 was 0, D 0 0:0 was 0");
    // Day 2 is still being played at 0:0 and brings no points yet: A has 3 from its 2:0, C and D
    // have 1 each from their 1:1. The former ranks are those after day 1.
    std::vector<Played> matches { { "A", "C", 2, 0, 0, true, false }, { "B", "D", 2, 0, 0, true, false },
        { "A", "B", 1, 2, 0, true, true }, { "C", "D", 1, 1, 1, true, true } };
    EXPECT_EQ(table(matches), "day 2: A 3 2:0 was 1, C 1 1:1 was 2, D 1 1:1 was 3, B 0 0:2 was 4");
    // C wins 1:0 at A and rises to 1 + 3 = 4 points with 2:1 goals. A keeps 3 points, now also
    // with 2:1. The former ranks remain those of day 1, so C was 2 and A was 1.
    matches[0] = { "A", "C", 2, 0, 1, true, true };
    EXPECT_EQ(table(matches), "day 2: C 4 2:1 was 2, A 3 2:1 was 1, D 1 1:1 was 3, B 0 0:2 was 4");
    EXPECT_EQ(results->matchDays()->toString(), "1,2");
    EXPECT_EQ(results->getScheduledMatchesByDay(2)->size(), 2);
    // A day without matches gives an empty list, not null.
    EXPECT_EQ(results->getScheduledMatchesByDay(3)->size(), 0);
}
