#pragma once

#include "data/mapper/IDataMapper.h"
#include "runtime/core/Object.h"

/// Fills a LineupValuesVo; what the record doesn't tell becomes 0.
class LineupValuesMapper : public Object, public IDataMapper {
public:
    void mapData(const Value& target, const Value& source) override;
};
