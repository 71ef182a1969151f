#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/Records.h"
#include "modules/team/model/vo/TrainingVo.h"
#include "runtime/mvc/Proxy.h"

/// The catalogue of trainings.
class TrainingProxy : public Proxy {
public:
    static constexpr auto NAME = "TrainingProxy";

    TrainingProxy();

    void loadTrainings();
    /// An empty record until the training is loaded.
    Ref<TrainingVo> getTrainingById(const QString& id) { return m_trainings.get(id); }
    /// Those that are held in the building, or were before it was upgraded, or are held anywhere.
    std::vector<Ref<TrainingVo>> getTrainingsByItem(const Ref<GameItemVO>& item);
    /// The most that one training gives of any value; freshness doesn't count.
    double getMaxTrainingStrength() const;
    const Ref<List<Ref<TrainingVo>>>& getAllTrainings() const { return m_trainings.all(); }

private:
    void setTrainings(const Ref<ResponseVo>& response);
    void findBuildings();

    Records<TrainingVo> m_trainings;
    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
};
