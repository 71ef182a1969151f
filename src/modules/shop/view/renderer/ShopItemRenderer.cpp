#include "modules/shop/view/renderer/ShopItemRenderer.h"

#include "modules/main/util/StringUtils.h"
#include "modules/shop/ItemProduction.h"
#include "modules/shop/model/vo/InventoryItemVo.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr double PICTURE_SIZE = 197;
constexpr double HOUR = 3'600'000;

enum Frame { AVAILABLE = 1, UNAVAILABLE };

/// Without a text it is hidden.
void showBadge(const Ref<Clip>& badge, const QString& icon, const QString& text)
{
    badge->setVisible(!text.isEmpty());
    badge->need<TextField>("label")->setText(text);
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
    : AbstractRenderer(skin ? skin : ClipLibrary::shared().make("ShopItem"))
    , m_requirements(requirements)
    , m_missingRequirements(missingRequirements)
    , m_forcesReward(forcesReward)
    , m_picture(m_widgets.add<ImageRenderer>(
          "", clip()->need<Container>("image"), QPointF(PICTURE_SIZE, PICTURE_SIZE)))
{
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
    event.stopPropagation();
    placeSignal.dispatch(data());
}

void ShopItemRenderer::render(const Value& value)
{
    const auto stored = value.as<InventoryItemVo>();
    const auto item = stored ? stored->item : value.as<GameItemVO>();
    clip()->need<TextField>("itemName")->setText(item ? item->name : "");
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
    setAvailable(true);
    setPrice(QString::number(count) + " " + _("in store"), "");
}

/// A league that must be reached first counts more than a level. Money that is missing locks nothing.
void ShopItemRenderer::showOffer(const Ref<GameItemVO>& item)
{
    const auto required = m_requirements(item);
    const auto missing = m_missingRequirements(item);
    if (missing && missing->leagueStep > 0)
        setAvailable(false, StringUtils::replace(_("available in league %1$s"), { required->leagueStep }));
    else if (missing && missing->level > 0)
        setAvailable(false, StringUtils::replace(_("available in level %1$s"), { required->level }));
    else
        setAvailable(true);
    if (required->premiumMoney > 0)
        setPrice(m_numbers.format(required->premiumMoney), "premium_money");
    else
        setPrice(m_numbers.format(required->standardMoney), "standard_money");
}

void ShopItemRenderer::setAvailable(bool isAvailable, const QString& condition)
{
    clip()->goToAndStop(isAvailable ? AVAILABLE : UNAVAILABLE);
    clip()->setButtonMode(isAvailable);
    clip()->need<TextField>("requiredLevel")->setText(condition);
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

/// What the item brings most of.
void ShopItemRenderer::showProduction(const GameItemVO& item)
{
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
    const auto& best = *std::ranges::max_element(gains, {}, [](const auto& gain) { return gain.amount; });
    QString text;
    if (best.amount > 0 && (isClickable() || m_forcesReward)) {
        text = m_numbers.format(best.amount);
        if (best.produced)
            text += "/" + QString::number(int(getProductionDuration(item, best.produced) / HOUR)) + " "
                + _("h");
    }
    showBadge(clip()->need("itemReward"), best.icon, text);
}

void ShopItemRenderer::showBuildingTime(const GameItemVO& item)
{
    const double duration = item.initialState ? item.initialState->duration : 0;
    const bool isShown = duration > 0 && isClickable() && !m_forcesReward;
    showBadge(clip()->need("itemBuildingTime"), "construction",
        isShown ? m_durations.formatDuration(duration, true) : QString());
}

void ShopItemRenderer::dispose()
{
    clip()->off(this);
    m_widgets.end();
    placeSignal.removeAll();
    AbstractRenderer::dispose();
}
