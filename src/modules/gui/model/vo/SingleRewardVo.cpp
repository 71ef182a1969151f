/*
 * Describes the reward records; the derived ones describe the base first, so that type and amount
 * stay among their fields.
 */
#include "modules/gui/model/vo/ItemRewardVo.h"

void SingleRewardVo::describe(Description& d) { d.fields<SingleRewardVo>(); }

void ItemRewardVo::describe(Description& d)
{
    SingleRewardVo::describe(d);
    d.fields<ItemRewardVo>();
}

void LootItemRewardVo::describe(Description& d)
{
    SingleRewardVo::describe(d);
    d.fields<LootItemRewardVo>();
}
