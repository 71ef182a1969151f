/*
 * Keeps the categories of items and counts how many items of a limited kind or category are
 * placed. One response fills a single table, where a category stands under two keys. `ItemMapper`
 * looks each item's category up there while it maps the item, so the categories have to arrive
 * before the items. The counts are worked out at the call from the catalogue and the placed
 * instances, and nothing of them is stored.
 */
#include "common/gamedata/model/ItemCategoryProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/gamedata/model/ItemProxy.h"
#include "data/mapper/ConventionMapper.h"
#include "isoengine/model/IsoEngineItemInstanceProxy.h"

ItemCategoryProxy::ItemCategoryProxy()
    : Proxy(NAME)
{
}

void ItemCategoryProxy::loadCategories()
{
    find<CommunicatorRequestProxy>()->sendRequest(
        make<CachedRequestVo>(CommunicatorApiDefines::GET_ITEM_CATEGORIES),
        { this, &ItemCategoryProxy::setCategories });
}

void ItemCategoryProxy::setCategories(const Ref<ResponseVo>& response)
{
    const auto mapper = make<ConventionMapper>();
    for (const auto& record : elements<Dict>(response->data)) {
        const auto category = make<ItemCategoryVo>();
        mapper->mapData(category, record);
        // A later insert under the same key replaces the earlier one, so keys are shared between
        // names and ids.
        for (const QString& key : { category->name, category->id })
            if (!key.isEmpty()) // items without a category ask for none
                m_categories.insert(key, category);
    }
}

std::vector<Ref<GameItemVO>> ItemCategoryProxy::filterItemsInCategory(
    const std::vector<Ref<GameItemVO>>& items, const Ref<ItemCategoryVo>& category) const
{
    std::vector<Ref<GameItemVO>> found;
    std::ranges::copy_if(
        items, std::back_inserter(found), [&](const auto& item) { return item->category == category; });
    return found;
}

Ref<ItemCategoryLimitStatusVo> ItemCategoryProxy::getItemCategoryLimitations(
    const Ref<GameItemVO>& item) const
{
    const auto category = item->category;
    if (!category)
        return {};
    const auto items = find<ItemProxy>();
    // Adds up the placed instances of several kinds: two of one and three of another give 5.
    const auto count = [placed = find<IsoEngineItemInstanceProxy>()](const ItemProxy::Items& kinds) {
        size_t sum = 0;
        for (const auto& kind : kinds)
            sum += placed->getInstancesOf(*kind).size();
        return int(sum);
    };
    const auto status = make<ItemCategoryLimitStatusVo>();
    status->category = category;
    // A limit of 0 or less leaves the amount as the new status has it. The item counts together
    // with what it can grow into, not with what it has grown from.
    if (category->maxAmountOfThisItem > 0)
        status->currentAmountOfThisItem = count(items->getAllLevelUps(item));
    if (category->maxAmountOfThisCategory > 0)
        status->currentAmountOfThisCategory = count(filterItemsInCategory(items->getAllItems(), category));
    return status;
}
