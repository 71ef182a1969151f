/*
 * Turns an item's state, side and atlas into one picture for the render callback. A rendering asks
 * for the atlas; its arrival leads through update() to renderItemInstance(), which redraws only if
 * something has changed and otherwise hands out the last picture again. Textures are looked up by
 * name, put into layers that are reused from one drawing to the next, and composed into a single
 * node. Subclasses can replace single steps.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/GameItemInstanceStateRenderer.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/centre.h"
#include "common/griddata/view/ui/utils/TextureNameMapping.h"
#include "isoengine/ui/utils/GroundShapes.h"
#include "runtime/core/Random.h"
#include "runtime/gpu/Layer.h"

#include <QStringBuilder>

namespace {

constexpr double FRAME_RATE = 30;
constexpr int BUILDING_SITES = 5; // of each size
constexpr int USUAL_ANIMATIONS = 6; // of those, some may be missing between others

/// Their pictures have a folder of their own.
const QStringList STREETS { "51dd5b2b01b1d1.93959966", "50bf74bdaa41e4.23697674", "5242de4c81ddd5.57406440",
    "5242e135a10915.27976129" };

QString stateName(const GameItemInstanceVO& instance)
{
    return instance.stateInstance ? instance.stateInstance->state->name : QString();
}

/// The middle of a picture stands on the rear corner of the item's footprint.
void show(const Ref<gpu::Texture>& texture, Ref<gpu::Image>& layer)
{
    // No texture ends the layer; a later one makes it anew.
    if (!texture) {
        disposeDisplayObject(std::exchange(layer, {}));
        return;
    }
    if (!layer)
        layer = make<gpu::Image>(texture);
    layer->setTexture(texture);
    // Centred again each time, since the new texture may have another size.
    centre(*layer);
}

} // namespace

void GameItemInstanceStateRenderer::render()
{
    const auto item = instance();
    const QString sheet = selectSpritesheet(item, m_getItemLevel);
    if (sheet.isEmpty())
        return;
    const QString folder = STREETS.contains(item->gameItem()->uuid) ? sheet + "/streets" : sheet;
    SpriteColorUtil::loadSprites(m_atlasLoader, folder, Ref<IAssetListener>(this));
}

void GameItemInstanceStateRenderer::assetLoaded(const QString&, const Value& atlas)
{
    m_textureAtlas = atlas.as<gpu::TextureAtlas>();
    update();
}

void GameItemInstanceStateRenderer::update()
{
    if (m_textureAtlas && m_itemInstance) // its sprite fades on without it
        renderItemInstance(instance());
}

bool GameItemInstanceStateRenderer::isInvaidated(const Ref<GameItemInstanceVO>& instance) const
{
    // A dragged item is redrawn at each rendering, and once more after it is dropped, to get back
    // from the picture for dragging to that of its state. States are compared by name, so a new
    // run of the same state changes nothing.
    return m_wasDragged || instance->isDragged || m_drawnAtlas != m_textureAtlas
        || m_drawnState != stateName(*instance) || m_drawnOrientation != instance->orientation;
}

void GameItemInstanceStateRenderer::renderItemInstance(const Ref<GameItemInstanceVO>& instance)
{
    if (isInvaidated(instance)) {
        const auto item = instance->gameItem();
        const Look look { stateName(*instance), item->uuid, transformRotation(instance->orientation),
            isInstantBuild(*item), instance->isDragged };
        const auto texture = renderTexture(look);
        // A building site prefers the item's own picture for the state and takes a common one by
        // footprint if there is none. Neither of them moves.
        if (!isBuildingSite(*instance))
            renderDisplayObjects(texture, renderColor(look), renderAnimations(look));
        else if (texture)
            renderDisplayObjects(texture, renderColor(look), {});
        else
            renderDisplayObjects(buildingSite(*item), {}, {});

        std::vector<Ref<Node>> layers { m_image, m_color };
        layers.insert(layers.end(), m_animations.begin(), m_animations.end());
        m_picture = composeAssets(layers);
        // Noted last, for the comparison in isInvaidated() at the next rendering.
        m_drawnAtlas = m_textureAtlas;
        m_drawnState = look.state;
        m_drawnOrientation = instance->orientation;
        m_wasDragged = look.isDragged;
    }
    m_renderCallback(m_picture);
}

int GameItemInstanceStateRenderer::transformRotation(const QString& orientation) const
{
    // The place in the string is the side: "N" is 0, "S" is 2. An unknown orientation gives -1,
    // which becomes 0.
    return std::max(0, int(QString("NESW").indexOf(orientation)));
}

Ref<gpu::Texture> GameItemInstanceStateRenderer::renderTexture(const Look& look) const
{
    const QString state = look.isDragged || look.isInstantBuild ? TextureNameMapping::FALLBACK_NAME
                                                                : TextureNameMapping::getName(look.state);
    const auto seenFrom = [&](int rotation) {
        return m_textureAtlas->texture(look.uuid % "_" % state % "_" % QString::number(rotation) % ".png");
    };
    const auto texture = seenFrom(look.rotation);
    // An item that isn't drawn from this side shows side 0 instead.
    return texture ? texture : seenFrom(0);
}

Ref<gpu::Texture> GameItemInstanceStateRenderer::renderColor(const Look& look) const
{
    const QString state
        = look.isInstantBuild ? TextureNameMapping::FALLBACK_NAME : TextureNameMapping::getName(look.state);
    // May be none, in which case the picture has no coloured layer.
    return m_textureAtlas->texture(
        look.uuid % "_" % state % "_" % QString::number(look.rotation) % "_color.png");
}

std::vector<GameItemInstanceStateRenderer::Frames> GameItemInstanceStateRenderer::renderAnimations(
    const Look& look) const
{
    std::vector<Frames> animations;
    const QString name = look.uuid % "_" % QString::number(look.rotation) % "_ani";
    bool found = !m_textureAtlas->textures(name).empty(); // most items have none
    // The first six numbers are tried even across gaps; from there on, the first gap ends the
    // search. With groups 0, 2 and 5, number 6 is tried too, as 5 was found; with 0, 2 and 7, the
    // loop ends after 5 and never reaches 7.
    for (int i = 0; found || (i > 0 && i < USUAL_ANIMATIONS); ++i) {
        // The "_f" after the number keeps group 1 from also taking the frames of group 10.
        const auto frames = m_textureAtlas->textures(name + QString::number(i) + "_f");
        found = !frames.empty();
        if (found)
            animations.push_back(frames);
    }
    return animations;
}

Ref<gpu::Texture> GameItemInstanceStateRenderer::buildingSite(const GameItemVO& item) const
{
    // From 1 to 5: a random 0.5 gives 1 + int(2.5) = 3, and a footprint of 2 by 3 then
    // "Building_2x3_3.png". It is drawn anew at each redraw, not at each rendering.
    const int look = 1 + int(randomNumber() * BUILDING_SITES);
    return m_textureAtlas->texture(
        QString("Building_%1x%2_%3.png").arg(item.bounds.x).arg(item.bounds.y).arg(look));
}

void GameItemInstanceStateRenderer::renderDisplayObjects(
    const Ref<gpu::Texture>& texture, const Ref<gpu::Texture>& color, const std::vector<Frames>& animations)
{
    show(texture, m_image);
    show(color, m_color);
    // Surplus animations go from the back, so those that stay keep their index.
    for (; m_animations.size() > animations.size(); m_animations.pop_back())
        disposeDisplayObject(m_animations.back());
    for (size_t i = 0; i < animations.size(); ++i) {
        if (i == m_animations.size()) {
            m_animations.push_back(make<gpu::Animation>(animations[i], FRAME_RATE));
            // An animation is added to the layer once, when it is made; later drawings only
            // exchange its frames.
            if (const auto layer = gpu::Layer::current())
                layer->addAnimation(m_animations.back());
        } else if (m_animations[i]->frames() != animations[i])
            m_animations[i]->setFrames(animations[i]);
        centre(*m_animations[i]);
    }
}

Ref<Node> GameItemInstanceStateRenderer::composeAssets(std::vector<Ref<Node>> layers)
{
    std::erase(layers, nullptr);
    // A single layer is shown without a container. The layers leave the old one before it is
    // disposed, since one of them may still be needed.
    if (layers.size() < 2) {
        if (m_container)
            m_container->removeAll();
        disposeDisplayObject(std::exchange(m_container, {}));
        return layers.empty() ? Ref<Node>() : layers.front();
    }
    if (!m_container)
        m_container = make<gpu::Sprite>();
    m_container->arrange(layers);
    return m_container;
}

void GameItemInstanceStateRenderer::dispose()
{
    // Loading is cancelled before the layers go. Then the empty lists end all layers and after
    // them the container, by the same way that a drawing without pictures takes.
    m_atlasLoader->cancel();
    renderDisplayObjects({}, {}, {});
    composeAssets({});
    m_picture = nullptr;
    // The atlas is only let go of, not disposed, as other renderers may draw from it.
    m_textureAtlas = m_drawnAtlas = nullptr;
    IsoEngineAbstractStateRenderer::dispose();
}
