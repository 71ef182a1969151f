/*
 * Checks number texts: dots between groups of three digits, a comma before three decimals, and
 * units in place of digits from 100 million up.
 */
#include "modules/gui/NumberFormatter.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

TEST(NumberFormatter, groupsDigitsAndWritesFractions)
{
    NumberFormatter formatter;
    for (const auto& [value, text] : { std::pair { 0., "0" }, { 999, "999" }, { 1'234'567, "1.234.567" },
             { -1234, "-1.234" }, { 1.5, "1,500" }, { -2.25, "-2,250" }, { 3.04, "3,040" } })
        EXPECT_EQ(formatter.format(value), text);
    // Halves round away from zero, and rounding comes before grouping: 999.6 becomes 1000 and then
    // "1.000".
    formatter.integerOnly = true;
    for (const auto& [value, text] : { std::pair { 2.5, "3" }, { -2.5, "-3" }, { 999.6, "1.000" } })
        EXPECT_EQ(formatter.format(value), text);
}

TEST(NumberFormatter, highAmountsHaveUnits)
{
    // The trailing + marks a remainder that was cut off: 100'000'001 has one, 100'000'000 has
    // none.
    for (const auto& [value, text] : { std::pair { 99'999'999., "99.999.999" }, { 100'000'000, "100 mio" },
             { 100'000'001, "100 mio +" }, { 1'234'567'890, "1 mil +" }, { 5e12, "5 bil" } })
        EXPECT_EQ(HighNumberFormatter().format(value), text);
}
