#pragma once

#include "runtime/core/Value.h"

/// Looks into records of any class, for logs.
namespace ObjectUtils {

/// All that a value holds, as indented text; each object is written once and referred to by number after
/// that.
QString toString(const Value& value);
/// How many keys of a plain record, or elements of a list, hold something else than functions.
int getPropertyCount(const Value& record);
/// The parts of the qualified class name after and before "::".
QString getClassName(const Value& value);
QString getClassPackage(const Value& value);
/// A copy of the value and of all that it holds.
Value cloneDeep(const Value& value);

} // namespace ObjectUtils
