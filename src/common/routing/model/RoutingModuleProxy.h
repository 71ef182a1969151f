#pragma once

#include "common/griddata/GridCompanions.h"
#include "common/routing/model/vo/PathCellVO.h"
#include "common/userdata/ClubModels.h"
#include "runtime/mvc/Proxy.h"

#include <QHash>

/// The network of the roads and fences that stand on the shown grid. Roads join roads, fences join fences.
class RoutingModuleProxy : public Proxy, public IClubModel {
public:
    static constexpr auto NAME = "RoutingModuleProxy";
    static constexpr auto INFO_ROUTING_CHANGED = IConnections::INFO_ROUTING_CHANGED;

    RoutingModuleProxy()
        : Proxy(NAME)
    {
    }
    ~RoutingModuleProxy() override { clear(); }

    /// Whether it was added: each position takes one. With `notify`, `INFO_ROUTING_CHANGED` is sent.
    bool addRoutingCell(const Ref<GameItemInstanceVO>& instance, bool notify);
    /// Whether it was there.
    bool removeRoutingCell(const Ref<GameItemInstanceVO>& instance, bool notify = true);
    /// Gives new cells to all that stand elsewhere than before.
    void followMoves();
    void clear() override;

    /// In no order; of one type, or of both.
    PathCells getAllRoutingCells(const QString& type = {}) const;
    /// Of both types.
    int getNumRoutingCells() const { return int(m_pathCells.size()); }
    Ref<PathCellVO> getRoutingCellAt(int x, int y) const { return m_pathCells.value({ x, y }); }
    bool contains(const Ref<PathCellVO>& cell) const { return m_pathCells.value(cell->coordinates) == cell; }
    /// The cell on which the item stands, else those along its sides.
    PathCells getPathCellsNextToItem(const Ref<IsoEngineItemInstanceVO>& instance) const;
    /// One of the roads by which walkers leave; none if there is none.
    Ref<PathCellVO> getRandomEntrance() const;

    /// "road" or "fence"; none for other items. Counts what the item's state gives and takes.
    QString getItemInstanceRoutingTag(const Ref<GameItemInstanceVO>& instance) const;
    /// The side of a cell on which the other one lies; none if it isn't beside it.
    static QString getDirectionKey(const Ref<PathCellVO>& from, const Ref<PathCellVO>& to);

private:
    void findNeighbors(PathCellVO& cell) const;

    QHash<QPoint, Ref<PathCellVO>> m_pathCells;
};

/// One of them, each as likely as the others; none if there is none.
Ref<PathCellVO> randomCell(const PathCells& cells);
