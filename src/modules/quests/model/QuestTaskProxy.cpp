/*
 * Keeps the player's quests and the state of their tasks. Loading takes two steps: the task
 * instances come first and name the quests to ask for, then the quests arrive and are linked with
 * the instances. Meanwhile server events may update a task or finish a quest, so older answers are
 * held against what is already known. A finished quest moves from the active to the pending ones
 * until the player confirms it. Changes are announced by notifications, with the instances as the
 * body.
 */
#include "modules/quests/model/QuestTaskProxy.h"

#include "common/adjustTracking/AdjustModule.h"
#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/crafting/model/LootItemProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "common/userdata/UserSettingsProxy.h"
#include "modules/main/MainDefines.h"
#include "modules/quests/QuestDefines.h"
#include "modules/quests/model/NpcProxy.h"
#include "modules/sound/SoundProxy.h"
#include "runtime/core/Reading.h"
#include "runtime/time/Clock.h"

// Tells the mapper which fields need a lookup: the first name is the field of the record, the
// second the member that gets the result. Sounds are optional, the characters are not.
void QuestTaskProxy::onRegister()
{
    const auto characters = find<NpcProxy>();
    m_mapper->addDataProvider("npc_id", "npc", Handler(&*characters, &NpcProxy::getNpcById));
    m_mapper->addDataProvider("rewards", "rewards", Handler(this, &QuestTaskProxy::readRewards));
    if (const auto sounds = find<SoundProxy>()) {
        m_mapper->addDataProvider(
            "start_sound_id", "startSound", Handler(&*sounds, &SoundProxy::getSoundById));
        m_mapper->addDataProvider(
            "finish_sound_id", "finishSound", Handler(&*sounds, &SoundProxy::getSoundById));
    }
}

// Loading

void QuestTaskProxy::loadQuestTaskInstances()
{
    const auto channel = find<CommunicatorRequestProxy>();
    // A fresh load starts without a past. While a load is still under way, its time and the quests
    // finished since then are kept, as its answer may yet arrive late.
    if (channel->underWay(CommunicatorApiDefines::GET_QUEST_TASK_INSTANCES).empty()) {
        m_listTime = NAN;
        m_finishedMeanwhile.clear();
    }
    channel->sendRequest(make<RequestVo>(CommunicatorApiDefines::GET_QUEST_TASK_INSTANCES, Value(),
                             RequestOptions { .hasPriority = true }),
        Handler(this, &QuestTaskProxy::setInstances));
}

void QuestTaskProxy::setInstances(const Ref<ResponseVo>& response)
{
    // Compares false with the initial NAN, so the first answer is taken. After one of time 20, one
    // of time 10 is dropped.
    if (response->time < m_listTime) // a newer one was quicker
        return;
    m_listTime = response->time;
    const auto instances = make<Instances>();
    QStringList questIds;
    for (const Value& told : elements(response->data)) {
        const Value record = newest(told);
        const auto instance = make<QuestTaskInstanceVo>();
        m_mapper->mapData(instance, record);
        // Searches the old list, so this has to happen before `setData` replaces it.
        if (const auto known = findInstance(record); known && known->isQuestViewed)
            instance->isQuestViewed = true; // which the backend may not have heard yet
        instances->add(instance);
        if (!questIds.contains(instance->questId))
            questIds << instance->questId;
    }
    // Must be set before the quests arrive, because `linkInstances` takes the instances from here.
    setData(instances);
    if (!questIds.isEmpty())
        requestQuests(questIds, Handler(this, &QuestTaskProxy::setQuests));
}

void QuestTaskProxy::requestQuests(const QStringList& ids, const Handler& onSuccess, const Handler& onError)
{
    find<CommunicatorRequestProxy>()->sendRequest(make<CachedRequestVo>(CommunicatorApiDefines::GET_QUESTS,
                                                      make<Dict>(Dict { { "quests", ids.join(",") } })),
        onSuccess, onError);
}

