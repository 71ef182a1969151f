#pragma once

#include "common/gamedata/view/ui/iteminstancerenderer/utils/selectSpritesheet.h"
#include "isoengine/ui/states/IsoEngineAbstractStateRenderer.h"
#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"
#include "runtime/gpu/Animation.h"
#include "runtime/gpu/Sprite.h"

/// Draws an item by its state and by the side it faces: its picture, above it what has the club's colour, and
/// what moves.
///
/// In an atlas these are called "stand_Pending_0.png", "stand_Pending_0_color.png" and
/// "stand_0_ani0_f01.png",
/// "..._f02.png" and so on: the item's uuid, its state, the side.
class GameItemInstanceStateRenderer : public IsoEngineAbstractStateRenderer, public IAssetListener {
public:
    explicit GameItemInstanceStateRenderer(const ItemLevel& getItemLevel)
        : m_getItemLevel(getItemLevel)
    {
    }

    void render() override;
    void dispose() override;

    void assetLoaded(const QString& url, const Value& atlas) override;
    void assetError(const QString&) override { } // the next rendering asks again

protected:
    /// What an item's pictures are chosen by.
    struct Look {
        QString state;
        QString uuid;
        int rotation = 0; // 0 to 3
        bool isInstantBuild = false;
        bool isDragged = false;
    };
    using Frames = gpu::Animation::Frames;

    Ref<GameItemInstanceVO> instance() const { return m_itemInstance.lock().as<GameItemInstanceVO>(); }

    /// Draws the item if its atlas is there.
    virtual void update();
    virtual void renderItemInstance(const Ref<GameItemInstanceVO>& instance);
    /// Whether the item looks different from when it was drawn last.
    virtual bool isInvaidated(const Ref<GameItemInstanceVO>& instance) const;
    virtual int transformRotation(const QString& orientation) const;
    virtual Ref<gpu::Texture> renderTexture(const Look& look) const;
    virtual Ref<gpu::Texture> renderColor(const Look& look) const;
    virtual std::vector<Frames> renderAnimations(const Look& look) const;
    /// Shows them in the layers, which are made and ended as they are needed.
    void renderDisplayObjects(const Ref<gpu::Texture>& texture, const Ref<gpu::Texture>& color,
        const std::vector<Frames>& animations);
    /// One picture of those layers that there are; none for none.
    virtual Ref<Node> composeAssets(std::vector<Ref<Node>> layers);

    Ref<gpu::TextureAtlas> m_textureAtlas; // owned by all loaders together
    Ref<gpu::Image> m_image;
    Ref<gpu::Image> m_color;
    std::vector<Ref<gpu::Animation>> m_animations;
    Ref<gpu::Sprite> m_container; // if there are several

private:
    Ref<gpu::Texture> buildingSite(const GameItemVO& item) const;

    const ItemLevel m_getItemLevel;
    const Ref<IsoEngineTextureAtlasLoader> m_atlasLoader = make<IsoEngineTextureAtlasLoader>();
    // What was drawn last, and by what.
    Ref<Node> m_picture;
    Ref<gpu::TextureAtlas> m_drawnAtlas;
    QString m_drawnState;
    QString m_drawnOrientation;
    bool m_wasDragged = false;
};
