/*
 * Builds the welcome overlay from the library clip "WelcomePopup" and turns two of its parts into
 * buttons.
 */
#include "modules/login/LoginUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

LoginUi::LoginUi()
    : m_clip(ClipLibrary::shared().make("WelcomePopup"))
    , m_connect(makeButton("btnConnect", _("Sign-in with facebook")))
    , m_playNow(makeButton("btnPlaynow", _("Play Now")))
{
    m_clip->setCached(true);
}

/// Its label keeps the letter case, unlike those of other buttons.
Ref<Button> LoginUi::makeButton(const QString& name, const QString& label)
{
    const auto skin = m_clip->need<Clip>(name);
    const auto button = m_widgets.add<Button>(skin);
    // Goes to the skin itself, not through the button.
    skin->write("label", label);
    return button;
}
