#pragma once

#include "isoengine/util/assets/QueueLoaders.h"

class IsoEngineBitmapFontLoader;

/// Loads what popups of the GPU tree are made of: their font once, and atlases when they are asked for.
class GpuPopupHelper : public Object, public IAssetListener {
public:
    using Atlases = IsoEngineTextureAtlasQueueLoader;

    static GpuPopupHelper& getInstance();
    /// Loads the font, unless it is there.
    static void init();
    static constexpr auto FONT_NOT_LOADED = "fontNotLoaded";
    /// What text fields find the font by, once it is there.
    static inline QString fontName = FONT_NOT_LOADED;

    /// The addresses have no extension. A later call takes the place of one that is still loading, which then
    /// tells nothing more; what can't be loaded is left out.
    void loadAssets(const QStringList& atlases, const Atlases::Progress& progress,
        const Atlases::Finished& finished, bool fullResolution = true);
    /// Nothing more comes of what is being loaded.
    void stop();

    void assetLoaded(const QString& url, const Value& font) override;
    void assetError(const QString& url) override;

private:
    template <class T, class... Arguments> friend Ref<T> make(Arguments&&... arguments);
    GpuPopupHelper();

    const Ref<IsoEngineBitmapFontLoader> m_fontLoader;
    const Ref<IsoEngineTextureAtlasQueueLoader> m_atlasLoader = make<IsoEngineTextureAtlasQueueLoader>();
};
