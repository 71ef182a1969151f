#pragma once

#include "runtime/core/Value.h"

/// All that a value holds as indented text, for the crash report. Each object is written once; what can be
/// shown on the screen is only named.
QString formatObject(const Value& value);
