#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/WrappingRenderer.h"
#include "runtime/gpu/Sprite.h"

/// Four arrows on the ground around a footprint, which say that the item can be moved.
Ref<gpu::Sprite> moveArrows(const Pt& footprint, int cellSize);

/// Puts arrows around an item while it follows the finger.
class GameItemMoveRenderer : public WrappingRenderer {
public:
    using WrappingRenderer::WrappingRenderer;

    void dispose() override;

protected:
    void showPicture(const Ref<Node>& picture) override;

private:
    Ref<gpu::Sprite> m_frame; // the arrows with the picture on top
};