void QuestTaskProxy::setQuests(const Ref<ResponseVo>& response)
{
    m_activeQuests->items.clear();
    for (const Value& record : elements(response->data)) {
        const auto quest = readQuest(record);
        linkInstances(*quest);
        // The answer may be older than the news that the quest has finished. Without this check
        // the quest would become active again.
        if (!m_finishedMeanwhile.contains(quest->id))
            m_activeQuests->add(quest);
    }
    tellAll();
}

Ref<QuestVo> QuestTaskProxy::readQuest(const Value& record)
{
    const auto quest = make<QuestVo>();
    m_mapper->mapData(quest, record);
    return quest;
}

// Connects both sides: the instance gets its quest and task, the quest its instances. An instance
// whose task the quest doesn't have gets the quest but isn't listed in it.
void QuestTaskProxy::linkInstances(QuestVo& quest) const
{
    for (const auto& instance : elements<QuestTaskInstanceVo>(data())) {
        if (instance->questId != quest.id)
            continue;
        instance->quest = &quest;
        for (const auto& task : elements<QuestTaskVo>(quest.tasks))
            if (task->id == instance->taskId) {
                instance->questTask = task;
                quest.taskInstances->add(instance);
            }
    }
}

Ref<SingleRewards> QuestTaskProxy::readRewards(const Value& records) const
{
    // A mapper of its own, since here `type_option` goes to the member `type`. The object is made
    // first, as its class depends on that type.
    ConventionMapper mapper({ { "type_option", "type" } });
    const auto rewards = make<SingleRewards>();
    for (const Value& record : elements(records)) {
        const auto reward = makeReward(record);
        mapper.mapData(reward, record);
        rewards->add(reward);
    }
    // No rewards are told as null, not as an empty list.
    return rewards->isEmpty() ? nullptr : rewards;
}

Ref<SingleRewardVo> QuestTaskProxy::makeReward(const Value& record) const
{
    // Only the class and the item are settled here; `readRewards` maps the other fields. Any other
    // type gets the plain class.
    const auto type = readMember(record, "type_option").to<QString>();
    if (type == "items") {
        const auto reward = make<ItemRewardVo>();
        reward->item = find<ItemProxy>()->getItemById(readMember(record, "item_id").to<QString>());
        return reward;
    }
    if (type == "loot_items") {
        const auto reward = make<LootItemRewardVo>();
        reward->lootItem
            = find<LootItemProxy>()->getLootItemById(readMember(record, "loot_item_id").to<QString>());
        return reward;
    }
    return make<SingleRewardVo>();
}

void QuestTaskProxy::tellAll() const { send(QuestDefines::INFO_QUEST_TASKS_UPDATED, data()); }

// Looking up

Ref<QuestTaskProxy::Quests> QuestTaskProxy::getActiveQuests() const
{
    // A list of its own, so that the active quests stay complete. If B requires A, and A has
    // finished but isn't confirmed, B is left out until `closeFinishedQuest` removes A from the
    // pending ones.
    const auto shown = make<Quests>(m_activeQuests->items);
    for (const auto& finished : elements<QuestVo>(m_pendingFinishedQuests))
        std::erase_if(
            shown->items, [&](const auto& quest) { return quest->requiredPreviousQuestId == finished->id; });
    return shown;
}

Ref<QuestTaskProxy::Tasks> QuestTaskProxy::getTasksByAction(const QString& action) const
{
    const auto tasks = make<Tasks>();
    // Goes through all active quests, including those that `getActiveQuests` holds back. Null if
    // no task has the action.
    for (const auto& quest : *m_activeQuests)
        for (const auto& task : elements<QuestTaskVo>(quest->tasks))
            if (task->action == action)
                tasks->add(task);
    return tasks->isEmpty() ? nullptr : tasks;
}

// What the backend tells

