/*
 * Follows a training run through the model without any screen: players are added, the run is
 * started, and results come back from the backend or are fed in by hand. A run is pending from the
 * start command until the backend answers, and in this time as well as later its players are
 * fixed. The visited club has runs of its own for the same trainings, so the tests hold on to a
 * run object and check that events reach the right one. Results are collected until they are
 * confirmed.
 */
#include "modules/team/TeamTest.h"
#include "modules/team/model/TrainingInstanceProxy.h"
#include "modules/team/model/TrainingProxy.h"
#include "runtime/time/Clock.h"

using namespace TeamDefines;

namespace {

struct TrainingTest : TeamTest {
    TrainingTest()
    {
        // The members declared below are initialised before this body runs, so the catalogue can
        // already be asked here.
        waitUntil([&] { return catalogue->getAllTrainings()->size() > 0; });
        settle();
        run = runs->getTrainingsInstanceByTraining(catalogue->getTrainingById("recovery"));
        listen({ INFO_PLAYER_ADDED_TO_TRAINING_INSTANSTACE, INFO_TRAINING_INSTANCE_PENDING,
            INFO_TRAINING_INSTANCE_STARTED, INFO_TRAINING_INSTANCE_FINISHED, INFO_TRAINING_RESULT_AVAILABLE,
            INFO_TRAINING_INSTANCES_RESETTED });
    }
    void add(const Ref<PlayerVo>& player)
    {
        // Goes through the command, as a view would, so the checks that may turn a player away
        // apply.
        core->send(CMD_ADD_PLAYER_TO_TRAINING, make<TrainingNotificationVo>(player, run->training, run));
    }
    void start()
    {
        core->send(
            CMD_START_TRAININGS, make<TrainingNotificationVo>(Ref<PlayerVo>(), Ref<TrainingVo>(), run));
    }
    /// As the backend does.
    void tellResult(const Ref<PlayerVo>& player)
    {
        // Hands in a result directly, which lets a test choose its moment and repeat it.
        runs->addTrainingInstanceResult(readJson(
            QString(R"({"player_id": "%1", "training_id": "recovery", "freshness": 7})").arg(player->id)));
    }
    Ref<PlayerVo> member(int index) const { return teams->myTeam()->members->at(index); }

    const Ref<TrainingProxy> catalogue = core->proxy<TrainingProxy>();
    const Ref<TrainingInstanceProxy> runs = core->proxy<TrainingInstanceProxy>();
    Ref<TrainingInstanceVo> run;
};

} // namespace

