/*
 * Shows a web page below a band with a close button. open puts the band and a loader on the stage
 * and starts loading into an empty view port. completed, or moved for certain addresses, then
 * calls showPage, which gives the page its area. m_loader also serves as the mark that the page is
 * still waiting to be shown. close takes everything off the stage and ends the widgets that the
 * constructor made.
 */
#include "modules/gui/view/ui/WebviewUi.h"

#include "modules/popups/view/ui/utils/PopupLayouts.h"
#include "modules/sound/SoundDefines.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/data/Uri.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/TextFitting.h"

namespace {

constexpr double BAND = 0.085; // of the stage's height
constexpr double CLOSE_MARGIN = 100;

// Adds the session's variables to the address as a query. An address that already has a "?" is
// continued with "&": "page?a=1" and b = 2 give "page?a=1&b=2".
QString addressOf(const WebviewSessionVO& session)
{
    const QString address = session.urlRequest.address;
    if (!session.urlVariables)
        return address;
    QMap<QString, QString> form;
    for (const auto& [name, value] : *session.urlVariables)
        form[name] = value.toString();
    return address + (address.contains('?') ? '&' : '?') + encodeForm(form);
}

} // namespace

WebviewUi::WebviewUi()
    : m_clip(ClipLibrary::shared().make("FullscreenOverlay"))
    , m_closeSound(m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX)))
    , m_close(m_widgets.add<Button>(m_clip->need("header.btnClose"), "close", m_closeSound))
{
    // showError brings headlineTxt back for its message.
    for (const auto unused :
        { "headlineTwoLinesTxt", "headlineTxt", "subheadlineTxt", "btnHelp", "btnBack", "btnRepeatTutorial" })
        m_clip->need<Node>(QString("header.") + unused)->setVisible(false);
    Fullscreen16to9PopupLayout(m_clip).layout();
}

void WebviewUi::open(const Ref<WebviewSessionVO>& session)
{
    m_session = session;
    const auto& stage = session->stage;
    // m_loader is overwritten next, so a loader from an earlier call has to leave the stage first.
    removeLoader();
    m_loader = ClipLibrary::shared().make("LoaderAnim");
    m_loader->setPosition(stage->stageWidth() / 2, stage->stageHeight() / 2);
    // The page is kept for further calls, so its handlers are added just once.
    if (!m_page) {
        m_page = WebView::create();
        m_page->setStage(stage);
        m_page->on(LocationEvent::CHANGING, this, &WebviewUi::moved);
        m_page->on(LocationEvent::CHANGE, this, &WebviewUi::moved);
        m_page->on(LoadEvent::COMPLETE, this, &WebviewUi::completed);
        m_page->on(ErrorEvent::IO_ERROR, this, &WebviewUi::showError);
        m_page->setViewPort({});
    }
    stage->add(m_clip);
    // Turns the stage's right edge into the header's coordinates, which is why the clip is put on
    // the stage first. An edge of 1280.6 places the button at 1280 - 100 = 1180.
    const double edge = m_clip->need<Node>("header")->toLocal({ stage->stageWidth(), 0 }).x();
    m_close->displayObject()->setX(std::trunc(edge) - CLOSE_MARGIN);
    // Comes after the clip, so that the loader lies above it.
    stage->add(m_loader);
    m_page->load(addressOf(*session));
}

void WebviewUi::completed()
{
    showPage();
    // Stays last, since a receiver may call close, which sets m_page to null.
    if (!m_page->isOnStage())
        leftSignal.dispatch();
}

/// The support desk's pages are seen while they still load.
void WebviewUi::moved(LocationEvent& event)
{
    if (event.location.contains("zendesk"))
        showPage();
}

void WebviewUi::showPage()
{
    // moved can come several times and completed after it; the first call removes the loader and
    // the others end here. After showError the loader is gone too, so the page isn't laid over the
    // message.
    if (!m_loader)
        return;
    removeLoader();
    const double width = m_session->stage->stageWidth(), height = m_session->stage->stageHeight();
    // On a stage 1000 high the band keeps 85 and the page gets the 915 below it.
    m_page->setViewPort(QRectF(0, BAND * height, width, height - BAND * height));
}

/// The band stays, with its close button.
void WebviewUi::showError(ErrorEvent& event)
{
    removeLoader();
    const auto headline = m_clip->need<TextField>("header.headlineTxt");
    headline->setVisible(true);
    fitTextsize(*headline,
        event.id == WebView::NO_BROWSER ? _("There is no browser to show this page")
                                        : _("This page can't be shown"));
}

void WebviewUi::removeLoader()
{
    if (const auto loader = std::exchange(m_loader, nullptr); loader && loader->parent())
        loader->parent()->remove(loader);
}

void WebviewUi::close()
{
    removeLoader();
    if (m_clip->parent())
        m_clip->parent()->remove(m_clip);
    // m_page is null before the page is disposed, so a second close skips this. The handlers go
    // first, so that nothing the page still sends arrives here.
    if (const auto page = std::exchange(m_page, nullptr)) {
        page->off(this);
        page->dispose();
    }
    m_widgets.end();
}
