#pragma once

#include "common/gamedata/model/vo/StateVo.h"

/// Whether an action may be done now.
struct GridActionValidationResultVO {
    bool isAllowed = false;
    QStringList messages = {}; // why not
};

/// Whether an action has to wait for its turn.
struct GridActionQueueResultVO {
    bool isQueued = false;
    bool mustBeConfirmed = false; // it waits until the backend has accepted the item's last request
    Ref<StateVo> requiredState = {}; // in which the item must then be
};
