#pragma once

#include "runtime/display/Bitmap.h"
#include "runtime/gpu/Image.h"

/// Shows a classic object in the GPU tree, as it looked at the last `update`. Its origin is the object's.
class FlashToGpuDisplayObject : public gpu::Image {
public:
    /// With fixed bounds, only what lies in them is shown.
    explicit FlashToGpuDisplayObject(
        const Ref<Node>& viewComponent, const std::optional<QRectF>& fixedBounds = {});

    const Ref<Node>& viewComponent() const { return m_viewComponent; }

    /// To be called when the object has changed. Without `resize` the picture keeps its place and size.
    void update(bool resize = true);
    void dispose() override;

private:
    QRect currentBounds() const;
    bool takePicture();
    void restore();

    Ref<Node> m_viewComponent;
    const std::optional<QRectF> m_fixedBounds;
    QRect m_bounds; // of the last picture, in units of the object
    double m_downscale = 1; // pixels per unit
    Ref<BitmapData> m_pixels; // none while there is nothing to show
};
