#include "isoengine/view/IsoEngineUnitMediator.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "isoengine/model/IsoEngineUnitProxy.h"
#include "isoengine/ui/IIsoEngineObjectUi.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "runtime/time/Clock.h"

using namespace IsoEngineInternalDefines;
using IsoEngineDefines::INFO_UNIT_MOVE_FINISHED;

QStringList IsoEngineUnitMediator::interests() const
{
    return { INFO_UNIT_MOVE_STARTED, INFO_UNIT_MOVED, INFO_UNIT_MOVE_FINISHED, INFO_UNIT_REMOVED };
}

void IsoEngineUnitMediator::handle(const Notification& notification)
{
    const auto unit = notification.bodyAs<IsoEngineUnitVO>();
    if (notification.name == INFO_UNIT_MOVE_STARTED)
        begin(unit);
    else if (notification.name == INFO_UNIT_MOVED)
        placeSprite(*unit);
    else
        end(unit);
}

void IsoEngineUnitMediator::onRemove() { Clock::get().offFrame(this, &IsoEngineUnitMediator::moveAll); }

void IsoEngineUnitMediator::begin(const Ref<IsoEngineUnitVO>& unit)
{
    if (std::find(m_moving.begin(), m_moving.end(), unit) != m_moving.end())
        return;
    if (m_moving.empty())
        Clock::get().onFrame(this, &IsoEngineUnitMediator::moveAll);
    m_moving.push_back(unit);
}

void IsoEngineUnitMediator::end(const Ref<IsoEngineUnitVO>& unit)
{
    if (std::erase(m_moving, unit) && m_moving.empty())
        Clock::get().offFrame(this, &IsoEngineUnitMediator::moveAll);
}

void IsoEngineUnitMediator::moveAll()
{
    bool changedCells = false;
    for (const auto& unit : std::vector(m_moving)) {
        const QPoint cell = IsoEngineUnitProxy::cellOf(*unit);
        if (unit->isMoving()) // nobody stopped it in this frame
            send(CMD_MOVE_UNIT, unit);
        changedCells = changedCells || IsoEngineUnitProxy::cellOf(*unit) != cell;
    }
    if (changedCells)
        find<IsoEngineMediator>()->contentScene()->render(false);
}

void IsoEngineUnitMediator::placeSprite(const IsoEngineUnitVO& unit)
{
    if (!unit.sprite)
        return;
    const QPointF cell = find<IsoEngineGridProxy>()->grid()->origin + unit.position.flat();
    unit.sprite->setPosition(cell.x(), cell.y());
}
