/*
 * Finds the state of an item that pays the most of one kind of reward; amount and duration come
 * from that same state.
 */
#include "modules/shop/ItemProduction.h"

namespace {

/// The first of the best; none without any.
Ref<StateVo> bestProduction(const GameItemVO& item, int RewardVo::*kind)
{
    Ref<StateVo> best;
    int amount = 0;
    // The amount per run decides, not the rate: 30 in eight hours beats 10 in one.
    for (const auto& state : item.stateList)
        if (state->reward && state->duration > 0 && (*state->reward).*kind > amount) {
            best = state;
            amount = (*state->reward).*kind;
        }
    return best;
}

} // namespace

int getRewardAmount(const GameItemVO& item, int RewardVo::*kind)
{
    const auto best = bestProduction(item, kind);
    return best ? (*best->reward).*kind : 0;
}

double getProductionDuration(const GameItemVO& item, int RewardVo::*kind)
{
    const auto best = bestProduction(item, kind);
    return best ? best->duration : 0;
}
