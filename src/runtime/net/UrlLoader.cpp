/*
 * Loads web addresses and local files and tells the course of it by events. load() picks a
 * transfer, enters the loader in running() and starts it; the transfer calls opened(),
 * progressed() and finally completed() or failed(). Loader and transfer hold each other until
 * end() breaks the circle, which also drops the request. Listeners may close or reuse the loader
 * inside an event, so a transfer asks isCurrent() before it goes on. Redirections are followed
 * here, not by the network library, and a timer measures silence, allowing for requests that still
 * wait for a connection.
 */
#include "runtime/net/UrlLoader.h"

#include "runtime/app/Errors.h"
#include "runtime/data/Uri.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/net/Browser.h"
#include "runtime/time/Background.h"

#include <QCoreApplication>
#include <QMetaEnum>
#include <QNetworkAccessManager>
#include <QNetworkCookieJar>
#include <QNetworkDiskCache>
#include <QNetworkReply>
#include <QPointer>
#include <QStandardPaths>

namespace {

constexpr int MAX_REDIRECTS = 5;
constexpr qint64 MAX_SIZE = 64 << 20; // bytes; the game's largest file has two million
constexpr int AT_A_TIME = 6; // requests to a server that the network library has under way; others wait
constexpr qint64 CACHE_SIZE = 50 << 20;

// Milliseconds without a sign of life, not the time for a whole load.
double idleTimeout = 15'000;

/// In the order in which their requests were made.
std::vector<UrlLoader*>& running()
{
    // The plain pointers stay valid because a running loader is held by its transfer, and end()
    // takes it out before it lets the transfer go. Whoever is listed therefore has a transfer, on
    // which isWaiting() relies.
    static auto& running = *new std::vector<UrlLoader*>;
    return running;
}

/// Answers for later, in files that anybody can change. The library would hand over a damaged one, or wait
/// for its end in vain. Here it isn't there, so that it is asked for again.
class CheckedCache : public QNetworkDiskCache {
public:
    using QNetworkDiskCache::QNetworkDiskCache;

