#pragma once

#include "isoengine/model/vo/IsoEngineObjectVO.h"

#include <QPointF>

#include <cmath>

/// Something that walks over the grid without standing on its cells. Its position is a fraction on the way.
class IsoEngineUnitVO : public IsoEngineObjectVO {
public:
    // Of the move that is running.
    std::vector<Pt> path; // points ahead; the first ends the current leg
    std::vector<int> pathDuration; // milliseconds for each leg ahead, the current one first
    std::optional<Pt> sourcePosition; // the current leg
    std::optional<Pt> targetPosition;
    double startTime = 0; // of the leg, on the clock of frames and timers
    double endTime = 0;

    QString state; // the owner's own

    bool isMoving() const { return sourcePosition && targetPosition; }
    /// Where it looks: radians from the x axis towards the y axis.
    double heading() const
    {
        if (isMoving())
            return std::atan2(targetPosition->y - sourcePosition->y, targetPosition->x - sourcePosition->x);
        return direction ? std::atan2(direction->y, direction->x) : 0;
    }
};

/// Asks for a unit to move or to stop.
class IsoEngineUnitNotificationVo : public Object {
public:
    Ref<IsoEngineUnitVO> unit;
    QPointF position; // unused: the way begins where the unit is
    QPointF direction; // unused
    double duration = 0; // milliseconds for the whole path
    std::vector<Pt> path; // at least one point
};
