/*
 * Keeps the painted pixels of a subtree and shows them again while they still hold. A caller asks
 * `fits`, calls `take` if the answer is no, and then `show`; `isWorthwhile` lets it hold off until
 * the subtree has stood still for some paintings. A picture of the whole box may be moved, while
 * one cut near the device's edges serves only the same place and device size. `FinePicture` runs
 * the same steps for a single drawing.
 */
#include "runtime/display/KeptPicture.h"

#include "runtime/display/Painting.h"

#include <QScopeGuard>

namespace {

constexpr int STILL_PAINTINGS = 2; // a picture costs about as much as painting the subtree once
// A count and not a flag, because taking one picture can take others inside it.
int takingPictures = 0;

QSize sizeOf(const QPaintDevice& device) { return { device.width(), device.height() }; }

bool isNear(double a, double b) { return std::abs(a - b) < 1e-6; }

bool isOnlyMoved(const QTransform& a, const QTransform& b)
{
    return isNear(a.m11(), b.m11()) && isNear(a.m12(), b.m12()) && isNear(a.m21(), b.m21())
        && isNear(a.m22(), b.m22());
}

} // namespace

bool isSamePlace(const QTransform& a, const QTransform& b)
{
    return isOnlyMoved(a, b) && isNear(a.dx(), b.dx()) && isNear(a.dy(), b.dy());
}

bool KeptPicture::fits(const QPainter& painter, uint64_t look, const QTransform& toDevice) const
{
    return m_picture.isKept() && look == m_look && isOnlyMoved(toDevice, m_toDevice)
        && (m_whole || (isSamePlace(toDevice, m_toDevice) && sizeOf(*painter.device()) == m_device));
}

void KeptPicture::take(const QPainter& painter, const QRectF& box, double reach, uint64_t look,
    const QTransform& toDevice, const Draw& draw, const Finish& finish)
{
    m_picture = {};
    m_look = look;
    m_toDevice = toDevice;
    m_device = sizeOf(*painter.device());

    const QRectF device(QPointF(), m_device);
    m_whole = box.width() <= device.width() && box.height() <= device.height() && box.intersects(device);
    // The strip of `reach` around the device gives `finish` the pixels that it draws in from
    // beyond the edge. A box out of range leaves an empty area and so a null picture, which `show`
    // passes over.
    const QRect area = (m_whole ? box : box & device.adjusted(-reach, -reach, reach, reach)).toAlignedRect();
    // `toPicture` reads the corner, so it has to be set before `draw` and `finish` run.
    m_corner = area.topLeft();
    QImage picture(area.size(), QImage::Format_ARGB32_Premultiplied);
    if (!picture.isNull()) {
        picture.fill(Qt::transparent);
        QPainter inner(&picture);
        inner.setRenderHints(painter.renderHints());
        ++takingPictures;
        const auto taken = qScopeGuard([] { --takingPictures; });
        draw(inner, toDevice * toPicture());
        inner.end();
        if (finish)
            finish(picture);
    }
    m_picture = SparePicture(picture);
}

void KeptPicture::show(QPainter& painter, const QTransform& toDevice, double alpha) const
{
    const QImage picture = m_picture.image();
    if (picture.isNull())
        return;
    // Taken at x = 10 and shown at 12.6, the picture goes 3 whole pixels to the right.
    const QPointF way(toDevice.dx() - m_toDevice.dx(), toDevice.dy() - m_toDevice.dy());
    painter.setWorldTransform({});
    painter.setOpacity(alpha);
    const RenderHint goesByWholePixels(painter, QPainter::SmoothPixmapTransform, false);
    painter.drawImage(m_corner + way.toPoint(), picture);
}

bool KeptPicture::isWorthwhile(uint64_t look, const QTransform& toDevice)
{
    // Returns before anything is noted, so paintings into an outer picture neither count nor reset
    // the count.
    if (takingPictures > 0)
        return false;
    const bool isMoving = !isSamePlace(toDevice, m_seenToDevice);
    const bool looksOther = look != m_seenLook || !isOnlyMoved(toDevice, m_seenToDevice);
    m_seenLook = look;
    m_seenToDevice = toDevice;
    if (looksOther || (isMoving && !m_whole)) { // what is larger than the window shows another part
        m_stillPaintings = 0;
        m_picture = {};
    }
    // Compares before it counts: after a reset, two paintings answer false and the third true.
    return m_stillPaintings++ >= STILL_PAINTINGS;
}

void FinePicture::show(
    QPainter& painter, uint64_t look, const QRectF& box, const std::function<void(QPainter&)>& draw) const
{
    if (!m_picture)
        m_picture = std::make_unique<KeptPicture>();
    // Read before `KeptPicture::show`, which resets the painter's transform.
    const QTransform toDevice = painter.worldTransform();
    if (!m_picture->fits(painter, look, toDevice))
        m_picture->take(
            painter, box, 0, look, toDevice, [&draw](QPainter& inner, const QTransform& toPicture) {
                inner.setWorldTransform(toPicture);
                draw(inner);
            });
    m_picture->show(painter, toDevice, painter.opacity());
}
