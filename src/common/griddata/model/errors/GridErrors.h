#pragma once

#include "common/gamedata/model/vo/StateVo.h"
#include "runtime/core/Error.h"

/// Something was asked of an object that it can't do.
class ItemInstanceError : public Error {
public:
    ItemInstanceError(const QString& message, const Value& itemInstance)
        : Error(message + " item instance: " + itemInstance.toString())
        , itemInstance(itemInstance)
    {
    }
    QString name() const override { return "ItemInstanceError"; }

    const Value itemInstance;
};

/// A state can't be left in this way.
class StateError : public Error {
public:
    StateError(const QString& message, const Ref<StateVo>& sourceState)
        : Error(message + " source state: " + Value(sourceState).toString())
        , sourceState(sourceState)
    {
    }
    QString name() const override { return "StateError"; }

    const Ref<StateVo> sourceState;
};
