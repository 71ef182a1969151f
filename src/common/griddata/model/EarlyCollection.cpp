/*
 * Decides whether an item's running state may be ended at a given server time, with a rule of its
 * own for productions.
 */
#include "common/griddata/model/EarlyCollection.h"

#include "common/gamedata/GameDataDefines.h"

namespace {

constexpr double SHORTEST_PRODUCTION = 600'000; // ms

} // namespace

bool canBeCollected(const Ref<StateInstanceVo>& running, double serverTime)
{
    if (!running || !running->state || running->state->nextStates.empty())
        return false;
    if (running->state->name != GameDataDefines::ITEM_STATE_PRODUCING)
        return !running->pending;
    const auto& reward = running->state->reward;
    const double elapsed = serverTime - running->startTime;
    // The reward grows evenly with time: 2 contracts over 180 minutes make 0.11 in 10 minutes, so
    // they can be collected from minute 90.
    const double made = std::max(reward->contracts, reward->standardMoney) * elapsed
        / (running->endTime - running->startTime);
    return elapsed >= SHORTEST_PRODUCTION && made >= 1;
}
