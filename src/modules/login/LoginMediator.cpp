/*
 * Keeps one welcome overlay for as long as a login is needed. Requests from the login module and
 * from the Facebook side both lead to it, and a success on either side closes it. Choosing a way
 * to sign in merely hides it, so another request can bring the same overlay back.
 */
#include "modules/login/LoginMediator.h"

#include "common/facebook/FbDefines.h"
#include "modules/gui/GuiDefines.h"
#include "modules/login/LoginDefines.h"
#include "modules/popups/PopupDefines.h"
#include "modules/popups/getPopupScale.h"
#include "runtime/app/Application.h"

LoginMediator::LoginMediator(const Ref<Container>& module)
    : Mediator(NAME, module)
{
    hear(LoginDefines::INFO_LOGIN_REQUIRED, { this, &LoginMediator::showOverlay });
    hear(FbDefines::INFO_LOGIN_REQUIRED, { this, &LoginMediator::showOverlay });
    hear(LoginDefines::INFO_LOCALE_USER_LOGGED_IN, { this, &LoginMediator::closeOverlay });
    hear(FbDefines::INFO_FACEBOOK_USER_LOGGED_IN, { this, &LoginMediator::closeOverlay });
}

void LoginMediator::showOverlay()
{
    if (!m_overlay) {
        m_overlay = make<LoginUi>();
        m_overlay->loginSignal().add(this, &LoginMediator::signIn);
        m_overlay->playnowSignal().add(this, &LoginMediator::playNow);
        const Stage& stage = Application::get().stage();
        GuiDefines::popupScale = getPopupScale(stage.stageWidth(), stage.stageHeight());
    }
    m_overlay->show();
    send(LoginDefines::INFO_LOGIN_OVERLAY_REQUIRED, m_overlay->viewComponent());
}

void LoginMediator::signIn()
{
    // Hidden before sending: if the answer arrives while send still runs, closeOverlay may already
    // have cleared m_overlay.
    m_overlay->hide();
    send(FbDefines::CMD_FACBOOK_USER_LOGIN);
}

void LoginMediator::playNow()
{
    m_overlay->hide();
    send(LoginDefines::CMD_GENERATE_NEW_ACCOUNT);
}

void LoginMediator::closeOverlay()
{
    // A login can succeed without the overlay having been shown.
    if (!m_overlay)
        return;
    send(PopupDefines::INFO_CLOSE_POPUP, m_overlay->viewComponent());
    m_overlay = nullptr;
}
