/*
 * Turns the place of a dragged handle into a value from 0 to 1 and shows that value as a frame of
 * the track. A press on either clip starts a hold, during which the input moves the handle and
 * drag() reads its place on each frame. Values set from outside take the other way, from number to
 * handle.
 */
#include "ui/components/SliderUi.h"

#include "runtime/app/Application.h"
#include "runtime/core/Reading.h"
#include "runtime/time/Clock.h"

SliderUi::SliderUi(const Ref<Clip>& track, const Ref<Clip>& handle)
    : m_track(track)
    , m_handle(handle)
    , m_dragRect(track->x(), track->y(), track->width(), 0)
{
    for (const auto& clip : { track, handle })
        clip->on(PointerEvent::MOUSE_DOWN, this, &SliderUi::press);
}

void SliderUi::setValue(double value)
{
    // NaN passes through the clamp and is refused below. The initial NaN equals nothing, so the
    // first real value is always taken.
    value = std::clamp(value, 0.0, 1.0);
    if (value == m_value || std::isnan(value))
        return;
    m_value = value;
    // With 101 frames, 0.5 shows frame 51.
    m_track->goToAndStop(int(roundHalfUp(1 + (m_track->totalFrames() - 1) * value)));
    // While dragged, the handle belongs to the input, and rounding its place here would disturb
    // it.
    if (!isDragged())
        m_handle->setX(roundHalfUp(m_dragRect.x() + m_dragRect.width() * value));
}

void SliderUi::press(PointerEvent& event)
{
    endDrag();
    m_hold = make<Hold>(m_track, event, Hold::Told { .end = { this, &SliderUi::release } });
    Application::get().input().startDrag(m_handle, true, m_dragRect);
    Clock::get().onFrame(this, &SliderUi::drag);
}

void SliderUi::drag()
{
    setValue((m_handle->x() - m_dragRect.x()) / m_dragRect.width());
    changeSignal.dispatch(m_value);
}

void SliderUi::release()
{
    // The hold ends first, so listeners already find isDragged() false when the last value is
    // told.
    endDrag();
    drag();
}

void SliderUi::endDrag()
{
    if (!m_hold)
        return;
    Application::get().input().stopDrag();
    Clock::get().offFrame(this, &SliderUi::drag);
    m_hold = nullptr;
}

void SliderUi::dispose()
{
    if (!m_track)
        return;
    endDrag();
    for (const auto& clip : { m_track, m_handle })
        clip->off(PointerEvent::MOUSE_DOWN, this, &SliderUi::press);
    changeSignal.removeAll();
    m_track = m_handle = nullptr;
}
