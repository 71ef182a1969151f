/*
 * Runs one UrlLoader for an owner and passes its events on under the owner's name. Completion goes
 * to a callback instead, so that the owner can tell it once the content is ready.
 */
#include "runtime/net/Download.h"

void Download::start(const Ref<EventDispatcher>& owner, const UrlRequest& request, Lifetime lifetime,
    const Callback<const QByteArray&>& onReceived)
{
    const auto loader = make<UrlLoader>(lifetime);
    // The reference to the owner makes the loader hold it. As this object is a part of the owner,
    // `this` stays valid as long.
    const auto pass = [this, owner](LoadEvent& event) {
        m_bytesLoaded = event.bytesLoaded;
        m_bytesTotal = event.bytesTotal;
        owner->dispatch(*make<LoadEvent>(event.type, event.bytesLoaded, event.bytesTotal));
    };
    const auto passError = [owner](ErrorEvent& event) {
        owner->dispatch(*make<ErrorEvent>(event.type, event.text, event.id));
    };
    loader->on(LoadEvent::OPEN, pass);
    loader->on(LoadEvent::PROGRESS, pass);
    // The loader is captured as a plain pointer; a reference in its own listener would be a circle
    // that keeps it alive.
    loader->on(LoadEvent::COMPLETE, [this, owner, onReceived, loader = loader.get()] {
        setBytes(loader->bytesLoaded());
        onReceived(loader->bytes());
    });
    loader->on(ErrorEvent::IO_ERROR, passError);
    loader->on(ErrorEvent::SECURITY_ERROR, passError);
    // The earlier download ends before its counts are cleared and m_loader points to the new one.
    close();
    setBytes(0);
    m_loader = loader;
    loader->load(request);
}

void Download::close()
{
    if (const auto loader = m_loader.lock())
        loader->close();
    m_loader = nullptr;
}
