/*
 * Loads files by url, keeps the results of caching requests and tells listeners. A request goes
 * from the queue to the pending ones, which are grouped by full url, while a loader chosen by file
 * type fetches it. `finish` takes the group out, stores the result, tells the listeners through
 * `deliver` and starts what is queued. Listeners of caching requests stand in lists by url; a
 * request without caching carries its own.
 */
#include "ui/assets/AssetLoader.h"

#include "runtime/app/Errors.h"
#include "runtime/net/Loader.h"
#include "ui/assets/TypeLoaders.h"
#include "ui/utils/ClipUtils.h"

#include <QRegularExpression>

AssetLoader::AssetLoader() { restoreDefaults(); }

void AssetLoader::restoreDefaults()
{
    m_baseUrl = "";
    m_loaders.clear();
    for (const auto type : { VECTOR_CLIP, "png", "jpg", "jpeg", "gif" })
        setLoaderByType<SwfLoader>(type);
    setLoaderByType<SoundLoader>("mp3");
    setLoaderByType<XMLLoader>("xml");
    setLoaderByType<XMLLoader>("fnt");
}

AssetLoader& AssetLoader::instance()
{
    static auto& loader = *new Ref<AssetLoader>(make<AssetLoader>());
    return *loader;
}

void AssetLoader::reset()
{
    // Concerns the shared loader only. Its base url and its loaders by type stay.
    AssetLoader& loader = instance();
    loader.m_assets.clear();
    loader.m_queue.clear();
    loader.m_pending.clear();
    loader.m_downloads.clear();
    loader.m_listeners.clear();
    loader.m_numPending = 0;
}

void AssetLoader::load(
    const QString& url, const Ref<IAssetListener>& listener, bool useCaching, std::vector<Value> parameters)
{
    if (url.isEmpty())
        throw Error("cannot load invalid url: " + Value(url).toString());
    if (useCaching) {
        // Before the look into the cache, because `deliver` finds the listeners of a caching
        // request in this list only. A known asset is delivered before `load` returns.
        addAssetListener(listener, url);
        if (const Value known = getAsset(url); !known.isNone()) {
            deliver({ url, {}, true, {} }, known);
            return;
        }
        // Only the queue is searched here. A download that is already under way is joined later,
        // in `loadNext`.
        if (std::ranges::any_of(
                m_queue, [&](const Request& request) { return request.useCaching && request.url == url; }))
            return;
    }
    m_queue.push_back(
        { url, std::move(parameters), useCaching, useCaching ? Ref<IAssetListener>() : listener });
    if (m_numPending <= SIMULTANIOUS_REQUESTS)
        loadNext();
}

void AssetLoader::loadNext()
{
    static const QRegularExpression absolute(
        "^(http|https|file|app|app-storage):/*", QRegularExpression::CaseInsensitiveOption);
    while (!m_queue.empty()) {
        const Request request = m_queue.front();
        m_queue.pop_front();
        // Happens if a url was asked for again while its download ran. Its arrival has already
        // told everyone in the list.
        if (request.useCaching && !getAsset(request.url).isNone())
            continue;
        const QString fullUrl
            = absolute.match(request.url).hasMatch() ? request.url : m_baseUrl + request.url;
        auto& sharing = m_pending[fullUrl];
        sharing.push_back(request);
        // Counts requests, not downloads: one that joins a running download is counted too, until
        // `finish` has the answer.
        ++m_numPending;
        if (sharing.size() > 1 && request.useCaching)
            return; // the download that is under way serves it too

        // The query is cut off before the type is read: "a.png?v=1.2" gives "png", where the last
        // dot of the whole would give "2".
        const qsizetype query = fullUrl.lastIndexOf('?');
        const QString path = query < 0 ? fullUrl : fullUrl.left(query);
        const QString type = path.mid(path.lastIndexOf('.') + 1);
        auto factory = m_loaders.find(type);
        if (factory == m_loaders.end())
            factory = m_loaders.find(VECTOR_CLIP); // takes pictures too, such as those of the social network
        const auto loader = factory->second(factory->first, m_baseUrl);
        // Held before it starts. If the answer comes from within `load`, `finish` can then remove
        // the loader; entered afterwards, it would stay in the map.
        m_downloads[fullUrl] = loader;
        loader->load(fullUrl, request.parameters, IResourceLoader::Answer(this, &AssetLoader::finish));
        return;
    }
}

