#pragma once

#include "isoengine/util/assets/DescribedPictureLoader.h"
#include "runtime/gpu/TextureAtlas.h"

/// Loads texture atlases. All loaders share those that are there already.
class IsoEngineTextureAtlasLoader : public DescribedPictureLoader {
public:
    /// Changes the pixels before they are shown, as the colours of a club do; also gets the atlas's
    /// description and its address.
    using Preprocessor = Callback<QImage&, const Value&, const QString&>;

    /// An atlas that is there already is told before this returns. Others are loaded in full or half
    /// resolution; their pictures look equally large.
    void loadTextureAtlas(const QString& jsonUrl, const QString& textureUrl,
        const Ref<IAssetListener>& listener, const Preprocessor& preprocessor = {},
        bool fullResolution = true);

    /// Forgets all atlases. Pictures that are still shown stay.
    static void clearCache();
    /// Loads the pictures of all atlases with a preprocessor again and lets it change them anew; or only of
    /// those with that in their address.
    static void reprocessAssets(const QString& address = "");

protected:
    Ref<Object> combine(const Request& request) override;

private:
    class Atlas;
    static std::map<QString, Ref<Atlas>>& cache();

    Preprocessor m_preprocessor;
    double m_scale = 1;
};
