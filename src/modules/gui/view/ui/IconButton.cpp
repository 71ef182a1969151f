#include "modules/gui/view/ui/IconButton.h"

namespace {

constexpr double GAP = 5;

} // namespace

IconButton::IconButton(const Ref<Clip>& skin, const QString& label, const QString& icon, bool placesIcon,
    const Ref<SoundPlayer>& sound)
    : Button(skin, label, sound)
    , m_iconClip(skin->need("iconMc"))
    , m_placesIcon(placesIcon)
{
    m_iconClip->goToAndStop(1);
    m_iconClip->setVisible(false);
    setIcon(icon);
}

void IconButton::setIcon(const QString& icon)
{
    if (icon == m_icon)
        return;
    m_icon = icon;
    m_iconClip->setVisible(!icon.isEmpty());
    if (icon.isEmpty())
        return m_iconClip->goToAndStop(1);
    m_iconClip->goToAndStop(icon);
    placeIcon();
}

void IconButton::renderLabel()
{
    Button::renderLabel();
    placeIcon();
}

void IconButton::placeIcon()
{
    auto caption = displayObject()->child("label");
    if (const auto holder = caption.as<Container>())
        caption = holder->child("txt");
    const auto text = caption.as<TextField>();
    if (!m_placesIcon || !text)
        return;
    const double middle = text->x() + text->width() / 2;
    m_iconClip->setX(
        text->text().isEmpty() ? middle : middle - text->textWidth() / 2 - m_iconClip->width() / 2 - GAP);
}
