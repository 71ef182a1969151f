/*
 * Decides whether a piece of ground may lie where it is held. The checks run from cheap to costly:
 * the grid's edge, the distance from the middle, overlap with other ground, and last a neighbour
 * along one of the four sides. The first three can only refuse; only a found neighbour accepts.
 */
#include "common/griddata/model/validator/GroundPositionValidator.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/gamedata/model/ItemProxy.h"
#include "common/griddata/model/validator/GamePositionValidator.h"
#include "common/griddata/model/vo/GameItemInstanceGroupVO.h"
#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "isoengine/model/IsoEngineProxy.h"

GroundPositionValidator::GroundPositionValidator(
    const Ref<IsoEngineProxy>& isoEngineProxy, const Ref<ItemProxy>& itemProxy)
    : m_isoEngineProxy(isoEngineProxy)
    , m_itemProxy(itemProxy)
{
}

bool GroundPositionValidator::isPositionValid(
    const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid)
{
    constexpr int NEAREST = 15; // cells from the middle, along the grid's lines
    const auto ground = GameItemInstanceGroupVO::baseOf(object).as<GameItemInstanceVO>();
    if (!ground || !ground->item || !GamePositionValidator().isPositionValid(ground, grid))
        return false;
    const int x = int(ground->position.x), y = int(ground->position.y);
    const int width = int(ground->bounds.x), depth = int(ground->bounds.y);
    // The position itself is measured, not the piece's middle: (7, 7) gives 14 and is refused, (8,
    // 7) gives 15 and passes.
    if (ground->item->name.contains("Ground 5x5") && std::abs(x) + std::abs(y) < NEAREST)
        return false;
    // The piece is left out of the search, or it could collide with itself while it is being
    // moved.
    if (!ground->everyCell([&](int x, int y) { return !hasGround(x, y, ground); }))
        return false; // a paved piece would carry it, by the engine's rules
    // On the far sides it is the row beyond the next one.
    for (int i = 0; i < width; ++i)
        if (hasGround(x + i, y - 1) || hasGround(x + i, y + depth + 1))
            return true;
    // Both loops stay within the piece's own width and depth, so ground that touches only at a
    // corner doesn't count.
    for (int i = 0; i < depth; ++i)
        if (hasGround(x - 1, y + i) || hasGround(x + width + 1, y + i))
            return true;
    return false;
}

// Without a second object, but is null and no instance is left out.
bool GroundPositionValidator::hasGround(int x, int y, const Ref<IsoEngineObjectVO>& but) const
{
    return std::ranges::any_of(m_isoEngineProxy->getObjectsAt(x, y), [&](const auto& object) {
        const auto instance = object.template as<GameItemInstanceVO>();
        return instance && instance != but && instance->item
            && m_itemProxy->isItemWithStaticTag(instance->gameItem(), GameDataDefines::ITEM_TAG_GROUND);
    });
}
