/*
 * Fills the shop's tiles and cards with data and passes on taps. GpuShopCard builds the view from
 * a layout and holds what the three kinds share: picture, tap and the writing of texts. In the
 * list of items a GpuShopAbstractRenderer is the cell; it picks the item or the package card by
 * the type of its data and hands the data on. Cards are used again for other data, so a render has
 * to set or clear whatever the one before may have left.
 */
#include "modules/shop/view/renderer/GpuShopRenderers.h"

#include "modules/shop/ItemOffer.h"
#include "modules/shop/ShopDefines.h"
#include "modules/shop/model/vo/InventoryItemVo.h"
#include "modules/shop/view/renderer/GpuShopLayouts.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"
#include "ui/gpu/GeneratedGpuUi.h"

namespace {

/// The texts take no touches: those are for the card.
void makeTextsUntouchable(const Container& parent)
{
    // Texts are tested for first, so the search goes down into other containers but not into a
    // text.
    for (const auto& child : parent.children()) {
        if (const auto text = child.as<GpuTextField>())
            optimizeGpuTextField(*text);
        else if (const auto inner = child.as<Container>())
            makeTextsUntouchable(*inner);
    }
}

} // namespace

// All cards

GpuShopCard::GpuShopCard(const Value& layout, const Ref<gpu::TextureAtlas>& atlas,
    const Ref<ShopUtil>& shopUtil, const QString& pictureProperty, ImageRendererBase::Size pictureSize)
    : WidgetRenderer(make<GeneratedGpuUi>(layout, atlas))
    , m_shopUtil(shopUtil)
    , m_view(displayObject().as<Container>())
{
    makeTextsUntouchable(*m_view);
    m_view->setCached(true); // while pages turn, it stays as it is
    m_picture = m_widgets.add<GpuImageRenderer>(
        pictureProperty, m_view->child<Container>("image"), pictureSize, 1, true);
    m_widgets.add<TabGesture>(m_view)->tabSignal.add({ this, [this](const Ref<Node>&) { tapped(); } });
}

void GpuShopCard::write(const QString& field, const QString& text) const
{
    // The field may be a path into a component, such as "packageOffer.label". It must exist in the
    // card's layout, since the result is used unchecked.
    m_view->child<GpuTextField>(field)->fitText(text);
}

void GpuShopCard::dispose()
{
    WidgetRenderer::dispose();
    m_view->dispose();
}

// The holder is the card itself for a price, or one of its badges; either has a "label" and a
// mount for the icon. m_x keeps the label's place from the layout, because show() moves the label.
GpuShopCard::Price::Price(
    const Ref<Container>& holder, const QString& icon, const Ref<gpu::TextureAtlas>& atlas)
    : m_label(holder->child<GpuTextField>("label"))
    , m_icon(make<GpuIcon>(holder->child<Container>(icon), atlas, ".png"))
    , m_x(m_label->x())
{
}

void GpuShopCard::Price::show(const QString& text, const QString& icon)
{
    // The icon is set first, as its width is needed below. The label goes back to m_x, otherwise
    // the shifts of several calls would add up.
    m_icon->setIcon(icon);
    m_label->fitText(text);
    m_label->setX(m_x);
    if (icon.isEmpty())
        return;
    const auto& image = m_icon->displayObject();
    // Centres icon and text as one group, given a centred text. An icon 40 wide has a gap of 6:
    // the label moves right by 23, and the icon starts 46 to the left of the text's visible edge.
    const double gap = image->width() * 0.15;
    m_label->setX(m_x + (image->width() + gap) / 2);
    image->setX(m_label->x() + m_label->textBounds().left() - image->width() - gap);
}

// Categories

GpuShopCategoryRenderer::GpuShopCategoryRenderer(
    const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil)
    : GpuShopCard(GpuShopLayouts::categoryTile(), atlas, shopUtil, "categoryImage")
{
    // The picture's size is needed to centre it, so this waits for the renderer to report a
    // picture.
    m_picture->imageUpdateSignal.add({ this,
        [this](const Ref<ImageRendererBase>&, const Ref<Node>& picture) { centrePicture(picture); } });
}

void GpuShopCategoryRenderer::render(const Value& value)
{
    const auto category = value.as<ShopCategoryVo>();
    write("categoryName", category->name);
    setVisible("backgroundPremium", category->datasetName == ShopDefines::CATEGORY_DATASET_NAME_PACKAGES);
    m_picture->setData(category);
}

