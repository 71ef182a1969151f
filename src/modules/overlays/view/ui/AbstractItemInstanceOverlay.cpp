/*
 * Wraps a classic or GPU view as an overlay that its mediator can place and remove. Subclasses may
 * override size, placing and cleanup; here the zoom is ignored and the view keeps its scale.
 */
#include "modules/overlays/view/ui/AbstractItemInstanceOverlay.h"

#include "runtime/clip/Clip.h"
#include "runtime/gpu/Quad.h"
#include "runtime/gpu/Sprite.h"

AbstractItemInstanceOverlay::AbstractItemInstanceOverlay(const Ref<Node>& displayObject)
    : m_displayObject(displayObject)
{
    displayObject->setTouchable(false);
    if (const auto clip = displayObject.as<Clip>())
        clip->goToAndStop(1);
}

bool AbstractItemInstanceOverlay::isGpuOverlay() const
{
    return m_displayObject.as<gpu::Sprite>() || m_displayObject.as<gpu::Surface>();
}

void AbstractItemInstanceOverlay::setPosition(QPointF point, double)
{
    m_displayObject->setPosition(point.x(), point.y());
}

void AbstractItemInstanceOverlay::destruct()
{
    // Only GPU views are disposed of explicitly; a classic one is just let go.
    if (isGpuOverlay())
        m_displayObject->dispose();
}
