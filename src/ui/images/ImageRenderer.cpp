/*
 * Turns an item into an address, has the asset loader fetch it, and puts the result into the
 * renderer's container. `render` starts a load only for a new address, and the answer comes later
 * in `assetLoaded`, which makes, fits, aligns and adds the picture before it signals. `m_url` is
 * the address that is wanted now; answers for others are dropped. Subclasses decide what node
 * shows the file, and one of them also how it is fitted.
 */
#include "ui/images/ImageRenderer.h"

#include "runtime/display/Bitmap.h"
#include "runtime/gpu/Image.h"

ImageRendererBase::ImageRendererBase(const QString& propertyName, const Ref<Container>& container, Size size,
    double hAlignment, bool useCaching)
    : AbstractRenderer(container ? container : make<Container>())
    , m_size(size)
    , m_propertyName(propertyName)
    , m_hAlignment(hAlignment)
    , m_useCaching(useCaching)
{
}

QString ImageRendererBase::urlOf(const Value& item) const
{
    const Value url = m_propertyName.isEmpty() ? item : readMember(item, m_propertyName);
    // An item without a text gives an empty address, which takes the old picture away and loads
    // nothing.
    return url.isText() ? url.toString() : QString();
}

void ImageRendererBase::render(const Value& item)
{
    const QString url = urlOf(item);
    if (url == m_url || !displayObject())
        return;
    // The old picture and its request are given up while `m_url` still holds the old address.
    dropImage();
    if (!m_useCaching && !m_url.isEmpty()) {
        AssetLoader::instance().removeAssetListener(this, m_url); // with its request, if it still waits
        AssetLoader::instance().unload(m_url);
    }
    m_url = url;
    load();
}

void ImageRendererBase::load()
{
    if (m_url.isEmpty())
        return;
    // Even with caching on, an address that contains this word isn't kept.
    const bool isKept = m_useCaching && !m_url.contains("facebook"); // the social network's never are
    const Value apart = true; // pictures may come from anywhere: they add no clips to the program's own
    AssetLoader::instance().load(m_url, this, isKept, { apart });
}

void ImageRendererBase::assetLoaded(const QString& url, const Value& resource)
{
    const auto loader = resource.as<Loader>();
    // The item may have changed, or the renderer may have been disposed, while the file was
    // loading.
    if (url != m_url || !displayObject() || !loader)
        return;
    // A second answer for the same address replaces the picture instead of adding another.
    dropImage();
    m_image = makeImage(*loader);
    if (!m_image)
        return;
    // Fitting comes first, since the alignment is worked out from the final width.
    fit(*m_image);
    align(*m_image);
    container()->add(m_image);
    imageUpdateSignal.dispatch(this, m_image);
}

void ImageRendererBase::fit(Node& image)
{
    if (!m_size)
        return;
    // With a size of -1 by 50, a picture of 200 by 100 gets a height of 50, thus a vertical scale
    // of 0.5, and the same scale across makes it 100 wide.
    if (m_size->x() < 0) {
        image.setHeight(m_size->y());
        image.setScaleX(image.scaleY());
    } else if (m_size->y() < 0) {
        image.setWidth(m_size->x());
        image.setScaleY(image.scaleX());
    } else {
        image.setWidth(m_size->x());
        image.setHeight(m_size->y());
    }
}

void ImageRendererBase::align(Node& image)
{
    image.setX(m_hAlignment > 0 ? 0 : m_hAlignment < 0 ? -image.width() : -image.width() / 2);
}

void ImageRendererBase::setSize(Size size)
{
    m_size = size;
    if (m_image)
        fit(*m_image);
}

void ImageRendererBase::clearImage()
{
    // This empties the whole container, including children that others have put there; `dropImage`
    // takes away only the picture.
    container()->removeAll();
    m_image = nullptr;
}

void ImageRendererBase::dropImage()
{
    if (m_image)
        m_image->removeFromParent();
    m_image = nullptr;
}

void ImageRendererBase::dispose()
{
    const Ref<IAssetListener> self(this);
    AssetLoader::instance().removeAssetListener(self);
    if (!m_url.isEmpty())
        AssetLoader::instance().unload(m_url);
    dropImage();
    // With no address left, a late answer no longer matches and is dropped.
    m_url = QString();
    m_size = {};
    imageUpdateSignal.removeAll();
    AbstractRenderer::dispose();
}

ImageRenderer::ImageRenderer(const QString& propertyName, const Ref<Container>& container, Size size,
    double hAlignment, bool useCaching, bool downScaleToSourceSize)
    : ImageRendererBase(propertyName, container, size, hAlignment, useCaching)
    , m_downScaleToSourceSize(downScaleToSourceSize)
{
}

// A bitmap gets a node of its own over the loaded data, so several renderers can show one file.
// Other content is shown through the loader itself, which can stand in one place only: if it
// already has a parent, there is no picture here.
Ref<Node> ImageRenderer::makeImage(Loader& loader)
{
    if (const auto picture = loader.content().as<Bitmap>())
        return make<Bitmap>(picture->data());
    return loader.parent() ? Ref<Node>() : Ref<Node>(&loader);
}

void ImageRenderer::fit(Node& image)
{
    const auto parent = container()->parent();
    if (!m_downScaleToSourceSize || !m_size || !parent) {
        ImageRendererBase::fit(image);
        return;
    }
    // The transform set next also overwrites the x that `align` gave, so it is kept and put back.
    const double x = image.x();
    // The inverse cancels the parent's scaling: under a scale of 2 the picture gets 0.5 and
    // appears in its own size.
    image.setTransform(parent->transform().inverted());
    image.setX(x);
    // The picture is only made smaller, by one ratio for both sides: 300 wide in a box of 100
    // gives a third. A side below 0 sets no limit.
    if (m_size->x() >= 0 && image.width() > m_size->x()) {
        const double ratio = m_size->x() / image.width();
        image.setScaleX(image.scaleX() * ratio);
        image.setScaleY(image.scaleY() * ratio);
    } else if (m_size->y() >= 0 && image.height() > m_size->y()) {
        const double ratio = m_size->y() / image.height();
        image.setScaleX(image.scaleX() * ratio);
        image.setScaleY(image.scaleY() * ratio);
    }
    image.setY(parent->height() / 2 - image.height() / 2);
}

GpuImageRenderer::GpuImageRenderer(const QString& propertyName, const Ref<Container>& container, Size size,
    double hAlignment, bool useCaching)
    : ImageRendererBase(propertyName, container, size, hAlignment, useCaching)
{
}

QPointF GpuImageRenderer::size() const
{
    if (image())
        return { image()->width(), image()->height() };
    return m_size.value_or(QPointF());
}

void GpuImageRenderer::assetLoaded(const QString& url, const Value& resource)
{
    // The base class must run first, because it has `makeImage` read the loaded pixels into a
    // texture.
    ImageRendererBase::assetLoaded(url, resource);
    AssetLoader::instance().unload(url); // the texture has its pixels
}

Ref<Node> GpuImageRenderer::makeImage(Loader& loader)
{
    const auto picture = loader.content().as<Bitmap>();
    return picture ? make<gpu::Image>(make<gpu::Texture>(picture->data()->image())) : Ref<Node>();
}
