#pragma once

#include "data/mapper/ConventionMapper.h"
#include "modules/match/model/vo/MatchVO.h"
#include "runtime/mvc/Proxy.h"

#include <optional>
#include <vector>

/// Decides when the result of a match of the own club is shown: once its replay is over, and until the player
/// has confirmed it.
class MatchResultProxy : public Proxy {
public:
    static constexpr auto NAME = "MatchResultProxy";

    MatchResultProxy();

    /// Takes in a result that the server told.
    void addRawMatchRewards(const Value& values);
    /// The replay is over.
    void matchFinished(const Ref<MatchVO>& match);
    /// The player has seen the result.
    void confirmResult(const Ref<MatchVO>& match);

    Standing getFinalStanding(const Ref<MatchVO>& match) const;
    /// Goals of the first half, also while it is played; none before. See also `MatchSimulationProxy`.
    std::optional<Standing> getHalftimeStanding(const Ref<MatchVO>& match) const;

protected:
    void onRegister() override;

private:
    void onMatchLoaded(const Ref<MatchVO>& match);
    void add(const Ref<MatchRewardVo>& result);

    Ref<ConventionMapper> m_mapper;
    QHash<QString, Ref<MatchRewardVo>> m_received; // by match id, until it is confirmed
    std::vector<Ref<MatchRewardVo>> m_queue; // announced and not confirmed, the oldest first
    const Ref<Matches> m_confirmed = make<Matches>();
    bool m_hasAnyResult = false;
};
