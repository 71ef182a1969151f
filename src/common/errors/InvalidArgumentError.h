#pragma once

#include "runtime/core/Value.h"

#include <vector>

/// A model was called with something that it can't work with.
class InvalidArgumentError : public ArgumentError {
public:
    InvalidArgumentError(const QString& argumentName, const Value& value, std::vector<Value> args = {})
        : ArgumentError("Invalid argument: " + argumentName + " cannot be " + value.toString())
        , argumentName(argumentName)
        , args(std::move(args))
    {
    }
    QString name() const override { return "InvalidArgumentError"; }

    const QString argumentName;
    const std::vector<Value> args; // of the failing call
};
