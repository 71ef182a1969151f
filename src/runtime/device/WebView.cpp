#include "runtime/device/WebView.h"

#include "runtime/net/Browser.h"
#include "runtime/time/Clock.h"

Ref<WebView> (*WebView::factory)() = [] { return make<WebView>(); };

void WebView::load(const QString& address)
{
    QString error;
    try {
        openInBrowser(address);
    } catch (const Error& refused) {
        error = refused.message();
    }
    Clock::get().after(0, [self = Ref<WebView>(this), address, error] { self->tell(address, error); });
}

void WebView::tell(const QString& address, const QString& error)
{
    if (!error.isNull()) {
        if (!m_disposed)
            dispatch(*make<ErrorEvent>(ErrorEvent::IO_ERROR, error));
        return;
    }
    const Ref<Event> events[] = { make<LocationEvent>(LocationEvent::CHANGING, address),
        make<LocationEvent>(LocationEvent::CHANGE, address), make<LoadEvent>(LoadEvent::COMPLETE) };
    for (const auto& event : events)
        if (!m_disposed)
            dispatch(*event);
}

void WebView::dispose()
{
    m_disposed = true;
    m_stage = nullptr;
}
