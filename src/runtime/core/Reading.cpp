/*
 * Reads numbers and truth out of values of any kind, and writes numbers as text. `numberLength`
 * decides how much of a text is a number; `leadingNumber` converts that part, and `plainNumber`
 * builds on it to give most of the other readers their number. Where no number is found, NaN
 * travels on until a caller turns it into 0, false or unequal.
 */
#include "runtime/core/Value.h"

#include <QLocale>

#include <cmath>

namespace {

bool isDigit(const QString& text, qsizetype at)
{
    return at < text.size() && text[at] >= u'0' && text[at] <= u'9';
}

qsizetype skipDigits(const QString& text, qsizetype at)
{
    while (isDigit(text, at))
        ++at;
    return at;
}

// Returns where the number proper begins. `sign` becomes the place just after the blanks, whether
// or not a sign stands there.
qsizetype skipBlanksAndSign(const QString& text, qsizetype& sign)
{
    qsizetype at = 0;
    while (at < text.size() && text[at].isSpace())
        ++at;
    sign = at;
    return at < text.size() && (text[at] == u'-' || text[at] == u'+') ? at + 1 : at;
}

double leadingNumber(const QString& text, double otherwise)
{
    const qsizetype end = numberLength(text);
    if (end == 0)
        return otherwise;
    // The length includes leading blanks, so they are cut off here: "  12px" has length 4 and
    // leaves "12".
    const QString number = text.left(end).trimmed();
    if (number.endsWith("Infinity"))
        return number.startsWith('-') ? -INFINITY : INFINITY;
    return QLocale::c().toDouble(number);
}

} // namespace

// For " -1.5e3x" the number starts at 2, the fraction ends at 5 and the exponent at 7, so the
// answer is 7.
qsizetype numberLength(const QString& text)
{
    qsizetype sign;
    const qsizetype start = skipBlanksAndSign(text, sign);
    if (QStringView(text).mid(start).startsWith(u"Infinity"))
        return start + 8;
    qsizetype end = skipDigits(text, start);
    qsizetype digits = end - start;
    if (end < text.size() && text[end] == u'.') {
        const qsizetype fraction = skipDigits(text, end + 1);
        digits += fraction - end - 1;
        end = fraction;
    }
    // Digits on either side of the point will do: "5." and ".5" are numbers, "." is none.
    if (digits == 0)
        return 0;
    if (end < text.size() && (text[end] == u'e' || text[end] == u'E')) {
        qsizetype exponent = end + 1;
        if (exponent < text.size() && (text[exponent] == u'-' || text[exponent] == u'+'))
            ++exponent;
        // An exponent without digits is left out: "1e+" has length 1.
        if (isDigit(text, exponent))
            end = skipDigits(text, exponent);
    }
    return end;
}

// A flag is read by its text here, so true gives 0, unlike in `plainNumber`. "-0x1F" gives -31.
int32_t readInteger(const Value& value)
{
    if (value.isNumber())
        return toInt(plainNumber(value));
    const QString text = value.toString();
    qsizetype sign;
    qsizetype at = skipBlanksAndSign(text, sign);
    const bool negative = sign < text.size() && text[sign] == u'-';
    // Summed up as a double, so that long texts can't overflow an integer; `toInt` then wraps the
    // sum, and "4294967297" gives 1.
    double number = 0;
    if (QStringView(text).mid(at).startsWith(u"0x", Qt::CaseInsensitive)) {
        for (at += 2; at < text.size(); ++at) {
            const int digit = QString("0123456789abcdef").indexOf(text[at].toLower());
            if (digit < 0)
                break;
            number = number * 16 + digit;
        }
    } else {
        for (; isDigit(text, at); ++at)
            number = number * 10 + text[at].digitValue();
    }
    return toInt(negative ? -number : number);
}

// Flags, objects and nothing give 0, even true.
double readNumber(const Value& value)
{
    if (value.isNumber()) {
        const double number = plainNumber(value);
        return std::isnan(number) ? 0 : number;
    }
    return value.isText() ? leadingNumber(value.toString(), 0) : 0;
}

double plainNumber(const Value& value)
{
    if (const auto* number = std::get_if<double>(&value.variant()))
        return *number;
    if (const auto* number = std::get_if<int32_t>(&value.variant()))
        return *number;
    if (const auto* number = std::get_if<uint32_t>(&value.variant()))
        return *number;
    if (const auto* flag = std::get_if<bool>(&value.variant()))
        return *flag;
    return value.isText() ? leadingNumber(value.toString(), NAN) : NAN;
}

uint32_t toUint(double number)
{
    if (!std::isfinite(number))
        return 0;
    constexpr double RANGE = 4294967296.0;
    // Converting a double outside the target's range is undefined, so it is reduced first. `fmod`
    // keeps the sign: -1 stays -1 and becomes 4294967295, which `toInt` turns back into -1.
    const double low = std::fmod(std::trunc(number), RANGE);
    return uint32_t(low < 0 ? low + RANGE : low);
}

int32_t toInt(double number) { return int32_t(toUint(number)); }

bool truth(const Value& value)
{
    if (value.isText())
        return !value.toString().isEmpty();
    if (value.isObject())
        return true;
    // Nothing arrives here as NaN and is therefore false.
    const double number = plainNumber(value);
    return number != 0 && !std::isnan(number);
}

// A text must be a number as a whole: "1.0" and " 1 " are true, "1x" is not. "true" allows no
// blanks.
bool mappedTruth(const Value& value)
{
    if (!value.isText())
        return !value.isObject() && plainNumber(value) == 1;
    const QString text = value.toString();
    return text == "true"
        || (numberLength(text.trimmed()) == text.trimmed().size() && plainNumber(value) == 1);
}

// Texts are compared literally, so "1.0" is false here although the number 1.0 is true.
bool statusTruth(const Value& value)
{
    if (value.isText())
        return value.toString() == "1" || value.toString() == "true";
    return !value.isObject() && plainNumber(value) == 1;
}

bool looselyEqual(const Value& a, const Value& b)
{
    if (a == b)
        return true;
    // Nothing equals only nothing, and two texts must match exactly: "1" and "1.0" differ.
    if (a.isNone() || b.isNone() || (a.isText() && b.isText()))
        return false;
    if (a.isObject() || b.isObject())
        return a.toString() == b.toString();
    const auto number = [](const Value& value) {
        const QString text = value.toString().trimmed();
        if (!value.isText())
            return plainNumber(value);
        // A blank text counts as 0 and so equals 0 and false. A text that is only partly a number,
        // such as "5px", becomes NaN and equals no number.
        return text.isEmpty() ? 0 : numberLength(text) == text.size() ? plainNumber(text) : NAN;
    };
    return number(a) == number(b);
}

// 2.5 gives 3 and -2.5 gives -2.
double roundHalfUp(double number) { return std::floor(number + 0.5); }

QString numberText(double number)
{
    if (std::isnan(number))
        return "NaN";
    if (std::isinf(number))
        return number < 0 ? "-Infinity" : "Infinity";
    if (number == 0)
        return "0"; // never "-0"
    // Whole numbers of this size fit a `qint64` exactly.
    if (std::abs(number) < 1e15 && number == std::trunc(number))
        return QString::number(qint64(number));
    return QString::number(number, 'f', QLocale::FloatingPointShortest);
}
