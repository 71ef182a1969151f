/*
 * Puts a reloaded file back into its texture, as raw compressed bytes or as a decoded bitmap, and
 * does nothing once the texture is gone.
 */
#include "common/utils/gpu/TextureRestoreUtil.h"

#include "runtime/data/Bytes.h"
#include "runtime/display/Bitmap.h"
#include "runtime/net/Loader.h"

void TextureRestoreUtil::assetLoaded(const QString&, const Value& resource)
{
    const auto texture = m_texture.lock();
    if (!texture)
        return;
    if (const auto compressed = resource.as<Bytes>())
        texture->upload(compressed->data);
    else if (const auto loader = resource.as<Loader>())
        texture->upload(loader->content().as<Bitmap>()->data()->image());
}
