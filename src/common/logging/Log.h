#pragma once

#include "runtime/core/Handler.h"

/// Writes lines with their level to whoever registered for them; as shipped, to nobody.
namespace Log {

constexpr uint32_t LEVEL_DEBUG = 1;
constexpr uint32_t LEVEL_INFO = 2;
constexpr uint32_t LEVEL_WARNING = 4;
constexpr uint32_t LEVEL_ERROR = 8;
constexpr uint32_t LEVEL_FATAL = 16;
constexpr uint32_t LEVEL_NONE = 32;

inline uint32_t logLevelFilter = LEVEL_DEBUG; // lower levels aren't written

void debug(const Value& message);
void info(const Value& message);
void warning(const Value& message);
void error(const Value& message);
void fatal(const Value& message);

/// Gets the level, the line and the message as it was passed. An error in it ends that message's round.
void addCallBack(const Handler& callback);
/// Stands in each line before the message. None, an empty text and "undefined" take it away.
void setCustomPrefix(const QString& prefix);
/// As `DateUtils::format` reads it; none or "undefined" for no time.
void setTimeFormat(const QString& pattern);

} // namespace Log
