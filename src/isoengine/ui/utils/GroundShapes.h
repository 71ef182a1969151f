#pragma once

#include "runtime/gpu/Image.h"
#include "tessaly/geom/Pt.h"

/// A shape of one colour that lies on the ground.
class IsoQuad : public gpu::Quad {
public:
    /// The size along x and y, times the scale: the cell size for a footprint in cells.
    IsoQuad(const Pt& size, uint32_t color, double scale = 1);
};

/// A picture that lies on the ground.
class IsoImage : public gpu::Image {
public:
    /// Turned counter-clockwise by so many quarter turns: its right-hand edge looks towards x, then -y, -x,
    /// y.
    IsoImage(const Ref<gpu::Texture>& texture, const Pt& size, int rotation = 0);
};

/// Takes it out of its parent and ends it. None is fine.
void disposeDisplayObject(const Ref<Node>& displayObject);
