/*
 * Keeps the grid records, and leads the change from one shown grid to another. changeCurrentGrid
 * asks the backend, and showGrid takes the answer: it fills the record, clears the old items, sets
 * up the engine's space and has the new items loaded. updateGrid refreshes a record without
 * changing which grid is shown. Both ways use the newest known record and plan its delayed updates
 * anew.
 */
#include "common/griddata/model/GridDataProxy.h"

#include "common/communicator2/CommunicatorApiDefines.h"
#include "common/communicator2/CommunicatorRequestProxy.h"
#include "common/communicator2/requests/vo/Parameters.h"
#include "common/griddata/model/GridItemInstanceProxy.h"
#include "common/userdata/UserDataProxy.h"
#include "data/mapper/MappingUtil.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "modules/asyncupdate/AsyncUpdateProxy.h"
#include "modules/main/MainDefines.h"

namespace {

/// An error for a size that no grid can have; the grid then keeps the one it has.
int readSide(const Value& source)
{
    constexpr int LONGEST = 1000; // cells
    const int side = readInteger(source);
    if (side < 1 || side > LONGEST)
        throw FormatError("a grid can't be " + source.toString() + " cells long");
    return side;
}

} // namespace

GridDataProxy::GridDataProxy()
    : Proxy(NAME)
{
    // The sizes are checked as they are mapped; usable_width, for one, ends up in usableWidth.
    for (const QString key : { "width", "depth", "usable_width", "usable_depth" })
        m_mapper->addDataProvider(
            key, under_scoreToCamelCase(key), [](const Value& source) { return readSide(source); });
}

// Delayed updates use the same mapper, so their sizes go through the same check.
void GridDataProxy::onRegister() { find<AsyncUpdateProxy>()->addMapper(&Class::of<GridVO>(), m_mapper); }

Ref<GridVO> GridDataProxy::myGrid() const
{
    const auto me = find<UserDataProxy>()->myUser();
    return me ? m_grids.find(me->gridId) : Ref<GridVO>();
}

void GridDataProxy::changeCurrentGrid(const Ref<UserDataVO>& user, const QString& notification)
{
    // A foreign grid loses its planned updates when it is left; the player's own keeps them while
    // another is on the screen.
    if (!isOwnGrid())
        find<AsyncUpdateProxy>()->removeAsyncUpdates(currentGrid());
    find<CommunicatorRequestProxy>()->sendRequest(
        make<RequestVo>(CommunicatorApiDefines::GET_USER_GRIDS,
            make<GetGridsParameters>(user->id, MainDefines::GRID_VERSION)),
        { this, &GridDataProxy::showGrid }, {}, { notification });
}

void GridDataProxy::showGrid(const Ref<ResponseVo>& response, const QString& notification)
{
    const auto records = elements(response->data);
    // An empty answer gives an empty source, from which no grid can be filled, and so ends in the
    // error below.
    const Value source = records.empty() ? Value() : newest(records.front());
    // The grid already shown isn't built up again, and nothing is sent. The first test keeps an
    // answer without an id from matching the current id while that is still unset.
    if (m_grids.has(m_currentGridId) && readMember(source, "id").to<QString>() == m_currentGridId)
        return;
    const auto grid = fill(source);
    if (!grid)
        throw InvalidResponseError(" " + response->request->url);
    // Set before anything is sent, so that whoever asks for the current grid, or whether it is the
    // player's own, gets the new one.
    m_currentGridId = grid->id;

    // Items of the grid before may have come since it was left.
    const auto items = find<GridItemInstanceProxy>();
    items->clear();
    const auto space = make<IsoEngineSpaceVO>();
    space->gridWidth = grid->usableWidth;
    space->gridHeight = grid->usableDepth;
    // A side of 25 cells puts the origin at 12, not 12.5.
    space->gridOrigin = QPointF(grid->usableWidth / 2, grid->usableDepth / 2); // whole cells
    send(IsoEngineDefines::CMD_SET_ISO_SPACE, space);

    send(INFO_CURRENT_GRID_CHANGED, grid);
    planUpdates(grid, source);
    answer(notification, grid);
    // Comes last, so that the engine's space is set and the listeners know the grid before its
    // items arrive.
    items->loadGridItemInstances(grid);
}

void GridDataProxy::updateGrid(const Value& told)
{
    const Value record = newest(told);
    const auto grid = fill(record);
    // A record without an id is ignored here, while showGrid treats it as an invalid answer.
    if (!grid)
        return;
    send(INFO_GRID_UPDATE, grid);
    planUpdates(grid, record);
}

Value GridDataProxy::newest(const Value& record) const
{
    return find<CommunicatorRequestProxy>()->newest<GridVO>(record);
}

Ref<GridVO> GridDataProxy::fill(const Value& source)
{
    const auto filled = m_grids.fill(source, *m_mapper);
    return filled.empty() ? Ref<GridVO>() : filled.front();
}

/// A newer record takes back what was announced before, also when it announces nothing.
void GridDataProxy::planUpdates(const Ref<GridVO>& grid, const Value& source)
{
    const auto updates = find<AsyncUpdateProxy>();
    updates->removeAsyncUpdates(grid);
    updates->replaceUpdates(grid, readMember(source, "delayed_value_updates"), INFO_GRID_UPDATE);
}
