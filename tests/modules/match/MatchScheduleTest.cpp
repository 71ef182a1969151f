/*
 * Checks how matches are scheduled, kick off and hand out their results, played against a local
 * backend and a clock that the tests move. A test sends a command or lets the schedule proxy load
 * a team's pending matches, lets time pass and then looks at the notifications in heard and at
 * their bodies. The schedule proxy counts down to the kick-off, the simulation proxy holds the
 * running match, and the result proxy keeps rewards back until their match has ended.
 * Notifications add up during a test, so a count includes those of earlier steps unless heard was
 * cleared.
 */
#include "modules/match/MatchTest.h"

using namespace MatchDefines;

namespace {

struct MatchScheduleTest : MatchTest {
    MatchScheduleTest()
    {
        listen({ INFO_MATCH_SCHEDULED, INFO_MATCH_SCHEDULE_FAILED, INFO_MATCH_UPDATED, INFO_MATCH_STARTED,
            INFO_MATCH_RESULT_AVAILABLE, PopupDefines::INFO_MESSAGE_OCCURED });
        channel->enableEvents();
        settle();
    }
    /// The team's pending matches are these.
    void load(const Json& records, const Ref<TeamVO>& team)
    {
        // Captured by value, because the backend keeps this function and calls it when a request
        // arrives.
        backend.answer("tournament/GetPendingMatches", [=](Call&) { return records; });
        schedule->loadSchedulesMatchesByTeam(team, Handler([this](const Ref<Matches>& matches) {
            note(QString("%1 pending").arg(matches->size()));
        }));
        settle();
    }
};

} // namespace

