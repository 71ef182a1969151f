/*
 * Starts a run of a state for one item, with a reward of its own.
 */
#include "common/gamedata/model/vo/StateVo.h"

#include "common/griddata/model/vo/GameItemInstanceVO.h"

Ref<StateInstanceVo> StateVo::createInstance(const Ref<GameItemInstanceVO>& target)
{
    if (!target)
        throw ArgumentError("cannot create stateInstance for not statefull object");
    const auto instance = make<StateInstanceVo>();
    instance->state = this;
    instance->target = target;
    // The copy can be bound to the target without changing the state's own reward.
    instance->reward = reward->clone();
    instance->reward->itemInstance = target;
    return instance;
}
