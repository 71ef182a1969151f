/*
 * Fills an item's card from either a stock entry or an item for sale, and reports a click on it.
 * Each rendering goes from name and picture to state and price, then to the two badges. The clip's
 * button mode is the state they share: setAvailable() writes it, while the badges and choose()
 * read it, so availability has to be settled before the badges are drawn.
 */
#include "modules/shop/view/renderer/ShopItemRenderer.h"

#include "modules/shop/ItemOffer.h"
#include "modules/shop/model/vo/InventoryItemVo.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr double PICTURE_SIZE = 197;

// Frame numbers of the clip, counted from 1, so UNAVAILABLE is 2.
enum Frame { AVAILABLE = 1, UNAVAILABLE };

/// Without a text it is hidden.
void showBadge(const Ref<Clip>& badge, const QString& icon, const QString& text)
{
    badge->setVisible(!text.isEmpty());
    badge->write("label", text);
    const auto picture = badge->need("icon");
    if (text.isEmpty())
        picture->goToAndStop(1);
    else
        picture->goToAndStop(icon);
}

} // namespace

ShopItemRenderer::ShopItemRenderer(const RequirementsOf& requirements,
    const RequirementsOf& missingRequirements, const Ref<SoundPlayer>& clickSound, const Ref<Clip>& skin,
    bool forcesReward)
    : WidgetRenderer(skin ? skin : ClipLibrary::shared().make("ShopItem"))
    , m_requirements(requirements)
    , m_missingRequirements(missingRequirements)
    , m_forcesReward(forcesReward)
    , m_picture(m_widgets.add<ImageRenderer>(
          "", clip()->need<Container>("image"), QPointF(PICTURE_SIZE, PICTURE_SIZE)))
{
    // Clicks are wired up just for a skin that has a btnOk. The button and the clip around it
    // share one handler, so the card can be hit anywhere.
    if (const auto button = clip()->child<Clip>("btnOk")) {
        m_button = m_widgets.add<IconButton>(button, "", "", true, clickSound);
        m_button->clickSignal.add(
            { this, [this](const Ref<Button>&, PointerEvent& event) { choose(event); } });
        clip()->on(PointerEvent::CLICK, this, &ShopItemRenderer::choose);
    }
}

void ShopItemRenderer::choose(PointerEvent& event)
{
    if (!isClickable())
        return;
    // Otherwise a click on the button would travel on to the clip, whose listener calls choose()
    // again and sends the item twice.
    event.stopPropagation();
    placeSignal.dispatch(data());
}

void ShopItemRenderer::render(const Value& value)
{
    // A stock entry wraps its item, so it is tried first; anything else is read as the item
    // itself.
    const auto stored = value.as<InventoryItemVo>();
    const auto item = stored ? stored->item : value.as<GameItemVO>();
    clip()->write("itemName", item ? item->name : "");
    m_picture->setData(item ? item->shopImageUrl : "");
    if (!item)
        return;
    if (stored)
        showStock(stored->count);
    else
        showOffer(item);
    showProduction(*item);
    showBuildingTime(*item);
}

void ShopItemRenderer::showStock(int count)
{
    // What is already owned has no requirements to check. A count of 3 gives the label "3 in
    // store", in the player's language, without an icon.
    setAvailable(true);
    setPrice(QString::number(count) + " " + _("in store"), "");
}

void ShopItemRenderer::showOffer(const Ref<GameItemVO>& item)
{
    const ItemOffer offer(*m_requirements(item), m_missingRequirements(item));
    // An empty condition means that the item can be had; any other text locks the card and is
    // shown on it.
    setAvailable(offer.condition.isEmpty(), offer.condition);
    setPrice(offer.price, offer.icon);
}

void ShopItemRenderer::setAvailable(bool isAvailable, const QString& condition)
{
    clip()->goToAndStop(isAvailable ? AVAILABLE : UNAVAILABLE);
    clip()->setButtonMode(isAvailable);
    clip()->write("requiredLevel", condition);
    if (m_button)
        m_button->setEnabled(isAvailable);
}

void ShopItemRenderer::setPrice(const QString& label, const QString& icon)
{
    if (!m_button)
        return;
    m_button->setLabel(label);
    m_button->setIcon(icon);
}

void ShopItemRenderer::showProduction(const GameItemVO& item)
{
    const ItemGain gain(item);
    showBadge(clip()->need("itemReward"), gain.icon, isClickable() || m_forcesReward ? gain.text : QString());
}

void ShopItemRenderer::showBuildingTime(const GameItemVO& item)
{
    // The reverse of the reward's rule: forcesReward hides the time even on a card that can be
    // clicked.
    showBadge(clip()->need("itemBuildingTime"), "construction",
        isClickable() && !m_forcesReward ? buildingTimeOf(item) : QString());
}

void ShopItemRenderer::dispose()
{
    clip()->off(this);
    placeSignal.removeAll();
    WidgetRenderer::dispose();
}
