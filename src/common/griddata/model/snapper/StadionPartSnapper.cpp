/*
 * Looks through the placed instances of the items that may carry the part and returns the position
 * of the nearest one with an equal footprint, or the part's own position if none fits.
 */
#include "common/griddata/model/snapper/StadionPartSnapper.h"

#include "isoengine/model/IsoEngineItemInstanceProxy.h"

#include <cmath>

StadionPartSnapper::StadionPartSnapper(const Ref<IsoEngineItemInstanceProxy>& isoEngineItemInstanceProxy)
    : m_instances(isoEngineItemInstanceProxy)
{
}

QPointF StadionPartSnapper::snapPosition(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>&)
{
    const QPointF position = object->position.flat();
    const auto part = object.as<IsoEngineItemInstanceVO>();
    // A group is no item instance, so the cast fails and it keeps its position.
    if (!part || !part->item)
        return position;
    QPointF nearest = position;
    double least = INFINITY;
    for (const QString& id : part->item->mandatoryParentItemIds)
        for (const auto& base : m_instances->getInstancesOfItemId(id)) {
            if (base->bounds.flat() != part->bounds.flat())
                continue; // of the same size, corners are as far apart as middles
            const QPointF way = base->position.flat() - position;
            const double distance = QPointF::dotProduct(way, way);
            // Squared distances suffice for comparing: from (4, 4), a base at (6, 4) gives 4 and
            // beats one at (4, 7) with 9. On a tie the first one found stays.
            if (distance >= least)
                continue;
            least = distance;
            nearest = base->position.flat();
        }
    return nearest;
}
