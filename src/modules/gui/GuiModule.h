#pragma once

#include "modulecore/ModuleCore.h"
#include "runtime/gpu/Sprite.h"

/// The HUD around the stadium. It is the display container of buttons and panels; rewards fly in the one of
/// the GPU tree that the stadium stands in.
class GuiModule : public ModuleCore {
public:
    static constexpr auto NAME = "GuiModule";

    GuiModule(const QString& name, const QString& key, const Ref<gpu::Sprite>& container)
        : ModuleCore(name, key)
        , container(container)
        , multitonKey(key)
    {
    }

    const Ref<gpu::Sprite> container;
    const QString multitonKey;

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;
};
