/*
 * Leads walkers over the roads one cell at a time, by shifting cells from the path to next,
 * current and previous. When the path runs out, a new way is begun from the next cell, until the
 * cycles are used up and the last way leads to an entrance. Cells are checked against the network
 * at each step, since roads can vanish under a way that was planned earlier. A step that fails
 * makes the caller drop the walker.
 */
#include "common/routing/model/WalkerProxy.h"

#include "common/gamedata/GameDataDefines.h"
#include "common/routing/RoutingModuleDefines.h"
#include "common/routing/model/PathfinderProxy.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "runtime/core/Random.h"

using namespace RoutingModuleDefines;

namespace {

constexpr int MOST_CYCLES = 5;
constexpr int REROUTED = 10; // cells that such a way may be longer than the shortest one
constexpr int WAITING = 5; // the length of a way while there is no way out

int randomBelow(int range) { return int(randomNumber() * range); }

// Relies on SIDES going round in a circle, so that opposite sides are two places apart: index 3
// gives (3 + 2) % 4 = 1.
QString opposite(const QString& side)
{
    for (int i = 0; i < 4; ++i)
        if (side == SIDES[i].key)
            return SIDES[(i + 2) % 4].key;
    return {};
}

Ref<PathCellVO> takeFirst(std::deque<Ref<PathCellVO>>& path)
{
    if (path.empty())
        return {};
    const auto first = path.front();
    path.pop_front();
    return first;
}

/// The walker stands on the way's first cell.
void follow(WalkerVO& walker, const PathCells& way)
{
    walker.path.assign(way.begin(), way.end());
    takeFirst(walker.path);
}

/// Where the walker enters and leaves the current cell: straight on at the end of a way, and back through the
/// same side where there is nothing ahead.
void findSides(WalkerVO& walker)
{
    // Who left the last cell through "N" enters this one through "S". On the first step there is
    // no last side, and this is null.
    QString in = opposite(walker.endPosition);
    QString out = RoutingModuleProxy::getDirectionKey(walker.currentPathCell, walker.nextPathCell);
    if (in.isNull() && out.isNull()) {
        in = "S";
        out = "N";
    } else if (in.isNull()) {
        in = opposite(out);
    } else if (out.isNull()) {
        // After leaving through "N", `in` is "S" and a walker at the end of a way goes on to "N".
        // If turned here, it enters through "N" and leaves through "S" instead.
        if (walker.nextPathCell || walker.currentPathCell == walker.previousPathCell)
            in = opposite(in);
        out = opposite(in);
    }
    walker.startPosition = in;
    walker.endPosition = out;
}

} // namespace

void WalkerProxy::onRegister()
{
    m_pathfinder = find<PathfinderProxy>();
    m_network = find<RoutingModuleProxy>();
}

Ref<WalkerVO> WalkerProxy::getRandomWalker() const
{
    return m_walkers.empty() ? Ref<WalkerVO>() : m_walkers[randomBelow(numWalkers())];
}

void WalkerProxy::addWalker()
{
    const auto roads = m_network->getAllRoutingCells(GameDataDefines::ITEM_TAG_ROAD);
    if (roads.size() < 2)
        return;
    const auto walker = make<WalkerVO>();
    walker->livecycles = 1 + randomBelow(MOST_CYCLES);
    const auto way = m_pathfinder->findRandomPath(randomCell(roads), m_network->getNumRoutingCells() / 2);
    walker->path.assign(way.begin(), way.end());
    // It takes two moves to begin: the first only brings the first cell of the way into
    // nextPathCell, the second puts the walker on it. INFO_WALKER_MOVED is therefore sent before
    // INFO_WALKER_ADDED.
    if (!moveWalker(*walker) || !takeStep(walker))
        return;
    m_walkers.push_back(walker);
    send(INFO_WALKER_ADDED, walker);
}

void WalkerProxy::removeWalker(const Ref<WalkerVO>& walker)
{
    if (std::erase(m_walkers, walker))
        send(INFO_WALKER_REMOVED, walker);
}

void WalkerProxy::clear()
{
    for (const auto& walker : std::exchange(m_walkers, {}))
        send(INFO_WALKER_REMOVED, walker);
}

void WalkerProxy::askWalkerToLeave(const Ref<WalkerVO>& walker)
{
    if (!walker || walker->isLeaving)
        return;
    // The rest of the way is dropped, so that the search for an exit begins soon. The size is
    // checked because resize() would add a null cell to an empty path.
    if (walker->path.size() > 1)
        walker->path.resize(1);
    walker->isLeaving = true;
    walker->livecycles = 1;
}

void WalkerProxy::setNextPathStep(const Ref<WalkerVO>& walker)
{
    if (!takeStep(walker))
        removeWalker(walker);
}

bool WalkerProxy::takeStep(const Ref<WalkerVO>& walker) const
{
    if (!moveWalker(*walker))
        return false;
    findSides(*walker);
    send(INFO_WALKER_MOVED, walker);
    return true;
}

/// Roads may have been taken away: the next one, the one after it, or all around the walker.
bool WalkerProxy::moveWalker(WalkerVO& walker) const
{
    // The last way is used up and the walker already stands on its final cell.
    if (walker.livecycles == 0 && !walker.nextPathCell)
        return false;
    // The walker turns off from where it stands, on a way of 10 to 19 cells.
    if (isGone(walker.nextPathCell)) {
        follow(walker, longWay(walker.currentPathCell, REROUTED));
        walker.nextPathCell = takeFirst(walker.path);
    }
    walker.previousPathCell = walker.currentPathCell;
    walker.currentPathCell = walker.nextPathCell;
    walker.nextPathCell = takeFirst(walker.path);
    if (isGone(walker.currentPathCell))
        return false;
    if (isGone(walker.nextPathCell)) {
        follow(walker, longWay(walker.currentPathCell, m_network->getNumRoutingCells()));
        walker.nextPathCell = takeFirst(walker.path);
        // Who was already on the last way has 0 left, and needs one more to look for an exit
        // again.
        walker.livecycles = std::max(walker.livecycles, 1);
    }
    // A new way begins while there is still a next cell, so the walker knows its direction without
    // a halt.
    return !walker.path.empty() || walker.livecycles == 0 || beginCycle(walker);
}

bool WalkerProxy::beginCycle(WalkerVO& walker) const
{
    PathCells way;
    if (walker.livecycles > 1) {
        way = longWay(walker.nextPathCell, m_network->getNumRoutingCells());
    } else {
        walker.isLeaving = true;
        way = m_pathfinder->findPathFromAToB(walker.nextPathCell, m_network->getRandomEntrance());
        if (way.empty()) {
            // Evens out the decrement below: the count stays at 1, and after this short stroll the
            // walker looks for an exit again.
            ++walker.livecycles;
            way = m_pathfinder->findRandomPath(walker.nextPathCell, WAITING);
        }
    }
    if (way.empty())
        return false;
    --walker.livecycles;
    follow(walker, way);
    return true;
}

/// Also if another road stands there now.
bool WalkerProxy::isGone(const Ref<PathCellVO>& cell) const { return cell && !m_network->contains(cell); }

PathCells WalkerProxy::longWay(const Ref<PathCellVO>& start, int range) const
{
    return m_pathfinder->findRandomPath(start, 10 + randomBelow(range));
}
