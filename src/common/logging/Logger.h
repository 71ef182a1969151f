#pragma once

#include "runtime/core/Value.h"

#include <vector>

class ILogTarget {
public:
    virtual ~ILogTarget() = default;
    virtual void write(const QString& level, const QString& source, const QString& message) = 0;
};

/// Tells targets who said what; switched off as shipped.
namespace Logger {

constexpr uint32_t LEVEL_OFF = 0;
constexpr uint32_t LEVEL_FATAL = 1;
constexpr uint32_t LEVEL_ERROR = 2;
constexpr uint32_t LEVEL_WARN = 3;
constexpr uint32_t LEVEL_INFO = 4;
constexpr uint32_t LEVEL_DEBUG = 5;
constexpr uint32_t LEVEL_TRACE = 6;
constexpr uint32_t LEVEL_ALL = 127;

inline int logLevel = LEVEL_OFF; // higher levels aren't written

/// The parts of the message are joined by blanks.
void debug(const Object& source, const std::vector<Value>& message);
void info(const Object& source, const std::vector<Value>& message);
void warn(const Object& source, const std::vector<Value>& message);
void error(const Object& source, const std::vector<Value>& message);
void fatal(const Object& source, const std::vector<Value>& message);

void addTarget(const Ref<ILogTarget>& target);

} // namespace Logger
