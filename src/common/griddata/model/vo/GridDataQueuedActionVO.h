#pragma once

#include "modules/gridactions/notifications/GridActionNotificationVo.h"
#include "runtime/core/Handler.h"

/// An action that waits for its turn. Times are the program's own milliseconds.
class GridDataQueuedActionVO : public Object {
public:
    Ref<GridActionNotificationVo> gridActionNotification;
    Ref<GridActionVO> actionMode;
    Ref<StateVo> requiredState; // in which the item must still be when the turn comes
    Ref<StateVo> state;
    QString label;
    int tStart = 0;
    int tEnd = 0;
    bool confirmed = true; // false: the queue waits for the backend
    Handler customCallback; // gets the item, in place of the action's own notification
};
