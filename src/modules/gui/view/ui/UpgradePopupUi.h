#pragma once

#include "common/ui/components/PopupHeaderUi.h"
#include "modules/gui/model/vo/UpgradePopupVo.h"
#include "modules/shop/view/renderer/ShopItemRenderer.h"

/// Asks whether an item is to be upgraded, with the cards of both levels.
class UpgradePopupUi : public Object {
public:
    /// What an item costs, and what the player lacks for it.
    UpgradePopupUi(const ShopItemRenderer::RequirementsOf& requirements,
        const ShopItemRenderer::RequirementsOf& missingRequirements);

    // The notification that the answer stands for, if any, and its body.
    Signal<QString, Value> confirmedSignal;
    Signal<QString, Value> cancelSignal;

    void setUpgradeVo(const Ref<UpgradePopupVo>& question);
    void setNpc(const Ref<NpcVo>& npc) { m_header->setNpc(npc); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close);

    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    void setMessage(const QString& message);
    static void showItem(const Ref<ShopItemRenderer>& card, const Ref<GameItemVO>& item);
    void confirm();
    void cancel();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_sound;
    const Ref<PopupHeaderUi> m_header;
    const Ref<Button> m_ok, m_cancel;
    const Ref<ShopItemRenderer> m_oldItem, m_newItem;
    const Ref<Container> m_icons = make<Container>(); // in the message
    Ref<UpgradePopupVo> m_question;
};
