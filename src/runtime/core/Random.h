#pragma once

/// A random number from 0 up to, but not including, 1.
double randomNumber();