    /// An answer counts once it is kept with its checksum.
    void confirm(const QUrl& url, const QByteArray& bytes)
    {
        // The base class is asked, since the method below would refuse an answer that has no
        // checksum yet. If the library kept nothing for this address, the answer is invalid and
        // nothing is written.
        QNetworkCacheMetaData answer = QNetworkDiskCache::metaData(url);
        auto attributes = answer.attributes();
        attributes[CHECKSUM] = checksum(bytes);
        answer.setAttributes(attributes);
        if (QIODevice* file = answer.isValid() ? prepare(answer) : nullptr) {
            // prepare() starts a new entry and insert() puts it in the place of the old one, now
            // with the checksum among its attributes.
            file->write(bytes);
            insert(file);
        }
    }
    QNetworkCacheMetaData metaData(const QUrl& url) override
    {
        // Reads the whole file to compare it. Invalid metadata means a miss to the network
        // library, which then asks the server. data() gives the file to its caller, hence the
        // unique_ptr.
        const QNetworkCacheMetaData answer = QNetworkDiskCache::metaData(url);
        const std::unique_ptr<QIODevice> file(answer.isValid() ? data(url) : nullptr);
        const bool isWhole = file && answer.attributes().value(CHECKSUM) == checksum(file->readAll());
        return isWhole ? answer : QNetworkCacheMetaData();
    }

private:
    static constexpr auto CHECKSUM = QNetworkRequest::User;
    static QVariant checksum(const QByteArray& bytes)
    {
        // The standard promises equal hashes only within one run of a program. Should the value
        // ever differ, the entry is a miss and is fetched again.
        return quint64(std::hash<std::string_view>()({ bytes.constData(), size_t(bytes.size()) }));
    }
};

/// One for the process, with its cookies.
QNetworkAccessManager& network()
{
    // Becomes null when the object is deleted with the application; a later application then gets
    // a new one.
    static QPointer<QNetworkAccessManager> network;
    if (!network) {
        network = new QNetworkAccessManager;
        qAddPostRoutine([] { delete network; }); // its threads need the application until they end
        auto* cache = new CheckedCache(network);
        cache->setCacheDirectory(QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + "/http");
        cache->setMaximumCacheSize(CACHE_SIZE);
        network->setCache(cache);
    }
    return *network;
}

/// With connections of its own.
QNetworkAccessManager& urgentNetwork()
{
    static QPointer<QNetworkAccessManager> urgent;
    if (!urgent) {
        // As a child it is deleted together with the shared network. Its own connections spare
        // urgent requests the wait behind ordinary ones, and the cookies are common to both.
        urgent = new QNetworkAccessManager(&network());
        urgent->setCookieJar(network().cookieJar());
        urgent->cookieJar()->setParent(&network()); // whose it stays
    }
    return *urgent;
}

CheckedCache& cache() { return static_cast<CheckedCache&>(*network().cache()); }

/// The body of a request that must not reach the server twice. When a connection drops, the network library
/// sends requests again by itself, unless their body can't be had a second time.
class OnceOnlyBody : public QIODevice {
public:
    OnceOnlyBody(const QByteArray& bytes, QObject* parent)
        : QIODevice(parent)
        , m_bytes(bytes)
    {
        // Unbuffered, so that QIODevice keeps no copy of what was read.
        open(ReadOnly | Unbuffered);
    }
    // Being sequential and refusing reset() is what tells the library that the body can't be had
    // again.
    bool isSequential() const override { return true; }
    bool reset() override { return false; }
    bool atEnd() const override { return m_read == m_bytes.size(); }
    qint64 bytesAvailable() const override { return m_bytes.size() - m_read + QIODevice::bytesAvailable(); }

protected:
    qint64 readData(char* data, qint64 maximum) override
    {
        // Of ten bytes, a reader that asks for eight gets eight, then two, then -1 for the end. An
        // empty body gives -1 at once.
        const qint64 size = std::min<qint64>(maximum, m_bytes.size() - m_read);
        std::copy_n(m_bytes.constData() + m_read, size, data);
        m_read += size;
        return size == 0 && maximum > 0 ? -1 : size;
    }
    qint64 writeData(const char*, qint64) override { return -1; }

private:
    const QByteArray m_bytes;
    qint64 m_read = 0;
};

QUrl urlOf(const UrlRequest& request)
{
    QUrl url(request.address);
    if (!isWebAddress(request.address))
        throw ArgumentError(
            QString("\"%1\" is no address that can be loaded").arg(request.address.section('?', 0, 0)));
    // Adds to a query that the address already has: "x=1" and "y=2" become "x=1&y=2". The existing
    // part is taken fully encoded, so its escapes survive.
    if (!request.query.isEmpty())
        url.setQuery(url.hasQuery() ? url.query(QUrl::FullyEncoded) + '&' + request.query : request.query);
    return url;
}

} // namespace

class UrlLoader::Transfer : public Object {
public:
    class None;

    explicit Transfer(UrlLoader& loader)
        : m_loader(&loader)
    {
    }
    virtual void start() = 0;
    virtual QString connections() const { return {}; } // that it shares with others

protected:
    // False once a listener has closed the loader or started another load; the transfer must not
    // touch the loader's state after that.
    bool isCurrent() const { return m_loader->m_transfer == this; }

    const Ref<UrlLoader> m_loader; // let go when the loader ends the transfer

private:
    background::Awaited m_awaited;
};

/// Of an address that can't be loaded.
class UrlLoader::Transfer::None : public Transfer {
public:
    None(UrlLoader& loader, const QString& reason)
        : Transfer(loader)
        , m_reason(reason)
    {
    }
    // Through the clock, so that a bad address fails after load() has returned, where listeners
    // expect events.
    void start() override { Clock::get().after(0, { this, &None::fail }, Lifetime::Process); }

private:
    void fail() { m_loader->failed(ErrorEvent::IO_ERROR, m_reason); }

    const QString m_reason;
};

class UrlLoader::FileTransfer : public Transfer {
public:
    FileTransfer(UrlLoader& loader, const QString& path)
        : Transfer(loader)
        , m_path(path)
    {
    }
    void start() override
    {
        readFileLater(
            m_path, { this, &FileTransfer::read }, { this, &FileTransfer::missed }, Lifetime::Process);
    }

private:
    void read(const QByteArray& bytes)
    {
        // A file arrives in one piece but tells the same events in the same order as a web answer,
        // with 0 as its status. Each event may end the transfer, hence the checks between them.
        m_loader->m_bytes = bytes;
        m_loader->opened(0, double(bytes.size()));
        if (isCurrent())
            m_loader->progressed(double(bytes.size()));
        if (isCurrent())
            m_loader->completed();
    }
    void missed(const FileError& error) { m_loader->failed(ErrorEvent::IO_ERROR, error.message()); }

