#pragma once

#include "common/communicator2/Requests.h"
#include "common/griddata/model/vo/GridVO.h"
#include "data/mapper/ConventionMapper.h"
#include "data/mapper/Records.h"
#include "runtime/mvc/Proxy.h"

class UserDataVO;

/// The grids of the clubs seen so far, and which of them is on the screen.
class GridDataProxy : public Proxy {
public:
    static constexpr auto NAME = "GridDataProxy";
    static constexpr auto INFO_CURRENT_GRID_CHANGED
        = "GridDataProxy::INFO_CURRENT_GRID_CHANGED"; // body: GridVO
    static constexpr auto INFO_GRID_UPDATE = "GridDataProxy::INFO_CURRENT_GRID_UPDATE"; // body: GridVO

    GridDataProxy();

    /// None before the first grid has come.
    Ref<GridVO> currentGrid() const { return m_grids.find(m_currentGridId); }
    Ref<GridVO> myGrid() const;
    /// Whether the player's own club is on the screen. All features ask here.
    bool isOwnGrid() const { return currentGrid() == myGrid(); }

    /// Loads and shows the grid of a user, and sends the notification with it.
    void changeCurrentGrid(const Ref<UserDataVO>& user, const QString& notification = {});
    /// Applies a record of the backend.
    void updateGrid(const Value& told);

    bool tooglePlacing = false; // a new item is being placed

protected:
    void onRegister() override;

private:
    void showGrid(const Ref<ResponseVo>& response, const QString& notification);
    Value newest(const Value& record) const;
    /// Fills the grid's one record; none for a source without an id.
    Ref<GridVO> fill(const Value& source);
    void planUpdates(const Ref<GridVO>& grid, const Value& source);

    Records<GridVO> m_grids;
    QString m_currentGridId;
    const Ref<ConventionMapper> m_mapper = make<ConventionMapper>();
};
