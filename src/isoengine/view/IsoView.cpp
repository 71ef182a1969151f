/*
 * Implements a camera as nested containers: the root takes touches, the zoom container inside it
 * scales, and the main container within that is shifted by the negative of the point looked at.
 * Aiming only stores m_target and raises m_invalidated; render() then makes the target current and
 * dispatches MOVE. Zooming around another point and the two resets shift the main container
 * directly, without that event.
 */
#include "isoengine/view/IsoView.h"

#include "isoengine/IsoEngineInternalDefines.h"
#include "runtime/time/Tween.h"
#include "tessaly/events/IsoEvent.h"
#include "tessaly/geom/IsoMath.h"

/// Takes touches wherever the view is, also where nothing is seen.
class IsoView::Root : public gpu::Sprite {
public:
    QSizeF size;

protected:
    bool hitsSelf(QPointF point) const override { return holds({ QPointF(), size }, point); }
};

IsoView::IsoView()
    : m_root(make<Root>())
{
    m_root->add(zoomContainer);
    zoomContainer->add(m_main);
    m_main->add(m_sceneContainer);
}

Ref<Container> IsoView::displayObject() const { return m_root; }

void IsoView::describe(Description& d)
{
    d.property("currentX", &IsoView::currentX, &IsoView::setCurrentX);
    d.property("currentY", &IsoView::currentY, &IsoView::setCurrentY);
    d.property("middleX", &IsoView::middleX, &IsoView::setMiddleX);
    d.property("middleY", &IsoView::middleY, &IsoView::setMiddleY);
    d.property("currentZoom", &IsoView::currentZoom, &IsoView::setCurrentZoom);
}

const Ref<gpu::Sprite>& IsoView::backgroundContainer()
{
    // Made at the first call and put at index 0, below the scene container that the constructor
    // added.
    if (!m_background) {
        m_background = make<gpu::Sprite>();
        m_main->insert(m_background, 0);
    }
    return m_background;
}

const Ref<gpu::Sprite>& IsoView::foregroundContainer()
{
    if (!m_foreground) {
        m_foreground = make<gpu::Sprite>();
        m_main->add(m_foreground);
    }
    return m_foreground;
}

void IsoView::setSize(double width, double height)
{
    // Has to run before m_zoomCoords changes: it brings the pivot back to the old middle, so that
    // m_current is the point seen there. Moving the container to the new middle then carries that
    // point along.
    zoomAround(m_zoomCoords); // what is seen in the middle stays there
    m_size = { roundHalfUp(width), roundHalfUp(height) };
    m_root->size = m_size;
    m_zoomCoords = { roundHalfUp(m_size.width() / 2), roundHalfUp(m_size.height() / 2) };
    zoomContainer->setPosition(m_zoomCoords.x(), m_zoomCoords.y());
    dispatch(*make<IsoEvent>(IsoEvent::RESIZE));
}

void IsoView::zoomAround(QPointF point)
{
    if (point != pivot())
        Tween::stopAll(zoomContainer); // a glide to the middle would take all that is seen along
    // Pixels of the view become units of the world by dividing by the zoom. With the pivot at
    // (400, 300), the new point at (500, 300) and a zoom of 2, the way is (50, 0): the container
    // goes 100 pixels right, its content 50 units left, which is 100 pixels on the screen, so the
    // picture stays.
    const QPointF way = (point - pivot()) / currentZoom();
    zoomContainer->setPosition(point.x(), point.y());
    // The target is shifted by the same way, so an aim that still waits for its render keeps its
    // distance from the current point.
    m_target.x += way.x();
    m_target.y += way.y();
    lookAt({ m_current.x + way.x(), m_current.y + way.y(), m_current.z });
}

void IsoView::lookAt(const Pt& point)
{
    m_current = point;
    m_main->setPosition(-point.x, -point.y);
}

void IsoView::aim(double Pt::*axis, double value)
{
    if (value == m_current.*axis)
        return;
    // Only this axis is replaced. Without autoUpdate, setting x and then y gives one move to both
    // at the next render. Unless precise values are wanted, 10.5 becomes 11.
    m_target.*axis = rounded(value);
    m_invalidated = true;
    if (autoUpdate)
        render();
}

