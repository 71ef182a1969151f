#include "runtime/clip/Shapes.h"

#include "runtime/time/Clock.h"

#include <QPainter>

namespace {
constexpr double REST = 100; // ms without another change of scale
}

void Shapes::drawSelf(QPainter& painter) const
{
    const QTransform global = painter.worldTransform();
    const QSizeF wanted(std::hypot(global.m11(), global.m12()), std::hypot(global.m21(), global.m22()));
    if (!(wanted.width() > 0 && wanted.height() > 0))
        return;
    const auto picture = m_drawing->picture(paintedScale(wanted), m_stretch);
    if (picture.image.isNull())
        return;

    const bool upright = global.type() <= QTransform::TxScale && global.m11() > 0 && global.m22() > 0;
    if (upright && picture.scale == wanted) { // pixel on pixel
        painter.setWorldTransform(
            QTransform::fromTranslate(std::round(global.dx()), std::round(global.dy())));
    } else {
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.scale(1 / picture.scale.width(), 1 / picture.scale.height());
    }
    painter.drawImage(picture.corner, picture.image);
}

/// While a clip grows or shrinks step by step, the picture of a moment ago is stretched; painting one for
/// each step would make the movement stutter.
QSizeF Shapes::paintedScale(QSizeF wanted) const
{
    if (wanted == m_scale)
        return wanted;
    if (m_scale.isEmpty())
        return m_scale = wanted;
    const double now = Clock::get().now();
    const bool moves = now - std::exchange(m_lastChange, now) < REST;
    const double growth = std::max(wanted.width() / m_scale.width(), wanted.height() / m_scale.height());
    const double shrinking = std::max(m_scale.width() / wanted.width(), m_scale.height() / wanted.height());
    if (!moves || growth > 1.5 || shrinking > 3)
        return m_scale = wanted;
    if (!m_waits) {
        m_waits = true;
        Clock::get().after(REST, { const_cast<Shapes*>(this), &Shapes::paintSharply });
    }
    return m_scale;
}

void Shapes::paintSharply()
{
    m_waits = false;
    changed();
}
