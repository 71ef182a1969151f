#pragma once

#include "common/routing/model/vo/WalkerVO.h"
#include "common/userdata/ClubModels.h"
#include "runtime/mvc/Proxy.h"

class PathfinderProxy;
class RoutingModuleProxy;

/// Those who stroll over the roads, and where each goes next.
class WalkerProxy : public Proxy, public IClubModel {
public:
    static constexpr auto NAME = "WalkerProxy";

    WalkerProxy()
        : Proxy(NAME)
    {
    }

    int numWalkers() const { return int(m_walkers.size()); }
    /// None if there is none.
    Ref<WalkerVO> getRandomWalker() const;

    /// Lets somebody begin anywhere on the roads. Nothing happens before there are two of them.
    void addWalker();
    void removeWalker(const Ref<WalkerVO>& walker);
    void clear() override;
    /// Sends somebody to a way out, who stays as long as there is none.
    void askWalkerToLeave(const Ref<WalkerVO>& walker);
    /// Moves a walker on by one cell, or removes one who has come to the end.
    void setNextPathStep(const Ref<WalkerVO>& walker);

protected:
    void onRegister() override;

private:
    // Both answer whether the walker has somewhere to go.
    bool moveWalker(WalkerVO& walker) const;
    bool beginCycle(WalkerVO& walker) const;
    bool takeStep(const Ref<WalkerVO>& walker) const;

    bool isGone(const Ref<PathCellVO>& cell) const;
    /// A stroll of ten to so many more cells.
    PathCells longWay(const Ref<PathCellVO>& start, int range) const;

    Ref<PathfinderProxy> m_pathfinder;
    Ref<RoutingModuleProxy> m_network;
    std::vector<Ref<WalkerVO>> m_walkers;
};
