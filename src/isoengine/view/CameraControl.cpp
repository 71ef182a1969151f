/*
 * Turns drags, pinches and zoom steps into camera moves on one view. pan and keepInLimits go
 * through lookAt, which clamps the wanted point and tells movedSignal. A drag runs from grab
 * through draw to letGo, which may hand over to coast for the following frames. A pinch calculates
 * from the zoom and distance kept in m_pinch, while zoomTo runs a tween on the view's currentZoom.
 */
#include "isoengine/view/CameraControl.h"

#include "isoengine/IsoEngineInternalDefines.h"
#include "runtime/time/Clock.h"

namespace {

constexpr double ZOOM_TIME = 0.5; // seconds
constexpr double COASTS_AFTER = 50; // ms at most between the last move and letting go
constexpr double FRICTION = 0.9; // what is left of the velocity after a frame
constexpr double STANDSTILL = 3; // the square of a velocity

double withinZoomLimits(double zoom)
{
    return std::max(IsoEngineInternalDefines::MAX_ZOOM_OUT_FACTOR(),
        std::min(zoom, IsoEngineInternalDefines::MAX_ZOOM_IN_FACTOR()));
}

/// Between two ends, which are brought to whole numbers inside. If they have changed sides, the camera stands
/// in the middle.
double withinEnds(double wish, double low, double high)
{
    // Calculated ends can miss a whole number by a rounding error: without this, a low end of
    // 10.0000001 would become 11 instead of 10.
    constexpr double NOISE = 1e-6;
    // Happens when the view shows more than the limits hold; ends of 300 and -101 give 99.
    if (low > high)
        return std::trunc((low + high) / 2);
    return std::max(std::ceil(low - NOISE), std::min(wish, std::floor(high + NOISE)));
}

} // namespace

CameraControl::CameraControl(const Ref<IsoView>& view)
    : m_view(view)
{
}

void CameraControl::pan(QPointF way)
{
    // The way is in screen pixels, hence the division. What trunc cuts off joins the next step, or
    // slow drags would get stuck: from 0, two steps of 0.6 give 0 with a rest of 0.6, then 1 with
    // a rest of 0.2.
    const QPointF wish = m_view->currentPt().flat() + way / m_view->currentZoom() + m_rest;
    const QPointF whole(std::trunc(wish.x()), std::trunc(wish.y()));
    m_rest = wish - whole;
    lookAt(whole);
}

void CameraControl::keepZoomInLimits()
{
    const double zoom = withinZoomLimits(m_view->currentZoom());
    // Also ends a circle: zoomingSignal leads back here through the mediator, and by then the zoom
    // fits.
    if (zoom == m_view->currentZoom())
        return;
    m_view->setCurrentZoom(zoom);
    zoomingSignal.dispatch();
}

void CameraControl::lookAt(QPointF point)
{
    if (!m_limits)
        return;
    // The camera points at which an edge of the limits lies on the view's edge.
    const double zoom = m_view->currentZoom();
    // With a pivot at x 500, a zoom of 2, a view 1000 wide and limits from -2048 to 2048, the
    // camera may go from -2048 + 250 = -1798 to 2048 - 250 = 1798.
    const QPointF pivot(m_view->zoomContainer->x(), m_view->zoomContainer->y());
    const QPointF first = m_limits->topLeft() + pivot / zoom;
    const QPointF last
        = m_limits->bottomRight() + (pivot - QPointF(m_view->width(), m_view->height())) / zoom;
    m_view->moveTo(withinEnds(point.x(), first.x(), last.x()), withinEnds(point.y(), first.y(), last.y()));
    movedSignal.dispatch();
}

void CameraControl::grab()
{
    m_view->displayObject()->off(Node::ENTER_FRAME, this, &CameraControl::coast);
    m_velocity.reset();
    m_way = {};
    m_lastMeasure = Clock::get().now();
    m_rest = {};
}

void CameraControl::draw(const gpu::Touch& finger)
{
    m_lastMove = Clock::get().now();
    m_way += finger.movement();
    // Waits for about one frame, less 1 ms for frames that come a little early; at 50 frames a
    // second that is 19 ms.
    if (m_lastMove - m_lastMeasure > 1000 / Clock::get().frameRate() - 1)
        measure();
    pan(-finger.movement());
}

