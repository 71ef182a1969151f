/*
 * Shows a texture over the surface's shape. drawContent() places upright pictures by itself in
 * device coordinates; those that are turned, mirrored, or have moved corners or texture points go
 * to the base class and drawSelf(), where fill() finds the transform from texture to surface. From
 * constructor to destructor the image is registered with the root of its texture, so that an
 * upload there calls changed() on it.
 */
#include "runtime/gpu/Image.h"

#include "runtime/gpu/Painting.h"

#include <QPaintEngine>

namespace gpu {

Image::Image(const Ref<Texture>& texture)
    : Surface(texture->size())
{
    setTexture(texture);
}

Image::~Image() { m_texture->root().removeUser(this); }

void Image::setTexture(const Ref<Texture>& texture)
{
    if (texture == m_texture)
        return;
    // Several textures can share a root, so the registration moves only when the root is another.
    // The old root is left before m_texture is replaced, or it would keep a pointer to this image
    // after its end.
    TextureRoot& root = texture->root();
    if (!m_texture || &m_texture->root() != &root) {
        if (m_texture)
            m_texture->root().removeUser(this);
        root.addUser(this);
    }
    m_texture = texture;
    changed();
}

QPointF Image::texturePoint(int corner) const
{
    return m_texturePoints ? m_texturePoints->at(corner) : QPointF(corner % 2, corner / 2);
}

void Image::setTexturePoint(int corner, QPointF point)
{
    if (corner < 0 || corner > BOTTOM_RIGHT)
        throw ArgumentError(QString("an image has no corner %1").arg(corner));
    // The pointer is set only after the array is made, so texturePoint() still gives the defaults
    // here: (1, 0) for corner 1, (0, 1) for corner 2.
    if (!m_texturePoints)
        m_texturePoints = std::make_unique<TexturePoints>(
            TexturePoints { texturePoint(0), texturePoint(1), texturePoint(2), texturePoint(3) });
    m_texturePoints->at(corner) = point;
    changed();
}

Ref<Surface> Image::copy() const
{
    const auto image = make<Image>(m_texture);
    copyPlace(*image);
    image->m_smoothing = m_smoothing;
    if (m_texturePoints)
        image->m_texturePoints = std::make_unique<TexturePoints>(*m_texturePoints);
    return image;
}

/// Pictures that are only moved and scaled leave the painter's transform alone: a graphics driver copies its
/// whole state at each change. The processor doesn't mind, and joins smooth tiles better with one.
void Image::drawContent(QPainter& painter, const QTransform& global, double alpha) const
{
    const bool isUpright = global.type() <= QTransform::TxScale && global.m11() > 0 && global.m22() > 0;
    const bool byProcessor = painter.paintEngine()->type() == QPaintEngine::Raster;
    if (!isUpright || hasFreeCorners() || m_texturePoints)
        return Surface::drawContent(painter, global, alpha);
    if (byProcessor && m_smoothing) {
        // It rounds halves away from zero: tiles on both sides of it would part.
        constexpr double SLIGHT = 1e-4;
        return Surface::drawContent(painter, global * QTransform::fromTranslate(SLIGHT, SLIGHT), alpha);
    }

    // The box below is already in device coordinates. Drawing a turned texture leaves its own
    // transform on the painter, so this is tested each time.
    if (!painter.worldTransform().isIdentity())
        painter.setWorldTransform({});
    painter.setOpacity(alpha);
    const RenderHint smooth(painter, QPainter::SmoothPixmapTransform, m_smoothing);
    const RenderHint joinsNeighbours(painter, QPainter::Antialiasing, false);
    const QRectF box = global.mapRect(QRectF(QPointF(), size()));
    // The edges of a tile go to whole pixels, where its neighbours' edges go too.
    const QPoint corner(qRound(box.left()), qRound(box.top())),
        end(qRound(box.right()), qRound(box.bottom()));
    // Without smoothing both edges are rounded, not the width: a tile from 10.4 to 20.8 takes 10
    // to 21, and its neighbour starts at 21.
    m_texture->draw(painter, m_smoothing ? box : QRectF(corner, end));
}

void Image::drawSelf(QPainter& painter) const
{
    const RenderHint smooth(painter, QPainter::SmoothPixmapTransform, m_smoothing);
    if (hasFreeCorners() || m_texturePoints) {
        fill(painter);
        return;
    }
    const RenderHint joinsNeighbours(painter, QPainter::Antialiasing, false);
    m_texture->draw(painter, QRectF(QPointF(), size()));
}

void Image::fill(QPainter& painter) const
{
    const QPointF origin = texturePoint(TOP_LEFT);
    const QPointF across = texturePoint(TOP_RIGHT) - origin;
    const QPointF down = texturePoint(BOTTOM_LEFT) - origin;
    const QTransform fromUnitToTexture(across.x(), across.y(), down.x(), down.y(), origin.x(), origin.y());
    bool hasArea = false;
    const QTransform fromTextureToUnit = fromUnitToTexture.inverted(&hasArea);
    if (!hasArea)
        return;

    const QTransform fromTexture = fromTextureToUnit * fromUnit();

    // Points that mirror the picture, such as (1, 0), (0, 0) and (1, 1) for the first three
    // corners, still cover the unit box exactly. Nothing repeats then, and no brush is needed.
    if (fromUnitToTexture.mapRect(UNIT) == UNIT) { // the whole picture, perhaps turned
        const RenderHint smoothEdges(painter, QPainter::Antialiasing, true);
        painter.setWorldTransform(fromTexture, true);
        m_texture->draw(painter, UNIT);
        return;
    }
    const QImage picture = m_texture->picture();
    QBrush brush(picture);
    // The brush counts in pixels of the picture, which become parts of 1 and then places on the
    // surface. If the points run from 0 to 2 across, the picture's right edge, 1, lies at half the
    // width, so it shows twice.
    brush.setTransform(QTransform::fromScale(1.0 / picture.width(), 1.0 / picture.height()) * fromTexture);
    fillSmoothly(painter, fromUnit().map(QPolygonF(UNIT)), brush);
}

} // namespace gpu
