#pragma once

#include "isoengine/ui/states/IsoEngineAbstractStateRenderer.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/gpu/Texture.h"

/// The grass of a footprint: a rhombus cut out of the picture, which repeats.
Ref<gpu::Texture> cutGround(const QImage& grass, const Pt& footprint, int cellSize);

/// Shows a piece of ground, with arrows around it, while it follows the finger. One that lies in its place is
/// part of the surroundings.
class GameGroundItemInstanceRenderer : public IsoEngineAbstractStateRenderer, public IAssetListener {
public:
    void render() override;
    void dispose() override;

    void assetLoaded(const QString& url, const Value& file) override;
    void assetError(const QString&) override { } // the next rendering asks again

private:
    Ref<gpu::Sprite> m_picture; // once it was needed
};
