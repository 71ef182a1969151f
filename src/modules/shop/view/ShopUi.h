#pragma once

#include "modules/shop/view/ShopPages.h"
#include "ui/gpu/TabGesture.h"

/// The shop on the whole screen: its categories, or the pages of one of them.
class ShopUi : public Object, public IGpuPopupUi {
public:
    static constexpr auto TEXTURE_ATLAS_URL = "app:/assets/overlay/shop/sprites";
    static constexpr int NO_CATEGORY = -1;

    explicit ShopUi(const Ref<ShopUtil>& shopUtil);

    /// What was chosen: GameItemVO and whether it comes out of the stock, or BuyablePackageVO.
    Signal<Value, Value>& selectSignal() const { return m_items->selectSignal(); }
    Signal<>& closeSignal() const { return m_frame->closeSignal; }
    Signal<>& helpSignal() const { return m_frame->helpSignal; }
    /// A category is shown; the function goes back to all of them.
    Signal<Handler> backButtonAvailableSignal;
    Signal<> backButtonUnavailableSignal;

    QStringList getRequiredAssets() const override;
    /// All atlases must be there.
    void init(const GpuPopupBackgroundUi::Atlases& atlases);
    void layout(double screenWidth, double screenHeight) { m_frame->layout(screenWidth, screenHeight); }
    /// Opens one of the categories, or stays on the shown page.
    void setCategories(const Ref<List<Ref<ShopCategoryVo>>>& categories, int selected = NO_CATEGORY);
    /// Back to the categories.
    void goBack();
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    const Ref<gpu::Sprite>& displayObject() const { return m_view; }
    void dispose();

private:
    void openCategory(const Ref<ShopCategoryVo>& category);
    void showPage(bool isCategory, const QString& headline);
    void showArrows(bool hasNext, bool hasPrevious);
    void showArrow(const Ref<gpu::Image>& arrow, bool on);

    const Ref<gpu::Sprite> m_view = make<gpu::Sprite>();
    PagingSignal m_pagingSignal;
    const Ref<SoundUi> m_click;
    const Ref<GpuPopupBackgroundUi> m_frame;
    const Ref<ShopCategoriesUi> m_categories;
    const Ref<ShopItemsUi> m_items;
    Ref<gpu::Image> m_leftArrow, m_rightArrow;
    std::vector<Ref<TabGesture>> m_arrowTaps;
};
