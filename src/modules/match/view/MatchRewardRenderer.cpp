/*
 * Fills one reward tile: a name, an icon or a loot picture, and a whole amount in a colour that
 * tells gain from loss. `render` looks up icon and label by the reward's type, then lets loot
 * replace the name and put its picture in the icon's place. The loot renderer is made for the
 * first loot and kept for later ones.
 */
#include "modules/match/view/MatchRewardRenderer.h"

#include "modules/gui/NumberFormatter.h"
#include "modules/gui/model/vo/ItemRewardVo.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "runtime/text/TextField.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr uint32_t GREEN = 0x53C400;
constexpr uint32_t GREY = 0x535353;
constexpr uint32_t RED = 0xBE0600;

struct Kind {
    QString type, icon, label;
};

/// Others are called by their type and have no icon.
Kind kindOf(const QString& type)
{
    for (const Kind& kind : {
             Kind { "morale", "morale", _("morale") },
             Kind { "experiencePoints", "xp", _("Xp") },
             Kind { "standardMoney", "standard_money", _("income") },
             Kind { "winBonus", "standard_money", _("win bonus") },
             Kind { "premiumMoney", "premium_money", _("rewards") },
             Kind { "freshness", "freshness_blue", _("freshness") },
             Kind { "fans", "fans", _("fans") },
             Kind { "contracts", "contracts", _("contracts") },
         })
        if (kind.type == type)
            return kind;
    return { type, {}, type };
}

} // namespace

MatchRewardRenderer::MatchRewardRenderer(const Ref<Clip>& clip)
    : WidgetRenderer(clip ? clip : ClipLibrary::shared().make("MatchReward"))
    , m_clip(displayObject().as<Clip>())
{
    m_clip->setCached(true);
}

void MatchRewardRenderer::render(const Value& data)
{
    const auto reward = data.as<SingleRewardVo>();
    // Data that is no reward is drawn as well, with an empty name, no icon and an amount of 0.
    const Kind kind = kindOf(reward ? reward->type : QString());
    const double amount = reward ? reward->amount : 0;
    const auto lootReward = data.as<LootItemRewardVo>();
    const auto loot = lootReward ? lootReward->lootItem : nullptr;
    showLoot(loot);
    m_clip->write("rewardType", loot ? loot->name : kind.label);
    showIcon(m_clip->need("icon"), kind.icon);
    const auto size = m_clip->need<TextField>("rewardSize");
    // Zero counts as no gain and is red like a loss. A subclass can choose the grey through the
    // protected flag.
    size->setTextColor(amount > 0 ? m_setGreySuccessColor ? GREY : GREEN : RED);
    NumberFormatter whole;
    whole.integerOnly = true;
    size->setText(whole.format(amount));
}

void MatchRewardRenderer::showLoot(const Ref<LootItemVo>& loot)
{
    if (!m_loot && !loot)
        return;
    if (!m_loot) {
        m_loot = m_widgets.add<LootItemRenderer>();
        const Ref<Node> icon = m_clip->need("icon"), picture = m_loot->displayObject();
        // Centred on the icon's position: an icon at 50 and a picture 80 wide give 50 - 40 = 10.
        picture->setPosition(icon->x() - picture->width() / 2, icon->y() - picture->height() / 2);
        m_clip->add(picture);
    }
    // Without loot the picture is hidden, so that a tile used again doesn't keep the previous
    // item.
    m_loot->displayObject()->setVisible(bool(loot));
    m_loot->setData(loot);
}
