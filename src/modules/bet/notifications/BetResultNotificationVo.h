#pragma once

#include "modules/bet/model/vo/BetVo.h"

/// The score that the player chose for a bet.
class BetResultNotificationVo : public Object {
public:
    explicit BetResultNotificationVo(
        const Ref<BetVo>& bet = {}, int teamAResult = 0, int teamBResult = 0, int withPremiumMoney = 0)
        : bet(bet)
        , teamAResult(teamAResult)
        , teamBResult(teamBResult)
        , withPremiumMoney(withPremiumMoney)
    {
    }

    Ref<BetVo> bet;
    int teamAResult; // goals of the team at home
    int teamBResult;
    int withPremiumMoney; // offered for what standard money doesn't cover
};
