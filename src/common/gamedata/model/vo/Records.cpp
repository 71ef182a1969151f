#include "common/gamedata/model/vo/ItemCategoryVo.h"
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
    return make<RewardVo>(itemInstance.lock(), experiencePoints, standardMoney, 0, population, contracts);
}

void RewardVo::describe(Description& d) { d.fields<RewardVo>(); }
void RequirementVo::describe(Description& d) { d.fields<RequirementVo>(); }
void ItemCategoryVo::describe(Description& d) { d.fields<ItemCategoryVo>(); }

QString ItemCategoryVo::toString() const
{
    return QString("Category: %1, %2, %3,%4")
        .arg(id, name)
        .arg(maxAmountOfThisCategory)
        .arg(maxAmountOfThisItem);
}

Ref<StateInstanceVo> StateVo::createInstance(const Ref<GameItemInstanceVO>& target)
{
    if (!target)
        throw ArgumentError("cannot create stateInstance for not statefull object");
    const auto instance = make<StateInstanceVo>();
    instance->state = this;
    instance->target = target;
    instance->reward = reward->clone();
    instance->reward->itemInstance = target;
    return instance;
}
