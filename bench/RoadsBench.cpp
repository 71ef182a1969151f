/*
 * Finds a path from corner to corner of a grid in which every cell is a road, and pairs the game's
 * pathfinder with a simple search over the same cells. The grid is built once, in a Core of its
 * own, and both sides only read it.
 */
#include "bench/Figure.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/routing/model/PathfinderProxy.h"
#include "common/routing/model/RoutingModuleProxy.h"
#include "common/timer/SuperTimerProxy.h"
#include "runtime/mvc/Core.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int CELLS = 96;

/// A grid full of roads.
struct Roads {
    Roads()
    {
        const auto core = Core::get("roads");
        core->registerProxy(make<SuperTimerProxy>());
        core->registerProxy(make<GridItemInstanceProxy>());
        core->registerProxy(network);
        core->registerProxy(paths);
        // All 9,216 cells share this one item; only their instances and positions differ.
        const auto road = make<GameItemVO>();
        road->tags = { "road" };
        for (int y = 0; y < CELLS; ++y)
            for (int x = 0; x < CELLS; ++x) {
                const auto instance = make<GameItemInstanceVO>();
                instance->item = road;
                instance->position = { double(x), double(y) };
                network->addRoutingCell(instance, false);
            }
    }
    static Roads& get()
    {
        static auto& roads = *new Roads;
        return roads;
    }

    Ref<RoutingModuleProxy> network = make<RoutingModuleProxy>();
    Ref<PathfinderProxy> paths = make<PathfinderProxy>();
    Ref<PathCellVO> first() const { return network->getRoutingCellAt(0, 0); }
    Ref<PathCellVO> last() const { return network->getRoutingCellAt(CELLS - 1, CELLS - 1); }
};

const Figure pathAcross(
    "a path across a full road network", 5,
    [] {
        const Roads& roads = Roads::get();
        // 95 steps across and 95 down touch 191 cells, counting both ends.
        if (roads.paths->findPathFromAToB(roads.first(), roads.last()).size() != 2 * CELLS - 1)
            throw Error("that is no shortest path");
    },
    [] { // a plain breadth-first search
        const Roads& roads = Roads::get();
        const PathCellVO* last = roads.last().get();
        // Serves as queue and result in one: i walks through it while new cells are added at the
        // end. There is no check for running out, so the last cell must be reachable, as it is in
        // a full grid.
        std::vector<const PathCellVO*> reached { roads.first().get() };
        std::vector<bool> isReached(CELLS * CELLS);
        isReached[0] = true;
        for (size_t i = 0; reached[i] != last; ++i)
            for (const auto& neighbor : reached[i]->neighborCells) {
                // Row by row: the cell at x = 3, y = 2 has place 2 * 96 + 3 = 195.
                const size_t place = size_t(neighbor->coordinates.y() * CELLS + neighbor->coordinates.x());
                if (isReached[place])
                    continue;
                isReached[place] = true;
                reached.push_back(neighbor.get());
            }
        benchmark::DoNotOptimize(reached.size());
    });

} // namespace
