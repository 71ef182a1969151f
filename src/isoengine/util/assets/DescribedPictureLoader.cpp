/*
 * Asks for a description and its picture, keeps each as it arrives, and combines them when both
 * are there. The pending request is the only state: emptying it ends the wait, whether by success,
 * error or cancelling. Listeners are told only after it has been emptied, so that they can start
 * the next load from within their callback.
 */
#include "isoengine/util/assets/DescribedPictureLoader.h"

#include "common/logging/Log.h"

void DescribedPictureLoader::load(const Request& request)
{
    cancel();
    m_request = request;
    auto& files = AssetLoader::instance();
    const Ref<IAssetListener> self(this);
    files.load(request.description, self); // may answer at once, and even end the request
    if (m_request.listener && m_request.description == request.description)
        files.load(request.picture, self);
}

void DescribedPictureLoader::cancel()
{
    if (!std::exchange(m_request, {}).description.isNull()) // else it waits for nothing
        AssetLoader::instance().removeAssetListener(this);
}

void DescribedPictureLoader::assetLoaded(const QString& url, const Value& resource)
{
    if (!m_request.listener)
        return;
    if (url == m_request.description)
        m_request.descriptionFile = resource;
    else if (url == m_request.picture)
        m_request.pictureFile = resource;
    if (m_request.descriptionFile && m_request.pictureFile)
        finish();
}

void DescribedPictureLoader::assetError(const QString& url)
{
    // Must be read before cancel, which empties the request.
    const auto listener = m_request.listener.lock();
    cancel();
    if (listener)
        listener->assetError(url);
}

void DescribedPictureLoader::finish()
{
    const Request request = std::exchange(m_request, {}); // both files have come: it waits no longer
    const auto listener = request.listener.lock();
    if (!listener)
        return;
    Ref<Object> made;
    try {
        // No result, be it from an error or from combine itself, is reported as a failure under
        // the request's name.
        made = combine(request);
    } catch (const Error& error) {
        Log::error("loading " + request.description + ": " + error.message());
    }
    // Only now, because combine needed the contents of both files.
    for (const QString& file : { request.description, request.picture })
        AssetLoader::instance().unload(file);
    if (made)
        listener->assetLoaded(request.name, made);
    else
        listener->assetError(request.name);
}
