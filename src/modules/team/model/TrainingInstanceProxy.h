#pragma once

#include "common/communicator2/Requests.h"
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/model/vo/TrainingVo.h"
#include "runtime/mvc/Proxy.h"

#include <map>

/// The runs of trainings: one for each training of the shown club.
class TrainingInstanceProxy : public Proxy {
public:
    static constexpr auto NAME = "TrainingInstanceProxy";
    using Runs = std::vector<Ref<TrainingInstanceVo>>;

    TrainingInstanceProxy()
        : Proxy(NAME)
    {
    }

    void loadTrainingInstancesByTeam(const Ref<TeamVO>& team);

    /// Makes an open one if there is none.
    Ref<TrainingInstanceVo> getTrainingsInstanceByTraining(const Ref<TrainingVo>& training);
    /// What can be trained in that building.
    Runs getTrainingInstancesByItem(const Ref<GameItemVO>& item);
    /// None if the player isn't in one.
    Ref<TrainingInstanceVo> getTrainingInstanceByPlayer(const Ref<PlayerVo>& player) const;
    /// Whether the player is in one, or the backend has been asked to start it.
    bool isTaken(const Ref<PlayerVo>& player) const;
    /// Those with players of that team.
    Runs getTrainingInstancesByTeam(const Ref<TeamVO>& team) const;

    // Filling and starting

    void addPlayerToTrainingInstance(const Ref<PlayerVo>& player, const Ref<TrainingInstanceVo>& run);
    /// Without a run, the player leaves whichever it is.
    void removePlayerFromTrainingInstance(
        const Ref<PlayerVo>& player, const Ref<TrainingInstanceVo>& run = {});
    /// The player has left the club. A run without anybody is over.
    void forgetPlayer(const Ref<PlayerVo>& player);
    /// Empties all that haven't started.
    void resetPendingTrainingInstances();
    double sumTrainingCosts(const Ref<TrainingInstanceVo>& run) const;
    void startTrainingInstance(const Ref<TrainingInstanceVo>& run, int premiumMoney);
    /// Ends it at once, for premium money. Time left: ms.
    void accelerateTrainingInstance(const Ref<TrainingInstanceVo>& run, int timeLeft, int premiumMoney);

    // Results that the player hasn't seen yet

    using Results = List<Ref<TrainingResultVo>>;
    /// None without any.
    const Ref<Results>& getFinishedTrainings() const { return m_results; }
    void confirmTrainingResults() { m_results = {}; }
    /// What the backend tells when a player's training has ended.
    void addTrainingInstanceResult(const Value& record);

private:
    void setRuns(const Ref<ResponseVo>& response, const Ref<TeamVO>& team);
    void readRuns(const Value& records, const Ref<TrainingInstanceVo>& started = {});
    void runStarted(const Ref<ResponseVo>& response, const Ref<TrainingInstanceVo>& run);
    void startFailed(const Ref<ResponseVo>& response, const Ref<TrainingInstanceVo>& run);
    void begin(const Ref<TrainingInstanceVo>& run, double start, double end); // server ms
    void timeIsOver(const Ref<TrainingInstanceVo>& run);
    void end(const Ref<TrainingInstanceVo>& run);

    std::map<const TrainingVo*, Ref<TrainingInstanceVo>> m_current; // of the shown club
    Ref<TeamVO> m_shownTeam;
    Runs m_all; // also of clubs shown before
    Ref<Results> m_results;
};
