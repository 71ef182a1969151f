/*
 * Hands an address to the system's browser and reports the outcome in a later step of the clock.
 * `load` settles whether there is an error, and `tell` then sends either that or the events of a
 * finished page.
 */
#include "runtime/device/WebView.h"

#include "runtime/net/Browser.h"
#include "runtime/time/Clock.h"

Ref<WebView> (*WebView::factory)() = [] { return make<WebView>(); };

void WebView::load(const QString& address)
{
    Ref<ErrorEvent> error;
    try {
        if (!openInBrowser(address))
            error = make<ErrorEvent>(ErrorEvent::IO_ERROR, "there is no browser", NO_BROWSER);
    } catch (const Error& refused) {
        error = make<ErrorEvent>(ErrorEvent::IO_ERROR, refused.message());
    }
    // The callback's own reference keeps the view alive until then.
    Clock::get().after(0, [self = Ref<WebView>(this), address, error] { self->tell(address, error); });
}

void WebView::tell(const QString& address, const Ref<ErrorEvent>& error)
{
    if (error) {
        if (!m_disposed)
            dispatch(*error);
        return;
    }
    const Ref<Event> events[] = { make<LocationEvent>(LocationEvent::CHANGING, address),
        make<LocationEvent>(LocationEvent::CHANGE, address), make<LoadEvent>(LoadEvent::COMPLETE) };
    // A listener may dispose the view between two events.
    for (const auto& event : events)
        if (!m_disposed)
            dispatch(*event);
}

void WebView::dispose()
{
    m_disposed = true;
    m_stage = nullptr;
}
