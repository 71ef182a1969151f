#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"
#include "isoengine/ui/states/IIsoEngineObjectRenderer.h"
#include "ui/assets/AssetLoader.h"

/// What the renderers of items have in common. Those that replace `init` or `dispose` call these too.
class IsoEngineAbstractStateRenderer : public IIsoEngineObjectRenderer {
public:
    void init(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options,
        const Content& showContent) override
    {
        const auto item = object.as<IsoEngineItemInstanceVO>();
        if (!item)
            throw ArgumentError("only items can be drawn here, not " + object->toString());
        m_itemInstance = item;
        m_options = options;
        m_loader = &AssetLoader::instance();
        m_renderCallback = showContent;
    }
    void render() override { }
    void setPosition(double, double, double) override { }
    void dispose() override
    {
        m_itemInstance = nullptr;
        m_options = nullptr;
        m_loader = nullptr;
        m_renderCallback = {};
    }

protected:
    Weak<IsoEngineItemInstanceVO> m_itemInstance; // which holds the sprite, and so the renderer
    Ref<IsoEngineConfigurationVO> m_options;
    Ref<AssetLoader> m_loader;
    Content m_renderCallback;
};
