#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/assets/AssetLoader.h"

/// Fills a texture again from its file after the graphics context was lost.
///
///     texture->root().onRestore({ make<TextureRestoreUtil>(texture, url).get(), &TextureRestoreUtil::restore
///     });
class TextureRestoreUtil : public Object, public IAssetListener {
public:
    TextureRestoreUtil(const Ref<gpu::Texture>& texture, const QString& url,
        const Ref<AssetLoader>& loader = &AssetLoader::instance())
        : m_texture(&texture->root())
        , m_url(url)
        , m_loader(loader)
    {
    }

    void restore() { m_loader->load(m_url, Ref<IAssetListener>(this), false); }

    void assetLoaded(const QString& url, const Value& resource) override;
    void assetError(const QString&) override { } // the texture stays as it is
    /// A texture's hook is the only one that knows it.
    bool livesInItsFunctions() const override { return true; }

private:
    const Weak<gpu::TextureRoot> m_texture;
    const QString m_url;
    const Ref<AssetLoader> m_loader;
};
