/*
 * Makes texture atlases and keeps them in a cache shared by all loaders, under the description's
 * address as it was asked for. A request for a known atlas is answered before the call returns;
 * otherwise the base class fetches both files, and combine builds and stores an entry. An entry
 * keeps the description, the picture's address and the preprocessor, so that it can load the
 * picture again and upload new pixels into the same texture. Whoever uses the atlas can therefore
 * go on with the one they have.
 */
#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"

#include "common/logging/Log.h"
#include "runtime/data/Bytes.h"
#include "runtime/data/Json.h"
#include "ui/assets/TypeLoaders.h"

namespace {

/// "stands.json" becomes "stands_half.json".
QString halfSized(QString url)
{
    // Only the last dot counts, and an address without one stays as it is.
    const qsizetype dot = url.lastIndexOf('.');
    return dot < 0 ? url : url.insert(dot, "_half");
}

} // namespace

/// One that is there, with all that is needed to make its pixels again.
class IsoEngineTextureAtlasLoader::Atlas : public Object, public IAssetListener {
public:
    Atlas(const Request& request, const Preprocessor& preprocessor, double scale)
        : preprocessor(preprocessor)
        , m_description(readJson(request.descriptionFile.toString()))
        , m_descriptionUrl(request.description)
        , m_pictureUrl(request.picture)
    {
        const auto compressed = request.pictureFile.as<Bytes>();
        // Compressed data is passed to the texture as it came; only plain pictures go through the
        // preprocessor, which needs the fields set above.
        const auto texture = compressed ? make<gpu::Texture>(compressed->data, scale)
                                        : make<gpu::Texture>(processed(taken(request.pictureFile)), scale);
        texture->root().onRestore({ this, &Atlas::reload });
        atlas = make<gpu::TextureAtlas>(texture, m_description, m_descriptionUrl);
    }

    Ref<gpu::TextureAtlas> atlas;
    Preprocessor preprocessor;

    void reload() { AssetLoader::instance().load(m_pictureUrl, this); }

    void assetLoaded(const QString&, const Value& file) override
    {
        try {
            if (const auto compressed = file.as<Bytes>())
                atlas->texture()->root().upload(compressed->data);
            else
                atlas->texture()->root().upload(processed(loadedPicture(file)));
        } catch (const Error& error) { // the old pixels stay
            Log::error("loading " + m_pictureUrl + " again: " + error.message());
        }
        // Each reload registers this entry anew, so it signs off once the file has been dealt
        // with, even if the upload failed.
        AssetLoader::instance().removeAssetListener(this);
        AssetLoader::instance().unload(m_pictureUrl);
    }
    void assetError(const QString&) override { }

private:
    /// All who wait for the same picture get this atlas. The loader lets go of it, or the pixels would be
    /// copied before the first one changes.
    static QImage taken(const Value& file)
    {
        const QImage image = loadedPicture(file);
        if (const auto loader = file.as<Loader>())
            loader->unload();
        return image;
    }
    QImage processed(QImage image) const
    {
        if (image.isNull())
            throw FormatError(m_pictureUrl + " is no picture");
        // The preprocessor works on the image in place, and the result is what gets uploaded.
        if (preprocessor)
            preprocessor(image, m_description, m_descriptionUrl);
        return image;
    }

    const Value m_description;
    const QString m_descriptionUrl;
    const QString m_pictureUrl;
};

std::map<QString, Ref<IsoEngineTextureAtlasLoader::Atlas>>& IsoEngineTextureAtlasLoader::cache()
{
    // Allocated and never deleted, so that the map outlives the other static objects and its
    // textures aren't released while the program shuts down.
    static auto& atlases = *new std::map<QString, Ref<Atlas>>;
    return atlases;
}

void IsoEngineTextureAtlasLoader::loadTextureAtlas(const QString& jsonUrl, const QString& textureUrl,
    const Ref<IAssetListener>& listener, const Preprocessor& preprocessor, bool fullResolution)
{
    cancel();
    if (const auto known = cache().find(jsonUrl); known != cache().end()) {
        listener->assetLoaded(jsonUrl, known->second->atlas);
        return;
    }
    m_preprocessor = preprocessor;
    m_scale = fullResolution ? 1 : 0.5;
    // At half resolution "stands.json" is fetched as "stands_half.json" with a scale of 0.5, but
    // the name for the cache and the listener stays "stands.json".
    load({ jsonUrl, fullResolution ? jsonUrl : halfSized(jsonUrl),
        fullResolution ? textureUrl : halfSized(textureUrl), listener });
}

Ref<Object> IsoEngineTextureAtlasLoader::combine(const Request& request)
{
    if (const auto known = cache().find(request.name); known != cache().end()) { // another loader was faster
        // The cached atlas takes over this loader's preprocessor for later reloads; its present
        // pixels stay as they are.
        known->second->preprocessor = m_preprocessor;
        return known->second->atlas;
    }
    const auto atlas = make<Atlas>(request, m_preprocessor, m_scale);
    cache()[request.name] = atlas;
    return atlas->atlas;
}

void IsoEngineTextureAtlasLoader::clearCache()
{
    // The cache is emptied first, and the loop runs over the entries taken out of it.
    for (const auto& [url, atlas] : std::exchange(cache(), {}))
        AssetLoader::instance().removeAssetListener(atlas); // it may have been loading its picture again
}

void IsoEngineTextureAtlasLoader::reprocessAssets(const QString& address)
{
    // Works on a copy, since a reload may be answered at once and lead to code that changes the
    // cache, which would upset the loop.
    const auto atlases = cache();
    for (const auto& [url, atlas] : atlases)
        if (atlas->preprocessor && url.contains(address))
            atlas->reload();
}
