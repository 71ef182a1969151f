/*
 * Keeps the runs of trainings from the choice of players to the result. A run is open while it is
 * being filled, pending from startTrainingInstance() until the answer, and running from begin()
 * until end(), after which the same object is open again. m_current finds the shown club's run for
 * a training, while m_all also holds runs of clubs shown before, whose timers go on. What the
 * backend tells of runs is read in readRuns(), both after loading a club and after a start. A run
 * ends by its timer, by a player's result or when its last player leaves the club.
 */
#include "modules/team/model/TrainingInstanceProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/logging/Log.h"
#include "common/timer/SuperTimerProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "modules/team/TeamDefines.h"
#include "modules/team/model/PlayerProxy.h"
#include "modules/team/model/TrainingProxy.h"
#include "utils/list/Lists.h"

namespace {

constexpr double GRACE = 500; // ms until the backend is sure to know that a run has ended

// end() sets the start to -1, so a run that is over counts as open again.
bool isRunning(const TrainingInstanceVo& run) { return run.startedTimestamp > 0; }

} // namespace

// Looking up

Ref<TrainingInstanceVo> TrainingInstanceProxy::getTrainingsInstanceByTraining(const Ref<TrainingVo>& training)
{
    if (!training)
        return {};
    // The map's key is a bare address; the run holds the training, so the key stays valid as long
    // as the entry. The run goes into both collections, as m_current is emptied with each change
    // of club.
    auto& run = m_current[training.get()];
    if (!run) {
        run = make<TrainingInstanceVo>();
        run->training = training;
        m_all.push_back(run);
    }
    return run;
}

/// Trainings of lower levels show only while they are being started.
TrainingInstanceProxy::Runs TrainingInstanceProxy::getTrainingInstancesByItem(const Ref<GameItemVO>& item)
{
    Runs runs;
    for (const auto& training : find<TrainingProxy>()->getTrainingsByItem(item)) {
        // Looked up without making a run, so that merely asking leaves no open runs for trainings
        // that aren't shown.
        const auto known = m_current.find(training.get());
        if (!training->item || training->item == item
            || (known != m_current.end() && known->second->isPending))
            runs.push_back(getTrainingsInstanceByTraining(training));
    }
    return runs;
}

Ref<TrainingInstanceVo> TrainingInstanceProxy::getTrainingInstanceByPlayer(const Ref<PlayerVo>& player) const
{
    // Goes through m_all, so a player in a run of a club shown before is found too.
    const auto found
        = std::ranges::find_if(m_all, [&](const auto& run) { return run->players->contains(player); });
    return found == m_all.end() ? Ref<TrainingInstanceVo>() : *found;
}

bool TrainingInstanceProxy::isTaken(const Ref<PlayerVo>& player) const
{
    // The request is asked as well because a run can be emptied by resetPendingTrainingInstances()
    // while its start is still under way.
    return getTrainingInstanceByPlayer(player)
        || find<CommunicatorRequestProxy>()->isSentFor(CommunicatorApiDefines::START_TRAINING, player);
}

TrainingInstanceProxy::Runs TrainingInstanceProxy::getTrainingInstancesByTeam(const Ref<TeamVO>& team) const
{
    Runs runs;
    // One player of the team is enough. Runs without players are never among them.
    std::ranges::copy_if(m_all, std::back_inserter(runs), [&](const auto& run) {
        return std::ranges::any_of(
            *run->players, [&](const auto& player) { return player->team.lock() == team; });
    });
    return runs;
}

// What the backend tells

void TrainingInstanceProxy::loadTrainingInstancesByTeam(const Ref<TeamVO>& team)
{
    // Runs of the club left behind can't be found by training any more. Those that are running,
    // pending or have players stay in m_all; the others are dropped.
    m_current.clear();
    std::erase_if(m_all,
        [](const auto& run) { return !isRunning(*run) && !run->isPending && run->players->isEmpty(); });
    m_shownTeam = team;
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(
            CommunicatorApiDefines::GET_TRAINING_INSTANCES, make<Dict>(Dict { { "team", team->id } })),
        Handler(this, &TrainingInstanceProxy::setRuns), Handler([] {}), { team });
}

