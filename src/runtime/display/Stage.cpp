#include "runtime/display/Stage.h"

namespace {

constexpr double SPARE_SCREENS = 4; // pictures for so many may be kept beside those that are seen

} // namespace

void Stage::setUnderlay(const Ref<Stage>& underlay)
{
    m_underlay = underlay;
    changed();
}

void Stage::drawContent(QPainter& painter, const QTransform& global, double alpha) const
{
    if (m_underlay)
        paintPart(*m_underlay, painter, global, alpha);
    const bool isStill = m_picture.isWorthwhile(look(), global);
    if (isStill && m_picture.fits(painter, look(), global))
        return m_picture.show(painter, global, alpha);

    if (isStill) {
        m_picture.take(painter, paintedContent(global), 0, look(), global,
            [this](QPainter& inner, const QTransform& toPicture) {
                Container::drawContent(inner, toPicture, 1);
            });
        m_picture.show(painter, global, alpha);
    } else
        Container::drawContent(painter, global, alpha);
    if (m_underlay) // now all that is on the screen was painted
        SparePicture::makeRoom(SPARE_SCREENS * m_size.width() * m_size.height() * 4);
}

void Stage::resize(QSizeF size)
{
    m_size = size;
    changed();
    dispatch(RESIZE);
}
