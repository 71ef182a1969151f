#pragma once

#include "isoengine/util/assets/DescribedPictureLoader.h"

/// Loads a `gpu::BitmapFont`: its description and the page with its letters.
class IsoEngineBitmapFontLoader : public DescribedPictureLoader {
public:
    void loadFont(const QString& xmlUrl, const QString& pngUrl, const Ref<IAssetListener>& listener)
    {
        load({ xmlUrl, xmlUrl, pngUrl, listener });
    }

protected:
    Ref<Object> combine(const Request& request) override;
};