void TrainingInstanceProxy::setRuns(const Ref<ResponseVo>& response, const Ref<TeamVO>& team)
{
    // An answer that comes after another club was shown is ignored, or its runs would be entered
    // as that club's.
    if (team == m_shownTeam)
        readRuns(response->data);
}

/// One record for each player; nobody else is in the run, whoever was put there meanwhile. Without a run it
/// is the shown club's for the training.
void TrainingInstanceProxy::readRuns(const Value& records, const Ref<TrainingInstanceVo>& started)
{
    Runs told;
    for (const Value& record : elements(records)) {
        const auto trainingId = readMember(record, "training_id").to<QString>();
        const auto playerId = readMember(record, "player_id").to<QString>();
        const double end = readNumber(readMember(record, "finished_timestamp"));
        // Written as a negation so that an end that is not a number is refused too.
        if (trainingId.isEmpty() || playerId.isEmpty() || !(end > 0)) {
            Log::error("a run of training " + trainingId + " without player or end");
            continue;
        }
        const auto training = find<TrainingProxy>()->getTrainingById(trainingId);
        const auto player = find<PlayerProxy>()->getPlayerById(playerId);
        // The run that was started takes the answer itself. Looking it up by training could give
        // another one if the club has changed since.
        const auto run
            = started && started->training == training ? started : getTrainingsInstanceByTraining(training);
        // A run is emptied at its first record only. With two records for one training, the first
        // clears the run and adds its player, the second just adds the other.
        if (!std::ranges::count(told, run)) {
            run->players->items.clear();
            told.push_back(run);
        }
        // Takes the player out of whatever run it was in, so that nobody is in two.
        removePlayerFromTrainingInstance(player);
        run->players->add(player);
        // The backend tells seconds, timers need ms: an end of 1060 becomes 1060500 with the
        // grace. Each record begins the run anew, so the times of the last one hold.
        begin(run, readNumber(readMember(record, "started_timestamp")) * 1000, end * 1000 + GRACE);
    }
}

void TrainingInstanceProxy::begin(const Ref<TrainingInstanceVo>& run, double start, double end)
{
    run->isPending = false;
    run->startedTimestamp = start;
    run->finishedTimestamp = end;
    const auto timers = find<SuperTimerProxy>();
    // begin() is called again for a run that has a timer already; without this the old one would
    // stay and could end the run too early.
    timers->removeTimerByContent(run);
    timers->addTimeout(end, run, Handler(this, &TrainingInstanceProxy::timeIsOver), start);
    send(TeamDefines::INFO_TRAINING_INSTANCE_STARTED, run);
}

/// The results come as events, which are asked for at once.
void TrainingInstanceProxy::timeIsOver(const Ref<TrainingInstanceVo>& run)
{
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(CommunicatorApiDefines::GET_ASYNC_EVENTS));
    end(run);
}

void TrainingInstanceProxy::end(const Ref<TrainingInstanceVo>& run)
{
    // Needed when the run ends before its time, by a result or because its players have left.
    // Otherwise the timer would later end whatever the run is used for next.
    find<SuperTimerProxy>()->removeTimerByContent(run);
    run->startedTimestamp = run->finishedTimestamp = -1;
    run->players->items.clear();
    send(TeamDefines::INFO_TRAINING_INSTANCE_FINISHED, run);
}

void TrainingInstanceProxy::addTrainingInstanceResult(const Value& record)
{
    const auto result = make<TrainingResultVo>();
    ConventionMapper().mapData(result, record);
    result->training
        = find<TrainingProxy>()->getTrainingById(readMember(record, "training_id").to<QString>());
    result->player = find<PlayerProxy>()->getPlayerById(readMember(record, "player_id").to<QString>());
    // The list is made with the first result and grows until confirmTrainingResults() drops it.
    if (!m_results)
        m_results = make<Results>();
    m_results->add(result);

    // It may come late, or twice: by now players may have been chosen for the next run, or it is another
    // club's.
    auto run = getTrainingInstanceByPlayer(result->player);
    if (run && isRunning(*run))
        end(run);
    if (!run) {
        // Made only to carry the training in the notification. It enters neither m_current nor
        // m_all, so it can't be filled or started from there.
        run = make<TrainingInstanceVo>();
        run->training = result->training;
    }
    send(TeamDefines::INFO_TRAINING_RESULT_AVAILABLE, run);
}

