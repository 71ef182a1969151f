#pragma once

#include "isoengine/model/IsoEngineCellProxy.h"

/// What stands on each cell of the engine's grid, and which cells objects like ground pieces have unlocked.
class IsoEngineGridProxy : public Proxy {
public:
    static constexpr auto NAME = "IsoEngineGridProxy";

    IsoEngineGridProxy()
        : Proxy(NAME)
    {
    }

    /// Begins a new, empty grid. The origin is the cell of position (0, 0).
    void setGridSize(int width, int height, QPointF origin);
    /// None before the first size and after clearing.
    const Ref<IsoEngineGridVo>& grid() const { return m_grid; }
    /// What stands at a position; none outside the grid and where nothing has ever stood.
    const CellStack* getContentAt(int x, int y) const { return m_grid ? m_grid->stackAt(x, y) : nullptr; }
    /// The rows of the grid, each cell with a value of `IsoEngineCellState`. It outlives the grid.
    const std::vector<std::vector<int>>& cellStatusMap() const { return m_cellStatusMap; }

    /// Puts items onto the cells of their footprints; what lies outside the grid is skipped. It happens for
    /// all of them or, with an error, for none.
    void addObjectsToGrid(const CellStack& instances);
    /// Takes items off their cells together. What else stands there must be able to stay, unless it is
    /// forced.
    void removeObjectsFromGrid(const CellStack& instances, bool force);
    void addObjectToGrid(const Ref<IsoEngineItemInstanceVO>& instance) { addObjectsToGrid({ instance }); }
    void removeObjectFromGrid(const Ref<IsoEngineItemInstanceVO>& instance, bool force)
    {
        removeObjectsFromGrid({ instance }, force);
    }
    /// An error tells that something else couldn't stay.
    void checkRemoval(const CellStack& instances) const;

    void clear() { m_grid = {}; }

protected:
    void onRegister() override;

private:
    /// Calls with the stack and the state of each of the footprint's cells that lie on the grid.
    template <class Function> void eachCell(const IsoEngineObjectVO& object, Function function);

    Ref<IsoEngineCellProxy> m_cells;
    Ref<IsoEngineGridVo> m_grid;
    std::vector<std::vector<int>> m_cellStatusMap;
};
