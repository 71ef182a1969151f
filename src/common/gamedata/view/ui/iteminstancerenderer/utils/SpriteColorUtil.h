#pragma once

#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"

/// The atlases of what is seen on the grounds, in the clubs' colours. What takes a colour is drawn in green
/// and has "_color" or "_opponent" in its name.
namespace SpriteColorUtil {

/// Of the club that is shown (0xRRGGBB), and of the player's own. Atlases that are there already take them
/// when they are processed again.
void setColor(uint32_t color);
void setOpponentColor(uint32_t color);
void processColor(QImage& pixels, const Value& atlas);

/// Loads the atlas in that folder of items, such as "tiny"; a smaller one on devices with little memory.
void loadSprites(const Ref<IsoEngineTextureAtlasLoader>& loader, const QString& folder,
    const Ref<IAssetListener>& listener);

} // namespace SpriteColorUtil
