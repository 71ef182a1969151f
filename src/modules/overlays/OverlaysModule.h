#pragma once

#include "modulecore/ModuleCore.h"
#include "runtime/gpu/Sprite.h"

/// The names of the mediators that keep overlays over the stadium's objects.
namespace OverlaysDefines {
constexpr auto META_ICON_MEDIATOR_NAME = "MetaIconMediator"; // what can be collected; takes GPU overlays too
constexpr auto ITEM_INSTANCE_BUILDING_MEDIATOR_NAME = "ITEM_INSTANCE_BUILDING_MEDIATOR_NAME";
constexpr auto GIRD_ACTION_MEDIATOR_NAME = "GridActionOverlayMediator"; // the wheel of actions
} // namespace OverlaysDefines

/// Small views that are pinned to objects of the stadium.
class OverlaysModule : public ModuleCore {
public:
    static constexpr auto NAME = "OverlaysModule";

    /// The container holds the engine's view, which the overlays lie on.
    OverlaysModule(const QString& name, const QString& multitonKey, const Ref<gpu::Sprite>& container)
        : ModuleCore(name, multitonKey)
        , container(container)
    {
    }

    const Ref<gpu::Sprite> container;

protected:
    const Class* getStartupCommand() const override;
};