    const QString m_path;
};

class UrlLoader::HttpTransfer : public Transfer {
public:
    HttpTransfer(UrlLoader& loader, const UrlRequest& request)
        : Transfer(loader)
        , m_request(request)
        , m_url(urlOf(request))
    {
    }
    ~HttpTransfer() override
    {
        // Ending the transfer is what cancels its request: the timer stops and the reply is
        // aborted.
        Clock::get().cancel(m_watch);
        drop();
    }

    void start() override
    {
        // Any method other than exactly "POST" is sent as GET. send() also sets the first sign of
        // life, from which watch() measures.
        send(m_request.method == "POST");
        watch();
    }
    // Requests with the same text compete for connections. The port belongs to it, so
    // "example.com" and "example.com:8080" are counted apart.
    QString connections() const override { return (m_request.isUrgent ? "urgent " : "") + m_url.authority(); }

private:
    void send(bool withForm)
    {
        QNetworkRequest request(m_url);
        request.setAttribute(QNetworkRequest::CacheSaveControlAttribute, m_request.useCache);
        request.setAttribute(QNetworkRequest::CacheLoadControlAttribute,
            m_request.useCache ? QNetworkRequest::PreferNetwork : QNetworkRequest::AlwaysNetwork);
        // Manual, so that follow() can check each target before anything is sent to it.
        request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
        for (const auto& [name, value] : m_request.headers)
            request.setRawHeader(name.toUtf8(), value.toUtf8());

        m_withForm = withForm;
        const QByteArray form = withForm ? encodeForm(m_request.form).toUtf8() : QByteArray();
        if (withForm)
            request.setHeader(QNetworkRequest::ContentTypeHeader, "application/x-www-form-urlencoded");
        QNetworkAccessManager& network = m_request.isUrgent ? urgentNetwork() : ::network();
        // A cacheable GET may be repeated by the library. Others carry a once-only body, a GET an
        // empty one, so that a dropped connection doesn't send them twice.
        if (m_request.useCache && !withForm)
            m_reply = network.get(request);
        else {
            // Qt needs the length beforehand if it is not to buffer a sequential body; a buffered
            // one could be sent again.
            request.setHeader(QNetworkRequest::ContentLengthHeader, form.size());
            request.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
            auto* body = new OnceOnlyBody(form, nullptr);
            m_reply = network.sendCustomRequest(request, withForm ? "POST" : "GET", body);
            // The body has to live as long as the reply that reads it, and the reply exists only
            // now.
            body->setParent(m_reply);
        }

        listen(&QNetworkReply::metaDataChanged, &HttpTransfer::open);
        listen(&QNetworkReply::readyRead, &HttpTransfer::read);
        listen(&QNetworkReply::finished, &HttpTransfer::finish);
        showLife();
    }

    /// The transfer stays until the method returns, whatever the loader's listeners do.
    void listen(void (QNetworkReply::*signal)(), void (HttpTransfer::*method)())
    {
        QObject::connect(m_reply, signal, &m_listener, [this, method] {
            const Ref<HttpTransfer> alive(this);
            showLife();
            guarded("receiving an answer", [&] { (this->*method)(); });
        });
    }

    void open()
    {
        // The headers can be announced more than once, but OPEN is told once. A redirection
        // doesn't count as an answer, so it opens nothing.
        if (m_opened || redirectTarget().isValid())
            return;
        m_opened = true;
        // Without a Content-Length header this is 0, the sign for an unknown total.
        m_loader->opened(status(), m_reply->header(QNetworkRequest::ContentLengthHeader).toDouble());
    }

    void read()
    {
        // The bytes stay in the reply until finish(), so what is available is all that has come so
        // far. The limit is 67,108,864 bytes.
        if (m_reply->bytesAvailable() > MAX_SIZE) // of a redirection, too
            return fail(ErrorEvent::IO_ERROR, "more than anybody needs");
        open();
        // open() may have ended the transfer through a listener, or done nothing because of a
        // redirection.
        if (isCurrent() && m_opened)
            m_loader->progressed(double(m_reply->bytesAvailable()));
    }

