#pragma once

#include "data/mapper/IDataMapper.h"
#include "modules/match/model/MatchProxy.h"

/// Sorts the match records of a season into its rounds and groups: a list of TournamentRoundVo.
class TournamentRoundMapper : public Object, public IDataMapper {
public:
    /// An error without a proxy.
    explicit TournamentRoundMapper(const Ref<MatchProxy>& matchProxy);

    void mapData(const Value& target, const Value& source) override;

private:
    const Ref<MatchProxy> m_matches;
};
