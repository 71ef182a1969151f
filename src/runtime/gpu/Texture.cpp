/*
 * Keeps pixels in a root that many textures can share, and draws the part that each of them stands
 * for. A texture knows its rectangle in the root's pixels (m_source), where that lies in its own
 * box (m_target), and the size of the box (m_size). draw() stretches this box to the one it is
 * given. An upload replaces the pixels and calls changed() on the registered users, while the
 * textures keep their sizes.
 */
#include "runtime/gpu/Texture.h"

#include "runtime/display/Node.h"
#include "runtime/gpu/Painting.h"

namespace gpu {

namespace {

    // Stands in for a null image, whose size of zero would be a divisor in Texture::draw().
    QImage nothing()
    {
        QImage pixel(1, 1, QImage::Format_ARGB32_Premultiplied);
        pixel.fill(Qt::transparent);
        return pixel;
    }

    /// Packing tools turn pictures clockwise when they store them, so they are turned back the other way.
    QTransform turnedBack(double height) { return { 0, -1, 1, 0, 0, height }; }

    /// Whether each pixel of the source becomes one of the device. Then there is nothing to smooth, which
    /// takes a good part of the time where a processor stands in for the graphics chip.
    bool isPixelForPixel(const QPainter& painter, const QRectF& place, const QRectF& source)
    {
        constexpr double SLIGHT = 1e-3; // pixels
        // Equal sizes are not enough, the shift must be whole too: from 16 to 100 it is 84, but to
        // 100.5 it is 84.5, and each pixel would fall between two.
        const double right = place.x() - source.x(), down = place.y() - source.y();
        return painter.worldTransform().isIdentity() && std::abs(place.width() - source.width()) < SLIGHT
            && std::abs(place.height() - source.height()) < SLIGHT
            && std::abs(right - std::round(right)) < SLIGHT && std::abs(down - std::round(down)) < SLIGHT;
    }

} // namespace

void TextureRoot::upload(const QImage& pixels)
{
    m_pixels = pixels.isNull() ? nothing() : drawable(pixels);
    for (Node* user : m_users)
        user->changed();
}

void TextureRoot::upload(const QByteArray& compressed)
{
    m_compressed = compressed;
    upload(QImage());
}

Texture::Texture(const QImage& pixels, double scale)
    : m_root(make<TextureRoot>(pixels))
    , m_scale(scale)
    , m_size(QSizeF(m_root->pixels().size()) / scale)
    , m_source(m_root->pixels().rect())
    , m_target(QPointF(), m_size)
{
}

Texture::Texture(const QByteArray& compressed, double scale)
    : Texture(QImage(), scale)
{
    m_root->upload(compressed);
}

// The region counts in the whole's units, the source in pixels of the root. At scale 2, a region
// at (10, 0) in a whole that starts at pixel (100, 0) starts at pixel (120, 0).
Texture::Texture(const Texture& whole, const Part& part)
    : m_root(whole.m_root)
    , m_scale(whole.m_scale)
    , m_source(part.region.topLeft() * m_scale + whole.m_source.topLeft(), part.region.size() * m_scale)
    , m_turned(part.turned)
{
    const QRectF box = part.frame.isEmpty() ? QRectF(QPointF(), part.region.size()) : part.frame;
    // A frame gives back the empty border that was cut off: with one of 30 by 30 at (-5, -5), a
    // region of 20 by 20 lies at (5, 5). For a turned part the target stays as stored, and only
    // the size is transposed.
    m_target = { -box.topLeft(), part.region.size() };
    m_size = m_turned ? box.size().transposed() : box.size();
}

void Texture::draw(QPainter& painter, const QRectF& box) const
{
    if (m_target.isEmpty())
        return;
    const QTransform intoBox(
        box.width() / m_size.width(), 0, 0, box.height() / m_size.height(), box.x(), box.y());
    // The target is still in stored orientation here. A picture of 30 by 50 is stored as 50 by 30,
    // and turning back takes the stored upper right, (50, 0), to (0, 0).
    if (m_turned) {
        painter.setWorldTransform(turnedBack(m_size.height()) * intoBox, true);
        painter.drawImage(m_target, m_root->pixels(), m_source);
        return;
    }
    const QRectF place = intoBox.mapRect(m_target);
    const RenderHint smooth(painter, QPainter::SmoothPixmapTransform,
        painter.testRenderHint(QPainter::SmoothPixmapTransform)
            && !isPixelForPixel(painter, place, m_source));
    painter.drawImage(place, m_root->pixels(), m_source);
}

const QImage& Texture::picture() const
{
    const QImage& all = m_root->pixels();
    const QSize pixels = (m_size * m_scale).toSize().expandedTo({ 1, 1 });
    // The root's own image serves if it is the whole picture, without turn, border or other size.
    // Anything else is drawn into an image of its own, because a brush repeats all of the image it
    // gets.
    if (!m_turned && m_source == QRectF(all.rect()) && pixels == all.size())
        return all;
    // New pixels have another cache key, so the picture is made again after an upload and
    // otherwise reused.
    if (m_pictureKey != all.cacheKey()) {
        m_picture = QImage(pixels, QImage::Format_ARGB32_Premultiplied);
        m_picture.fill(Qt::transparent);
        QPainter painter(&m_picture);
        draw(painter, QRectF(QPointF(), pixels));
        m_pictureKey = all.cacheKey();
    }
    return m_picture;
}

} // namespace gpu
