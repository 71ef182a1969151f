/*
 * Keeps the icon's frame and the places of icon and caption in step. A changed icon and a newly
 * rendered label both end in placeIcon. It reckons from the caption's x as first seen, so repeated
 * calls don't add up.
 */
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
    // m_icon starts empty, so setIcon returns at once for an empty name; the hidden state must
    // therefore be set here.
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
        m_iconClip->goToAndStop(1);
    else
        m_iconClip->goToAndStop(icon);
    placeIcon();
}

void IconButton::renderLabel()
{
    Button::renderLabel();
    placeIcon();
}

/// Icon and caption stand in the middle together.
void IconButton::placeIcon()
{
    auto caption = displayObject()->child("label");
    if (const auto holder = caption.as<Container>())
        caption = holder->child("txt");
    const auto text = caption.as<TextField>();
    if (!m_placesIcon || !text)
        return;
    if (!m_captionX)
        m_captionX = text->x();
    const double middle = *m_captionX + text->width() / 2;
    if (m_icon.isEmpty() || text->text().isEmpty()) {
        text->setX(*m_captionX);
        m_iconClip->setX(middle);
        return;
    }
    // Takes the letters as centred in their field and the icon's x as its centre. With a caption
    // at 10, 100 wide, 40 of letters and an icon of 20, room is 25: the caption goes to 22.5 and
    // the icon to 60 - 22.5 = 37.5.
    const double room = m_iconClip->width() + GAP;
    text->setX(*m_captionX + room / 2);
    m_iconClip->setX(middle - (text->textWidth() + GAP) / 2);
}
