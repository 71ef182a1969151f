#pragma once

#include "ui/components/WidgetRenderer.h"
#include "ui/images/ImageRenderer.h"

/// The card of a building that can be had now, or no longer.
class BuildingRewardRenderer : public WidgetRenderer, public ISelectable {
public:
    using IsLocked = std::function<bool()>;

    explicit BuildingRewardRenderer(const IsLocked& isLocked = {});

    void setSelected(bool) override { } // the carousel's middle says it

protected:
    void render(const Value& item) override;

private:
    const Ref<Clip> m_clip;
    const IsLocked m_isLocked;
    const Ref<ImageRenderer> m_picture;
};
