#pragma once

#include "runtime/core/Value.h"

/// Fills a record from a decoded answer.
class IDataMapper {
public:
    virtual ~IDataMapper() = default;
    virtual void mapData(const Value& target, const Value& source) = 0;
};
