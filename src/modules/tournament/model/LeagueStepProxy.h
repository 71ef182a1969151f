#pragma once

#include "common/communicator2/Requests.h"
#include "modules/tournament/model/vo/LeagueStepVo.h"
#include "runtime/mvc/Proxy.h"

/// The levels of the league, from the highest down.
class LeagueStepProxy : public Proxy {
public:
    static constexpr auto NAME = "TournamentLeagueProxy";

    LeagueStepProxy()
        : Proxy(NAME)
    {
    }

    void loadLeagueSteps();
    /// Counts from 1, the highest. None if there is no such level, or before they are loaded.
    Ref<LeagueStepVo> getLeageStepByIndex(int stepNumber) const;
    /// That of the own team; none without one.
    Ref<LeagueStepVo> ownLeagueStep() const;

private:
    void setSteps(const Ref<ResponseVo>& response);

    std::vector<Ref<LeagueStepVo>> m_steps;
};
