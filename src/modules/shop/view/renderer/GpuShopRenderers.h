#pragma once

#include "modules/gui/view/ui/GpuIcon.h"
#include "modules/shop/model/vo/ShopVo.h"
#include "modules/shop/view/GpuShopListUi.h"
#include "modules/shop/view/ShopUtil.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/gpu/GpuTextField.h"
#include "ui/gpu/TabGesture.h"
#include "ui/images/ImageRenderer.h"

/// What the shop's tiles and cards have in common: a layout, a picture and taps.
class GpuShopCard : public WidgetRenderer {
public:
    void dispose() override;

protected:
    GpuShopCard(const Value& layout, const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil,
        const QString& pictureProperty, ImageRendererBase::Size pictureSize = {});

    /// A text with an icon to its left, both in the middle of the text's box.
    class Price {
    public:
        Price(const Ref<Container>& holder, const QString& icon, const Ref<gpu::TextureAtlas>& atlas);
        /// No icon leaves the text alone.
        void show(const QString& text, const QString& icon = {});

    private:
        const Ref<GpuTextField> m_label;
        const Ref<GpuIcon> m_icon;
        const double m_x;
    };

    const Ref<Container>& view() const { return m_view; }
    void write(const QString& field, const QString& text) const;
    void setVisible(const QString& part, bool isVisible) const { m_view->child(part)->setVisible(isVisible); }
    virtual void tapped() = 0;

    const Ref<ShopUtil> m_shopUtil;
    Ref<GpuImageRenderer> m_picture;

private:
    const Ref<Container> m_view;
};

/// A category on the shop's first page.
class GpuShopCategoryRenderer : public GpuShopCard {
public:
    GpuShopCategoryRenderer(const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil);

    Signal<Ref<ShopCategoryVo>> selectSignal;

    void dispose() override;

protected:
    void render(const Value& category) override;
    void tapped() override { selectSignal.dispatch(data().as<ShopCategoryVo>()); }

private:
    void centrePicture(const Ref<Node>& picture);
};

/// An item for sale, or one that lies in the player's stock (`InventoryItemVo`).
class GpuShopItemRenderer : public GpuShopCard {
public:
    GpuShopItemRenderer(const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil);

    /// The item, and whether it comes out of the stock.
    Signal<Ref<GameItemVO>, bool> selectSignal;

    void dispose() override;

protected:
    void render(const Value& item) override;
    void tapped() override { selectSignal.dispatch(m_item, m_isInventoryItem); }

private:
    void showOffer();
    void showProduction(bool isAvailable);
    void showBuildingTime(bool isAvailable);

    Price m_price, m_reward, m_buildingTime;
    Ref<GameItemVO> m_item;
    bool m_isInventoryItem = false;
};

/// A package of contracts or premium money.
class GpuPackageItemRenderer : public GpuShopCard {
public:
    GpuPackageItemRenderer(const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil);

    Signal<Ref<BuyablePackageVO>> selectSignal;

    void dispose() override;

protected:
    void render(const Value& package) override;
    void tapped() override { selectSignal.dispatch(m_package); }

private:
    void showPrice();
    void showOffer();
    void countDown();

    Price m_price;
    Ref<BuyablePackageVO> m_package;
};

/// A cell of the shop's lists: it has the card that its item asks for.
class GpuShopAbstractRenderer : public AbstractRenderer, public ISized {
public:
    /// Without a size it is measured when first asked for.
    GpuShopAbstractRenderer(
        const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil, std::optional<QSizeF> size = {});

    /// None before it shows anything.
    const Ref<IRenderer>& renderer() const { return m_renderer; }
    QSizeF getSize() override;
    void dispose() override;

protected:
    void render(const Value& item) override;

private:
    const Ref<gpu::TextureAtlas> m_atlas;
    const Ref<ShopUtil> m_shopUtil;
    std::optional<QSizeF> m_size;
    Ref<IRenderer> m_renderer;
    QString m_shownType;
};
