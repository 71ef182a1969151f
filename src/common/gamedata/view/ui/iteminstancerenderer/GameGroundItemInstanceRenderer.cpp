/*
 * Shows a piece of ground only while it is carried. The first such rendering asks for the grass
 * picture; its arrival cuts the rhombus, joins it with the arrows and shows both. The result is
 * kept for later moves until the renderer is disposed.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/GameGroundItemInstanceRenderer.h"

#include "common/gamedata/view/ui/iteminstancerenderer/GameItemMoveRenderer.h"
#include "isoengine/model/vo/IsoEngineConfigurationVO.h"
#include "isoengine/ui/utils/GroundShapes.h"
#include "tessaly/geom/IsoMath.h"
#include "ui/assets/TypeLoaders.h"

#include <QPainter>

namespace {

constexpr auto GROUND = "static/images/ground.jpg";

/// Also with all that stands on it, as a group.
bool isCarried(const IsoEngineObjectVO& object)
{
    const auto group = object.group.lock();
    return object.isGhost || (group && group->isGhost);
}

} // namespace

Ref<gpu::Texture> cutGround(const QImage& grass, const Pt& footprint, int cellSize)
{
    const Pt size(footprint.x * cellSize, footprint.y * cellSize);
    // The corners go round the footprint. All are shifted right by size.y, so that the one
    // furthest left doesn't fall outside the image.
    QPolygonF outline;
    for (const Pt& corner : { Pt(), Pt(size.x, 0), size, Pt(0, size.y) })
        outline << IsoMath::isoToScreen(corner).flat() + QPointF(size.y, 0);
    QImage image(outline.boundingRect().size().toSize(), QImage::Format_ARGB32_Premultiplied);
    // A new image holds undefined pixels, and those outside the rhombus are never painted.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    // Puts the middle of a grass tile at x = size.y: with 60 and a picture 512 wide, it starts at
    // -196, and -196 + 256 = 60.
    painter.setBrushOrigin(size.y - grass.width() / 2, 0);
    painter.setPen(Qt::NoPen);
    painter.setBrush(grass);
    painter.drawPolygon(outline);
    return make<gpu::Texture>(image);
}

void GameGroundItemInstanceRenderer::render()
{
    if (!isCarried(*m_itemInstance.lock()))
        m_renderCallback(nullptr);
    else if (m_picture)
        m_renderCallback(m_picture);
    else
        m_loader->load(GROUND, Ref<IAssetListener>(this));
}

void GameGroundItemInstanceRenderer::assetLoaded(const QString& url, const Value& file)
{
    m_loader->unload(url);
    const QImage grass = loadedPicture(file);
    // Several renderings can ask before the file is there; only the first usable answer builds the
    // picture.
    if (m_picture || grass.isNull())
        return;
    const Pt& footprint = m_itemInstance->bounds;
    const int cellSize = m_options->gridCellSize;
    const auto ground = make<gpu::Image>(cutGround(grass, footprint, cellSize));
    // Takes back the shift from cutGround(): 3 cells of 20 give -60.
    ground->setX(-footprint.y * cellSize);
    m_picture = moveArrows(footprint, cellSize);
    m_picture->add(ground);
    // The item may have been put down while the file was loading.
    if (isCarried(*m_itemInstance.lock()))
        m_renderCallback(m_picture);
}

void GameGroundItemInstanceRenderer::dispose()
{
    if (m_loader)
        m_loader->removeAssetListener(Ref<IAssetListener>(this), GROUND);
    disposeDisplayObject(std::exchange(m_picture, {}));
    IsoEngineAbstractStateRenderer::dispose();
}
