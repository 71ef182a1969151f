/*
 * Joins the frame, the category tiles and the item cards into one screen and switches between the
 * two pages. A tapped category leads to openCategory, which fills the items' page and hands out a
 * way back; goBack reverses this. The list of items reports through m_pagingSignal whether there
 * are pages on either side, and the arrows follow it. init must run before a category is opened,
 * since it creates the arrows.
 */
#include "modules/shop/view/ShopUi.h"

#include "modules/sound/SoundDefines.h"
#include "runtime/locale/Texts.h"

namespace {

Ref<Container> addLayer(const Ref<Container>& view)
{
    const auto layer = make<gpu::Sprite>();
    view->add(layer);
    return layer;
}

} // namespace

// The layers are added in the order in which the class declares these members: frame, categories,
// items. m_pagingSignal is declared before m_items, which gets it here.
ShopUi::ShopUi(const Ref<ShopUtil>& shopUtil)
    : m_click(SoundUi::create(SoundDefines::TYPE_FX))
    , m_frame(make<GpuPopupBackgroundUi>(addLayer(m_view)))
    , m_categories(make<ShopCategoriesUi>(addLayer(m_view), shopUtil))
    , m_items(make<ShopItemsUi>(addLayer(m_view), shopUtil, m_pagingSignal))
{
    m_items->displayObject()->setVisible(false);
    m_frame->backSignal.add(this, &ShopUi::goBack);
    m_categories->selectSignal().add({ this,
        [this](const Value& category, const Value&) { openCategory(category.as<ShopCategoryVo>()); } });
    m_items->selectSignal().add({ this, [this](const Value&, const Value&) { m_click->play(); } });
}

QStringList ShopUi::getRequiredAssets() const { return m_frame->getRequiredAssets() << TEXTURE_ATLAS_URL; }

void ShopUi::init(const GpuPopupBackgroundUi::Atlases& atlases)
{
    const auto page = m_items->displayObject().as<Container>();
    const auto makeArrow = [&](const char* texture, int way) {
        constexpr double Y = 940; // over the picture of a card in the second row: prices stay free
        const auto arrow
            = make<gpu::Image>(atlases.at(GpuPopupBackgroundUi::TEXTURE_ATLAS_URL)->texture(texture));
        // The arrow is a child of the page, so the page's own offset comes off: with a page at y
        // 150 it sits at 790.
        arrow->setY(Y - page->y());
        arrow->setVisible(false);
        page->add(arrow); // a drag that begins on it turns pages, too
        const auto taps = make<TabGesture>(arrow);
        taps->tabSignal.add({ this, [this, way](const Ref<Node>&) {
                                 m_click->play();
                                 m_items->turnPage(way);
                             } });
        m_arrowTaps.push_back(taps);
        return arrow;
    };
    m_leftArrow = makeArrow("arrowLeft.png", -1);
    m_rightArrow = makeArrow("arrowRight.png", 1);
    m_rightArrow->setX(m_items->width() - m_rightArrow->width());
    // Connected once both arrows exist, because showArrows touches both.
    m_pagingSignal.add(this, &ShopUi::showArrows);
    m_frame->init(atlases, _("Shop"), true, true);
    m_frame->hideBackButton();
    m_categories->init(atlases.at(TEXTURE_ATLAS_URL));
    m_items->init(atlases.at(TEXTURE_ATLAS_URL));
}

void ShopUi::setCategories(const Ref<List<Ref<ShopCategoryVo>>>& categories, int selected)
{
    m_categories->setCategories(categories);
    // Relies on at() giving nothing for NO_CATEGORY, which is -1; the page on show then stays.
    if (const auto category = categories->at(selected))
        openCategory(category);
}

void ShopUi::openCategory(const Ref<ShopCategoryVo>& category)
{
    m_click->play();
    for (const auto& arrow : { m_leftArrow, m_rightArrow })
        arrow->setVisible(false); // those of the category before don't fade away over this one
    showPage(true, category->name);
    // Comes after the arrows are hidden: paging news sent while the list takes its items may
    // switch them on again.
    m_items->setItems(category);
    m_frame->showBackButton();
    // The listener gets the way back as a handler bound to this view, and has to drop it at
    // backButtonUnavailableSignal.
    backButtonAvailableSignal.dispatch(Handler(this, &ShopUi::goBack));
}

void ShopUi::goBack()
{
    m_click->play();
    backButtonUnavailableSignal.dispatch();
    showPage(false, _("Shop"));
    // Forgets the category's name, so that opening it again scrolls to the first page.
    m_items->leave();
    m_frame->hideBackButton();
}

void ShopUi::showPage(bool isCategory, const QString& headline)
{
    m_categories->displayObject()->setVisible(!isCategory);
    m_items->displayObject()->setVisible(isCategory);
    m_frame->setHeadline(headline);
}

void ShopUi::showArrows(bool hasNext, bool hasPrevious)
{
    showArrow(m_rightArrow, hasNext);
    showArrow(m_leftArrow, hasPrevious);
}

/// It fades away: who taps it once too often still hits the arrow, not the card below.
void ShopUi::showArrow(const Ref<gpu::Image>& arrow, bool on)
{
    constexpr double ALPHA = 0.5, FADING = 0.5;
    // A fade may still be running from an earlier call. Left alone, it would go on lowering the
    // alpha and its onEnd would hide an arrow that has just been switched on.
    Tween::stopAll(arrow);
    if (on) {
        arrow->setAlpha(ALPHA);
        arrow->setVisible(true);
    } else if (arrow->visible())
        Tween::to(arrow, FADING, { { "alpha", 0 } },
            { .onEnd = { &*arrow, [arrow = &*arrow] { arrow->setVisible(false); } } });
}

void ShopUi::setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close)
{
    m_frame->setSound(close);
    m_click->setSound(click);
}

void ShopUi::dispose()
{
    // Listeners go first, then the parts, and last the view that holds their layers.
    backButtonAvailableSignal.removeAll();
    backButtonUnavailableSignal.removeAll();
    m_frame->dispose();
    m_categories->dispose();
    m_items->dispose();
    m_click->dispose();
    m_view->dispose();
}
