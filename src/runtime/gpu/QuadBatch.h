#pragma once

#include "runtime/display/Container.h"
#include "runtime/gpu/Quad.h"

namespace gpu {

/// Many copies of quads and images as one thing: tiles that join without seams if their smoothing is off.
class QuadBatch : public Container {
public:
    QuadBatch() { setPointerChildren(false); }

    /// Copies it as it is now, with its place; the original can be moved on and added again.
    void addImage(const Surface& image) { add(image.copy()); }
};

} // namespace gpu
