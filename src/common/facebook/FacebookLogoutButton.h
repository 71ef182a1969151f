#pragma once

#include "runtime/time/Tween.h"
#include "ui/components/Button.h"

/// A button that slides out from behind an edge of the HUD.
class FacebookLogoutButton : public Object {
public:
    static constexpr double FADE_SPEED = 0.3; // seconds

    FacebookLogoutButton();

    void expand();
    void collapse();
    bool expanded() const { return m_expanded; }

    const Ref<Clip>& displayObject() const { return m_clip; }
    Signal<Ref<Button>, PointerEvent&>& logoutSignal() { return m_button->clickSignal; }

private:
    double hiddenPlace() const;
    void slideTo(double x);

    Ref<Clip> m_clip;
    Ref<Clip> m_symbol;
    Ref<Node> m_window; // through which the symbol is seen
    Ref<Button> m_button;
    Ref<Tween> m_slide;
    bool m_expanded = false;
};
