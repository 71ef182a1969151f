/*
 * Builds and copies rewards; a copy holds the same item weakly, so a reward never keeps an item
 * alive.
 */
#include "common/gamedata/model/vo/RewardVo.h"

#include "common/griddata/model/vo/GameItemInstanceVO.h"

RewardVo::RewardVo(const Ref<GameItemInstanceVO>& itemInstance, int experiencePoints, int standardMoney,
    int premiumMoney, int population, int contracts)
    : experiencePoints(experiencePoints)
    , standardMoney(standardMoney)
    , population(population)
    , premiumMoney(premiumMoney)
    , contracts(contracts)
    , itemInstance(itemInstance)
{
}

Ref<RewardVo> RewardVo::clone() const
{
    // The fourth argument is premium money: 20 experience and 5 premium money are copied as 20 and
    // 0.
    return make<RewardVo>(itemInstance.lock(), experiencePoints, standardMoney, 0, population, contracts);
}

void RewardVo::describe(Description& d) { d.fields<RewardVo>(); }