void GpuShopCategoryRenderer::centrePicture(const Ref<Node>& picture)
{
    // The box is the upper part of the tile, above the name. A picture of 500 x 420 goes to (50,
    // 40); without a picture nothing moves.
    constexpr QSizeF BOX(600, 500);
    if (picture)
        m_picture->displayObject()->setPosition(roundHalfUp((BOX.width() - picture->width()) / 2),
            roundHalfUp((BOX.height() - picture->height()) / 2));
}

void GpuShopCategoryRenderer::dispose()
{
    selectSignal.removeAll();
    GpuShopCard::dispose();
}

// Items

GpuShopItemRenderer::GpuShopItemRenderer(const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil)
    : GpuShopCard(GpuShopLayouts::itemCard(), atlas, shopUtil, "", QPointF(456, 456))
    , m_price(view(), "iconMc", atlas)
    , m_reward(view()->child<Container>("itemReward"), "icon", atlas)
    , m_buildingTime(view()->child<Container>("itemBuildingTime"), "icon", atlas)
{
}

void GpuShopItemRenderer::render(const Value& value)
{
    // Stock entries and plain items share this card. as() gives nothing for the other type, so
    // "stored" also tells where the item comes from.
    const auto stored = value.as<InventoryItemVo>();
    m_item = stored ? stored->item : value.as<GameItemVO>();
    m_isInventoryItem = bool(stored);
    view()->setVisible(bool(m_item)); // the stock may have what the catalogue no longer knows
    if (!m_item)
        return;
    // Cleared for items from the stock, which skip showOffer and would otherwise keep the
    // condition of an earlier item.
    write("requiredLevel", "");
    write("itemName", m_item->name);
    if (stored) {
        setVisible("unavailable", false);
        m_price.show(QString::number(stored->count) + " " + _("in store"));
    } else
        showOffer();
    // Reads back what the branch above has just set, so it must stay after it. An unavailable card
    // shows neither gain nor building time and takes no taps.
    const bool isAvailable = !view()->child("unavailable")->visible();
    showProduction(isAvailable);
    showBuildingTime(isAvailable);
    view()->setTouchable(isAvailable);
    m_picture->setData(m_item->shopImageUrl);
}

void GpuShopItemRenderer::showOffer()
{
    // The full requirements are dereferenced and must exist; the missing ones may be none. Any
    // text in the offer's condition makes the card unavailable, yet the price is shown all the
    // same.
    const ItemOffer offer(
        *m_shopUtil->getItemRequirements(m_item), m_shopUtil->getMissingItemRequirements(m_item));
    write("requiredLevel", offer.condition);
    setVisible("unavailable", !offer.condition.isEmpty());
    m_price.show(offer.price, offer.icon);
}

void GpuShopItemRenderer::showProduction(bool isAvailable)
{
    const ItemGain gain(*m_item);
    // The badge is hidden for an empty text, but filled regardless, so no earlier gain stays in
    // it.
    setVisible("itemReward", isAvailable && !gain.text.isEmpty());
    m_reward.show(gain.text, gain.icon);
}

void GpuShopItemRenderer::showBuildingTime(bool isAvailable)
{
    const QString time = buildingTimeOf(*m_item);
    setVisible("itemBuildingTime", isAvailable && !time.isEmpty());
    m_buildingTime.show(time, "construction");
}

void GpuShopItemRenderer::dispose()
{
    selectSignal.removeAll();
    GpuShopCard::dispose();
}

// Packages

GpuPackageItemRenderer::GpuPackageItemRenderer(
    const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil)
    : GpuShopCard(GpuShopLayouts::packageCard(), atlas, shopUtil, "thumbnailImageUrl", QPointF(457, 427))
    , m_price(view(), "iconMc", atlas)
{
}

void GpuPackageItemRenderer::render(const Value& value)
{
    m_package = value.as<BuyablePackageVO>();
    write("packageTitle", m_package->title);
    write("packageAmount", QString::number(m_package->amount));
    m_picture->setData(m_package);
    showPrice();
    showOffer();
    // A package with a pending purchase can't be chosen a second time.
    view()->setTouchable(!m_package->isPending);
}

