#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "modules/gui/view/ui/IconButton.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// The card of an item that can be bought, or of one that lies in the stock (`InventoryItemVo`).
class ShopItemRenderer : public WidgetRenderer {
public:
    using RequirementsOf = std::function<Ref<RequirementVo>(const Ref<GameItemVO>&)>;

    /// Its skin is made like the clip `ShopItem`. `forcesReward` shows what the item brings also while it
    /// can't be had, and never how long it is built.
    ShopItemRenderer(const RequirementsOf& requirements, const RequirementsOf& missingRequirements,
        const Ref<SoundPlayer>& clickSound = {}, const Ref<Clip>& skin = {}, bool forcesReward = false);

    /// The item was chosen: the card's data.
    Signal<Value> placeSignal;

    void dispose() override;

protected:
    void render(const Value& item) override;

private:
    void showStock(int count);
    void showOffer(const Ref<GameItemVO>& item);
    void showProduction(const GameItemVO& item);
    void showBuildingTime(const GameItemVO& item);
    void setAvailable(bool isAvailable, const QString& condition = {});
    void setPrice(const QString& label, const QString& icon);
    void choose(PointerEvent& event);

    Ref<Clip> clip() const { return displayObject().as<Clip>(); }
    bool isClickable() const { return displayObject()->buttonMode(); }

    const RequirementsOf m_requirements, m_missingRequirements;
    const bool m_forcesReward;
    Ref<IconButton> m_button; // may be missing
    Ref<ImageRenderer> m_picture;
};