/// The record of an instance as it is by now. Where it names no task, its "id" is the task's.
Value QuestTaskProxy::newest(const Value& told) const
{
    if (!told.is<Dict>())
        return told;
    // Works on a copy, so the record of the sender stays unchanged. One with "id" 7 and "quest_id"
    // 3 but no task gets "task_id" 7, loses its "id" and is compared under the key "3/7".
    const auto record = make<Dict>(*told.as<Dict>());
    if (record->get<QString>("task_id").isEmpty()) {
        record->set("task_id", record->get("id"));
        record->remove("id");
    }
    return find<CommunicatorRequestProxy>()->newest<QuestTaskInstanceVo>(
        record, record->get<QString>("quest_id") + "/" + record->get<QString>("task_id"));
}

/// None if it isn't loaded.
Ref<QuestTaskInstanceVo> QuestTaskProxy::findInstance(const Value& record) const
{
    // Compares quest and task instead of the instance's own id, which a record may lack after
    // `newest`.
    const auto questId = readMember(record, "quest_id").to<QString>();
    const auto taskId = readMember(record, "task_id").to<QString>();
    for (const auto& instance : elements<QuestTaskInstanceVo>(data()))
        if (instance->questId == questId && instance->taskId == taskId)
            return instance;
    return {};
}

void QuestTaskProxy::updateQuestTask(const Value& told)
{
    const Value record = newest(told);
    const auto instance = findInstance(record);
    if (!instance)
        return;
    // Remembered before the mapper overwrites them. A viewed quest stays viewed even if the record
    // says otherwise, and only the change from unfinished to finished calls `finishTask`.
    const bool wasFinished = instance->isTaskFinished, wasViewed = instance->isQuestViewed;
    m_mapper->mapData(instance, record);
    instance->isQuestViewed |= wasViewed;
    send(QuestDefines::INFO_QUEST_TASK_INSTANCE_UPDATED, instance);
    if (instance->isTaskFinished && !wasFinished)
        finishTask(instance);
}

void QuestTaskProxy::finishTask(const Ref<QuestTaskInstanceVo>& instance) const
{
    instance->finishedTimestamp = Clock::get().now();
    // The first finished task also marks the initial tutorial as done, unless the setting is
    // already true.
    const auto tutorial = UserSettingsDefines::KEY_FINISHED_INITIAL_TUTORIAL;
    if (!mappedTruth(find<UserSettingsProxy>()->getValue(tutorial)))
        send(UserDataDefines::CMD_SAVE_USER_SETTING, make<SaveSettingVO>(tutorial, true));
    send(QuestDefines::INFO_QUEST_TASK_INSTANCE_FINISHED, instance);
}

Ref<QuestVo> QuestTaskProxy::finishQuest(const QString& questId)
{
    // The two sets end at different times: an id leaves `m_unconfirmed` when the player confirms,
    // and `m_finishedMeanwhile` when a new load starts. Either is enough to ignore a repeated
    // event.
    if (m_unconfirmed.contains(questId) || m_finishedMeanwhile.contains(questId)) // told twice
        return {};
    m_unconfirmed.insert(questId);
    m_finishedMeanwhile.insert(questId);
    const auto active
        = std::ranges::find_if(*m_activeQuests, [&](const auto& quest) { return quest->id == questId; });
    if (active == m_activeQuests->end()) {
        // The caller gets nothing now; `setFinishedQuest` does the rest when the quest has come.
        loadFinishedQuest(questId);
        return {};
    }
    // Keeps the quest itself, as the iterator is of no use after the removal.
    const auto quest = *active;
    m_activeQuests->remove(quest);
    if (!m_pendingFinishedQuests)
        m_pendingFinishedQuests = make<Quests>();
    // Entered before `tellAll`, so that listeners who then ask for the active quests don't see its
    // followers too early.
    m_pendingFinishedQuests->add(quest);
    send(QuestDefines::INFO_QUEST_FINISHED, quest);
    tellAll();
    trackFinish(*quest);
    return quest;
}

