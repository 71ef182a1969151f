/*
 * Both queues load one entry at a time. loadNext starts the entry at m_index; when it succeeds or
 * fails, finishOne steps the index, tells the share that is done and calls loadNext again, until
 * the index reaches the list's size and the finished callback runs. The atlas queue gathers its
 * results by name in m_atlases, while the file queue leaves them with the shared AssetLoader.
 */
#include "isoengine/util/assets/QueueLoaders.h"

#include "common/logging/Log.h"
#include "modules/main/MainDefines.h"

namespace {

constexpr auto DESCRIPTION = ".json";

} // namespace

void IsoEngineTextureAtlasQueueLoader::load(
    const QStringList& queue, bool fullResolution, const Progress& progress, const Finished& finished)
{
    // Sets m_index back to 0, on which loadNext relies. An empty list finishes at once with an
    // empty map.
    cancel();
    Log::debug("loading atlases: " + queue.join(", "));
    m_queue = queue;
    m_fullResolution = fullResolution;
    m_progress = progress;
    m_finished = finished;
    loadNext();
}

void IsoEngineTextureAtlasQueueLoader::cancel()
{
    m_loader->cancel();
    m_queue.clear();
    m_index = 0;
    m_atlases.clear();
    m_progress = {};
    m_finished = {};
}

void IsoEngineTextureAtlasQueueLoader::loadNext()
{
    if (m_index < m_queue.size()) {
        const QString name = m_queue[m_index];
        m_loader->loadTextureAtlas(name + DESCRIPTION,
            name + (MainDefines::useATF_Textures ? ".atf" : ".png"), this, {}, m_fullResolution);
        return;
    }
    // Copied, because the callback may call load or cancel, which replace m_finished while it
    // still runs.
    const auto finished = m_finished;
    finished(std::exchange(m_atlases, {}));
}

void IsoEngineTextureAtlasQueueLoader::assetLoaded(const QString&, const Value& atlas)
{
    m_atlases[m_queue.value(m_index)] = atlas.as<gpu::TextureAtlas>();
    finishOne();
}

void IsoEngineTextureAtlasQueueLoader::finishOne()
{
    ++m_index;
    const auto progress = m_progress;
    progress(double(m_index) / m_queue.size());
    loadNext();
}

void IsoEngineQueueLoader::loadQueue(const Callback<double>& progress, const Callback<>& finished)
{
    if (m_isLoading)
        return;
    m_isLoading = true;
    m_index = 0;
    m_progress = progress;
    m_finished = finished;
    loadNext();
}

void IsoEngineQueueLoader::loadNext()
{
    if (m_index < m_queue.size()) {
        AssetLoader::instance().load(m_queue[m_index], this);
        return;
    }
    m_isLoading = false;
    const auto finished = m_finished;
    finished();
}

void IsoEngineQueueLoader::finishOne(const QString& url)
{
    // An answer for another address than the current one, or one after cancel, must not step the
    // index.
    if (!m_isLoading || url != m_queue.value(m_index))
        return;
    ++m_index;
    const auto progress = m_progress;
    progress(double(m_index) / m_queue.size());
    // The callback may have called cancel.
    if (m_isLoading)
        loadNext();
}

double IsoEngineQueueLoader::getProgress() const
{
    // With 4 files, one done and the second half loaded, this is (1 + 0.5) / 4 = 0.375.
    return m_isLoading
        ? (m_index + AssetLoader::instance().getProgress(m_queue.value(m_index))) / m_queue.size()
        : 1;
}

void IsoEngineQueueLoader::cancel()
{
    m_isLoading = false;
    AssetLoader::instance().removeAssetListener(this);
    m_queue.clear();
    m_progress = {};
    m_finished = {};
}
