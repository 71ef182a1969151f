#pragma once

#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"

/// Loads a list of texture atlases, one after another.
class IsoEngineTextureAtlasQueueLoader : public Object, public IAssetListener {
public:
    using Atlases = std::map<QString, Ref<gpu::TextureAtlas>>; // by the names that were asked for
    using Progress = Callback<double>; // the part that is done
    using Finished = Callback<const Atlases&>;

    /// The names are addresses without an extension. A later list takes the place of the one before. What
    /// can't be loaded is left out.
    void load(
        const QStringList& queue, bool fullResolution, const Progress& progress, const Finished& finished);
    /// Nothing more is told.
    void cancel();

    void assetLoaded(const QString& url, const Value& atlas) override;
    void assetError(const QString&) override { finishOne(); }

private:
    void loadNext();
    void finishOne();

    const Ref<IsoEngineTextureAtlasLoader> m_loader = make<IsoEngineTextureAtlasLoader>();
    QStringList m_queue;
    int m_index = 0;
    bool m_fullResolution = true;
    Atlases m_atlases;
    Progress m_progress;
    Finished m_finished;
};

/// Loads a list of files, one after another.
class IsoEngineQueueLoader : public Object, public IAssetListener {
public:
    void enqueue(const QString& url) { m_queue << url; }
    /// Loads the whole list; nothing happens while it is being loaded. What fails counts as done.
    void loadQueue(const Callback<double>& progress = {}, const Callback<>& finished = {});
    /// A file of the list; none if it couldn't be loaded.
    Value getAsset(const QString& url) const { return AssetLoader::instance().getAsset(url); }
    double getProgress() const; // 0 to 1
    /// Forgets the list. Nothing more is told.
    void cancel();

    void assetLoaded(const QString& url, const Value&) override { finishOne(url); }
    void assetError(const QString& url) override { finishOne(url); }

private:
    void loadNext();
    void finishOne(const QString& url);

    QStringList m_queue;
    int m_index = 0;
    bool m_isLoading = false;
    Callback<double> m_progress;
    Callback<> m_finished;
};