void QuestTaskProxy::loadFinishedQuest(const QString& questId)
{
    // Used after a failure and after an empty answer. If the id stayed in the sets, `finishQuest`
    // would ignore the next report of this quest.
    const auto forget = [this, questId] { // it may be told again
        m_unconfirmed.remove(questId);
        m_finishedMeanwhile.remove(questId);
    };
    const Handler onSuccess(this, [this, forget](const Ref<ResponseVo>& response) {
        if (const auto records = elements(response->data); !records.empty())
            setFinishedQuest(readQuest(records.front()));
        else
            forget();
    });
    const Handler onError(this, [this, forget](const Ref<ResponseVo>& response) {
        forget();
        send(CommunicatorDefines::INFO_REQUEST_FAILED, response);
    });
    requestQuests({ questId }, onSuccess, onError);
}

// The quest was never among the active ones and isn't added to the pending ones, so the lists need
// no update.
void QuestTaskProxy::setFinishedQuest(const Ref<QuestVo>& quest)
{
    holdRewards(*quest);
    send(QuestDefines::INFO_QUEST_FINISHED, quest);
    trackFinish(*quest);
}

void QuestTaskProxy::holdRewards(const QuestVo& quest) const
{
    for (const auto& reward : elements<SingleRewardVo>(quest.rewards))
        find<RewardProxy>()->addSingleReward(reward);
}

void QuestTaskProxy::trackFinish(const QuestVo& quest) const
{
    // A quest without an entry gives an empty token, and nothing is sent.
    const QString token = QuestDefines::QUEST_FINSIHED_TRACKS_DICT.value(quest.uuid);
    if (MainDefines::USE_ADJUST && !token.isEmpty())
        send(AdjustDefines::CMD_TRACK_EVENT, make<EventTrackVo>(token));
}

// What the player does

void QuestTaskProxy::setQuestViewed(const Ref<Instances>& viewed)
{
    const auto ids = make<List<QString>>();
    for (const auto& instance : *viewed)
        if (!std::exchange(instance->isQuestViewed, true) && !instance->id.isEmpty())
            ids->add(instance->id);
    if (ids->isEmpty())
        return;
    const auto shown = find<UserDataProxy>()->currentUser();
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(CommunicatorApiDefines::SET_QUEST_VIEWED,
        make<SetQuestViewedParameters>(ids, shown ? shown->userServerId : QString())));
}

void QuestTaskProxy::closeFinishedQuest(const Ref<QuestVo>& quest)
{
    // The id stays in `m_finishedMeanwhile`, so a late answer to a running load can't bring the
    // quest back.
    m_unconfirmed.remove(quest->id);
    if (!m_pendingFinishedQuests)
        return;
    m_pendingFinishedQuests->remove(quest);
    tellAll();
}

void QuestTaskProxy::skipQuest(const Ref<QuestVo>& quest)
{
    // Sent under the quest's id, by which `isBeingSkipped` finds it again. The price goes along as
    // the quest states it.
    find<CommunicatorRequestProxy>()->sendOnce(quest->id,
        make<RequestVo>(CommunicatorApiDefines::SKIP_QUEST,
            make<Dict>(Dict { { "quest", quest->id }, { "withPremiumMoney", quest->premiumToSkip } })));
}

bool QuestTaskProxy::isBeingSkipped(const QuestVo& quest) const
{
    return find<CommunicatorRequestProxy>()->isSentFor(CommunicatorApiDefines::SKIP_QUEST, quest.id);
}

void QuestTaskProxy::trackQuestTaskAction(const QString& action)
{
    // The error handler does nothing, so an action that couldn't be reported is passed over in
    // silence.
    find<CommunicatorRequestProxy>()->sendRequest(make<RequestVo>(CommunicatorApiDefines::TRACK_QUEST_ACTION,
                                                      make<Dict>(Dict { { "action", action } })),
        {}, Handler([] {}));
}
