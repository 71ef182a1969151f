#pragma once

#include "runtime/event/EventDispatcher.h"
#include "runtime/event/LoadEvent.h"
#include "runtime/time/Clock.h"

#include <QMap>

/// What is asked of an address.
struct UrlRequest {
    QString address; // http, https, app:/, app-storage:/, or a file in the program's folders
    QString query; // without "?"; sent exactly as it is
    QString method = "GET"; // "POST" sends the form
    QMap<QString, QString> form; // names and values are encoded as forms are
    std::vector<std::pair<QString, QString>>
        headers; // may hold secrets: they go to the address's own host alone
    bool useCache = false; // whether an answer may be kept, and served again
    bool anyStatusCompletes = false; // an answer with an error status is an answer too
    bool isUrgent = false; // the player waits for it: nothing that others load is in its way; never kept
};

/// Loads what is behind an address, as text or bytes.
///
/// Events: `LoadEvent::OPEN`, `PROGRESS`, then once either `COMPLETE` or an `ErrorEvent`; none before `load`
/// returns. A loader that is loading stays alive. What it loaded stays readable, also after an error status.
class UrlLoader : public EventDispatcher {
public:
    explicit UrlLoader(Lifetime lifetime = Lifetime::Run)
        : m_lifetime(lifetime)
    {
    }

    /// A bad address fails like one that can't be reached. A load that is still going on is closed.
    void load(const UrlRequest& request);
    void load(const QString& address) { load(UrlRequest { address }); }
    /// Nothing more is told. Harmless when nothing is loading.
    void close();

    bool isLoading() const { return bool(m_transfer); }
    /// Whole once the load has ended.
    const QByteArray& bytes() const { return m_bytes; }
    /// The bytes as UTF-8.
    QString text() const { return QString::fromUtf8(m_bytes); }
    double bytesLoaded() const { return m_bytesLoaded; }
    double bytesTotal() const { return m_bytesTotal; } // 0 as long as it isn't known
    int status() const { return m_status; } // of HTTP; 0 where there is none

    /// How long an answer may stay silent before its load fails, for all loaders.
    static void setIdleTimeout(double milliseconds);
    /// Closes all that was started for the current run.
    static void endRun();

private:
    class Transfer;
    class FileTransfer;
    class HttpTransfer;

    void opened(int status, double bytesTotal);
    void progressed(double bytesLoaded);
    void completed();
    void failed(const QString& type, const QString& text);
    void end();

    const Lifetime m_lifetime;
    Ref<Transfer> m_transfer;
    QByteArray m_bytes;
    double m_bytesLoaded = 0;
    double m_bytesTotal = 0;
    int m_status = 0;
};
