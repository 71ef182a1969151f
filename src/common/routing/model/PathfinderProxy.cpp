/*
 * Searches the network of path cells for the shortest way between two cells, for a random stroll,
 * and for whether an item is connected to what it requires. Searches that mark cells write into
 * the cells themselves under a new number from m_search, so older marks count as unvisited without
 * being cleared. Such marks hold only until the next search, and checkConnectionRequirements has
 * to read them before another one starts.
 */
#include "common/routing/model/PathfinderProxy.h"

#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/routing/model/RoutingModuleProxy.h"

namespace {

// Both findPathFromAToB and floodFrom get as far as 999 steps.
constexpr int TOO_FAR = 1000; // steps

PathCells wayTo(PathCellVO* cell)
{
    PathCells way;
    for (; cell; cell = cell->parentCell)
        way.emplace_back(cell);
    std::ranges::reverse(way);
    return way;
}

} // namespace

/// Looks first where the whole way promises to be shortest: the steps so far and the distance that is left.
/// A step towards the end keeps that sum, any other one makes it two longer.
PathCells PathfinderProxy::findPathFromAToB(const Ref<PathCellVO>& a, const Ref<PathCellVO>& b)
{
    if (!a || !b)
        return {};
    const auto promise = [&](const PathCellVO& cell) {
        return cell.costToReach + (cell.coordinates - b->coordinates).manhattanLength();
    };
    const auto reach = [search = ++m_search](PathCellVO& cell, int cost, PathCellVO* from) {
        // Within one search only a shorter way replaces an earlier one. Refusing equal ones, too,
        // keeps the search from going in circles.
        if (cell.search == search && cell.costToReach <= cost)
            return false;
        cell.search = search;
        cell.costToReach = cost;
        cell.parentCell = from;
        return true;
    };

    reach(*a, 0, nullptr);
    // The first list holds cells that promise the current length, the second those for the next
    // round. If b lies 3 cells to the east, the eastern neighbor promises 1 + 2 = 3 and is tried
    // now, the northern one 1 + 4 = 5 and has to wait.
    std::vector<PathCellVO*> waiting { a.get() }, longer;
    for (int length = promise(*a); length < TOO_FAR && !waiting.empty(); length += 2) {
        while (!waiting.empty()) {
            PathCellVO* cell = waiting.back();
            waiting.pop_back();
            if (cell == b)
                return wayTo(cell);
            if (promise(*cell) < length)
                continue; // it was reached by a shorter way since
            for (const auto& neighbor : cell->neighborCells)
                if (reach(*neighbor, cell->costToReach + 1, cell))
                    (promise(*neighbor) == length ? waiting : longer).push_back(neighbor.get());
        }
        std::swap(waiting, longer);
    }
    return {};
}

PathCells PathfinderProxy::findRandomPath(const Ref<PathCellVO>& start, int length) const
{
    constexpr size_t FAR_ENOUGH = 3;
    if (!start)
        return {};
    PathCells way { start };
    for (int step = 1; step < length; ++step) {
        const auto current = way.back();
        const auto previous = way.size() > 1 ? way[way.size() - 2] : Ref<PathCellVO>();
        PathCells ahead = current->neighborCells;
        // No turning back while another way is open.
        std::erase(ahead, previous);
        if (!ahead.empty()) {
            way.push_back(randomCell(ahead));
            continue;
        }
        if (way.size() >= FAR_ENOUGH)
            break;
        // With a length of 3 or more, two cells joined only to each other give A, B, A, B. A start
        // without neighbors is repeated instead.
        if (!current->neighborCells.empty())
            way.push_back(previous); // there and back again
        way.push_back(current);
    }
    return way;
}

/// All cells that can be reached from one of these get the number of this search.
void PathfinderProxy::floodFrom(const PathCells& start)
{
    ++m_search;
    std::vector<PathCellVO*> reached;
    const auto reach = [&](const Ref<PathCellVO>& cell, int cost) {
        if (cell->search == m_search)
            return;
        cell->search = m_search;
        cell->costToReach = cost;
        reached.push_back(cell.get());
    };
    for (const auto& cell : start)
        reach(cell, 0);
    // Costs never fall along the list, so the first cell at 999 can end the flood.
    for (size_t i = 0; i < reached.size() && reached[i]->costToReach < TOO_FAR - 1; ++i)
        for (const auto& neighbor : reached[i]->neighborCells)
            reach(neighbor, reached[i]->costToReach + 1);
}

bool PathfinderProxy::checkConnectionRequirements(const Ref<GameItemInstanceVO>& instance)
{
    if (!instance->stateInstance || instance->stateInstance->state->connectionRequirements.empty())
        return true;
    const auto network = find<RoutingModuleProxy>();
    const auto instances = find<GridItemInstanceProxy>();
    // One flood serves all requirements: a target is connected if a cell next to it bears this
    // search's number.
    floodFrom(network->getPathCellsNextToItem(instance));
    const auto isMet = [&](const Ref<ConnectionRequirement>& requirement) {
        for (const auto& target :
            instances->getItemInstancesByCategories({ requirement->connectedItemRequiredCategory }))
            for (const auto& cell : network->getPathCellsNextToItem(target))
                if (cell->search == m_search)
                    return true;
        return false;
    };

    // Requirements that aren't options must all be met; of the options, if there are any, one is
    // enough.
    bool hasOptions = false, isOptionMet = false;
    for (const auto& requirement : instance->stateInstance->state->connectionRequirements) {
        if (!requirement->isOption && !isMet(requirement))
            return false;
        hasOptions |= requirement->isOption;
        isOptionMet = isOptionMet || (requirement->isOption && isMet(requirement));
    }
    return !hasOptions || isOptionMet;
}