// Filling and starting

void TrainingInstanceProxy::addPlayerToTrainingInstance(
    const Ref<PlayerVo>& player, const Ref<TrainingInstanceVo>& run)
{
    if (isRunning(*run) || run->players->size() >= TrainingInstanceVo::MAX_PLAYERS
        || run->players->contains(player))
        return;
    run->players->add(player);
    send(TeamDefines::INFO_PLAYER_ADDED_TO_TRAINING_INSTANSTACE);
}

void TrainingInstanceProxy::removePlayerFromTrainingInstance(
    const Ref<PlayerVo>& player, const Ref<TrainingInstanceVo>& run)
{
    // The notification goes out only if the player really was in the run, so the call from
    // readRuns() is silent for players who weren't in any.
    const auto left = run ? run : getTrainingInstanceByPlayer(player);
    if (left && left->players->remove(player))
        send(TeamDefines::INFO_PLAYER_REMOVED_FROM_TRAINING_INSTANSTACE);
}

void TrainingInstanceProxy::forgetPlayer(const Ref<PlayerVo>& player)
{
    // Kept in a variable, since the player can't lead to the run any more after being removed. An
    // open run that becomes empty just stays open; only a running one is ended.
    const auto run = getTrainingInstanceByPlayer(player);
    if (!run)
        return;
    removePlayerFromTrainingInstance(player, run);
    if (isRunning(*run) && run->players->isEmpty())
        end(run);
}

void TrainingInstanceProxy::resetPendingTrainingInstances()
{
    for (const auto& run : m_all)
        if (run->startedTimestamp < 0)
            run->players->items.clear();
    send(TeamDefines::INFO_TRAINING_INSTANCES_RESETTED);
}

double TrainingInstanceProxy::sumTrainingCosts(const Ref<TrainingInstanceVo>& run) const
{
    return run->training->priceFor(run->players->size());
}

void TrainingInstanceProxy::startTrainingInstance(const Ref<TrainingInstanceVo>& run, int premiumMoney)
{
    if (run->players->isEmpty() || isRunning(*run))
        return;
    const auto order = make<StartTrainingParameters>(run->training->id, joinValues(run->players, "id"),
        find<UserDataProxy>()->myUser()->userServerId, premiumMoney);
    // The players are named in the options because isTaken() asks for them there. The price is
    // worked out for the number of players at this moment.
    find<CommunicatorRequestProxy>()->sendOnce(run,
        make<RequestVo>(CommunicatorApiDefines::START_TRAINING, order,
            RequestOptions { .standardMoney = sumTrainingCosts(run),
                .about = { run->players->begin(), run->players->end() } }),
        Handler(this, &TrainingInstanceProxy::runStarted),
        Handler(this, &TrainingInstanceProxy::startFailed));
    // While this is set, getTrainingInstancesByItem() shows the run even for a lower level, and a
    // change of club doesn't drop it.
    run->isPending = true;
    send(TeamDefines::INFO_TRAINING_INSTANCE_PENDING, run);
}

void TrainingInstanceProxy::runStarted(const Ref<ResponseVo>& response, const Ref<TrainingInstanceVo>& run)
{
    readRuns(response->data, run);
    // begin() clears the mark, so if it is still set, no usable record was for this run, and the
    // start counts as failed.
    if (run->isPending) // the answer doesn't tell of it
        startFailed(response, run);
}

void TrainingInstanceProxy::startFailed(const Ref<ResponseVo>&, const Ref<TrainingInstanceVo>& run)
{
    if (!isRunning(*run)) // since before the game knew of it
        run->players->items.clear();
    run->isPending = false;
    send(TeamDefines::INFO_TRAINING_INSTANCES_RESETTED);
}

void TrainingInstanceProxy::accelerateTrainingInstance(
    const Ref<TrainingInstanceVo>& run, int timeLeft, int premiumMoney)
{
    // Nothing changes in the run here: its timer and players stay as they are until it ends in one
    // of the usual ways.
    find<CommunicatorRequestProxy>()->sendOnce(run,
        make<RequestVo>(CommunicatorApiDefines::FINISH_TRAINING,
            make<Dict>(Dict { { "players", joinValues(run->players, "id") }, { "timeLeft", timeLeft },
                { "withPremiumMoney", premiumMoney } })));
}