void AssetLoader::finish(const QString& fullUrl, const Value& result)
{
    // Keeps the loader alive to the end of this method, although its entry is erased and it may be
    // the one calling.
    const Ref<IResourceLoader> alive = m_downloads[fullUrl];
    const auto pending = m_pending.find(fullUrl);
    // Nobody waits any more, as after `reset`.
    if (pending == m_pending.end()) {
        m_downloads.erase(fullUrl);
        return;
    }
    // Taken out before anyone is told, because a listener may ask for the same url again, which
    // has to begin a new group.
    const auto finished = std::exchange(pending->second, {});
    m_pending.erase(pending);
    m_downloads.erase(fullUrl);
    bool stored = false;
    for (const Request& request : finished) {
        --m_numPending;
        if (request.useCaching && !stored && !result.isNone()) {
            // Stored under the url as requested, since `getAsset` looks for that and not for the
            // full one. A failure stores nothing, so the url can be loaded again.
            m_assets[request.url] = result;
            stored = true;
        }
        deliver(request, result);
    }
    // Not before all are told: whoever counts the files left sees 0 after the last one.
    while (!m_queue.empty() && m_numPending <= SIMULTANIOUS_REQUESTS)
        loadNext();
}

void AssetLoader::deliver(const Request& request, const Value& result)
{
    const auto tell = [&](const Ref<IAssetListener>& listener) {
        if (!listener)
            return;
        guarded("telling of an asset file", [&] { // the others shall hear of it, and the queue go on
            if (result.isNone())
                listener->assetError(request.url);
            else
                listener->assetLoaded(request.url, result);
        });
    };
    if (!request.useCaching) {
        tell(request.listener);
        return;
    }
    // Of a clip file only its classes are of use: its content is emptied.
    if (const auto loader = result.as<Loader>())
        if (const auto content = loader->content().as<Container>()) {
            stopClipsRecursive(content);
            content->removeAll();
        }
    const auto listeners = m_listeners.find(request.url);
    // A copy, since listeners may add or remove themselves while they are told.
    const auto waiting
        = listeners == m_listeners.end() ? std::vector<Ref<IAssetListener>>() : listeners->second;
    // After a success the list has served its purpose. After a failure it stays, so a later
    // attempt tells the same listeners.
    if (!result.isNone())
        m_listeners.erase(request.url);
    for (const auto& listener : waiting)
        tell(listener);
    // Looked up only now, as the listeners just told may have changed the map.
    const auto everywhere = m_listeners.find(WILDCARD_URL);
    if (everywhere != m_listeners.end())
        for (const auto& listener : std::vector(everywhere->second))
            tell(listener);
}

// Forgets the asset. A queued caching request is withdrawn too, but only if no listener waits for
// the url; a running download goes on.
void AssetLoader::unload(const QString& url)
{
    m_assets.erase(url);
    if (m_listeners.contains(url))
        return;
    const auto queued = std::ranges::find_if(
        m_queue, [&](const Request& request) { return request.url == url && !request.listener; });
    if (queued != m_queue.end())
        m_queue.erase(queued);
}

void AssetLoader::addAssetListener(const Ref<IAssetListener>& listener, const QString& url)
{
    if (!listener)
        return;
    // An empty url stands for all files. A listener is entered once for each url, so asking twice
    // does not tell it twice.
    auto& listeners = m_listeners[url.isEmpty() ? WILDCARD_URL : url];
    if (std::ranges::find(listeners, listener) == listeners.end())
        listeners.push_back(listener);
}

// An empty url removes the listener everywhere. A request without caching that has already left
// the queue still tells its listener.
void AssetLoader::removeAssetListener(const Ref<IAssetListener>& listener, const QString& url)
{
    for (auto entry = m_listeners.begin(); entry != m_listeners.end();) {
        if (url.isEmpty() || entry->first == url)
            std::erase(entry->second, listener);
        // Empty lists are erased, because `unload` takes the mere presence of one as a sign that
        // somebody waits.
        entry = entry->second.empty() ? m_listeners.erase(entry) : std::next(entry);
    }
    // One that asked without caching stands in no list but with its request.
    std::erase_if(m_queue, [&](const Request& request) {
        return request.listener && request.listener == listener && (url.isEmpty() || request.url == url);
    });
}

Value AssetLoader::getAsset(const QString& url) const
{
    const auto found = m_assets.find(url);
    return found == m_assets.end() ? Value() : found->second;
}

int AssetLoader::numFilesLeft() const
{
    size_t late = 0;
    // Requests whose download is late are left out: with 5 pending, 2 of them sharing a late
    // download, 3 are left.
    for (const auto& [url, download] : m_downloads)
        if (const auto requests = m_pending.find(url); requests != m_pending.end() && download->isLate())
            late += requests->second.size();
    return m_numPending - int(late);
}

double AssetLoader::getProgress(const QString& url) const
{
    // Downloads are kept by full url, so the url is tried as given and then behind the base url.
    // The result is 0 before the start and also after the end.
    auto found = m_downloads.find(url);
    if (found == m_downloads.end())
        found = m_downloads.find(m_baseUrl + url);
    return found == m_downloads.end() ? 0 : found->second->progress();
}

QString AssetLoader::printPendingAssets() const
{
    QString text;
    for (const auto& [url, requests] : m_pending)
        text += url + "\n";
    // The number counts different urls, not the requests that share them.
    return text + "(" + QString::number(m_pending.size()) + ")";
}
