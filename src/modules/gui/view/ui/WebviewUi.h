#pragma once

#include "modules/gui/model/vo/WebviewSessionVO.h"
#include "modules/sound/SoundUi.h"
#include "runtime/device/WebView.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// A web page over the whole game, below a band with a button that closes it.
class WebviewUi : public Object {
public:
    WebviewUi();
    ~WebviewUi() override { close(); }

    Signal<Ref<Button>, PointerEvent&>& closeSignal() { return m_close->clickSignal; }
    /// The page is shown elsewhere, so that nothing is left to see here.
    Signal<> leftSignal;

    void open(const Ref<WebviewSessionVO>& session);
    /// For good.
    void close();
    void setSound(const Ref<SoundVO>& sound) { m_closeSound->setSound(sound); }

private:
    void completed();
    void moved(LocationEvent& event);
    void showPage();
    void showError(ErrorEvent& event);
    void removeLoader();

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SoundUi> m_closeSound;
    const Ref<Button> m_close;
    Ref<WebviewSessionVO> m_session;
    Ref<WebView> m_page; // while it is open
    Ref<Clip> m_loader; // until the page is there
};
