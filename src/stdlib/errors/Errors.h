/*
 * Gives misuse of the library a common base error with a message and a number, so that callers can
 * catch one kind or all, and name() tells them apart as text.
 */
#pragma once

#include "runtime/core/Error.h"

class RuntimeError : public Error {
public:
    explicit RuntimeError(const QString& message = "", int id = 0)
        : Error(message, id)
    {
    }
    QString name() const override { return "RuntimeError"; }
};

class IndexOutOfBoundsError : public RuntimeError {
public:
    using RuntimeError::RuntimeError;
    QString name() const override { return "IndexOutOfBoundsError"; }
};

class IllegalArgumentError : public RuntimeError {
public:
    using RuntimeError::RuntimeError;
    QString name() const override { return "IllegalArgumentError"; }
};
