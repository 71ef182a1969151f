#pragma once

#include "common/communicator2/Requests.h"
#include "data/mapper/ConventionMapper.h"
#include "modules/gridactions/BettingModels.h"
#include "runtime/mvc/Proxy.h"

/// The player's bets on friends' matches. Those that were lost are forgotten at once, those that were won
/// when the reward is collected.
class BetProxy : public Proxy, public IBets {
public:
    static constexpr auto NAME = "BetProxy";

    BetProxy();

    void loadMyBets();
    /// Applies a record of the backend.
    void updateBet(const Value& record);

    // None if there is none.
    Ref<BetVo> getBetByMatch(const Ref<MatchVO>& match) const override;
    /// Of several, one whose reward can be collected.
    Ref<BetVo> getBetByParticipatingTeam(const Ref<TeamVO>& team) const override;
    /// A new one, which isn't kept until it is placed.
    Ref<BetVo> createBetForMatch(const Ref<MatchVO>& match) const override;

    // They throw for a bet that is placed already.
    void updateBetResult(const Ref<BetVo>& bet, int teamAResult, int teamBResult);
    void placeBet(const Ref<BetVo>& bet, int teamAResult = 0, int teamBResult = 0, int withPremiumMoney = 0);

    /// Whether the match has begun, which the player is told.
    bool comesTooLate(const BetVo& bet) const;

    /// The backend credits the reward.
    void collectBetRewards(const Ref<BetVo>& bet);

    // They throw for a bet that isn't decided yet.
    bool isCorrectTendency(const Ref<BetVo>& bet) const override;
    bool isCorrectResult(const Ref<BetVo>& bet) const override;

protected:
    void onRegister() override;

private:
    void setBets(const Ref<ResponseVo>& response);
    /// None if the record names no match.
    Ref<BetVo> apply(const Value& record);
    void forgetIfLost(const Ref<BetVo>& bet);
    void takeBack(const Ref<BetVo>& bet);

    const Ref<ConventionMapper> m_mapper;
    std::map<QString, Ref<BetVo>> m_bets; // by the match's id
};
