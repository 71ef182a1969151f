/*
 * Turns a list of skins into children of the container. A new list only sets a flag, and the next
 * render rebuilds before the base class renders; `renderSprites` can also be called directly.
 */
#include "tessaly/display/IsoSprite.h"

void IsoSprite::setSprites(const Ref<List<>>& sprites)
{
    if (sprites == m_sprites)
        return;
    m_sprites = sprites;
    m_spritesInvalidated = true;
}

void IsoSprite::renderSprites()
{
    m_spritesInvalidated = false;
    m_actualSprites.clear();
    container()->removeAll();
    for (const Value& skin : *m_sprites) {
        // A class yields a new object at each rebuilding, while a display object is itself put
        // into the container.
        const auto factory = skin.as<Class>();
        const auto shown = factory ? factory->make().as<::Node>() : skin.as<::Node>();
        if (!shown)
            throw ArgumentError("skin asset is not of the following types: BitmapData, DisplayObject, "
                                "ISpriteAsset, IFactory or Class -> Cast as DisplayOject.");
        container()->add(shown);
        m_actualSprites.push_back(shown);
    }
}

void IsoSprite::renderLogic(bool recursive)
{
    if (m_spritesInvalidated)
        renderSprites();
    IsoDisplayObject::renderLogic(recursive);
}
