#include "common/griddata/model/snapper/GroundSnapper.h"

#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"

#include <cmath>

namespace {

/// The lattice's place at or below the position. Positions count from the middle of the grid.
double snap(double position, double size, double gridSize)
{
    if (size <= 0)
        return position;
    return std::trunc((position + gridSize) / size) * size - gridSize + std::fmod(gridSize / 2, size);
}

} // namespace

QPointF GroundSnapper::snapPosition(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid)
{
    const auto ground = GameItemInstanceGroupVO::baseOf(object);
    const Pt &position = ground->position, &size = ground->bounds;
    const QPointF snapped(
        snap(position.x, size.x, grid->bounds.x()), snap(position.y, size.y, grid->bounds.y()));
    return object->localPosition().flat() + snapped - position.flat();
}
