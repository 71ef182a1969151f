#pragma once

#include "runtime/core/Object.h"

#include <QString>

/// Writes amounts and prices: 1.234.567, or 1,500 for one and a half.
class NumberFormatter : public Object {
public:
    QString decimalSeparator = ",";
    QString thousandsSeparator = "."; // empty for none
    int decimalPlaces = 3;
    bool integerOnly = false; // rounds

    virtual QString format(double value) const;
};

/// Writes amounts from a hundred millions on in larger units: "123 mio +" for a little more than 123
/// millions.
class HighNumberFormatter : public NumberFormatter {
public:
    QString format(double value) const override;
};
