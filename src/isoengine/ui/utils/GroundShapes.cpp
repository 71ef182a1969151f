/*
 * Lays rectangles flat on the ground by projecting their corners from iso to screen coordinates;
 * pictures can also be turned by shifting which point of the texture each corner shows.
 */
#include "isoengine/ui/utils/GroundShapes.h"

#include "tessaly/geom/IsoMath.h"

namespace {

void layDown(gpu::Surface& surface, double width, double length)
{
    // Corners 0 to 3 are (0, 0), (width, 0), (0, length) and (width, length).
    for (int corner = 0; corner < 4; ++corner)
        surface.setCorner(corner, IsoMath::isoToScreen({ corner % 2 * width, corner / 2 * length }).flat());
}

} // namespace

IsoQuad::IsoQuad(const Pt& size, uint32_t color, double scale)
    : Quad(0, 0, color)
{
    layDown(*this, size.x * scale, size.y * scale);
}

IsoImage::IsoImage(const Ref<gpu::Texture>& texture, const Pt& size, int rotation)
    : Image(texture)
{
    layDown(*this, size.x, size.y);
    if (rotation < 1 || rotation > 3)
        return;
    constexpr int AROUND[] = { TOP_LEFT, TOP_RIGHT, BOTTOM_RIGHT, BOTTOM_LEFT };
    const QPointF points[] = { { 0, 0 }, { 1, 0 }, { 1, 1 }, { 0, 1 } };
    // With a rotation of 1 the top left corner shows the texture's point (1, 0), its top right.
    for (int i = 0; i < 4; ++i)
        setTexturePoint(AROUND[i], points[(i + rotation) % 4]);
}

void disposeDisplayObject(const Ref<Node>& displayObject)
{
    if (!displayObject)
        return;
    displayObject->removeFromParent();
    displayObject->dispose();
}
