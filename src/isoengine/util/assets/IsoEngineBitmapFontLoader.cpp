/*
 * Builds the font once both files are there; a page that yields no picture throws, which the base
 * class reports to the listener as an error.
 */
#include "isoengine/util/assets/IsoEngineBitmapFontLoader.h"

#include "runtime/gpu/BitmapFont.h"
#include "ui/assets/TypeLoaders.h"

Ref<Object> IsoEngineBitmapFontLoader::combine(const Request& request)
{
    const QImage page = loadedPicture(request.pictureFile);
    if (page.isNull())
        throw FormatError(request.picture + " is no picture");
    return make<gpu::BitmapFont>(
        make<gpu::Texture>(page), request.descriptionFile.toString().toUtf8(), request.description);
}
