/*
 * Ties the page to the return button: open adds closeWebview to that button's handlers, and each
 * way of closing ends in closeWebview, which withdraws it.
 */
#include "modules/gui/view/WebviewMediator.h"

#include "modules/gui/GuiDefines.h"
#include "modules/main/MainDefines.h"

WebviewMediator::WebviewMediator()
    : DialogMediator(NAME)
{
    hear(GuiDefines::INFO_OPEN_WEBVIEW, { this, &WebviewMediator::open });
    m_ui->closeSignal().add(this, &WebviewMediator::closeWebview);
    m_ui->leftSignal.add(this, &WebviewMediator::closeWebview);
}

void WebviewMediator::setSounds(const Ref<SoundVO>&, const Ref<SoundVO>& close) { m_ui->setSound(close); }

void WebviewMediator::open(const Ref<WebviewSessionVO>& session)
{
    m_ui->open(session);
    send(MainDefines::CMD_ADD_RETURN_BTN_SIGNAL, Handler(this, &WebviewMediator::closeWebview));
}

void WebviewMediator::closeWebview()
{
    m_ui->close();
    // The handler has to be built from the same object and method as in open, to match the one
    // added there.
    send(MainDefines::CMD_SPLICE_RETURN_BTN_SIGNAL, Handler(this, &WebviewMediator::closeWebview));
    leaveCore();
}
