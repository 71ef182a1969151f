#pragma once

#include "runtime/core/List.h"

namespace TypeDescriptionParser {

/// A record of the value's simple class name (`type`) and its members (`props`): each with its value
/// (`__value`) and declared type (`__type`), accessors first.
Ref<Dict> toObject(const Value& value);

} // namespace TypeDescriptionParser
