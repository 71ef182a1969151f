#pragma once

#include "common/crafting/view/LootItemRenderer.h"

/// Shows one kind of a reward, a `SingleRewardVo`: icon, name and amount; of loot its picture and its own
/// name. It draws on a clip `MatchReward`, or on another one with the same children.
class MatchRewardRenderer : public WidgetRenderer {
public:
    explicit MatchRewardRenderer(const Ref<Clip>& clip = {});

protected:
    void render(const Value& reward) override;

    bool m_setGreySuccessColor = false; // what is gained is grey in place of green

private:
    void showLoot(const Ref<LootItemVo>& loot);

    const Ref<Clip> m_clip;
    Ref<LootItemRenderer> m_loot; // none until it is needed
};
