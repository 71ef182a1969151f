/*
 * Turns an item's data into the short texts of a shop card: its condition and price, its largest
 * gain and its building time. The gain takes amount and duration from the item's best production.
 */
#include "modules/shop/ItemOffer.h"

#include "common/utils/date/Formatters.h"
#include "modules/gui/NumberFormatter.h"
#include "modules/main/util/StringUtils.h"
#include "modules/shop/ItemProduction.h"
#include "runtime/locale/Texts.h"

/// A league counts more than a level.
ItemOffer::ItemOffer(const RequirementVo& required, const Ref<RequirementVo>& missing)
    : price(
        NumberFormatter().format(required.premiumMoney > 0 ? required.premiumMoney : required.standardMoney))
    , icon(required.premiumMoney > 0 ? "premium_money" : "standard_money")
{
    // What is missing only picks the sentence; the number in it is the full requirement, so a
    // missing level shows the level to reach.
    if (missing && missing->leagueStep > 0)
        condition = StringUtils::replace(_("available in league %1$s"), { required.leagueStep });
    else if (missing && missing->level > 0)
        condition = StringUtils::replace(_("available in level %1$s"), { required.level });
}

ItemGain::ItemGain(const GameItemVO& item)
{
    constexpr double HOUR = 3'600'000;
    const struct {
        const char* icon;
        int amount;
        int RewardVo::*produced = nullptr;
    } gains[] {
        { "contracts", getRewardAmount(item, &RewardVo::contracts), &RewardVo::contracts },
        { "stadiumCapacity", item.stadiumCapacity },
        { "standard_money", getRewardAmount(item, &RewardVo::standardMoney), &RewardVo::standardMoney },
        { "fans", item.fans },
    };
    // On a tie the first row wins, so contracts go before capacity, money and fans.
    const auto& best = *std::ranges::max_element(gains, {}, [](const auto& gain) { return gain.amount; });
    if (best.amount <= 0)
        return;
    icon = best.icon;
    text = NumberFormatter().format(best.amount);
    // Capacity and fans aren't produced in runs, so their text is the bare amount.
    if (!best.produced)
        return;
    const double duration = getProductionDuration(item, best.produced);
    // Hours are cut, not rounded: 120 contracts in 14400000 ms read "120/4 h", and 5400000 ms
    // count as 1 h.
    text += "/"
        + (duration < HOUR ? formatDuration(duration, true)
                           : QString::number(int(duration / HOUR)) + " " + _("h"));
}

QString buildingTimeOf(const GameItemVO& item)
{
    const double duration = item.initialState ? item.initialState->duration : 0;
    return duration > 0 ? formatDuration(duration, true) : QString();
}
