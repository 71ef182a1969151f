/*
 * Describes the fields of the invitation records, and takes the first of the raw rewards, or an
 * empty Value where the list has none.
 */
#include "modules/gui/model/vo/InventationVo.h"

void InventationVo::describe(Description& d) { d.fields<InventationVo>(); }
void InventationRewardVo::describe(Description& d) { d.fields<InventationRewardVo>(); }

Value InventationRewardVo::firstReward() const
{
    const auto rewards = elements(rewardsData);
    return rewards.empty() ? Value() : rewards.front();
}
