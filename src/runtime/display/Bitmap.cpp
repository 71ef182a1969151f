/*
 * Holds pixels that can be changed and draws them as part of the scene. What alters a `BitmapData`
 * ends by dispatching `changed`; `setData` connects a `Bitmap` to that signal, so that the node
 * counts as changed too. When drawing, a smooth `Bitmap` may use a reduced copy, kept until the
 * picture's key or the size needed is another.
 */
#include "runtime/display/Bitmap.h"

#include "runtime/display/Painting.h"

namespace {

constexpr auto FORMAT = QImage::Format_ARGB32_Premultiplied;

QImage transparentImage(QSize size)
{
    QImage image(size, FORMAT);
    image.fill(Qt::transparent);
    return image;
}

} // namespace

BitmapData::BitmapData(int width, int height)
    : m_image(transparentImage({ width, height }))
{
}

BitmapData::BitmapData(const QImage& picture)
    : m_image(drawable(picture))
{
}

void BitmapData::clear()
{
    m_image = transparentImage(m_image.size());
    changed.dispatch();
}

void BitmapData::dispose()
{
    m_image = {};
    changed.dispatch();
}

void BitmapData::draw(const Node& node, const QTransform& place, const ColorTransform& color)
{
    if (m_image.isNull())
        return;
    const bool plain = color == ColorTransform();
    // The colour change may only touch what the node adds. So the node is painted on an empty
    // sheet first, recoloured there and then laid over the picture.
    QImage colored = plain ? QImage() : transparentImage(m_image.size());
    {
        QPainter painter(plain ? &m_image : &colored);
        painter.setRenderHints(SMOOTH);
        node.paintContent(painter, place);
    }
    if (!plain) {
        color.apply(colored);
        QPainter(&m_image).drawImage(0, 0, colored);
    }
    changed.dispatch();
}

void BitmapData::apply(const Filter& filter) { apply(filter, m_image.rect()); }

void BitmapData::apply(const Filter& filter, const QRect& area)
{
    // A disposed picture has an empty box, so it ends here as well.
    const QRect inside = area & m_image.rect();
    if (inside.isEmpty())
        return;
    QImage part = m_image.copy(inside).convertToFormat(FORMAT);
    filter.apply(part, 1);
    paste(part, inside.topLeft());
}

void BitmapData::paste(const QImage& pixels, QPoint corner)
{
    if (m_image.isNull())
        return;
    m_image.convertTo(FORMAT); // an opaque picture may get transparent pixels
    {
        QPainter painter(&m_image);
        // The usual mode would blend, and transparent pixels would leave the old ones standing.
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.drawImage(corner, pixels);
    }
    changed.dispatch();
}

void Bitmap::setData(const Ref<BitmapData>& data)
{
    if (m_data)
        m_data->changed.remove(this, &Bitmap::changed);
    m_data = data;
    m_small = {};
    if (m_data)
        m_data->changed.add(this, &Bitmap::changed);
    changed();
}

void Bitmap::drawSelf(QPainter& painter) const
{
    if (!m_data || m_data->image().isNull())
        return;
    const RenderHint smooth(painter, QPainter::SmoothPixmapTransform, m_smooth);
    // The mean of both directions: 0.5 across and 0.125 down give 0.25. A mirrored picture has a
    // negative determinant, hence `abs`.
    const double scale = std::sqrt(std::abs(painter.worldTransform().determinant()));
    painter.drawImage(ownBounds(), m_smooth ? pictureFor(scale) : m_data->image());
}

/// Painters blur only two pixels into one, so what is shown much smaller is drawn from a smaller copy.
const QImage& Bitmap::pictureFor(double scale) const
{
    const QImage& picture = m_data->image();
    int part = 1;
    // At a scale of 0.2, `part` goes to 2 and 4 and stops, as 0.8 is over 0.5: the copy has a
    // quarter of the width and height. The second condition leaves at least one pixel each way,
    // and ends the loop at scale 0.
    while (scale * part <= 0.5 && 2 * part <= std::min(picture.width(), picture.height()))
        part *= 2;
    if (part == 1)
        return picture;
    const QSize size(picture.width() / part, picture.height() / part);
    // Qt gives an image a new key when its pixels are altered, so an outdated copy is noticed
    // here.
    if (m_small.size() != size || m_smallOf != picture.cacheKey()) {
        m_small = picture.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        m_smallOf = picture.cacheKey();
    }
    return m_small;
}

QRectF Bitmap::ownBounds() const { return m_data ? QRectF(m_data->image().rect()) : QRectF(); }
