/*
 * Keeps one cell for each grid position that holds a road or fence, and links cells of the same
 * type that lie side by side. Adding and removing change the map first and then rebuild the
 * neighbour lists around the cell, so that links run both ways. Signals go out last, when
 * listeners can already read the new network. Moves are removals followed by additions, since the
 * coordinates of a cell are constant.
 */
#include "common/routing/model/RoutingModuleProxy.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/logging/Logger.h"
#include "common/routing/RoutingModuleDefines.h"
#include "runtime/core/Random.h"

using namespace RoutingModuleDefines;

bool RoutingModuleProxy::addRoutingCell(const Ref<GameItemInstanceVO>& instance, bool notify)
{
    const auto cell = make<PathCellVO>(instance, getItemInstanceRoutingTag(instance));
    const auto [x, y] = std::pair(cell->coordinates.x(), cell->coordinates.y());
    if (getRoutingCellAt(x, y)) {
        Logger::warn(*this, { " addRoutingCell: cell @ ", x, "/", y, " failed" });
        return false;
    }
    m_pathCells[cell->coordinates] = cell;
    findNeighbors(*cell);
    for (const auto& neighbor : cell->neighborCells)
        findNeighbors(*neighbor);

    // Sent even without `notify`, which holds back only INFO_ROUTING_CHANGED, so that a caller
    // with many cells can send that one once.
    send(INFO_ROUTING_CELL_ADDED, cell);
    if (notify)
        send(INFO_ROUTING_CHANGED);
    return true;
}

bool RoutingModuleProxy::removeRoutingCell(const Ref<GameItemInstanceVO>& instance, bool notify)
{
    // Searched by instance and not by position, as the item may have moved since its cell was
    // made.
    const auto found = std::find_if(m_pathCells.cbegin(), m_pathCells.cend(),
        [&](const auto& cell) { return cell->itemInstance == instance; });
    if (found == m_pathCells.cend())
        return false;
    const auto cell = *found;
    // Out of the map before the neighbours look around, or they would find the cell again. Its own
    // list stays as it was, for those who hear the signal.
    m_pathCells.erase(found);
    for (const auto& neighbor : cell->neighborCells)
        findNeighbors(*neighbor);

    send(INFO_ROUTING_CELL_REMOVED, cell);
    if (notify)
        send(INFO_ROUTING_CHANGED);
    return true;
}

void RoutingModuleProxy::followMoves()
{
    // Collected first, because removing cells would change the map while the loop runs over it.
    std::vector<Ref<GameItemInstanceVO>> moved;
    for (const auto& cell : std::as_const(m_pathCells))
        if (cell->itemInstance->position.flat().toPoint() != cell->coordinates)
            moved.push_back(cell->itemInstance);
    if (moved.empty())
        return;
    for (const auto& instance : moved) // first all: one may stand where another one stood
        removeRoutingCell(instance, false);
    for (const auto& instance : moved)
        addRoutingCell(instance, false);
    send(INFO_ROUTING_CHANGED);
}

void RoutingModuleProxy::clear()
{
    for (const auto& cell : std::exchange(m_pathCells, {}))
        cell->neighborCells.clear(); // they hold each other
}

void RoutingModuleProxy::findNeighbors(PathCellVO& cell) const
{
    cell.neighborCells.clear();
    for (const Side& side : SIDES)
        if (const auto neighbor
            = getRoutingCellAt(cell.coordinates.x() + side.x, cell.coordinates.y() + side.y);
            neighbor && neighbor->type == cell.type)
            cell.neighborCells.push_back(neighbor);
}

PathCells RoutingModuleProxy::getAllRoutingCells(const QString& type) const
{
    PathCells cells(m_pathCells.cbegin(), m_pathCells.cend());
    if (!type.isNull())
        std::erase_if(cells, [&](const auto& cell) { return cell->type != type; });
    return cells;
}

PathCells RoutingModuleProxy::getPathCellsNextToItem(const Ref<IsoEngineItemInstanceVO>& instance) const
{
    const QPoint corner = instance->position.flat().toPoint();
    if (const auto cell = getRoutingCellAt(corner.x(), corner.y()))
        return { cell };
    PathCells cells;
    const auto look = [&](int x, int y) {
        if (const auto cell = getRoutingCellAt(corner.x() + x, corner.y() + y))
            cells.push_back(cell);
    };
    // For an item of 2 by 3, ten positions are looked at: x 0 and 1 at y -1 and 3, then y 0 to 2
    // at x -1 and 2. Those that touch it only at a corner are left out.
    const int width = int(instance->item->bounds.x), depth = int(instance->item->bounds.y);
    for (int x = 0; x < width; ++x) {
        look(x, -1);
        look(x, depth);
    }
    for (int y = 0; y < depth; ++y) {
        look(-1, y);
        look(width, y);
    }
    return cells;
}

Ref<PathCellVO> RoutingModuleProxy::getRandomEntrance() const
{
    const auto instances = find<GridItemInstanceProxy>();
    auto entrances = getAllRoutingCells(GameDataDefines::ITEM_TAG_ROAD);
    std::erase_if(entrances, [&](const auto& cell) {
        return !instances->isItemInstanceWithTag(
            cell->itemInstance, GameDataDefines::ITEM_TAG_WALKER_SPWANING);
    });
    return randomCell(entrances);
}

QString RoutingModuleProxy::getItemInstanceRoutingTag(const Ref<GameItemInstanceVO>& instance) const
{
    const auto instances = find<GridItemInstanceProxy>();
    // An item with both tags counts as a road.
    for (const QString tag : { GameDataDefines::ITEM_TAG_ROAD, GameDataDefines::ITEM_TAG_FENCE })
        if (instances->isItemInstanceWithTag(instance, tag))
            return tag;
    return {};
}

// From 3/4 to 4/4 the difference is 1/0, which is looked up in SIDES. The same cell, or one two
// steps away, matches no side.
QString RoutingModuleProxy::getDirectionKey(const Ref<PathCellVO>& from, const Ref<PathCellVO>& to)
{
    if (from && to)
        for (const Side& side : SIDES)
            if (to->coordinates - from->coordinates == QPoint(side.x, side.y))
                return side.key;
    return {};
}

Ref<PathCellVO> randomCell(const PathCells& cells)
{
    // Needs randomNumber() to stay below 1: with 4 cells, 0.99 gives index 3, but 1 would read
    // past the end.
    return cells.empty() ? Ref<PathCellVO>() : cells[size_t(randomNumber() * double(cells.size()))];
}
