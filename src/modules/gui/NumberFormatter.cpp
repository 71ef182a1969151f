/*
 * Writes numbers with grouped digits and padded decimals, and large ones cut down to a unit.
 */
#include "modules/gui/NumberFormatter.h"

#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"

#include <cmath>

namespace {

constexpr double HIGH = 100'000'000;

QString wholeText(double number) { return numberText(std::trunc(number)); }

} // namespace

QString NumberFormatter::format(double value) const
{
    const double amount = integerOnly ? roundHalfUp(std::abs(value)) : std::abs(value);
    QString text = wholeText(amount);
    // From the right: 1234567 gets separators at 4 and then at 1, which gives 1.234.567.
    for (int place = int(text.size()) - 3; place > 0; place -= 3)
        text.insert(place, thousandsSeparator);
    if (const double fraction = amount - std::trunc(amount); fraction > 0) {
        const double limit = std::pow(10, decimalPlaces);
        // Capped, since the whole part is already written: 0.9999 would round to 1000 of 1000 and
        // becomes 999.
        const double digits = std::min(roundHalfUp(fraction * limit), limit - 1);
        text += decimalSeparator + wholeText(digits).rightJustified(decimalPlaces, '0');
    }
    return value < 0 ? "-" + text : text;
}

QString HighNumberFormatter::format(double value) const
{
    const QString text = wholeText(value);
    if (value >= HIGH)
        for (const auto& [length, cut, unit] : { std::tuple { 9, 6, _("mio") }, { 12, 9, _("mil") },
                 { 18, 12, _("bil") }, { 24, 18, _("tril") }, { 30, 24, _("quad") } })
            if (text.size() <= length) {
                // 1234567890 has ten digits, so nine are cut, and as not all of them are zeros it
                // becomes "1 mil +".
                const bool hasMore = text.right(cut).count('0') < cut;
                return text.chopped(cut) + " " + unit + (hasMore ? " +" : "");
            }
    return NumberFormatter::format(value);
}
