/*
 * Declares the dialog around WebviewUi, whose opening and closing it handles itself.
 */
#pragma once

#include "modules/gui/view/ui/WebviewUi.h"
#include "modules/popups/view/DialogMediator.h"

/// Shows web pages, such as the support desk's.
class WebviewMediator : public DialogMediator {
public:
    static constexpr auto NAME = "WebviewMediator";

    WebviewMediator();

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;
    // Leads the dialog's own closing through closeWebview too, or the return button would keep its
    // handler.
    void close() override { closeWebview(); }

private:
    void open(const Ref<WebviewSessionVO>& session);
    void closeWebview();

    const Ref<WebviewUi> m_ui = make<WebviewUi>();
};
