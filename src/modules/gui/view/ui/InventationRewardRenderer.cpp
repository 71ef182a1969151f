/*
 * Fills a card for one reward tier: its first reward, and whether enough friends have joined for
 * it. The item and the count of friends are asked for through callbacks during render. A card
 * therefore shows a changed count only after it is rendered again.
 */
#include "modules/gui/view/ui/InventationRewardRenderer.h"

#include "modules/gui/model/vo/InventationVo.h"
#include "modules/main/util/StringUtils.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"

namespace {

constexpr double PICTURE_SIZE = 200;

} // namespace

InventationRewardRenderer::InventationRewardRenderer(
    const ItemById& getGameItemById, const CountJoined& countJoined)
    : WidgetRenderer(ClipLibrary::shared().make("InventationRewardItem"))
    , m_getGameItemById(getGameItemById)
    , m_countJoined(countJoined)
    , m_picture(m_widgets.add<ImageRenderer>(
          "", clip()->need<Container>("image"), QPointF(PICTURE_SIZE, PICTURE_SIZE)))
{
    clip()->setCached(true);
}

void InventationRewardRenderer::render(const Value& data)
{
    const auto tier = data.as<InventationRewardVo>();
    if (!tier)
        return;
    const Value reward = tier->firstReward();
    const Value premiumMoney = readMember(reward, "premium_money"), itemId = readMember(reward, "item_id");
    // Premium money goes before an item, should a reward carry both.
    if (readNumber(premiumMoney) > 0) {
        clip()->goToAndStop("_premium");
        clip()->write("itemName", _("Golden Balls"));
        clip()->write("rewardSize", premiumMoney.toString());
        clip()->need("icon")->goToAndStop("premium_money");
    } else if (truth(itemId)) {
        const auto item = m_getGameItemById(itemId.toString());
        clip()->goToAndStop("_item");
        // An id without a known item gives an empty name and an empty picture address.
        clip()->write("itemName", item ? item->name : QString());
        m_picture->setData(item ? item->shopImageUrl : QString());
    }
    // With 5 invitations needed and 3 friends joined, 2 are missing. From 5 friends on the result
    // is 0 or negative, which counts as available and hides the lock.
    const int missing = tier->invitations - m_countJoined();
    clip()->write("itemState",
        missing <= 0 ? _("available") : StringUtils::replace(_("You need %1$s Inventation/s"), { missing }));
    clip()->need("locked")->setVisible(missing > 0);
}
