#include "runtime/gpu/Texture.h"

#include "runtime/display/Node.h"

#include <QPainter>

namespace gpu {

namespace {

    /// The formats that both paint engines draw without converting them anew each time.
    QImage drawable(const QImage& pixels)
    {
        if (pixels.isNull()) {
            QImage empty(1, 1, QImage::Format_ARGB32_Premultiplied);
            empty.fill(Qt::transparent);
            return empty;
        }
        return pixels.convertToFormat(
            pixels.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    }

    /// Packing tools turn pictures clockwise when they store them, so they are turned back the other way.
    QTransform turnedBack(double height) { return { 0, -1, 1, 0, 0, height }; }

} // namespace

void TextureRoot::upload(const QImage& pixels)
{
    m_pixels = drawable(pixels);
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

Texture::Texture(const Texture& whole, const Part& part)
    : m_root(whole.m_root)
    , m_scale(whole.m_scale)
    , m_source(part.region.topLeft() * m_scale + whole.m_source.topLeft(), part.region.size() * m_scale)
    , m_turned(part.turned)
{
    const QRectF box = part.frame.isEmpty() ? QRectF(QPointF(), part.region.size()) : part.frame;
    m_target = { -box.topLeft(), part.region.size() };
    m_size = m_turned ? box.size().transposed() : box.size();
}

void Texture::draw(QPainter& painter, const QRectF& box) const
{
    if (m_target.isEmpty())
        return;
    const QTransform intoBox(
        box.width() / m_size.width(), 0, 0, box.height() / m_size.height(), box.x(), box.y());
    if (m_turned) {
        painter.setWorldTransform(turnedBack(m_size.height()) * intoBox, true);
        painter.drawImage(m_target, m_root->pixels(), m_source);
    } else
        painter.drawImage(intoBox.mapRect(m_target), m_root->pixels(), m_source);
}

const QImage& Texture::picture() const
{
    const QImage& all = m_root->pixels();
    const QSize pixels = (m_size * m_scale).toSize().expandedTo({ 1, 1 });
    if (!m_turned && m_source == QRectF(all.rect()) && pixels == all.size())
        return all;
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
