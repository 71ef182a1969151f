#pragma once

#include "runtime/core/Object.h"

#include <QByteArray>

/// Bytes as an untyped value.
class Bytes : public Object {
public:
    explicit Bytes(const QByteArray& data = {})
        : data(data)
    {
    }

    QByteArray data;
};
