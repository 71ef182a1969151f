#pragma once

#include "common/communicator2/Requests.h"
#include "common/userdata/ClubModels.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/tournament/model/vo/TournamentVos.h"
#include "runtime/mvc/Proxy.h"

/// The groups in which the own team plays and played its seasons.
class TournamentInstanceProxy : public Proxy, public ISeasons {
public:
    static constexpr auto NAME = "TournamentInstanceProxy";

    TournamentInstanceProxy();

    void loadTournamentInstance(const Value& team) override;
    void addRawTournamentInstance(const Value& record);
    /// Marks the group as finished. One that isn't known is made from the record and isn't kept.
    Ref<TournamentInstanceVo> finishRawTournamentInstance(const Value& record);

    /// The one that is being played; none between seasons, or before they are loaded.
    Ref<TournamentInstanceVo> getCurrentTournamentInstance() const;
    /// The finished one whose season began last; none if there is none.
    Ref<TournamentInstanceVo> getLastTournamentInstance() const;
    Ref<AnyList> currentCompetitors() const override;

protected:
    void onRegister() override;

private:
    void setInstances(const Ref<ResponseVo>& response);
    void add(const Value& record);
    void tellCurrent();

    const Ref<ConventionMapper> m_mapper;
    std::vector<Ref<TournamentInstanceVo>> m_instances; // in the order in which they came
};
