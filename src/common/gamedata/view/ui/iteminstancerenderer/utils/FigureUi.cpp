/*
 * Shows a figure as two images, the body and the clothes above it, and changes both when the
 * facing or the step does.
 */
#include "common/gamedata/view/ui/iteminstancerenderer/utils/FigureUi.h"

#include "common/gamedata/view/ui/iteminstancerenderer/utils/centre.h"

#include <QtMath>

void FigureUi::showStep(const gpu::TextureAtlas& atlas, int facing, int step)
{
    if (facing == m_facing && step == m_step)
        return;
    m_facing = facing;
    m_step = step;
    const QString picture = QString("%1_%2.png").arg(facing).arg(step);
    show(m_body, atlas.texture("p" + picture));
    show(m_dress, atlas.texture(m_clothes + picture));
}

// atan2 counts from the east and y grows southwards, hence the 90. A way of (-1, -1) gives -135 +
// 90 = -45, and adding 360 makes it 315.
int FigureUi::facingOf(QPointF way)
{
    const int degrees = int(qRadiansToDegrees(std::atan2(way.y(), way.x())) + 90);
    return (qRound(degrees / 45.) * 45 + 360) % 360;
}

void FigureUi::show(Ref<gpu::Image>& layer, const Ref<gpu::Texture>& texture)
{
    if (!texture)
        return;
    if (!layer) {
        layer = make<gpu::Image>(texture);
        add(layer);
    }
    layer->setTexture(texture);
    centre(*layer);
}
