#pragma once

#include "modules/team/model/vo/LineUpVo.h"
#include "modules/team/model/vo/LineupValuesVo.h"
#include "runtime/mvc/Proxy.h"

class MatchVO;

/// What the players of each team's line-up add up to.
class LineupValuesProxy : public Proxy {
public:
    static constexpr auto NAME = "LineupValuesProxy";

    LineupValuesProxy()
        : Proxy(NAME)
    {
    }

    /// Of the own team's line-up as it is being edited, or another one's as it is saved; none if nothing is
    /// known of that. In a match the side with more fans gets a bonus if the backend gave none.
    Ref<LineupValuesVo> getValuesByTeam(const Ref<TeamVO>& team, const Ref<MatchVO>& match = {});
    /// A new record.
    Ref<LineupValuesVo> getValuesByLineup(const Ref<LineUpVo>& lineup) const;
    int calculateFanBonus(const Ref<TeamVO>& team) const;
    /// Applies a record of the backend.
    void updateLineupValues(const Value& told);

private:
    /// Apart from any match.
    Ref<LineupValuesVo> currentValues(const Ref<TeamVO>& team);

    QHash<QString, Ref<LineupValuesVo>> m_values; // by the team's id
};
