#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/Signal.h"
#include "ui/components/Hold.h"

#include <cmath>

/// Sets a value from 0 to 1 by a handle on a track. The track's frames show the value, from the first one for
/// 0 to the last one for 1.
class SliderUi : public Object {
public:
    SliderUi(const Ref<Clip>& track, const Ref<Clip>& handle);

    /// The value, on every frame while the handle is dragged and once when it is let go.
    Signal<double> changeSignal;

    /// Not a number until it is set first.
    double value() const { return m_value; }
    void setValue(double value);
    bool isDragged() const { return bool(m_hold); }
    const Ref<Clip>& displayObject() const { return m_track; }

    void dispose();

private:
    void press(PointerEvent& event);
    void drag();
    void release();
    void endDrag();

    Ref<Clip> m_track;
    Ref<Clip> m_handle;
    QRectF m_dragRect; // of the handle's origin
    double m_value = NAN;
    Ref<Hold> m_hold; // of the handle
};
