/*
 * Scales and places popup views by the current size of the interface, which is read anew at each
 * call.
 */
#include "modules/popups/view/ui/utils/PopupLayouts.h"

#include "modules/gui/GuiDefines.h"

namespace {

constexpr double PART_OF_SCREEN = 0.95;

QSizeF screen() { return { std::trunc(GuiDefines::width), std::trunc(GuiDefines::height) }; }

} // namespace

void CenterPopupLayout::layout()
{
    // Measured in the view's own coordinates, so an earlier scale doesn't count. A panel of 500 by
    // 400 on a screen of 1000 by 600 gets 0.95 * min(2, 1.5) = 1.425.
    const auto container = m_view.as<Container>();
    const auto sizePanel = container ? container->child("sizePanel") : nullptr;
    const QSizeF size = (sizePanel ? sizePanel : m_view)->bounds(m_view.get()).size();
    const double scale
        = PART_OF_SCREEN * std::min(screen().width() / size.width(), screen().height() / size.height());
    m_view->setScale(std::isfinite(scale) ? scale : 1); // a view may still be empty
    m_view->setPosition(std::trunc(screen().width() / 2), std::trunc(screen().height() / 2));
}

void Fullscreen16to9PopupLayout::layout()
{
    const double scale = screen().height() / m_canvasHeight;
    m_view->setScale(scale);
    // Negative on a narrow screen, which cuts both sides equally.
    m_view->setPosition((screen().width() - PopupDefines::POPUP_FULLSCREEN_WIDTH * scale) / 2, 0);
}

void FullscreenLayout::layout()
{
    if (m_view)
        m_view->setScale(screen().height() / PopupDefines::POPUP_FULLSCREEN_HEIGHT);
}
