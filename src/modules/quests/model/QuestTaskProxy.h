#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/gui/model/RewardProxy.h"
#include "modules/quests/model/vo/QuestVo.h"
#include "runtime/mvc/Proxy.h"

#include <QSet>

/// The player's quests; its data is the list of their tasks' instances. The backend counts what is done for
/// their tasks; a finished one's reward waits until the player has confirmed its end.
class QuestTaskProxy : public Proxy {
public:
    static constexpr auto NAME = "QuestTastProxy";
    using Quests = List<Ref<QuestVo>>;
    using Tasks = List<Ref<QuestTaskVo>>;
    using Instances = List<Ref<QuestTaskInstanceVo>>;

    QuestTaskProxy()
        : Proxy(NAME)
    {
    }

    /// All anew: the tasks' states, then the quests that they belong to.
    void loadQuestTaskInstances();
    /// Without those that follow on a finished one whose end isn't confirmed yet.
    Ref<Quests> getActiveQuests() const;
    /// None if no quest asks for that.
    Ref<Tasks> getTasksByAction(const QString& action) const;

    // What the backend tells.
    void updateQuestTask(const Value& told);
    /// The quest; none if it has to be loaded first, or was told to be finished before.
    Ref<QuestVo> finishQuest(const QString& questId);
    /// Until the player has confirmed the end, the HUD doesn't show what the quest has paid.
    void holdRewards(const QuestVo& quest) const;
    void unlockQuest() { loadQuestTaskInstances(); }

    // What the player does.
    void setQuestViewed(const Ref<Instances>& instances);
    void closeFinishedQuest(const Ref<QuestVo>& quest);
    void skipQuest(const Ref<QuestVo>& quest);
    /// It is paid for, but the backend hasn't answered yet.
    bool isBeingSkipped(const QuestVo& quest) const;
    void trackQuestTaskAction(const QString& action);

protected:
    void onRegister() override;

private:
    void setInstances(const Ref<ResponseVo>& response);
    Value newest(const Value& told) const;
    Ref<QuestTaskInstanceVo> findInstance(const Value& record) const;
    void setQuests(const Ref<ResponseVo>& response);
    void loadFinishedQuest(const QString& questId);
    void setFinishedQuest(const Ref<QuestVo>& quest);
    Ref<QuestVo> readQuest(const Value& record);
    void linkInstances(QuestVo& quest) const;
    Ref<SingleRewards> readRewards(const Value& records) const;
    Ref<SingleRewardVo> makeReward(const Value& record) const;
    void requestQuests(const QStringList& ids, const Handler& onSuccess, const Handler& onError = {});
    void finishTask(const Ref<QuestTaskInstanceVo>& instance) const;
    void trackFinish(const QuestVo& quest) const;
    void tellAll() const;

    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
    Ref<Quests> m_activeQuests = make<Quests>();
    Ref<Quests> m_pendingFinishedQuests; // whose ends are still to be confirmed; none before the first
    QSet<QString> m_unconfirmed; // ids of those, and of the ones that had to be loaded first
    double m_listTime = NAN; // the backend's, of the latest list while others are on their way
    QSet<QString> m_finishedMeanwhile; // since the last load began, whose answer may still list them
};