/// Takes in how far the finger went in a frame.
void CameraControl::measure()
{
    // Smooths out jerks: a velocity of 10 and a way of 20 give 0.1 * 20 + 0.9 * 10 = 11.
    m_velocity = m_velocity ? 0.1 * m_way + 0.9 * *m_velocity : m_way;
    m_way = {};
    m_lastMeasure = m_lastMove;
}

void CameraControl::letGo()
{
    // A quick flick can end before a frame was measured, and the next condition needs a value. A
    // finger that didn't move gives a null velocity and no coasting.
    if (!m_velocity)
        measure();
    if (!m_velocity->isNull() && Clock::get().now() - m_lastMove <= COASTS_AFTER)
        m_view->displayObject()->on(Node::ENTER_FRAME, this, &CameraControl::coast);
}

void CameraControl::coast()
{
    pan(-*m_velocity);
    *m_velocity *= FRICTION;
    // A velocity of 10 falls to 9, then 8.1, and in the 17th frame below the root of 3, where it
    // ends.
    if (QPointF::dotProduct(*m_velocity, *m_velocity) >= STANDSTILL)
        return;
    m_view->displayObject()->off(Node::ENTER_FRAME, this, &CameraControl::coast);
    stoppedSignal.dispatch();
}

void CameraControl::pinch(const gpu::Touch& first, const gpu::Touch& second)
{
    using Phase = gpu::Touch::Phase;
    const double distance
        = std::hypot(first.global.x() - second.global.x(), first.global.y() - second.global.y());
    if (first.isOver() || second.isOver()) {
        // The first finger that goes ends the pinch; when the other follows, nothing is left to
        // tell.
        const auto pinch = std::exchange(m_pinch, {});
        if (!pinch)
            return;
        settle();
        stoppedSignal.dispatch();
        if (distance != pinch->distance)
            pinchedSignal.dispatch(distance > pinch->distance);
        return;
    }
    if (second.phase == Phase::Began) {
        // A running tween would go on writing currentZoom against the fingers.
        if (m_zooming)
            m_zooming->stop();
        m_pinch = { m_view->currentZoom(), distance };
    } else if (!m_pinch || (first.phase != Phase::Moved && second.phase != Phase::Moved)) {
        return;
    } else if (distance > 0 && m_pinch->distance > 0) {
        // Always reckoned from the beginning, so errors don't add up: begun at zoom 1 and 200
        // pixels, 300 pixels give 1.5.
        m_view->setCurrentZoom(withinZoomLimits(m_pinch->zoom * distance / m_pinch->distance));
    }
    m_view->zoomAround(m_view->displayObject()->toLocal((first.global + second.global) / 2));
    keepInLimits();
}

double CameraControl::nextZoom() const
{
    // Two quick steps in from 1 thus aim at 4, if the limits allow it, and not at twice a zoom
    // halfway.
    return m_zooming && m_zooming->isRunning() ? m_targetZoom : m_view->currentZoom();
}

void CameraControl::zoomTo(double zoom, std::optional<QPointF> centre)
{
    // The comparisons in withinZoomLimits would turn NaN into the lower limit and zoom all the way
    // out.
    if (std::isnan(zoom))
        return;
    m_view->zoomAround(centre ? m_view->displayObject()->toLocal(*centre) : m_view->zoomCoords());
    m_targetZoom = withinZoomLimits(zoom);
    m_zooming = Tween::to(m_view, ZOOM_TIME, { { "currentZoom", m_targetZoom } },
        { .onStep = { this, &CameraControl::zooming }, .onEnd = { this, &CameraControl::settle } });
}

void CameraControl::settle()
{
    const auto& zoomed = *m_view->zoomContainer;
    m_view->zoomAround({ roundHalfUp(zoomed.x()), roundHalfUp(zoomed.y()) });
    m_view->centerOnPt(m_view->currentPt(), false);
}

void CameraControl::stop()
{
    grab();
    m_pinch.reset();
    if (m_zooming)
        m_zooming->stop();
}
