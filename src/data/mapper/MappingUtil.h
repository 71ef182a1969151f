#pragma once

#include "runtime/core/Value.h"

#include <QStringList>

/// The mappers' lenient readings, for mappers written by hand.
namespace MappingUtil {

inline bool parseBoolean(const Value& value) { return mappedTruth(value); }
inline double parseNumber(const Value& value) { return readNumber(value); }
inline int parseInteger(const Value& value) { return readInteger(value); }
/// The elements of a list as texts; none for what is no list.
QStringList parseTexts(const Value& list);

} // namespace MappingUtil

/// "start_timestamp" becomes "startTimestamp".
QString under_scoreToCamelCase(const QString& key);
/// "startTimestamp" becomes "start_timestamp".
QString camelCaseTo_under_score(const QString& name);
