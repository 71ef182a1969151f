#pragma once

#include "common/ui/components/GpuPopupBackgroundUi.h"
#include "modules/shop/view/renderer/GpuShopRenderers.h"
#include "ui/components/behaviors/Selection.h"

/// The shop's first page: a tile for each category.
class ShopCategoriesUi : public Object, public IGpuPopupUi {
public:
    ShopCategoriesUi(const Ref<Container>& container, const Ref<ShopUtil>& shopUtil);

    /// The ShopCategoryVo.
    Signal<Value, Value>& selectSignal() const { return m_selection->selectSignal; }

    QStringList getRequiredAssets() const override { return {}; }
    void init(const Ref<gpu::TextureAtlas>& atlas) { m_atlas = atlas; }
    void setCategories(const Value& categories) { m_list->setData(categories); }
    const Ref<Node>& displayObject() const { return m_list->displayObject(); }
    void dispose() { m_list->dispose(); }

private:
    Ref<gpu::TextureAtlas> m_atlas; // for the tiles made from now on
    const Ref<ui::SelectionBehavior> m_selection;
    const Ref<GpuShopListUi> m_list;
};

/// The pages of one category.
class ShopItemsUi : public Object, public IGpuPopupUi {
public:
    ShopItemsUi(const Ref<Container>& container, const Ref<ShopUtil>& shopUtil, const PagingSignal& paging);

    /// GameItemVO and whether it comes out of the stock, or BuyablePackageVO.
    Signal<Value, Value>& selectSignal() const { return m_selection->selectSignal; }

    QStringList getRequiredAssets() const override { return {}; }
    void init(const Ref<gpu::TextureAtlas>& atlas);
    /// Items are put in the shop's order, without those that the player can have no more of. What lies in the
    /// stock is offered from there.
    void setItems(const Ref<ShopCategoryVo>& category);
    /// The next category begins with its first page, also if it is the same one.
    void leave() { m_shown.reset(); }
    void turnPage(int way) { m_list->turnPage(way); }
    const Ref<Node>& displayObject() const { return m_list->displayObject(); }
    double width() const { return m_list->width(); }
    void dispose() { m_list->dispose(); }

private:
    Value offerOf(const Ref<GameItemVO>& item) const;

    const Ref<ShopUtil> m_shopUtil;
    std::optional<QString> m_shown; // the category's datasetName
    Ref<gpu::TextureAtlas> m_atlas; // for the cards made from now on
    const Ref<ui::SelectionBehavior> m_selection;
    const Ref<GpuShopListUi> m_list;
};
