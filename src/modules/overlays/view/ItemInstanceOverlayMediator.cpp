/*
 * Keeps a map from stadium objects to overlays and places each overlay at its object's point on
 * the screen. Notifications about the camera, moving objects or a new screen size place them all
 * again; a removed object or a change of user takes overlays away. While at least one entry
 * blocks, an invisible cover at the bottom of the container takes the input. The cover follows
 * from the map, so it is updated after every change there.
 */
#include "modules/overlays/view/ItemInstanceOverlayMediator.h"

#include "common/userdata/UserDataDefines.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/common/IsoEngineModes.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "modules/gui/GuiDefines.h"
#include "runtime/app/Application.h"

namespace {

/// Leaves room for the overlay on both sides of its point.
double inside(double position, double size, double screen)
{
    // With size 100 on a screen of 800, 750 becomes 700 and 30 becomes 100. If the screen is
    // narrower than twice the size, the lower bound wins.
    return std::max(std::min(position, screen - size), size);
}

} // namespace

ItemInstanceOverlayMediator::ItemInstanceOverlayMediator(
    const QString& name, const Ref<Container>& container, const Ref<gpu::Sprite>& gpuContainer)
    : Mediator(name)
    , m_container(container)
    , m_gpuContainer(gpuContainer)
{
    using P = PointerEvent;
    const EventDispatcher::Listener swallow = [](Event& event) { event.stopImmediatePropagation(); };
    for (const char* type : { P::MOUSE_MOVE, P::MOUSE_DOWN, P::MOUSE_UP, P::TOUCH_BEGIN, P::TOUCH_MOVE,
             P::TOUCH_END, P::TOUCH_OVER, P::TOUCH_OUT, P::TOUCH_ROLL_OUT, P::TOUCH_TAP })
        m_cover->on(type, swallow);

    for (const char* name : { IsoEngineDefines::INFO_PANNING_VIEW, IsoEngineDefines::INFO_OBJECT_MOVING,
             IsoEngineDefines::INFO_VIEW_MOVED, IsoEngineDefines::INFO_ZOOM_LEVEL_CHANGED })
        hear(name, { this, &ItemInstanceOverlayMediator::placeAll });
    hear(GuiDefines::INFO_RESIZE, { this, &ItemInstanceOverlayMediator::resize });
    hear(IsoEngineDefines::INFO_OBJECT_REMOVED, { this, &ItemInstanceOverlayMediator::objectRemoved });
    hear(UserDataDefines::INFO_CHANGING_CURRENT_USER, { this, &ItemInstanceOverlayMediator::clear });
}

void ItemInstanceOverlayMediator::objectRemoved(const Ref<IsoEngineObjectNotificationVO>& removal)
{
    removeOverlay(removal->object);
}

void ItemInstanceOverlayMediator::resize()
{
    drawCover();
    placeAll();
}

void ItemInstanceOverlayMediator::addOverlay(const Ref<IsoEngineObjectVO>& object,
    const Ref<AbstractItemInstanceOverlay>& overlay, bool blockInteraction, bool keepInsideScreen)
{
    // This destructs the object's earlier overlay, even if the missing grid then keeps the new one
    // from being taken. To add the same overlay again, remove it first with destruct set to false.
    removeOverlay(object);
    const auto grid = find<IsoEngineGridProxy>();
    if (!grid || !grid->grid())
        return;
    // The key is a bare pointer; the Ref inside the entry keeps the object alive as long as the
    // key is in use.
    const Entry& entry = m_overlays[object.get()] = { object, overlay, blockInteraction };
    // Placed before it is added, so it doesn't appear at an old position. Keeping it inside the
    // screen applies to this placing only: placeAll() uses the object's plain point.
    place(entry, keepInsideScreen);
    if (m_gpuContainer && overlay->isGpuOverlay())
        m_gpuContainer->add(overlay->displayObject());
    else
        m_container->add(overlay->displayObject());
    updateCover();
}

void ItemInstanceOverlayMediator::place(const Entry& entry, bool keepInsideScreen) const
{
    const auto engine = find<IsoEngineMediator>();
    QPointF point = engine->getIScreenCoordinates(entry.object, IsoEngineCoordinatesDefines::TOP_CENTER);
    if (keepInsideScreen) {
        const Stage& stage = Application::get().stage();
        point = { inside(point.x(), entry.overlay->width(), stage.stageWidth()),
            inside(point.y(), entry.overlay->height(), stage.stageHeight()) };
    }
    entry.overlay->setPosition(point, engine->ui()->currentZoom());
}

void ItemInstanceOverlayMediator::placeAll() const
{
    for (const auto& [object, entry] : m_overlays)
        place(entry);
}

void ItemInstanceOverlayMediator::removeOverlay(const Ref<IsoEngineObjectVO>& object, bool destruct)
{
    const auto found = m_overlays.find(object.get());
    if (found == m_overlays.end())
        return;
    // Holds the overlay beyond the erase, which drops the map's reference. The object parameter
    // may itself refer into the erased entry, as it does from clear(), so it must not be used
    // after that.
    const auto overlay = found->second.overlay;
    m_overlays.erase(found);
    updateCover();
    overlay->displayObject()->removeFromParent();
    if (destruct)
        overlay->destruct();
}

Ref<AbstractItemInstanceOverlay> ItemInstanceOverlayMediator::getOverlay(
    const Ref<IsoEngineObjectVO>& object) const
{
    const auto found = m_overlays.find(object.get());
    return found == m_overlays.end() ? nullptr : found->second.overlay;
}

void ItemInstanceOverlayMediator::clear()
{
    // removeOverlay() erases from the map, so the loop takes the first entry anew each time
    // instead of keeping an iterator.
    while (!m_overlays.empty())
        removeOverlay(m_overlays.begin()->second.object);
}

void ItemInstanceOverlayMediator::setVisible(bool visible)
{
    // Overlays stay in the map and are still placed while hidden, so they are in the right spot
    // when shown again. The cover is hidden along with its container.
    m_container->setVisible(visible);
    if (m_gpuContainer)
        m_gpuContainer->setVisible(visible);
}

void ItemInstanceOverlayMediator::updateCover()
{
    const bool blocks
        = std::ranges::any_of(m_overlays, [](const auto& entry) { return entry.second.blocks; });
    if (!blocks)
        m_cover->removeFromParent();
    else if (!m_cover->parent()) {
        drawCover();
        // Index 0 puts the cover beneath the overlays of this container, which stay reachable.
        m_container->insert(m_cover, 0);
    }
}

void ItemInstanceOverlayMediator::drawCover()
{
    const Stage& stage = Application::get().stage();
    // Zero alpha keeps the cover invisible; the shape is there just to be hit.
    m_cover->canvas().clear().fill(0, 0).rectangle({ 0, 0, stage.stageWidth(), stage.stageHeight() });
}
