/*
 * Decides which renderer receives something that is dropped. drop asks nearest for a renderer
 * around the point and reports the result through one of two signals, so that the source of the
 * drag need not know the targets.
 */
#include "common/ui/behaviors/DropBehavior.h"

#include "runtime/display/Stage.h"

#include <limits>

void DropBehavior::applyTo(const Ref<IRenderer>& renderer)
{
    if (std::ranges::find(m_instances, renderer) == m_instances.end())
        m_instances.push_back(renderer);
}

void DropBehavior::removeFrom(const Ref<IRenderer>& renderer) { std::erase(m_instances, renderer); }

bool DropBehavior::drop(const Value& data, QPointF point)
{
    const auto target = nearest(point);
    if (!target) {
        dropFailedSignal.dispatch(data);
        return false;
    }
    if (m_dropSound)
        m_dropSound->play();
    dropSignal.dispatch(data, target->data());
    return true;
}

Ref<IRenderer> DropBehavior::nearest(QPointF point) const
{
    Ref<IRenderer> nearest;
    double shortest = std::numeric_limits<double>::max();
    for (const auto& renderer : m_instances) {
        const Ref<Node>& node = renderer->displayObject();
        const auto stage = node ? node->stage() : Ref<Stage>();
        if (!stage || !node->visible()) // such as the hidden neighbours in a carousel
            continue;
        // With a radius of 20, a renderer that reaches from 100 to 150 takes points from 80 up to,
        // but not including, 170.
        const QRectF area
            = node->bounds(stage.get()).adjusted(-m_maxRadius, -m_maxRadius, m_maxRadius, m_maxRadius);
        const bool isInside = point.x() >= area.left() && point.x() < area.right() && point.y() >= area.top()
            && point.y() < area.bottom();
        // Measured to the centre of the renderer, not its edge. Squares are enough for comparing.
        const QPointF way = point - area.center();
        const double distance = QPointF::dotProduct(way, way);
        // At equal distance the renderer that was added first wins.
        if (isInside && distance < shortest) {
            shortest = distance;
            nearest = renderer;
        }
    }
    return nearest;
}
