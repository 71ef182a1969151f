#pragma once

#include "data/mapper/IDataMapper.h"
#include "runtime/core/Object.h"

/// Reads the envelope of an answer. A document without "time" and "status" is a plain file and counts as a
/// success.
class ResponseMapper : public Object, public IDataMapper {
public:
    void mapData(const Value& target, const Value& source) override;
};
