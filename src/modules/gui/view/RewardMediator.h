#pragma once

#include "modules/gui/GuiModule.h"
#include "modules/gui/view/ui/RewardUis.h"
#include "modules/sound/SoundUi.h"

/// Lets rewards pop out of buildings and fly to their counters in the HUD. A reward counts when it is
/// collected, which the reward model is told of.
class RewardMediator : public Mediator {
public:
    static constexpr auto NAME = "RewardMediator";

    /// The container lies in the GPU tree, above the stadium.
    RewardMediator(const Ref<GuiModule>& module, const Ref<gpu::Sprite>& container);

protected:
    void onRemove() override;

private:
    void showPiece(const Ref<SingleRewardVo>& piece);
    void showLoot(const Ref<SingleRewardVo>& loot);
    void fly(const Ref<SingleRewardVo>& piece, const Ref<IRenderer>& renderer, int direction, SoundUi* sound);
    void collected(const Ref<IRewardUi>& view);

    void add(const Ref<IRewardUi>& view, const RewardSpawn& spawn);
    void addText(const RewardSpawn& spawn);
    void keepClear(const Ref<BonusUi>& text);
    void remove(const Ref<IRewardUi>& view);
    void placeAll();
    /// The point of the screen above the piece's item; none if it can't be seen anywhere.
    std::optional<QPointF> anchorOf(const SingleRewardVo& piece) const;
    void setSounds();

    const Ref<gpu::Sprite> m_container;
    const Ref<SoundUi> m_coins, m_contracts, m_loot;
    std::vector<Ref<IRewardUi>> m_views; // in the order in which they came
    double m_lastStart = 0; // of a flying piece
};
