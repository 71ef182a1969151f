#pragma once

#include "isoengine/view/CameraControl.h"

class IsoEngineActionProxy;
class IsoEngineGridProxy;
class IsoEngineProxy;
class Notifier;

/// Tells what fingers on the grounds mean: one pans the camera, carries the ghost from cell to cell or taps,
/// two zoom.
class FingerControl : public Object {
public:
    FingerControl(const Notifier& engine, const Ref<IsoView>& view, const Ref<CameraControl>& camera);

    Signal<QPoint> carriedSignal; // the ghost, to that cell
    Signal<QPoint, bool> tappedSignal; // on that cell; whether Shift was held
    Signal<> pannedSignal; // the finger has gone

    void touched(gpu::TouchEvent& event);
    /// The finger that is down means nothing any more.
    void forget();
    /// The second half of a double tap that has bought something doesn't put it down.
    void guardNewGhost();

    /// The position of the cell under a finger; none without a grid.
    std::optional<QPoint> cellUnder(const gpu::Touch& touch) const;

private:
    void begin(const gpu::Touch& touch);
    void move(const gpu::Touch& touch);
    void end(const gpu::Touch& touch, bool shift);

    static constexpr double DOUBLE_TAP = 300; // ms
    const Ref<IsoView> m_view;
    const Ref<CameraControl> m_camera;
    const Ref<IsoEngineProxy> m_engine;
    const Ref<IsoEngineActionProxy> m_action;
    const Ref<IsoEngineGridProxy> m_grid;

    std::optional<QPointF> m_panStart;
    bool m_hasPanned = false; // it went too far for a tap
    QPoint m_carriedTo; // the cell last seen under a finger that carries the ghost
    double m_ghostSince = -DOUBLE_TAP; // ms, of what is to be placed
    bool m_isDoubleTap = false;
};
