/*
 * Keeps for each grid cell an optional stack of the items standing there, and beside it a state
 * that says whether the cell is blocked or free. Adding and removing walk the footprints in
 * several passes: the first ones only check and may throw, the later ones change the cells. The
 * cell proxy puts a stack in order after each insertion, and judges before an unforced removal
 * whether the rest can stay. Stacks and states are both laid out by setGridSize, so it has to run
 * before items are added or removed.
 */
#include "isoengine/model/IsoEngineGridProxy.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineProxy.h"

void IsoEngineGridProxy::onRegister() { m_cells = find<IsoEngineCellProxy>(); }

void IsoEngineGridProxy::setGridSize(int width, int height, QPointF origin)
{
    m_grid = make<IsoEngineGridVo>(width, height, origin);
    // The outer vector holds the rows, so a state is read as [y][x]. Each cell begins blocked, and
    // what an earlier grid had unlocked is forgotten.
    m_cellStatusMap.assign(height, std::vector(width, IsoEngineCellState::AVAILABILITY_BLOCKED));
    send(IsoEngineProxy::INFO_GRID_SIZE_CHANGED); // that there is a grid, then which one
    send(IsoEngineProxy::INFO_GRID_SIZE_CHANGED, m_grid);
}

template <class Function>
void IsoEngineGridProxy::eachCell(const IsoEngineObjectVO& object, Function function)
{
    const int width = int(m_grid->bounds.x());
    object.eachCell([&](int x, int y) {
        // A negative index marks a position off the grid. Otherwise one index serves both stores:
        // at width 10, index 23 is content[23] and the state in row 2, column 3.
        const int index = m_grid->indexOf(x, y);
        if (index >= 0)
            function(m_grid->content[index], m_cellStatusMap[index / width][index % width]);
    });
}

void IsoEngineGridProxy::addObjectsToGrid(const CellStack& instances)
{
    using Stack = std::optional<CellStack>;
    for (const auto& instance : instances)
        eachCell(*instance, [&](const Stack& stack, int) {
            if (stack && std::find(stack->begin(), stack->end(), instance) != stack->end())
                throw Error(instance->toString() + " can't be put on the grid: it stands there already");
        });

    bool unlocked = false;
    for (const auto& instance : instances)
        eachCell(*instance, [&](Stack& stack, int& state) {
            if (!stack)
                stack.emplace();
            stack->push_back(instance);
            // Sorting rejects nothing: an item that can't stand here is added all the same, and
            // the stack then keeps the order of insertion.
            m_cells->sortItemInstances(*stack);
            if (instance->unlocksArea && state != IsoEngineCellState::AVAILABILITY_FREE) {
                state = IsoEngineCellState::AVAILABILITY_FREE;
                unlocked = true;
            }
        });
    if (unlocked)
        send(IsoEngineDefines::INFO_FREE_CELLS_CHANGED);
}

void IsoEngineGridProxy::removeObjectsFromGrid(const CellStack& instances, bool force)
{
    using Stack = std::optional<CellStack>;
    if (!force)
        checkRemoval(instances);
    for (const auto& instance : instances)
        eachCell(*instance, [&](const Stack& stack, int) {
            // This is checked even when forced, because the erase below needs an iterator to a
            // found item and not the end. A cell without a stack is passed over in both passes.
            if (stack && std::find(stack->begin(), stack->end(), instance) == stack->end())
                throw Error("item has not been placed here!");
        });

    for (const auto& instance : instances)
        eachCell(*instance, [&](Stack& stack, int) {
            if (stack)
                stack->erase(std::find(stack->begin(), stack->end(), instance));
        });
    // The cells are locked only after all items have left. If a ground piece and the house on it
    // go together, the stack still holds the house when the ground piece is erased, and only this
    // later pass sees it empty.
    bool locked = false;
    for (const auto& instance : instances)
        eachCell(*instance, [&](const Stack& stack, int& state) {
            if (instance->unlocksArea && stack && stack->empty()
                && state == IsoEngineCellState::AVAILABILITY_FREE) {
                state = IsoEngineCellState::AVAILABILITY_BLOCKED;
                locked = true;
            }
        });
    if (locked)
        send(IsoEngineDefines::INFO_FREE_CELLS_CHANGED);
}

void IsoEngineGridProxy::checkRemoval(const CellStack& instances) const
{
    const auto check = [&](int x, int y) {
        if (m_grid->indexOf(x, y) < 0)
            return;
        const CellStack* stack = m_grid->stackAt(x, y);
        // All items that leave this cell are judged together, so one that stands on another
        // leaving item doesn't hold it back.
        CellStack leaving;
        std::copy_if(instances.begin(), instances.end(), std::back_inserter(leaving),
            [&](const auto& instance) { return instance->covers(x, y); });
        const bool canStay = leaving.size() == 1
            ? m_cells->validateGridCell(stack, x, y, {}, leaving[0])
            : m_cells->validateGridCellMultiInstance(stack, x, y, {}, leaving);
        if (!canStay)
            throw Error("Item instance cannot be removed here");
    };
    for (const auto& instance : instances)
        instance->eachCell(check);
}
