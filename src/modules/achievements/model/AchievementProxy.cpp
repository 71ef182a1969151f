/*
 * Loads the catalogue of achievements, then the player's own instances, and announces each list
 * when it has come. The order matters: an instance's record names its achievement by id, which is
 * looked up in the catalogue loaded before. Server events that arrive ahead of the instances wait
 * in a queue and are played after them.
 */
#include "modules/achievements/model/AchievementProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "modules/achievements/AchievementDefines.h"

AchievementProxy::AchievementProxy()
    : Proxy(NAME)
{
    // For a record's "achievement_id" the mapper asks getAchievementById and puts the result in
    // the field "achievement". An id that m_byId lacks gives null.
    m_mapper->addDataProvider(
        "achievement_id", "achievement", Handler(this, &AchievementProxy::getAchievementById));
}

void AchievementProxy::loadAllAchievements()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(
            CommunicatorApiDefines::GET_ALL_ACHIEVEMENTS, Value(), RequestOptions { .hasPriority = true }),
        Handler(this, &AchievementProxy::onAchievementsLoaded));
}

void AchievementProxy::onAchievementsLoaded(const Ref<ResponseVo>& response)
{
    // List and index are begun anew together, so a second load leaves no entry of the first in
    // either.
    m_achievements = make<Achievements>();
    m_byId.clear();
    for (const Value& record : elements(response->data)) {
        const auto achievement = make<AchievementVo>();
        m_mapper->mapData(achievement, record);
        m_achievements->add(achievement);
        m_byId.insert(achievement->id, achievement);
    }
    send(AchievementDefines::IFNO_ACHIEVEMENTS_UPDATED, m_achievements);
    // Not sooner, because read() needs m_byId to be filled.
    loadSucceededAchievements();
}

void AchievementProxy::loadSucceededAchievements()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_SUCCEEDED_ACHIEVEMENT_INSTANCES),
        Handler(this, &AchievementProxy::onAchievementInstancesLoaded));
}

void AchievementProxy::onAchievementInstancesLoaded(const Ref<ResponseVo>& response)
{
    m_instances = make<AchievementInstances>();
    for (const Value& record : elements(response->data))
        m_instances->add(read(record));
    send(AchievementDefines::INFO_SUCCEEDED_ACHIVIEMENT_INSTANCES_UPDATED, m_instances);
    // The queue is emptied before the replay. As m_instances is set by now, no record goes back
    // into it, and each is announced like a fresh event.
    for (const Value& record : std::exchange(m_early, {}))
        achievementInstanceScucceeded(record);
}

void AchievementProxy::achievementInstanceScucceeded(const Value& record)
{
    if (!m_instances) {
        m_early.push_back(record);
        return;
    }
    const auto instance = read(record);
    m_instances->add(instance);
    send(AchievementDefines::INFO_SUCCEEDED_ACHIVIEMENT_INSTANCES_UPDATED, m_instances);
    send(AchievementDefines::INFO_ACHIVIEMENT_INSTANCES_SUCCEEDED, instance);
}

Ref<AchievementInstanceVo> AchievementProxy::read(const Value& record) const
{
    const auto instance = make<AchievementInstanceVo>();
    m_mapper->mapData(instance, record);
    return instance;
}
