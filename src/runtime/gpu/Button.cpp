#include "runtime/gpu/Button.h"

namespace gpu {

namespace {

    constexpr double SLACK = 50; // a finger may leave the button so far without letting it go

}

Button::Button(const Ref<Texture>& up, const Ref<Texture>& down)
    : Image(up)
    , m_upTexture(up)
    , m_downTexture(down ? down : up)
{
    on(TouchEvent::TOUCH, this, &Button::touched);
}

void Button::touched(TouchEvent& event)
{
    const Touch touch = event.touchesOn(*this).front();
    if (touch.phase == Touch::Phase::Began)
        setDown(true);
    else if (touch.phase == Touch::Phase::Moved)
        setDown(
            m_down && ownBounds().adjusted(-SLACK, -SLACK, SLACK, SLACK).contains(touch.locationIn(*this)));
    else if (touch.isOver() && m_down) {
        setDown(false);
        if (touch.phase == Touch::Phase::Ended) {
            Event triggered(TRIGGERED, true);
            dispatch(triggered);
        }
    }
}

void Button::setDown(bool down)
{
    m_down = down;
    setTexture(down ? m_downTexture : m_upTexture);
}

} // namespace gpu
