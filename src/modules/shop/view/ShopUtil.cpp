/*
 * Puts items in order and checks their purchase limits, asking the functions in ShopRules for
 * whatever depends on the player. It keeps no results between calls, so a changed level or stock
 * counts at the next call.
 */
#include "modules/shop/view/ShopUtil.h"

#include "common/gamedata/GameDataDefines.h"

#include <array>

namespace {

enum Group { FANS, ROADS, OTHERS, LOCKED };

/// Items with a smaller place come first. The cheapest fans lead; else the dearest, so that the shop shows
/// what it has.
using Place = std::array<int, 5>;

Place placeOf(const GameItemVO& item, const Ref<RequirementVo>& missing)
{
    // Lacking money alone doesn't lock an item: it stays in its group.
    if (missing && (missing->level > 0 || missing->leagueStep > 0))
        return { LOCKED, missing->leagueStep, missing->level };
    if (item.fans > 0)
        return { FANS, item.fans };
    const RequirementVo& required = *item.staticPurchaseRequirements;
    // Arrays compare from left to right, so negated values put the larger first. A road for league
    // step 2, level 10 and 500 standard money gives { ROADS, -2, 10, -500, 0 } and comes before
    // the same road for 300.
    return { item.tags.contains(GameDataDefines::ITEM_TAG_ROAD) ? ROADS : OTHERS, -required.leagueStep,
        required.level, -required.standardMoney, -required.premiumMoney };
}

} // namespace

ShopUtil::Items ShopUtil::sortItems(Items items) const
{
    std::map<const GameItemVO*, Place> places;
    // Worked out before sorting, so that comparisons just look places up and don't ask the rules
    // again.
    for (const auto& item : items)
        places[item.get()] = placeOf(*item, getMissingItemRequirements(item));
    std::ranges::stable_sort(items, {}, [&](const auto& item) { return places[item.get()]; });
    return items;
}

bool ShopUtil::checkLimitationsByItem(const Ref<GameItemVO>& item) const
{
    if (item->tags.contains(GameDataDefines::ITEM_TAG_GROUND))
        return isGroundPurchaseable(item);
    const auto placed = getItemCategoryLimitations(item);
    const auto stored = getItemInventoryInformations(item);
    if (!placed || !stored)
        return true;
    // A maximum of 0 means no limit. With at most 5 of an item, 3 placed and 2 in stock reach it;
    // the category's own limit is compared without the stock.
    const auto isReached = [](int most, int amount) { return most > 0 && amount >= most; };
    return !isReached(placed->category->maxAmountOfThisCategory, placed->currentAmountOfThisCategory)
        && !isReached(placed->category->maxAmountOfThisItem,
            placed->currentAmountOfThisItem + int(stored->currentCount));
}

void ShopUtil::dispose()
{
    // Empties the rule functions and frees what they captured; calling one afterwards would throw.
    static_cast<ShopRules&>(*this) = {};
    offerExpiredSignal.removeAll();
}
