#pragma once

#include "modules/gridactions/model/vo/GridActionVO.h"
#include "runtime/core/Error.h"

/// An action was to be done that isn't allowed.
class GridActionError : public Error {
public:
    GridActionError(const Ref<GridActionVO>& gridAction, const QStringList& messages)
        : Error(messages.value(0, ""))
        , gridAction(gridAction)
        , messages(messages)
    {
    }
    QString name() const override { return "GridActionError"; }

    const Ref<GridActionVO> gridAction;
    const QStringList messages; // why it isn't
};
