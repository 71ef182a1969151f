#pragma once

#include "runtime/core/Mistakes.h"

/// Lets results arrive from outside and steps the clock until the condition holds. False if it doesn't hold
/// within so many real milliseconds, or if the program reports a mistake.
bool waitUntil(const std::function<bool()>& condition, int realMilliseconds = 60'000);
