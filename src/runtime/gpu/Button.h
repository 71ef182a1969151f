#pragma once

#include "runtime/gpu/Image.h"
#include "runtime/gpu/TouchEvent.h"

namespace gpu {

/// A picture that can be pressed.
class Button : public Image {
public:
    /// It was pressed and released. Bubbles.
    static constexpr auto TRIGGERED = "triggered";

    /// Without a picture for the pressed state it keeps its own.
    explicit Button(const Ref<Texture>& up, const Ref<Texture>& down = {});

    bool isDown() const { return m_down; }

private:
    void touched(TouchEvent& event);
    void setDown(bool down);

    Ref<Texture> m_upTexture;
    Ref<Texture> m_downTexture;
    bool m_down = false;
};

} // namespace gpu
