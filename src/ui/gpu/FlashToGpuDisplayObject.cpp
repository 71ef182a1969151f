/*
 * Draws a classic object into a bitmap and shows that as a texture in the GPU tree. `update` has
 * `takePicture` measure and draw, then either refills the texture or makes a new one, and finally
 * places the image so that both origins meet. The bitmap is kept between updates, to be drawn into
 * again and to fill the texture anew after a loss of the context.
 */
#include "ui/gpu/FlashToGpuDisplayObject.h"

namespace {

constexpr int LARGEST_SIDE = 2048;

Ref<gpu::Texture> emptyTexture() { return make<gpu::Texture>(make<BitmapData>(1, 1)->image()); }

} // namespace

FlashToGpuDisplayObject::FlashToGpuDisplayObject(
    const Ref<Node>& viewComponent, const std::optional<QRectF>& fixedBounds)
    : gpu::Image(emptyTexture())
    , m_viewComponent(viewComponent)
    , m_fixedBounds(fixedBounds)
{
    update();
}

void FlashToGpuDisplayObject::update(bool resize)
{
    const Ref<BitmapData> before = m_pixels;
    if (!takePicture()) {
        // Without pixels the next `update` counts as a first one: it makes a new texture and
        // places the image even without `resize`.
        m_pixels = nullptr;
        setTexture(emptyTexture());
        return;
    }
    if (m_pixels == before)
        texture()->root().upload(m_pixels->image());
    else {
        setTexture(make<gpu::Texture>(m_pixels->image()));
        texture()->root().onRestore({ this, &FlashToGpuDisplayObject::restore });
    }
    if (!resize && before)
        return;
    fitToTexture();
    setScale(1 / m_downscale);
    // The pivot is in pixels of the texture, before scaling. With bounds that start at -100 and a
    // downscale of 0.5, the object's origin is pixel 50, and the scale of 2 brings back its size.
    setPivotX(-m_bounds.x() * m_downscale);
    setPivotY(-m_bounds.y() * m_downscale);
}

/// With shadows and glows, and without cutting a pixel in two.
QRect FlashToGpuDisplayObject::currentBounds() const
{
    if (m_fixedBounds)
        return m_fixedBounds->toAlignedRect();
    const QRectF ink = m_viewComponent->inkBounds();
    double margin = 0;
    // The margins add up because each filter works on the result of the one before: 4 and 6 need
    // 10 on each side.
    for (const auto& filter : m_viewComponent->filters())
        margin += filter->margin();
    return ink.isEmpty() ? QRect() : ink.adjusted(-margin, -margin, margin, margin).toAlignedRect();
}

/// Into the same pixels as before if the size is the same. False if there is nothing to see.
bool FlashToGpuDisplayObject::takePicture()
{
    m_bounds = currentBounds();
    m_downscale = 1;
    int width = m_bounds.width();
    int height = m_bounds.height();
    // Both sides are halved together to keep the proportions: 5000 by 1000 becomes 1250 by 250,
    // with a downscale of 0.25.
    while (width > LARGEST_SIDE || height > LARGEST_SIDE) {
        width /= 2;
        height /= 2;
        m_downscale /= 2;
    }
    if (width <= 0 || height <= 0)
        return false;
    if (m_pixels && m_pixels->width() == width && m_pixels->height() == height)
        m_pixels->clear();
    else
        m_pixels = make<BitmapData>(width, height);
    // The left transform applies first: the corner of the bounds moves to 0, 0, and only then is
    // the picture shrunk.
    m_pixels->draw(*m_viewComponent,
        QTransform::fromTranslate(-m_bounds.x(), -m_bounds.y())
            * QTransform::fromScale(m_downscale, m_downscale));
    for (const auto& filter : m_viewComponent->filters())
        m_pixels->apply(*filter);
    return true;
}

/// After the graphics context was lost.
void FlashToGpuDisplayObject::restore()
{
    if (m_pixels)
        texture()->root().upload(m_pixels->image());
    else
        update();
}

void FlashToGpuDisplayObject::dispose()
{
    removeFromParent();
    setTexture(emptyTexture());
    m_pixels = nullptr;
    gpu::Image::dispose();
}
