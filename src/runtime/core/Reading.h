#pragma once

#include <QString>

#include <cstdint>

class Value;

// Lenient reading. Several kinds of truth and of "no number" are in use; each caller names the one it means.

/// The whole number at the start of the value's text, also after "0x"; 0 if there is none. "12.9" is 12.
int32_t readInteger(const Value&);
/// The longest number at the start of the value's text; 0 if there is none.
double readNumber(const Value&);
/// A number as it is; a flag as 0 or 1; a text as the number that it starts with; all else NaN.
double plainNumber(const Value&);

/// Drops the fraction and keeps the low 32 bits; NaN and infinity give 0.
int32_t toInt(double);
uint32_t toUint(double);

/// False for nothing, false, 0, NaN and an empty text.
bool truth(const Value&);
/// True for true, "true" and all that equals 1 as a number.
bool mappedTruth(const Value&);
/// True for true, 1, "1" and "true" alone.
bool statusTruth(const Value&);

/// Equality that reads texts as numbers: 5 equals "5"; 1, "1" and true are equal.
bool looselyEqual(const Value&, const Value&);

/// The nearest whole number; halves go up, also below zero.
double roundHalfUp(double);

/// The shortest decimal that reads back as the same number, without exponent.
QString numberText(double);
/// The length of the number that the text starts with (after blanks, which count); 0 if there is none.
qsizetype numberLength(const QString& text);
