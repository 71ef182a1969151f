#pragma once

#include "runtime/core/Callback.h"
#include "runtime/core/Value.h"

#include <deque>
#include <map>

/// Waits for asset files. Addresses are told as they were asked for.
class IAssetListener {
public:
    virtual ~IAssetListener() = default;
    virtual void assetLoaded(const QString& url, const Value& resource) = 0;
    virtual void assetError(const QString& url) = 0;
};

/// Fetches one file. It is made with the file's extension and the base address, and calls back exactly once,
/// with the address and the result, or nothing if it failed. Nothing comes of it once nobody keeps it.
class IResourceLoader {
public:
    using Answer = Callback<const QString&, const Value&>;

    virtual ~IResourceLoader() = default;
    virtual double progress() const = 0; // 0 to 1; 0 while the size isn't known
    virtual bool isLate() const { return false; } // it has failed once, and tries again
    virtual void load(const QString& url, const std::vector<Value>& parameters, const Answer& answer) = 0;
};

/// Fetches all asset files: pictures, clip files, sounds, texts. A few at a time; each file once, however
/// many wait for it.
///
/// What a listener gets depends on the file: a `Loader` with the picture or clip, a `Sound`, a text, or
/// `Bytes`.
class AssetLoader : public Object {
public:
    static constexpr int SIMULTANIOUS_REQUESTS = 4; // a further one starts while so many are under way
    static constexpr auto WILDCARD_URL = "*";

    static AssetLoader& instance();
    /// Forgets all files and whoever waits for them. Loader classes and base address stay.
    static void reset();

    /// Put before relative addresses.
    void init(const QString& baseUrl) { m_baseUrl = baseUrl; }
    /// Loader classes and base address as in the beginning.
    void restoreDefaults();
    template <class L> void setLoaderByType(const QString& extension)
    {
        m_loaders[extension] = [](const QString& type, const QString& baseUrl) -> Ref<IResourceLoader> {
            return make<L>(type, baseUrl);
        };
    }

    /// A file that is there already is told before this returns. Without caching it is always fetched anew,
    /// for this listener alone. An error for an empty address.
    void load(const QString& url, const Ref<IAssetListener>& listener, bool useCaching = true,
        std::vector<Value> parameters = {});
    /// Drops the kept file; whoever still shows it keeps it. A load that waits for its
    /// turn goes too, unless somebody waits for it.
    void unload(const QString& url);

    /// Hears of one address, or of all.
    void addAssetListener(const Ref<IAssetListener>& listener, const QString& url = {});
    void removeAssetListener(const Ref<IAssetListener>& listener, const QString& url = {});
    /// Nobody waits for the address any more.
    void cancel(const QString& url) { m_listeners.erase(url); }

    /// The kept file; nothing if there is none.
    Value getAsset(const QString& url) const;
    int numFilesLeft() const; // under way and not late
    int getNumPendingAssets() const { return int(m_queue.size()) + m_numPending; }
    double getProgress(const QString& url) const;
    QString printPendingAssets() const;

private:
    template <class T, class... Arguments> friend Ref<T> make(Arguments&&... arguments);
    AssetLoader();

    struct Request {
        QString url;
        std::vector<Value> parameters;
        bool useCaching = true;
        Ref<IAssetListener> listener; // of a request without caching
    };
    using LoaderFactory = std::function<Ref<IResourceLoader>(const QString& type, const QString& baseUrl)>;

    void loadNext();
    void finish(const QString& fullUrl, const Value& result);
    void deliver(const Request& request, const Value& result);

    QString m_baseUrl = "";
    std::map<QString, LoaderFactory> m_loaders; // by extension
    std::map<QString, Value> m_assets; // by the address that was asked for
    std::deque<Request> m_queue;
    std::map<QString, std::deque<Request>> m_pending; // by the full address; they share one download
    std::map<QString, Ref<IResourceLoader>> m_downloads;
    std::map<QString, std::vector<Ref<IAssetListener>>> m_listeners;
    int m_numPending = 0;
};
