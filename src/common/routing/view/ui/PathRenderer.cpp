/*
 * Picks the picture of a road or fence by the sides on which others of its kind stand, and has
 * those neighbours redrawn when it appears, moves or goes. The neighbours of the last time are
 * remembered, because after a move they can't be found from the new position.
 */
#include "common/routing/view/ui/PathRenderer.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/view/ui/utils/TextureNameMapping.h"
#include "common/routing/RoutingModuleDefines.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"

using namespace RoutingModuleDefines;

void PathRenderer::render()
{
    m_isOnGrid = true;
    GameItemInstanceStateRenderer::render();
    updateNeighbors();
}

void PathRenderer::setPosition(double, double, double)
{
    if (!m_isOnGrid) // it is drawn once it is
        return;
    update();
    updateNeighbors();
}

void PathRenderer::dispose()
{
    GameItemInstanceStateRenderer::dispose();
    for (const auto& neighbor : std::exchange(m_neighbors, {}))
        if (neighbor)
            neighbor->update();
}

void PathRenderer::updateNeighbors()
{
    // Old and new neighbours together, each once: if A and B were beside it and now B and C are,
    // then A, B and C are redrawn.
    auto changed = std::exchange(m_neighbors, {});
    for (const Side& side : SIDES)
        if (const auto neighbor = neighborAt(side.x, side.y)) {
            m_neighbors.push_back(neighbor);
            if (std::ranges::find(changed, m_neighbors.back()) == changed.end())
                changed.push_back(neighbor);
        }
    // With render() instead, each neighbour would call its own neighbours in turn, and so come
    // back to this one.
    for (const auto& neighbor : changed)
        if (neighbor)
            neighbor->update();
}

Ref<PathRenderer> PathRenderer::neighborAt(int x, int y) const
{
    const auto engine = m_engine.lock();
    if (!engine)
        return {};
    const auto item = m_itemInstance.lock();
    // Whatever isn't tagged as a road is treated as a fence.
    const QString kind = item->item->tags.contains(GameDataDefines::ITEM_TAG_ROAD)
        ? GameDataDefines::ITEM_TAG_ROAD
        : GameDataDefines::ITEM_TAG_FENCE;
    for (const auto& object : engine->getObjectsAt(int(item->position.x) + x, int(item->position.y) + y)) {
        const auto other = object.as<IsoEngineItemInstanceVO>();
        if (!other || !other->sprite || !other->item->tags.contains(kind))
            continue;
        if (const auto renderer = other->sprite->getRenderer<PathRenderer>())
            return renderer;
    }
    return {};
}

Ref<gpu::Texture> PathRenderer::renderTexture(const Look& look) const
{
    // The keys are joined in the order of SIDES, so a bend between two sides has one name,
    // whichever neighbour came first.
    QStringList joined;
    for (const Side& side : SIDES)
        if (neighborAt(side.x, side.y))
            joined << side.key;
    const QString kind = joined.isEmpty() ? PATH_CELL_KIND_STRAIGHT_N_S : joined.join(KEY_SEPARATOR);
    const auto texture
        = m_textureAtlas->texture(look.uuid + "_" + TextureNameMapping::FALLBACK_NAME + "_" + kind + ".png");
    // Without a picture for this combination, the base class chooses one.
    return texture ? texture : GameItemInstanceStateRenderer::renderTexture(look);
}
