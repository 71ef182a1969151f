#pragma once

#include "modulecore/ModuleCore.h"
#include "runtime/gpu/Sprite.h"

/// Everything modal on the screen. Classic popups and what dims the screen behind them are its children;
/// those of the GPU tree go into its container, which is handed over later if there is no GPU tree yet.
class PopupModule : public ModuleCore {
public:
    static constexpr auto NAME = "PopupModule";

    explicit PopupModule(const QString& multitonKey, const Ref<gpu::Sprite>& container = {})
        : ModuleCore(NAME, multitonKey)
        , container(container)
    {
    }

    const Ref<gpu::Sprite> container;
    const QString& multitonKey() const { return key(); }

protected:
    const Class* getStartupCommand() const override;
};
