/*
 * Builds the shop's two lists, the category tiles and the cards of one category, and decides what
 * the second one shows. Both lists make their renderers through a factory that reads m_atlas when
 * it is called, so init has to come before the data. An ordinary category is sorted, then filtered
 * by the purchase limits, and what lies in the stock is swapped for a stock entry.
 */
#include "modules/shop/view/ShopPages.h"

#include "modules/popups/PopupDefines.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/vo/InventoryItemVo.h"
#include "ui/components/layout/Grids.h"

namespace {

constexpr int ROWS = 2;
constexpr QPointF TILE_SIZE(600, 626);

/// In the middle of the canvas, that far below its upper edge.
Ref<GpuShopListUi> makeList(const Ref<Container>& container, const GpuShopListUi::Factory& factory,
    QPointF cell, QSizeF window, double y, const Ref<IBehavior>& selection, const PagingSignal& paging = {})
{
    const auto list
        = make<GpuShopListUi>(container, factory, make<VGridLayout>(ROWS, cell, ShopDefines::ELEMENT_MARGINS),
            GpuShopListUi::Window { .size = window, .pageGap = ShopDefines::ELEMENT_MARGINS.x() }, paging);
    list->setBehaviors({ selection });
    container->setPosition((PopupDefines::POPUP_FULLSCREEN_WIDTH - window.width()) / 2, y);
    return list;
}

} // namespace

// Three tiles of 600 in a window of 1830 leave 30 for two gaps; two of 626 in a height of 1267
// leave 15 for one.
ShopCategoriesUi::ShopCategoriesUi(const Ref<Container>& container, const Ref<ShopUtil>& shopUtil)
    : m_selection(make<ui::SelectionSignalBehavior>(&GpuShopCategoryRenderer::selectSignal))
    , m_list(makeList(
          container, [this, shopUtil] { return make<GpuShopCategoryRenderer>(m_atlas, shopUtil); }, TILE_SIZE,
          { 1830, 1267 }, 170, m_selection))
{
}

ShopItemsUi::ShopItemsUi(
    const Ref<Container>& container, const Ref<ShopUtil>& shopUtil, const PagingSignal& paging)
    : m_shopUtil(shopUtil)
    , m_selection(make<ui::SelectionSignalBehavior>(&GpuShopAbstractRenderer::renderer,
          &GpuShopItemRenderer::selectSignal, &GpuPackageItemRenderer::selectSignal))
    , m_list(makeList(
          container,
          [this, shopUtil] {
              constexpr QPointF SIZE = ShopDefines::ELEMENT_SIZE;
              return make<GpuShopAbstractRenderer>(m_atlas, shopUtil, QSizeF(SIZE.x(), SIZE.y()));
          },
          ShopDefines::ELEMENT_SIZE, { 1965, 1347 }, 150, m_selection, paging))
{
}

void ShopItemsUi::init(const Ref<gpu::TextureAtlas>& atlas)
{
    m_atlas = atlas;
    m_list->init();
}

void ShopItemsUi::setItems(const Ref<ShopCategoryVo>& category)
{
    using namespace ShopDefines;
    // exchange stores the new name and returns the old one. The same category filled again keeps
    // its page; another one, or the same after leave(), starts at the first.
    if (std::exchange(m_shown, category->datasetName) != category->datasetName)
        m_list->scrollTo(0, 0);
    // These two go to the list as they are, neither sorted nor filtered.
    if (category->datasetName == CATEGORY_DATASET_NAME_PACKAGES
        || category->datasetName == CATEGORY_DATASET_NAME_INVENTORY)
        return m_list->setData(category->items);
    const auto sorted
        = make<List<Ref<GameItemVO>>>(m_shopUtil->sortItems(elements<GameItemVO>(category->items)));
    // The caller's category keeps the sorted list, including items whose limit is reached, so that
    // the next fill can filter it anew.
    category->items = sorted;
    const auto offered = make<List<>>();
    for (const auto& item : *sorted)
        if (m_shopUtil->checkLimitationsByItem(item))
            offered->add(offerOf(item));
    m_list->setData(offered);
}

/// The backend takes pieces out of the stock before it sells new ones.
Value ShopItemsUi::offerOf(const Ref<GameItemVO>& item) const
{
    // With 3 in stock the card gets an InventoryItemVo with count 3, with 0 the bare item. The
    // card tells the two apart by their type.
    const auto stored = make<InventoryItemVo>();
    stored->item = item;
    stored->count = int(m_shopUtil->getItemInventoryInformations(item)->currentCount);
    return stored->count > 0 ? Value(stored) : Value(item);
}