void GpuPackageItemRenderer::showPrice()
{
    // Pending comes before either kind of price. Premium money is shown as a whole number with its
    // icon; other prices are in hundredths, so 499 becomes "4,99" followed by the currency.
    if (m_package->isPending)
        m_price.show(_("Pending"));
    else if (m_package->isForPremiumMoney())
        m_price.show(QString::number(roundHalfUp(m_package->price)), BuyablePackageVO::PREMIUM_MONEY);
    else
        m_price.show(
            QString::number(m_package->price / 100, 'f', 2).replace('.', ',') + " " + m_package->currency);
}

void GpuPackageItemRenderer::showOffer()
{
    const bool hasTitle = !m_package->subTitle.isEmpty(), hasBonus = !m_package->bonusPercentage.isEmpty();
    // A subtitle is enough for the badge; without one the bonus must be above 0. The two labels
    // inside are switched separately, as either may be missing.
    setVisible("packageOffer", hasTitle || readInteger(m_package->bonusPercentage) > 0);
    setVisible("packageOffer.labelPercent", hasBonus);
    setVisible("packageOffer.label", hasTitle);
    write("packageOffer.labelPercent", m_package->bonusPercentage + "%");
    write("packageOffer.label", m_package->subTitle);

    const bool isSpecial = m_shopUtil->isSpecialOffer(*m_package);
    setVisible("packageOfferTimer", isSpecial);
    // Taken off the clock before it may be put on again: rendering repeatedly doesn't stack up
    // registrations, and a package without a special offer stops the countdown of the one before.
    Clock::get().offFrame(this, &GpuPackageItemRenderer::countDown);
    if (isSpecial)
        Clock::get().onFrame(this, &GpuPackageItemRenderer::countDown);
}

void GpuPackageItemRenderer::countDown()
{
    const QString left = m_shopUtil->getSpecialOfferCountdown(*m_package);
    const auto label = view()->child<GpuTextField>("packageOfferTimer.label");
    // Runs on every frame while the text changes once a second, so the label is fitted again just
    // when it differs.
    if (label->text() != left)
        label->fitText(left);
    // The offer is over at zero, or with a minus sign if no frame fell on zero exactly. "00:00:01"
    // still returns here.
    if (left != "00:00:00" && !left.contains('-'))
        return;
    // Off the clock before the signal goes out, so the end is reported once even if a listener
    // renders or disposes of this card.
    Clock::get().offFrame(this, &GpuPackageItemRenderer::countDown);
    m_shopUtil->offerExpiredSignal.dispatch(m_package);
}

void GpuPackageItemRenderer::dispose()
{
    // The clock calls this object by its address, so it must be off the clock before the card
    // goes.
    Clock::get().offFrame(this, &GpuPackageItemRenderer::countDown);
    selectSignal.removeAll();
    GpuShopCard::dispose();
}

// Cells

GpuShopAbstractRenderer::GpuShopAbstractRenderer(
    const Ref<gpu::TextureAtlas>& atlas, const Ref<ShopUtil>& shopUtil, std::optional<QSizeF> size)
    : AbstractRenderer(make<gpu::Sprite>())
    , m_atlas(atlas)
    , m_shopUtil(shopUtil)
    , m_size(size)
{
}

void GpuShopAbstractRenderer::render(const Value& item)
{
    // A card is kept while the data's type stays the same and gets new data below. A stock entry
    // and a plain item differ in type, so a change between them also makes a new card, though of
    // the same class.
    if (!m_renderer || m_shownType != item.typeName()) {
        m_shownType = item.typeName();
        if (m_renderer)
            m_renderer->dispose();
        if (item.is<BuyablePackageVO>())
            m_renderer = make<GpuPackageItemRenderer>(m_atlas, m_shopUtil);
        else
            m_renderer = make<GpuShopItemRenderer>(m_atlas, m_shopUtil);
        const auto view = displayObject().as<Container>();
        // Takes out the old card's view; the cell's own sprite stays, so the list's reference to
        // it remains good.
        view->removeAll();
        view->add(m_renderer->displayObject());
    }
    m_renderer->setData(item);
}

QSizeF GpuShopAbstractRenderer::getSize()
{
    // Without a given size the first call measures the cell and the result is kept. It should
    // therefore come after a render, or the bounds of an empty sprite would stick.
    if (!m_size)
        m_size = displayObject()->bounds().size();
    return *m_size;
}

void GpuShopAbstractRenderer::dispose()
{
    if (m_renderer)
        m_renderer->dispose();
    // Cleared so that a later call doesn't dispose of the card again.
    m_renderer = nullptr;
    displayObject()->dispose();
    AbstractRenderer::dispose();
}
