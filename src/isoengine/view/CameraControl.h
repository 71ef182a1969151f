#pragma once

#include "isoengine/view/IsoView.h"
#include "runtime/core/Signal.h"
#include "runtime/gpu/TouchEvent.h"
#include "runtime/time/Tween.h"

/// Moves the camera of a view as fingers, wheel and buttons want it: pans with some inertia, zooms about the
/// right point, and never looks past the picture around the grid.
class CameraControl : public Object {
public:
    explicit CameraControl(const Ref<IsoView>& view);

    Signal<> movedSignal;
    Signal<> stoppedSignal; // a pan has run out, or two fingers have gone
    Signal<bool> pinchedSignal; // two fingers have gone; whether they went apart
    Signal<> zoomingSignal; // at each step of `zoomTo`

    /// What may be seen, in pixels of the projected world; none while there is no grid, and the camera then
    /// stays.
    void setLimits(const std::optional<QRectF>& limits) { m_limits = limits; }

    /// Moves the camera by so many pixels of the screen, as far as the limits let it.
    void pan(QPointF way);
    /// Brings the camera back inside them, after the zoom or the view's size has changed.
    void keepInLimits() { lookAt(m_view->currentPt().flat()); }
    /// The same for the device's limits of the zoom, which grow with the screen.
    void keepZoomInLimits();
    /// Brings the camera to whole numbers, at which pictures are sharp.
    void settle();

    /// One finger takes hold of the ground, draws it along and lets go.
    void grab();
    void draw(const gpu::Touch& finger);
    void letGo();

    /// Two fingers; the zoom grows and shrinks with the way between them.
    void pinch(const gpu::Touch& first, const gpu::Touch& second);

    /// Doubles or halves the zoom, around a point of the stage or the middle of the view. Steps that follow
    /// each other quickly add up.
    void zoomIn(std::optional<QPointF> centre = {}) { zoomTo(nextZoom() * 2, centre); }
    void zoomOut(std::optional<QPointF> centre = {}) { zoomTo(nextZoom() / 2, centre); }
    /// In half a second, as far as the device lets it.
    void zoomTo(double zoom, std::optional<QPointF> centre = {});

    void stop();

private:
    void lookAt(QPointF point);
    double nextZoom() const;
    void measure();
    void coast();
    void zooming() { zoomingSignal.dispatch(); }

    const Ref<IsoView> m_view;
    std::optional<QRectF> m_limits;
    QPointF m_rest; // of the way; the camera itself stands at whole numbers

    std::optional<QPointF> m_velocity; // of the finger, pixels a frame
    QPointF m_way; // since it was measured: there may be several moves in a frame
    double m_lastMeasure = 0;
    double m_lastMove = 0;

    struct Pinch {
        double zoom;
        double distance;
    };
    std::optional<Pinch> m_pinch; // how it began
    Ref<Tween> m_zooming;
    double m_targetZoom = 1;
};