void IsoView::moveTo(double x, double y)
{
    m_target = { x, y, m_current.z };
    m_invalidated = true;
    // Rendered at once, whatever autoUpdate says.
    render();
}

void IsoView::centerOnPt(const Pt& point, bool isIso)
{
    const Pt seen = isIso ? IsoMath::isoToScreen(point) : point;
    m_target = { rounded(seen.x), rounded(seen.y), rounded(seen.z) };
    m_invalidated = true;
    render();
}

void IsoView::resetMainContainer()
{
    using namespace IsoEngineInternalDefines;
    m_target = { 0, GRID_CELL_SIZE * GRID_SECTOR_SIZE };
    lookAt(m_target);
}

void IsoView::reset()
{
    setCurrentZoom(1);
    setSize(width(), height());
    // Comes after setSize(), whose zoomAround() may add to m_target and m_current.
    m_target = {};
    lookAt(m_target);
}

Pt IsoView::localToIso(QPointF point) const
{
    // The way over global coordinates takes both the zoom and the camera's shift out of the point
    // before it is projected back.
    const QPointF seen = m_main->toLocal(m_root->toGlobal(point));
    return IsoMath::screenToIso({ seen.x(), seen.y() });
}

QPointF IsoView::isoToLocal(const Pt& point) const
{
    return m_main->toGlobal(IsoMath::isoToScreen(point).flat());
}

void IsoView::render(bool all)
{
    // The flag is cleared before MOVE is dispatched, so a listener that sets a new aim raises it
    // again for a later render, and one that calls render() doesn't start the same move twice.
    if (std::exchange(m_invalidated, false))
        validatePosition();
    if (all)
        for (const auto& scene : std::vector(m_scenes))
            scene->render();
    if (!m_scenes.empty())
        for (const Class* renderer : m_viewRenderers)
            renderer->make().as<IViewRenderer>()->renderView(*this);
}

void IsoView::validatePosition()
{
    const auto moved = make<IsoEvent>(IsoEvent::MOVE);
    moved->propName = "currentPt";
    // Copied before lookAt() overwrites m_current.
    moved->oldValue = m_current.clone();
    lookAt(m_target);
    moved->newValue = m_current.clone();
    dispatch(*moved);
}

void IsoView::addSceneAt(const Ref<IsoScene>& scene, int index)
{
    if (containsScene(scene))
        throw ArgumentError("IsoView instance already contains parameter scene");
    // An index out of range is clamped: with three scenes, 9 becomes 3 and -1 becomes 0.
    m_scenes.insert(m_scenes.begin() + std::clamp(index, 0, numScenes()), scene);
    m_sceneContainer->insert(scene->container(), index);
}

Ref<IsoScene> IsoView::getSceneById(const QString& id) const
{
    const auto found = std::ranges::find_if(m_scenes, [&](const auto& scene) { return scene->id() == id; });
    return found == m_scenes.end() ? Ref<IsoScene>() : *found;
}

int IsoView::getSceneIndex(const Ref<IsoScene>& scene) const
{
    const auto found = std::ranges::find(m_scenes, scene);
    return found == m_scenes.end() ? -1 : int(found - m_scenes.begin());
}

Ref<IsoScene> IsoView::removeScene(const Ref<IsoScene>& scene)
{
    // Holds its own reference, since the parameter may refer to the very element of m_scenes that
    // is erased in the next step.
    const Ref<IsoScene> removed = scene;
    if (!std::erase(m_scenes, removed))
        return {};
    m_sceneContainer->remove(removed->container());
    return removed;
}

void IsoView::removeAllScenes()
{
    m_scenes.clear();
    m_sceneContainer->removeAll();
}

std::vector<Ref<IsoScene>> IsoView::getInvalidatedScenes() const
{
    std::vector<Ref<IsoScene>> found;
    std::ranges::copy_if(m_scenes, std::back_inserter(found), &IsoScene::isInvalidated);
    return found;
}

void IsoView::setViewRenderers(const std::vector<const Class*>& types)
{
    m_viewRenderers = types;
    // The next render therefore dispatches a MOVE even if the camera has no new aim.
    m_invalidated = true;
    if (autoUpdate)
        render();
}
