/*
 * Keeps the list of units that are on their way and, once a frame, sends CMD_MOVE_UNIT for those
 * still moving. A start notification puts a unit on the list, a finish or a removal takes it off,
 * and the frame handler is registered only while the list holds something. Sprites aren't touched
 * by the frame loop itself: they follow INFO_UNIT_MOVED.
 */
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

IsoEngineUnitMediator::IsoEngineUnitMediator()
    : Mediator(NAME)
{
    hear(INFO_UNIT_MOVE_STARTED, { this, &IsoEngineUnitMediator::begin });
    hear(INFO_UNIT_MOVED, { this, &IsoEngineUnitMediator::placeSprite });
    hear(INFO_UNIT_MOVE_FINISHED, { this, &IsoEngineUnitMediator::end });
    hear(INFO_UNIT_REMOVED, { this, &IsoEngineUnitMediator::end });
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
    // A unit that isn't on the list changes nothing here, so a removal may follow a finished move.
    if (std::erase(m_moving, unit) && m_moving.empty())
        Clock::get().offFrame(this, &IsoEngineUnitMediator::moveAll);
}

void IsoEngineUnitMediator::moveAll()
{
    bool changedCells = false;
    // Runs over a copy, because a move that finishes during the command comes back through end(),
    // which erases from m_moving.
    for (const auto& unit : std::vector(m_moving)) {
        const QPoint cell = IsoEngineUnitProxy::cellOf(*unit);
        if (unit->isMoving()) // nobody stopped it in this frame
            send(CMD_MOVE_UNIT, unit);
        changedCells = changedCells || IsoEngineUnitProxy::cellOf(*unit) != cell;
    }
    // One render serves all units of the frame, and none is asked for while they stay within their
    // cells.
    if (changedCells)
        find<IsoEngineMediator>()->contentScene()->render(false);
}

void IsoEngineUnitMediator::placeSprite(const Ref<IsoEngineUnitVO>& unit) const
{
    if (!unit->sprite)
        return;
    // With the grid's origin at (3, 2), a unit at (1.5, 4) gets its sprite at (4.5, 6).
    const QPointF cell = find<IsoEngineGridProxy>()->grid()->origin + unit->position.flat();
    unit->sprite->setPosition(cell.x(), cell.y());
}
