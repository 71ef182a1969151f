#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/achievements/model/vo/AchievementVos.h"
#include "runtime/mvc/Proxy.h"

/// All achievements, and the player's.
class AchievementProxy : public Proxy {
public:
    static constexpr auto NAME = "AchievementProxy";

    AchievementProxy();

    void loadAllAchievements();
    void loadSucceededAchievements();
    // None before the first answer.
    const Ref<Achievements>& getAllAchievements() const { return m_achievements; }
    const Ref<AchievementInstances>& getSucceededAchivementInstances() const { return m_instances; }
    Ref<AchievementVo> getAchievementById(const QString& id) const { return m_byId.value(id); }
    /// The values of a server event. One that comes before the lists waits for them.
    void achievementInstanceScucceeded(const Value& record);

private:
    void onAchievementsLoaded(const Ref<ResponseVo>& response);
    void onAchievementInstancesLoaded(const Ref<ResponseVo>& response);
    Ref<AchievementInstanceVo> read(const Value& record) const;

    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
    Ref<Achievements> m_achievements;
    QHash<QString, Ref<AchievementVo>> m_byId;
    Ref<AchievementInstances> m_instances;
    std::vector<Value> m_early; // events before the lists
};