TEST_F(TrainingTest, aRunIsFilledStartedAndEnds)
{
    EXPECT_EQ(run->training->duration, 300'000);
    EXPECT_EQ(run->training->color, 0xF2A900);
    EXPECT_EQ(catalogue->getMaxTrainingStrength(), 4);
    start(); // nobody is in it
    // The index i / 2 * 2 runs 0, 0, 2, 2, 4, 4, 6. Repeats are ignored, so seven calls leave four
    // players, whose cost of 240 is 60 for each.
    for (int i = 0; i < 7; ++i)
        add(member(i / 2 * 2)); // each twice
    EXPECT_EQ(run->players->size(), 4);
    EXPECT_EQ(runs->sumTrainingCosts(run), 240);
    // Also covers the start of the empty run above, which must not have gone out.
    EXPECT_FALSE(heard.contains("INFO_TRAINING_INSTANCE_PENDING"));

    start();
    EXPECT_TRUE(run->isPending);
    // Arrives while the start is still pending and is turned away, so the count stays at 4.
    add(member(8));
    ASSERT_TRUE(hears("CMD_TRAINING_INSTANCE_STARTED"));
    EXPECT_FALSE(run->isPending);
    EXPECT_EQ(run->players->size(), 4) << "who comes late doesn't train";
    EXPECT_TRUE(players->getPlayerStatus(member(2))->activeTraining);
    EXPECT_EQ(runs->getTrainingInstancesByTeam(teams->myTeam()).size(), 1u);
    core->send(CMD_RESET_TRAINING_INSTANCES); // for those that haven't started
    EXPECT_EQ(run->players->size(), 4);

    // The second tap comes before the first request is answered and must not send another.
    for (int tap = 0; tap < 2; ++tap)
        core->send(CMD_START_ACCELERATE_TRAINING,
            make<TrainingNotificationVo>(Ref<PlayerVo>(), Ref<TrainingVo>(), run, 1000, 300'000));
    channel->enableEvents();
    // One result is announced for each of the four players.
    ASSERT_TRUE(waitUntil([&] { return heard.count("INFO_TRAINING_RESULT_AVAILABLE") == 4; }));
    EXPECT_EQ(backend.requests("player/FinishTrainingInstantly").size(), 1u) << "it is paid once";
    EXPECT_EQ(runs->getFinishedTrainings()->size(), 4);
    EXPECT_TRUE(run->players->isEmpty());
    // -1 marks a run that isn't started, so this one can be filled again.
    EXPECT_EQ(run->startedTimestamp, -1);
    core->send(CMD_CONFIRM_TRAINING_RESULTS);
    EXPECT_FALSE(runs->getFinishedTrainings());
}

TEST_F(TrainingTest, aRefusedStartEmptiesTheRun)
{
    backend.misbehave({ .kind = Fault::REFUSE, .path = "player/StartTraining", .code = 5 });
    add(member(0));
    start();
    ASSERT_TRUE(hears("INFO_TRAINING_INSTANCES_RESETTED"));
    EXPECT_TRUE(run->players->isEmpty());
    // The pending mark has to go too, or the run would accept nobody afterwards.
    EXPECT_FALSE(run->isPending);
}

TEST_F(TrainingTest, anOwnTrainingThatEndsDuringAVisitLeavesTheVisitedOnesAlone)
{
    const auto trained = member(0);
    add(trained);
    start();
    ASSERT_TRUE(hears("CMD_TRAINING_INSTANCE_STARTED"));
    visit(aFriend());
    settle();
    // The same training now gives another run, because the lookup follows the team being visited.
    const auto theirs = runs->getTrainingsInstanceByTraining(run->training);
    EXPECT_NE(theirs, run);
    theirs->players->add(teams->currentTeam()->members->at(0));
    // The repeated result is announced again, but it changes neither the emptied own run nor that
    // of the friend.
    for (int i = 1; i <= 2; ++i) { // may come twice
        tellResult(trained);
        EXPECT_TRUE(run->players->isEmpty());
        EXPECT_FALSE(theirs->players->isEmpty());
        EXPECT_EQ(heard.count("INFO_TRAINING_RESULT_AVAILABLE"), i);
    }
    EXPECT_EQ(runs->getFinishedTrainings()->at(0)->freshness, 7);
}

TEST_F(TrainingTest, aLateResultLeavesTheNextRunAlone)
{
    add(member(0));
    start();
    ASSERT_TRUE(hears("CMD_TRAINING_INSTANCE_STARTED"));
    tellResult(member(0));
    EXPECT_TRUE(run->players->isEmpty());
    // First somebody else joins, then the very player the late result is about. As the new run
    // hasn't started, the result can't belong to it and takes nobody out.
    for (const int next : { 1, 0 }) {
        add(member(next));
        tellResult(member(0));
        EXPECT_TRUE(run->players->contains(member(next)));
    }
}

TEST_F(TrainingTest, oneBadEntryDoesntLoseTheRest)
{
    // Whole seconds, as the backend sends them, 10 to 11 seconds ahead of now because of the
    // rounding up.
    const double end = std::ceil(now() / 1000) + 10;
    backend.answer("team/GetTrainingInstances", [=](Call&) {
        // The first entry lacks its times and is skipped, while the second must still be loaded.
        return Json { { { "training_id", "recovery" }, { "player_id", "1" } },
            { { "training_id", "recovery" }, { "player_id", "2" }, { "started_timestamp", end - 50 },
                { "finished_timestamp", end } } };
    });
    const auto before = run;
    add(players->getPlayerById("2"));
    core->send(CMD_LOAD_TEAM_TRAINING_INSTANCES);
    // Loading replaces the runs, so the new object has to be fetched. The old one is emptied.
    run = runs->getTrainingsInstanceByTraining(run->training);
    add(member(0)); // before the player could see that it runs already
    ASSERT_TRUE(hears("CMD_TRAINING_INSTANCE_STARTED"));
    EXPECT_TRUE(before->players->isEmpty());
    const auto loaded = runs->getTrainingInstanceByPlayer(players->getPlayerById("2"));
    // The loaded run holds the player it came with and not the one added while the answer was on
    // its way.
    EXPECT_EQ(loaded->players->size(), 1);
    // Seconds become milliseconds, and half a second is added on top.
    EXPECT_EQ(loaded->finishedTimestamp, end * 1000 + 500);
    // The end is at most 11 seconds away, plus the half second, so 12 seconds pass it in any case.
    // The run then ends by the clock, and the events are asked for.
    Clock::get().advance(12'000);
    EXPECT_TRUE(heard.contains("CMD_TRAINING_INSTANCE_FINISHED"));
    EXPECT_TRUE(waitUntil([&] { return !backend.requests("user/GetAsynchronousEvents").empty(); }));
}
