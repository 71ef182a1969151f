#pragma once

#include "data/mapper/IDataMapper.h"

/// Links the states of an item, which the catalogue lists as rows that name each other.
///
/// The rows of one profile form a cycle. Rows below a state form cycles that can begin after it, one for each
/// choice that the player has, and lead back to it.
class StateMapper : public IDataMapper {
public:
    /// The item gets no initial state if no row is marked as one. Throws a `FormatError` for rows that
    /// contradict each other.
    void mapData(const Value& item, const Value& record) override;
};
