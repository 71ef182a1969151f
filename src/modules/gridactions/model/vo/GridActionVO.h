#pragma once

#include "runtime/core/Class.h"

/// Something that can be done with an item on the grid.
class GridActionVO : public Object {
public:
    GridActionVO() = default;
    GridActionVO(const QString& name, const QString& iconLabel, bool cancelable, const QString& notification)
        : name(name)
        , iconLabel(iconLabel)
        , cancelable(cancelable)
        , notification(notification)
    {
    }

    FIELDS_OF(GridActionVO)
    FIELD(QString, name); // the engine's mode, or one of `GridActionsDefines`
    FIELD(QString, iconLabel); // in the wheel of actions; none: it isn't there
    FIELD(bool, cancelable) = false;
    FIELD(QString, notification); // of the command that does it

    static void describe(Description& d);
};
