#pragma once

#include "runtime/core/Value.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/gpu/TextureAtlas.h"

/// A view of the GPU tree that is described by data: a record with a list "children" of such records.
///
/// | "type" | what it gives |
/// |---|---|
/// | "Image" | a picture of the atlas, named in "texture" |
/// | "Textfield" | a `GpuTextField` with "fontFace", "fontSize", "fontColor" and "lineType" |
/// | "Quad" | a rectangle with "color" and "alpha" |
/// | "Component" | a view with "children" of its own |
///
/// A text shows its name at first.
/// Each has a "transform" with x and y, and with scaleX and scaleY or width and height. What has a "name" is
/// found by it: `card->child<GpuTextField>("itemReward.label")`.
class GeneratedGpuUi : public gpu::Sprite {
public:
    /// With `doubleScale` pictures are shown twice as large.
    GeneratedGpuUi(const Value& layout, const Ref<gpu::TextureAtlas>& atlas, bool doubleScale = false);
};
