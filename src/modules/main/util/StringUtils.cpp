/*
 * Fills numbered placeholders by running one prepared pattern after the other over the text, and
 * formats durations with zero-padded fields.
 */
#include "modules/main/util/StringUtils.h"

#include <QRegularExpression>

namespace StringUtils {

QString replace(const QString& text, const std::vector<Value>& arguments)
{
    constexpr int PLACEHOLDERS = 9;
    static const auto patterns = [] {
        std::vector<QRegularExpression> patterns;
        // arg() puts the digit in: n = 2 gives a pattern that starts with %2.
        for (int n = 1; n <= PLACEHOLDERS; ++n)
            patterns.emplace_back(QString("%%1+\\$s").arg(n));
        return patterns;
    }();

    QString filled = text;
    for (size_t i = 0; i < arguments.size() && i < patterns.size(); ++i)
        filled.replace(
            patterns[i], arguments[i].toString()); // literal: the patterns capture nothing to refer back to
    return filled;
}

QString duration2hourminsec(double seconds, const QString& separator)
{
    // Rounded before it is split, so that 59.6 seconds give "01:00" and not "00:60".
    const int total = toInt(roundHalfUp(seconds));
    if (total >= 3600)
        return QString::number(total / 3600);
    return leadingZeros(QString::number(total / 60), 2) + separator
        + leadingZeros(QString::number(total % 60), 2);
}

// A text that already has the width comes back uncut.
QString leadingZeros(const QString& text, int width) { return text.rightJustified(width, '0'); }

} // namespace StringUtils
