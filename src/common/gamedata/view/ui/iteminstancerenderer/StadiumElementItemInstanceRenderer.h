#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/WrappingRenderer.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/selectSpritesheet.h"
#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"
#include "runtime/gpu/Sprite.h"

/// Puts fans onto a stand while there is a match.
class StadiumElementItemInstanceRenderer : public WrappingRenderer, public IAssetListener {
public:
    StadiumElementItemInstanceRenderer(
        const Ref<IIsoEngineObjectRenderer>& wrapped, const ItemLevel& getItemLevel)
        : WrappingRenderer(wrapped)
        , m_getItemLevel(getItemLevel)
    {
    }

    /// Takes the fans off.
    void render() override;
    /// They look the same for any number above 0. A building site has none.
    void updateFans(int count);
    void dispose() override;

    void assetLoaded(const QString& url, const Value& atlas) override;
    void assetError(const QString&) override { }

protected:
    void showPicture(const Ref<Node>& picture) override;

private:
    void removeFans();

    const ItemLevel m_getItemLevel;
    const Ref<IsoEngineTextureAtlasLoader> m_atlasLoader = make<IsoEngineTextureAtlasLoader>();
    const Ref<gpu::Sprite> m_container = make<gpu::Sprite>(); // the stand, and above it the fans
    Ref<Node> m_picture;
    Ref<Node> m_fans;
    QString m_orientation; // that the stand was drawn in; none before that
};
