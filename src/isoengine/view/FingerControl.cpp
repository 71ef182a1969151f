/*
 * Sorts the touches on the view: two fingers go to the camera as a pinch, one runs through begin,
 * move and end. Whether begin sets m_panStart decides what moves do: with it they pan the camera,
 * without it they carry the ghost. m_hasPanned and m_isDoubleTap keep end from telling a tap after
 * a pan, a pinch or the second half of a double tap.
 */
#include "isoengine/view/FingerControl.h"

#include "isoengine/model/IsoEngineActionProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "runtime/gpu/Layer.h"
#include "runtime/time/Clock.h"

namespace {

constexpr double TAP_RADIUS = 50; // squared, in pixels of the stage

} // namespace

FingerControl::FingerControl(
    const Notifier& engine, const Ref<IsoView>& view, const Ref<CameraControl>& camera)
    : m_view(view)
    , m_camera(camera)
    , m_engine(engine.find<IsoEngineProxy>())
    , m_action(engine.find<IsoEngineActionProxy>())
    , m_grid(engine.find<IsoEngineGridProxy>())
{
}

void FingerControl::touched(gpu::TouchEvent& event)
{
    const auto touches = event.touchesOn(*m_view->displayObject());
    if (touches.size() == 2) {
        m_camera->pinch(touches[0], touches[1]);
        m_hasPanned = true; // the last finger that goes must not select or buy anything
    }
    if (touches.size() != 1)
        return;
    const auto& touch = touches.front();
    if (touch.phase == gpu::Touch::Phase::Began)
        begin(touch);
    else if (touch.phase == gpu::Touch::Phase::Moved)
        move(touch);
    else if (touch.isOver())
        end(touch, event.shift);
}

/// On the ghost it carries the ghost, anywhere else it moves the ground.
void FingerControl::begin(const gpu::Touch& touch)
{
    m_camera->grab();
    m_panStart.reset();
    m_hasPanned = false;
    m_isDoubleTap = Clock::get().now() - m_ghostSince < DOUBLE_TAP;
    const auto& ghost = m_action->actionObject();
    const auto cell = cellUnder(touch);
    if (ghost && cell && ghost->covers(cell->x(), cell->y()))
        m_carriedTo = *cell; // a tap must not shift it
    else
        m_panStart = touch.global;
}

void FingerControl::move(const gpu::Touch& touch)
{
    if (m_panStart) {
        const QPointF way = touch.global - *m_panStart;
        // Once set it stays, even if the finger comes back. The limit is a square: 7 pixels (49)
        // are still a tap, 8 (64) are not.
        m_hasPanned = m_hasPanned || QPointF::dotProduct(way, way) > TAP_RADIUS;
        m_camera->draw(touch);
        return;
    }
    const auto cell = cellUnder(touch);
    if (!cell || cell == m_carriedTo)
        return;
    m_carriedTo = *cell;
    // Whoever carries the ghost on wants to put it down, so the end counts as a tap again.
    m_isDoubleTap = false;
    if (m_action->actionObject())
        carriedSignal.dispatch(*cell);
}

void FingerControl::end(const gpu::Touch& touch, bool shift)
{
    m_camera->letGo();
    m_panStart.reset();
    const auto cell = cellUnder(touch);
    // The camera has been let go by now in either case; a touch that was broken off tells neither
    // a pan nor a tap.
    if (!cell || touch.phase != gpu::Touch::Phase::Ended)
        return;
    if (std::exchange(m_hasPanned, false))
        pannedSignal.dispatch();
    else if (!m_isDoubleTap || !m_action->actionObject())
        tappedSignal.dispatch(*cell, shift);
}

void FingerControl::forget()
{
    // Without m_panStart, a further move would count as carrying the ghost, so the touches are
    // cleared too.
    m_panStart.reset();
    if (const auto layer = gpu::Layer::current())
        layer->clearTouches();
}

void FingerControl::guardNewGhost() { m_ghostSince = Clock::get().now(); }

std::optional<QPoint> FingerControl::cellUnder(const gpu::Touch& touch) const
{
    const auto& grid = m_grid->grid();
    if (!grid)
        return {};
    const Pt point = m_view->localToIso(touch.locationIn(*m_view->displayObject()));
    const double cellSize = m_engine->options()->gridCellSize;
    // Needs floor, as a cast rounds towards zero: with cells of 20 and an origin at -3, an x of
    // -50 gives floor(-2.5) = -3 and so position 0. The result may lie outside the grid.
    return QPoint(int(std::floor(point.x / cellSize) - grid->origin.x()),
        int(std::floor(point.y / cellSize) - grid->origin.y()));
}
