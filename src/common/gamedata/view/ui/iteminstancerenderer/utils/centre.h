#pragma once

#include "runtime/gpu/Image.h"

/// Lets the middle of a picture stand on its point, also after another texture.
inline void centre(gpu::Image& image)
{
    image.fitToTexture();
    image.setPivotX(image.texture()->width() / 2);
    image.setPivotY(image.texture()->height() / 2);
}
