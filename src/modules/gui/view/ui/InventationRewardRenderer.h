#pragma once

#include "common/gamedata/model/vo/GameItemVO.h"
#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// The card of an `InventationRewardVo`: what it brings, and how many friends are missing.
class InventationRewardRenderer : public WidgetRenderer, public ISelectable {
public:
    using ItemById = std::function<Ref<GameItemVO>(const QString&)>;
    using CountJoined = std::function<int()>;

    InventationRewardRenderer(const ItemById& getGameItemById, const CountJoined& countJoined);
    void setSelected(bool) override { } // it stands in the middle

protected:
    void render(const Value& tier) override;

private:
    Ref<Clip> clip() const { return displayObject().as<Clip>(); }

    const ItemById m_getGameItemById;
    const CountJoined m_countJoined;
    const Ref<ImageRenderer> m_picture;
};