    void finish()
    {
        if (redirectTarget().isValid()) {
            follow(redirectTarget().toUrl());
            return;
        }
        const auto error = m_reply->error();
        // An error status is an answer, too: a 404 is opened and its body kept, then it completes
        // if anyStatusCompletes is set and fails with "status 404" if not. A connection that
        // breaks during a 200 is no answer and fails with the name of its error.
        const bool isAnswered = error == QNetworkReply::NoError || isForStatus(error);
        if (isAnswered)
            open();
        if (!isCurrent())
            return;
        m_loader->m_bytes = m_reply->readAll(); // not sooner: the cache would miss packed answers
        // A confirmed answer from the cache already has its checksum. The address is the one after
        // redirections, under which the library stored it.
        if (m_request.useCache && error == QNetworkReply::NoError && !isFromCache())
            cache().confirm(m_url, m_loader->m_bytes);
        if (error == QNetworkReply::NoError || (isAnswered && m_request.anyStatusCompletes))
            m_loader->completed();
        else if (isAnswered)
            fail(ErrorEvent::IO_ERROR, QString("status %1").arg(status()));
        else
            fail(error == QNetworkReply::SslHandshakeFailedError ? ErrorEvent::SECURITY_ERROR
                                                                 : ErrorEvent::IO_ERROR,
                QMetaEnum::fromType<QNetworkReply::NetworkError>().valueToKey(error));
    }

    QVariant redirectTarget() const
    {
        return m_reply->attribute(QNetworkRequest::RedirectionTargetAttribute);
    }

    void follow(const QUrl& target)
    {
        const QUrl url = m_url.resolved(target);
        // From http the way may lead to http or https, from https just to https. A request with
        // headers of its own must stay on its host, since they would be sent along.
        const bool isSafe = url.scheme() == "https" || (url.scheme() == "http" && m_url.scheme() == "http");
        if (!isSafe || (!m_request.headers.empty() && url.host() != m_url.host())) {
            fail(ErrorEvent::SECURITY_ERROR, "redirected to " + url.host() + ", which isn't allowed");
            return;
        }
        // Five redirections are followed; the sixth fails.
        if (++m_redirects > MAX_REDIRECTS) {
            fail(ErrorEvent::IO_ERROR, "redirected too often");
            return;
        }
        // Only 307 and 308 repeat a POST with its form; after a 302, for example, it goes on as a
        // GET. Both values are read before send() replaces the reply and m_withForm. Once turned
        // into a GET, it stays one in later redirections.
        const bool keepsMethod = status() == 307 || status() == 308;
        const bool isPost = m_withForm;
        m_url = url;
        std::erase(running(), m_loader.get());
        running().push_back(m_loader.get()); // behind those that wait already
        drop();
        send(isPost && keepsMethod);
    }

    void drop()
    {
        if (!m_reply)
            return;
        // Disconnected first, because abort() emits finished(), which would run finish() for a
        // reply that is given up. Deletion waits, as this may run inside a signal of that same
        // reply.
        m_reply->disconnect(&m_listener);
        m_reply->abort();
        m_reply->deleteLater();
    }

    /// Fails an answer that has been silent for too long since its request's turn came.
    void watch()
    {
        // With 15,000 ms the look-out is once a second. While the request waits, each look counts
        // as a sign of life, so its time begins when its turn comes, give or take a step. After
        // 14,600 ms of silence the next look comes in 400 ms.
        const double step = idleTimeout / 15; // nothing tells when the turn comes
        if (isWaiting())
            showLife();
        const double silence = Clock::get().now() - m_lastSignOfLife;
        if (silence >= idleTimeout)
            fail(ErrorEvent::IO_ERROR, "no answer in time");
        else // less than a millisecond may be no time at all for a clock that is stepped by hand
            m_watch = Clock::get().after(std::max(1.0, std::min(idleTimeout - silence, step)),
                { this, &HttpTransfer::watch }, Lifetime::Process);
    }
    bool isWaiting() const
    {
        const auto self = std::ranges::find(running(), m_loader.get());
        const auto asksTheSame
            = [this](const UrlLoader* other) { return other->m_transfer->connections() == connections(); };
        // Counts the loaders that started earlier and share the connections. With six before it a
        // request waits; with five it has its turn.
        return std::count_if(running().begin(), self, asksTheSame) >= AT_A_TIME;
    }
    void showLife() { m_lastSignOfLife = Clock::get().now(); }

