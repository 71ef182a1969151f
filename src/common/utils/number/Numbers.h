#pragma once

#include "runtime/core/Value.h"

#include <vector>

/// From a minimum to a maximum; with decimals, in finer steps.
struct NumberRange {
    int minimum;
    int maximum;
    int decimals = 0;
};

/// One number for each range, always the same ones for the same text.
std::vector<double> getNumbersFromString(const QString& text, const std::vector<NumberRange>& ranges);

/// Of a collection's values, or of one member of each. The average of nothing is NaN.
double sumValues(const Value& collection, const QString& property = {});
double averageValues(const Value& collection, const QString& property = {});
