#pragma once

#include "runtime/net/UrlLoader.h"

/// The part of an object that fetches its content. The object tells the events of the download as its own,
/// but for its completion, and stays alive as long as it goes on.
class Download {
public:
    /// One that is still going on is closed.
    void start(const Ref<EventDispatcher>& owner, const UrlRequest& request, Lifetime lifetime,
        const Callback<const QByteArray&>& onReceived);
    void close();

    double bytesLoaded() const { return m_bytesLoaded; }
    double bytesTotal() const { return m_bytesTotal; } // 0 as long as it isn't known
    void setBytes(double size) { m_bytesLoaded = m_bytesTotal = size; }

private:
    Weak<UrlLoader> m_loader; // holds the owner while it loads
    double m_bytesLoaded = 0;
    double m_bytesTotal = 0;
};
