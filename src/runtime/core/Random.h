#pragma once

#include <cstdint>

/// A random number from 0 up to, but not including, 1.
double randomNumber();
/// From now on the same numbers come in every run: for tests.
void seedRandom(uint32_t seed);
