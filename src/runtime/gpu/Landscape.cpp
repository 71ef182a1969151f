/*
 * Keeps the bounds of its children between frames and paints those that meet the device's
 * rectangle.
 */
#include "runtime/gpu/Landscape.h"

#include <QPainter>

namespace gpu {

void Landscape::drawContent(QPainter& painter, const QTransform& global, double alpha) const
{
    if (!global.isInvertible())
        return;
    if (std::exchange(m_seenLook, look()) != look())
        lookAround();
    const QRectF device(0, 0, painter.device()->width(), painter.device()->height());
    // For a turned landscape this is the box around the device's outline: it may let a few too
    // many through, but misses none.
    const QRectF seen = global.inverted().mapRect(device);
    for (const Thing& thing : m_things)
        if (thing.place.intersects(seen))
            thing.node->paint(painter, global, alpha);
}

void Landscape::lookAround() const
{
    m_things.resize(children().size());
    for (size_t i = 0; i < m_things.size(); ++i) {
        Thing& thing = m_things[i];
        Node* const node = children()[i].get();
        if (thing.node != node || thing.look != node->look())
            thing = { node, node->look(), paintedBounds(*node) };
        // Outside the test, so a moved child is placed anew even if its look stayed.
        thing.place = node->transform().mapRect(thing.painted);
    }
}

} // namespace gpu
