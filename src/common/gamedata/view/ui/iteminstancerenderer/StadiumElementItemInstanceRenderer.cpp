/*
 * Keeps the stand's picture and the fans in one container, which is what m_renderCallback gets.
 * updateFans loads an atlas, and assetLoaded makes an image of it above the stand. A new render
 * takes the fans off, and they return with the next updateFans. Nothing is loaded before the first
 * render, since m_orientation is empty until then.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/StadiumElementItemInstanceRenderer.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/SpriteColorUtil.h"
#include "common/gamedata/view/ui/iteminstancerenderer/utils/centre.h"
#include "isoengine/ui/utils/GroundShapes.h"
#include "modules/main/MainDefines.h"
#include "runtime/gpu/Animation.h"
#include "runtime/gpu/Layer.h"

using MainDefines::LOW_MEMORY_FAMILY_ACTIVE;

namespace {

/// Such as "stand_2": the stand as it faces south.
QString fansName(const GameItemInstanceVO& stand, const QString& orientation)
{
    return stand.gameItem()->uuid + "_" + QString::number(QString("NESW").indexOf(orientation));
}

} // namespace

void StadiumElementItemInstanceRenderer::render()
{
    m_orientation = instance()->orientation;
    WrappingRenderer::render();
    // Cancels a load under way as well, which was asked for with the former orientation.
    removeFans();
}

void StadiumElementItemInstanceRenderer::showPicture(const Ref<Node>& picture)
{
    if (picture != m_picture) {
        // The old picture is removed only if it is still in here, as it may have got another
        // parent meanwhile.
        if (m_picture && m_picture->parent() == m_container)
            m_container->remove(m_picture);
        // Index 0 keeps the stand below fans that are there already.
        if (picture)
            m_container->insert(picture, 0);
        m_picture = picture;
    }
    m_renderCallback(m_container);
}

void StadiumElementItemInstanceRenderer::updateFans(int count)
{
    const auto stand = instance();
    const auto& running = stand->stateInstance;
    if (count <= 0 || (running && running->state->name == GameDataDefines::ITEM_STATE_BUILDING))
        return removeFans();
    const QString sheet = selectSpritesheet(stand, m_getItemLevel);
    if (m_fans || m_orientation.isEmpty() || sheet.isEmpty())
        return;
    const QString folder
        = LOW_MEMORY_FAMILY_ACTIVE ? "fansSingle" : sheet + "/fans/" + fansName(*stand, m_orientation);
    SpriteColorUtil::loadSprites(m_atlasLoader, folder, Ref<IAssetListener>(this));
}

void StadiumElementItemInstanceRenderer::removeFans()
{
    m_atlasLoader->cancel();
    disposeDisplayObject(std::exchange(m_fans, {}));
}

void StadiumElementItemInstanceRenderer::assetLoaded(const QString&, const Value& loaded)
{
    const auto atlas = loaded.as<gpu::TextureAtlas>();
    Ref<gpu::Image> fans;
    // With little memory all stands share one folder, so a still is picked by its name, such as
    // "stand_2_001_fans.png". Otherwise the folder is the stand's own, and all its textures are
    // frames.
    if (!LOW_MEMORY_FAMILY_ACTIVE) {
        const auto moving = make<gpu::Animation>(atlas->textures());
        if (const auto layer = gpu::Layer::current())
            layer->addAnimation(moving);
        fans = moving;
    } else if (const auto still = atlas->texture(fansName(*instance(), m_orientation) + "_001_fans.png"))
        fans = make<gpu::Image>(still);
    // m_fans stays empty then, so the next updateFans tries again.
    if (!fans)
        return;
    centre(*fans);
    m_container->add(fans);
    m_fans = fans;
}

void StadiumElementItemInstanceRenderer::dispose()
{
    removeFans();
    WrappingRenderer::dispose();
    m_picture = nullptr;
    disposeDisplayObject(m_container);
}
