/*
 * Slides a logout symbol into and out of a window in its clip by moving its x; it starts hidden,
 * in line with m_expanded being false.
 */
#include "common/facebook/FacebookLogoutButton.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

FacebookLogoutButton::FacebookLogoutButton()
    : m_clip(ClipLibrary::shared().make("LogoutButton"))
    , m_symbol(m_clip->need<Clip>("logoutSymbol"))
    , m_window(m_clip->need<Node>("logoutMask"))
    , m_button(make<Button>(m_symbol->need<Clip>("btn")))
{
    m_clip->goToAndStop(1);
    const auto label = m_symbol->need<TextField>("label");
    label->setText(_("log out"));
    label->setPointerEnabled(false);
    m_symbol->setX(hiddenPlace());
}

// Just past the window's right edge: a window at 10 that is 80 wide gives 90.
double FacebookLogoutButton::hiddenPlace() const { return m_window->x() + m_window->width(); }

void FacebookLogoutButton::expand()
{
    m_expanded = true;
    slideTo(m_window->x());
}

void FacebookLogoutButton::collapse()
{
    m_expanded = false;
    slideTo(hiddenPlace());
}

void FacebookLogoutButton::slideTo(double x)
{
    // Ends a slide still under way, or two tweens would pull x to different places.
    if (m_slide)
        m_slide->stop();
    m_slide = Tween::to(m_symbol, FADE_SPEED, { { "x", x } });
}
