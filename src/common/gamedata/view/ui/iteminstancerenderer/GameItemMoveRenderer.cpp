/*
 * Puts four arrows around an item while GameItemInstanceGroupVO::isTaken holds for it, and
 * otherwise hands on the wrapped renderer's picture as it is. That state is looked at when a
 * picture arrives, so showPicture is where m_frame is built, reused or disposed of. The picture in
 * the frame still belongs to the wrapped renderer.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemMoveRenderer.h"

#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/ui/utils/GroundShapes.h"
#include "runtime/files/Folders.h"
#include "tessaly/geom/IsoMath.h"

Ref<gpu::Sprite> moveArrows(const Pt& footprint, int cellSize)
{
    static const auto& arrow
        = *new Ref(make<gpu::Texture>(QImage(pathOfAddress("app:/assets/iso/arrow.png"))));
    const double width = footprint.x, depth = footprint.y;
    // A footprint of 3 by 2 gives the cells (3, 0.5), (1, 2), (-1, 0.5) and (1, -1): just outside
    // each side, at its middle.
    const std::pair<Pt, int> places[] { { { width, (depth - 1) / 2 }, 0 }, { { (width - 1) / 2, depth }, 3 },
        { { -1, (depth - 1) / 2 }, 2 }, { { (width - 1) / 2, -1 }, 1 } };
    const auto arrows = make<gpu::Sprite>();
    for (const auto& [cell, turns] : places) {
        const auto plate = make<IsoImage>(arrow, Pt(cellSize, cellSize), turns);
        const QPointF place = IsoMath::isoToScreen(cell).flat() * cellSize;
        plate->setPosition(place.x(), place.y());
        arrows->add(plate);
    }
    return arrows;
}

void GameItemMoveRenderer::showPicture(const Ref<Node>& picture)
{
    if (!GameItemInstanceGroupVO::isTaken(m_itemInstance.lock())) {
        // Leaves the frame first, so that disposing of the arrows can't reach a picture which is
        // still to be shown.
        if (m_frame && picture)
            picture->removeFromParent();
        disposeDisplayObject(std::exchange(m_frame, {}));
        m_renderCallback(picture);
        return;
    }
    if (!m_frame)
        m_frame = moveArrows(m_itemInstance->bounds, m_options->gridCellSize);
    if (picture)
        m_frame->add(picture);
    m_renderCallback(m_frame);
}

void GameItemMoveRenderer::dispose()
{
    WrappingRenderer::dispose(); // takes its picture with it
    disposeDisplayObject(std::exchange(m_frame, {}));
}