TEST_F(MatchScheduleTest, anOwnMatchIsPreparedAndKicksOff)
{
    schedule->loadSchedulesMatchesByTeam(own);
    ASSERT_TRUE(hears("INFO_MATCH_UPDATED"));
    const auto match = schedule->getNextMatchByTeam(own);
    EXPECT_FALSE(match->teamB->members->isEmpty());
    // The backend sets the match about three minutes ahead. The 180 seconds in the next test rest
    // on the same distance.
    EXPECT_NEAR(schedule->getTimeUntillMatchStart(match), 180'000, 30'000);
    schedule->loadSchedulesMatchesByTeam(own); // again, as other features do
    settle();
    // Stops 500 ms before the kick-off, then goes 100 ms beyond it. One start is expected although
    // the match was loaded twice, so a repeated load must not leave a second countdown behind.
    pass(schedule->getTimeUntillMatchStart(match) - 500);
    EXPECT_FALSE(heard.contains("INFO_MATCH_STARTED"));
    pass(600);
    EXPECT_EQ(heard.count("INFO_MATCH_STARTED"), 1);
    EXPECT_TRUE(replay->hasActiveMatches());
    // Once it runs, the match belongs to the replay and is no longer the next one.
    EXPECT_FALSE(schedule->getNextMatchByTeam(own));

    schedule->loadSchedulesMatchesByTeam(own); // doesn't disturb it
    settle();
    EXPECT_EQ(heard.count("INFO_MATCH_STARTED"), 1);
    pass(35'000); // until the next piece is needed
    ASSERT_TRUE(waitUntil([&] { return match->halftimes && match->halftimes->at(0)->segments->size() > 1; }));
}

TEST_F(MatchScheduleTest, aMatchThatBeganBeforeTheGameIsJoined)
{
    // Sent past the schedule proxy, so the backend sets up the match while nothing here counts
    // down to it.
    channel->sendRequest(make<RequestVo>(
        "tournament/GetPendingMatches", make<Dict>(Dict { { "team", own->id } }))); // an earlier game did
    settle();
    // Three minutes until the kick-off and one of play, so the load finds a match that is already
    // running.
    pass(180'000 + 60'000);
    schedule->loadSchedulesMatchesByTeam(own);
    ASSERT_TRUE(hears("INFO_MATCH_STARTED"));
    const auto match = replay->activeMatches()->at(0);
    ASSERT_TRUE(waitUntil([&] { return bool(replay->getCurrentHalftime(match)); }));
    // The half must not begin anew: a minute after the kick-off it already holds more than two
    // segments and stands beyond ten minutes (600,000 ms) of match time.
    EXPECT_GT(replay->getCurrentHalftime(match)->segments->size(), 2);
    EXPECT_GT(replay->getCurrentIngameTime(match), 600'000);
}

TEST_F(MatchScheduleTest, whoHasSleptThroughAKickOffAsksForTheMatchFirst)
{
    schedule->loadSchedulesMatchesByTeam(own);
    ASSERT_TRUE(hears("INFO_MATCH_UPDATED"));
    const auto match = schedule->getNextMatchByTeam(own);
    constexpr int LATER = 600; // seconds
    // Changes the kick-off on the backend alone; the client still counts down to the old time.
    backend.edit([&](localbackend::World& world) {
        Json& start = world.common["matches"][match->id.toStdString()]["start_timestamp"];
        start = start.get<int>() + LATER;
    });
    // One minute past the old kick-off is about nine minutes before the new one. The client has to
    // fetch the match before starting it, and then count down again with the same object.
    pass(schedule->getTimeUntillMatchStart(match) + 60'000);
    ASSERT_TRUE(waitUntil([&] { return schedule->getNextMatchByTeam(own) == match; })) << "it was put off";
    settle();
    EXPECT_FALSE(heard.contains("INFO_MATCH_STARTED"));

    heard.clear();
    // Ten minutes beyond the new kick-off the match is over, so its result comes without a start.
    pass(schedule->getTimeUntillMatchStart(match) + 600'000);
    EXPECT_TRUE(hears("INFO_MATCH_RESULT_AVAILABLE"));
    EXPECT_FALSE(heard.contains("INFO_MATCH_STARTED")) << "it is over";
    EXPECT_TRUE(hears("INFO_MATCH_UPDATED")) << "nothing counts down to it any more";
}

TEST_F(MatchScheduleTest, keepsWhatIsToCome)
{
    EXPECT_FALSE(schedule->getNextMatchesByTeam(own));
    EXPECT_EQ(schedule->getTimeUntillMatchStart({}), 0);
    // Negative values lie ahead: sooner begins in 300 seconds, later in 900. One match has been
    // played and the empty object has no id, which leaves two of four.
    const Json later = record("later", -900), sooner = record("sooner", -300),
               over = record("over", 300, { { "is_finished", true } }), unreadable = Json::object();
    load({ later, over, unreadable, sooner }, own);
    load({ later, over, unreadable, sooner }, own);
    EXPECT_EQ(heard.count("INFO_MATCH_SCHEDULED"), 6);
    EXPECT_TRUE(told().contains("2 pending"));
    // Ordered by kick-off, not as sent: sooner came last in the answer.
    EXPECT_EQ(schedule->getNextMatchesByTeam(own)->items,
        (std::vector { matches->getMatchById("sooner"), matches->getMatchById("later") }));
    // The guests find the match too, although it was loaded for the own team.
    EXPECT_EQ(schedule->getNextMatchByTeam(other), matches->getMatchById("sooner"));
    // Now 1200 seconds ahead and so behind later with its 900. Reading the record is enough to
    // change the order, without another load.
    read(record("sooner", -1200)); // it is put off
    EXPECT_EQ(schedule->getNextMatchByTeam(own), matches->getMatchById("later"));
    EXPECT_FALSE(schedule->getNextMatchByTeam(teams->getTeamById("nobody")));
}

TEST_F(MatchScheduleTest, friendliesAreAskedForAndAnnounced)
{
    const auto noTeam = make<UserDataVO>();
    noTeam->name = "Ada";
    core->send(CMD_CREATE_MATCH, noTeam);
    EXPECT_EQ(bodies["INFO_MESSAGE_OCCURED"].as<InfoPopupVo>()->message,
        "Ada has not funded a team yet. Try again later");
    // The second tap comes before the first was answered and must not send another request.
    for (int tap = 0; tap < 2; ++tap)
        core->send(CMD_CREATE_MATCH, aFriend());
    ASSERT_TRUE(hears("INFO_MATCH_SCHEDULED"));
    EXPECT_EQ(backend.requests("tournament/ScheduleFriendlyMatch").size(), 1);
    // The notification has no body, so the match has to be taken from the schedule.
    EXPECT_FALSE(bodies["INFO_MATCH_SCHEDULED"]);
    const auto match = schedule->getNextMatchByTeam(own);
    EXPECT_EQ(match->teamA, other);
    EXPECT_TRUE(match->isFriendly());
    ASSERT_TRUE(hears("INFO_MATCH_UPDATED"));

    // The refusal concerns a further friendly. The one already scheduled has to kick off all the
    // same.
    backend.misbehave({ .kind = Fault::REFUSE, .path = "tournament/Schedule*" });
    core->send(CMD_CREATE_MATCH, aFriend());
    EXPECT_TRUE(hears("INFO_MATCH_SCHEDULE_FAILED"));
    pass(60'000);
    EXPECT_TRUE(heard.contains("INFO_MATCH_STARTED"));
}

TEST_F(MatchScheduleTest, resultsWaitForTheEndOfTheirMatches)
{
    std::map<std::string, Json> records;
    for (const char* id : { "over", "running", "later", "canceled" })
        records[id] = record(id, 60);
    // Looks the record up at the time of the request, so a test changes what the backend tells by
    // editing records.
    backend.answer(
        "tournament/GetMatches", [&](Call& call) { return Json { records[call.text("matches")] }; });
    const auto announce = [&](const char* id) {
        backend.push("User::MATCH_REWARDS_RECEIVED",
            { { "match_id", id }, { "experience_points", 20 },
                { "player_effects", { { { "player_id", "x" } } } } });
        settle();
    };
    const auto shown = [&] {
        const auto result = bodies["INFO_MATCH_RESULT_AVAILABLE"].as<MatchRewardVo>();
        return result ? result->match->id : QString();
    };
    const auto confirm
        = [&](const char* id) { core->send(CMD_CONFIRM_MATCH_RESULT, matches->getMatchById(id)); };

    confirm("over"); // nothing was shown: it doesn't count
    announce("running");
    EXPECT_EQ(shown(), "");
    records["over"]["is_finished"] = true;
    announce("over");
    EXPECT_EQ(shown(), "over");
    const auto result = bodies["INFO_MATCH_RESULT_AVAILABLE"].as<MatchRewardVo>();
    EXPECT_EQ(result->experiencePoints, 20);
    EXPECT_TRUE(result->showRewardCounter);
    EXPECT_EQ(result->playerEffects->at(0)->player, players->getPlayerById("x"));

    // Ends a match as the game would: the flag is set, the record read, and the result proxy told.
    const auto end = [&](const char* id, const char* how) {
        records[id][how] = true;
        results->matchFinished(read(records[id]));
    };
    end("running", "is_finished");
    EXPECT_EQ(shown(), "running");
    // Here the rewards come with the match's own record instead of an announcement.
    records["canceled"]["rewards"] = { { "match_id", "canceled" } };
    end("canceled", "is_canceled");
    EXPECT_EQ(shown(), "canceled") << "its own result, although another one had to wait";
    announce("canceled");
    EXPECT_EQ(heard.count("INFO_MATCH_RESULT_AVAILABLE"), 3) << "once for each";
    end("later", "is_finished"); // brings none
    EXPECT_EQ(heard.count("INFO_MATCH_RESULT_AVAILABLE"), 3);

    // Three results were announced so far. Confirming canceled shows over again (4), confirming
    // over shows running (5), and after running is confirmed, announcing it anew adds nothing.
    confirm("canceled");
    EXPECT_EQ(shown(), "over") << "the oldest one that wasn't confirmed";
    confirm("over");
    EXPECT_EQ(shown(), "running");
    confirm("running");
    announce("running");
    EXPECT_EQ(heard.count("INFO_MATCH_RESULT_AVAILABLE"), 5);

    records["quick"]
        = record("quick", 60, { { "is_finished", true }, { "rewards", { { "match_id", "quick" } } } });
    // The announced rewards arrive before the match ends and must win over those in its record,
    // which lack the contracts.
    results->addRawMatchRewards(readJson(R"({"match_id": "quick", "contracts": 2})"));
    results->matchFinished(read(records["quick"]));
    EXPECT_EQ(bodies["INFO_MATCH_RESULT_AVAILABLE"].as<MatchRewardVo>()->contracts, 2)
        << "which the match's own record doesn't tell";
}
