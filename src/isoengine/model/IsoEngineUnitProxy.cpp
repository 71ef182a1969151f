/*
 * Keeps the walking units and moves them by the clock. moveUnitOnPath shares the duration out
 * among the legs of the path and starts the first one; after that moveUnitInTime has to be called
 * again and again, and each call puts the unit where it should be at that moment. When a leg is
 * over it goes on to the next, and after the last one stopUnit ends the move. Units take up no
 * grid cells: the cell of a unit is worked out from its position whenever it is asked for.
 */
#include "isoengine/model/IsoEngineUnitProxy.h"

#include "isoengine/IsoEngineDefines.h"
#include "isoengine/IsoEngineInternalDefines.h"
#include "isoengine/model/IsoEngineGridProxy.h"
#include "runtime/time/Clock.h"

#include <cmath>

namespace {
// Halves go up for negative values too: 2.5 gives 3 and -0.5 gives 0, where std::round would give
// -1. Cells thus have the same width on both sides of zero.
int nearest(double value) { return int(std::floor(value + 0.5)); }
} // namespace

QPoint IsoEngineUnitProxy::cellOf(const IsoEngineUnitVO& unit)
{
    return { nearest(unit.position.x), nearest(unit.position.y) };
}

bool IsoEngineUnitProxy::isUnitPlaced(const Ref<IsoEngineUnitVO>& unit) const
{
    return std::find(m_units.begin(), m_units.end(), unit) != m_units.end();
}

IsoEngineUnitProxy::Units IsoEngineUnitProxy::getUnitsAt(int x, int y) const
{
    Units found;
    for (const auto& unit : m_units)
        if (cellOf(*unit) == QPoint(x, y))
            found.push_back(unit);
    return found;
}

void IsoEngineUnitProxy::moveUnitOnPath(
    const Ref<IsoEngineUnitVO>& unit, const std::vector<Pt>& path, double duration)
{
    std::vector<double> lengths;
    double total = 0;
    Pt from = unit->position;
    for (const Pt& to : path) {
        lengths.push_back(std::hypot(to.x - from.x, to.y - from.y));
        total += lengths.back();
        from = to;
    }

    unit->path = path;
    unit->pathDuration.clear();
    // Each leg gets its share by length, so the speed is even. From (0, 0) over (3, 0) to (3, 1)
    // in 1000 ms the legs are 3 and 1 long and take 750 and 250 ms. If the unit is there already,
    // the total is 0 and so is each leg, which avoids dividing by zero.
    for (double length : lengths)
        unit->pathDuration.push_back(total > 0 ? nearest(length / total * duration) : 0);
    unit->sourcePosition = unit->position;
    // The path needs at least one point; `at` throws if there is none.
    unit->targetPosition = path.at(0);
    unit->startTime = Clock::get().now();
    unit->endTime = unit->startTime + unit->pathDuration[0];
    send(IsoEngineInternalDefines::INFO_UNIT_MOVE_STARTED, unit);
}

void IsoEngineUnitProxy::moveUnitInTime(const Ref<IsoEngineUnitVO>& unit)
{
    const auto passed = [&] {
        const double length = unit->endTime - unit->startTime;
        // A leg that takes no time counts as passed at once. So does the cleared time of a stopped
        // unit, which is why calling this after a finished path ends in the error below.
        return length > 0 ? (Clock::get().now() - unit->startTime) / length : INFINITY;
    };
    double part = passed();
    if (part > 1) {
        if (unit->path.empty())
            throw Error("invalid path left");
        const Pt reached = unit->path.front();
        unit->path.erase(unit->path.begin());
        unit->pathDuration.erase(unit->pathDuration.begin());
        if (unit->path.empty()) {
            // The unit is set on the last point exactly, however late the call comes.
            unit->position = reached;
            return stopUnit(unit);
        }
        unit->sourcePosition = reached;
        unit->targetPosition = unit->path.front();
        // If a leg from 1000 to 1750 is found to be over at 1800, the next one starts at 1750.
        // With 250 ms it ends at 2000, and the unit is already 0.2 of the way along.
        unit->startTime = unit->endTime; // no time is lost between two legs
        unit->endTime += unit->pathDuration.front();
        // A new leg without duration puts the unit at its end. The infinity from `passed` would
        // turn into NaN when multiplied by a distance of zero.
        part = unit->endTime > unit->startTime ? passed() : 1;
    }
    const Pt from = *unit->sourcePosition, to = *unit->targetPosition;
    unit->position.x = from.x + (to.x - from.x) * part;
    unit->position.y = from.y + (to.y - from.y) * part;
    send(IsoEngineInternalDefines::INFO_UNIT_MOVED, unit);
}

void IsoEngineUnitProxy::stopUnit(const Ref<IsoEngineUnitVO>& unit)
{
    unit->sourcePosition.reset();
    unit->targetPosition.reset();
    unit->startTime = unit->endTime = 0;
    // The position is announced before the end of the move, so whoever hears of the end has
    // already been told where the unit is.
    send(IsoEngineInternalDefines::INFO_UNIT_MOVED, unit);
    send(IsoEngineDefines::INFO_UNIT_MOVE_FINISHED, unit);
}

bool IsoEngineUnitProxy::isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const
{
    return bool(object.as<IsoEngineUnitVO>());
}

void IsoEngineUnitProxy::addObject(const Ref<IsoEngineObjectVO>& object)
{
    const auto unit = object.as<IsoEngineUnitVO>();
    // A unit that is already placed isn't listed twice, and only the update is announced.
    if (!isUnitPlaced(unit)) {
        m_units.push_back(unit);
        send(IsoEngineInternalDefines::INFO_UNIT_ADDED, unit);
    }
    send(IsoEngineDefines::INFO_OBJECT_UPDATED, unit);
}

void IsoEngineUnitProxy::removeObject(const Ref<IsoEngineObjectVO>& object, bool)
{
    if (std::erase(m_units, object.as<IsoEngineUnitVO>()))
        send(IsoEngineInternalDefines::INFO_UNIT_REMOVED, object);
}

bool IsoEngineUnitProxy::isPositionValid(const Ref<IsoEngineObjectVO>& object)
{
    const auto grid = find<IsoEngineGridProxy>();
    return object->everyCell([&](int x, int y) {
        const CellStack* stack = grid->getContentAt(x, y);
        // A stack stays behind empty when its last item leaves, so both cases mean a free cell.
        // Positions off the grid have no stack and pass as well.
        return !stack || stack->empty();
    });
}
