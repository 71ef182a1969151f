#pragma once

#include "common/griddata/GridCompanions.h"
#include "common/routing/model/vo/PathCellVO.h"
#include "runtime/mvc/Proxy.h"

/// Finds ways over the network of roads.
class PathfinderProxy : public Proxy, public IConnections {
public:
    static constexpr auto NAME = IConnections::NAME;

    PathfinderProxy()
        : Proxy(NAME)
    {
    }

    // Ways begin with the start and end with the last cell. They are empty where there is none, or no start.

    /// One of the shortest, of less than a thousand steps.
    PathCells findPathFromAToB(const Ref<PathCellVO>& a, const Ref<PathCellVO>& b);
    /// A stroll of about so many cells. It turns back only at a dead end, and ends there if it has come far
    /// enough.
    PathCells findRandomPath(const Ref<PathCellVO>& start, int length) const;

    bool checkConnectionRequirements(const Ref<GameItemInstanceVO>& instance) override;

private:
    void floodFrom(const PathCells& start);

    int m_search = 0; // counts them
};