    bool isFromCache() const
    {
        return m_reply->attribute(QNetworkRequest::SourceIsFromCacheAttribute).toBool();
    }
    int status() const { return m_reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt(); }
    bool isForStatus(QNetworkReply::NetworkError error) const
    {
        // Qt numbers the errors of connections and proxies below ContentAccessDenied. A connection
        // that is lost in the middle of a 404 therefore isn't taken for a complete answer.
        return status() >= 400 && error >= QNetworkReply::ContentAccessDenied;
    }
    /// The query and the headers may hold secrets, so the text says nothing of them.
    void fail(const char* type, const QString& reason)
    {
        // Ends the transfer, so callers return right after it.
        m_loader->failed(type,
            QString("loading %1 failed: %2")
                .arg(
                    m_url.toString(QUrl::RemoveQuery | QUrl::RemoveFragment | QUrl::RemoveUserInfo), reason));
    }

    const UrlRequest m_request;
    QUrl m_url;
    QObject m_listener; // ends the connections with the transfer
    QPointer<QNetworkReply> m_reply;
    int m_redirects = 0;
    bool m_withForm = false;
    bool m_opened = false;
    double m_lastSignOfLife = 0;
    Clock::Ticket m_watch = 0;
};

void UrlLoader::load(const UrlRequest& request)
{
    const Ref<UrlLoader> alive(this); // a load that is still going on may be the last to hold it
    // Ends the old transfer before the results are cleared. The new one must be set before the
    // loader is listed and started, since isWaiting() looks at the transfers of listed loaders.
    close();
    m_bytes.clear();
    m_bytesLoaded = m_bytesTotal = 0;
    m_status = 0;
    try {
        // A null path means that the address isn't one of a local file.
        const QString path = pathOfAddress(request.address);
        m_transfer = path.isNull() ? Ref<Transfer>(make<HttpTransfer>(*this, request))
                                   : Ref<Transfer>(make<FileTransfer>(*this, path));
    } catch (const ArgumentError& error) {
        m_transfer = make<Transfer::None>(*this, error.message());
    }
    running().push_back(this);
    m_transfer->start();
}

void UrlLoader::close()
{
    const Ref<UrlLoader> alive(this); // the transfer may be the last to hold it
    end();
}

void UrlLoader::end()
{
    // Out of the list before the transfer goes, so that no other request meets a loader without
    // one.
    std::erase(running(), this);
    m_transfer = nullptr;
}

void UrlLoader::opened(int status, double bytesTotal)
{
    m_status = status;
    m_bytesTotal = bytesTotal;
    dispatch(*make<LoadEvent>(LoadEvent::OPEN, 0, m_bytesTotal));
}

void UrlLoader::progressed(double bytesLoaded)
{
    m_bytesLoaded = bytesLoaded;
    dispatch(*make<LoadEvent>(LoadEvent::PROGRESS, m_bytesLoaded, m_bytesTotal));
}

void UrlLoader::completed()
{
    // The real size replaces a total that was unknown or given for packed bytes.
    m_bytesLoaded = m_bytesTotal = double(m_bytes.size());
    // Before the event, so that a listener can start the next load on this loader without having
    // it ended here. failed() keeps the same order.
    end();
    dispatch(*make<LoadEvent>(LoadEvent::COMPLETE, m_bytesLoaded, m_bytesTotal));
}

void UrlLoader::failed(const QString& type, const QString& text)
{
    end();
    dispatch(*make<ErrorEvent>(type, text));
}

// Loads under way follow the new value from their next look on, as watch() reads it each time.
void UrlLoader::setIdleTimeout(double milliseconds) { idleTimeout = milliseconds; }

void UrlLoader::endRun()
{
    const std::vector<Ref<UrlLoader>> loading(
        running().begin(), running().end()); // closing one may free others
    for (const auto& loader : loading)
        if (loader->m_lifetime == Lifetime::Run)
            loader->close();
}
