/*
 * Checks the two ways of fitting texts into fields: icons put where markers in braces stood, and
 * long texts made smaller or cut to end with dots. The cases build a real field, run the function
 * on it and measure the result through character boxes, lines and text widths, so they depend on
 * the fonts' measures but not on exact positions.
 */
#include "ui/utils/TextFitting.h"
#include "support/Texts.h"

#include <QElapsedTimer>

#include <gtest/gtest.h>

namespace {

Ref<TextField> makeField(double width, double size, const QString& text = {})
{
    const auto field = make<TextField>(width, 200);
    field->setDefaultFormat({ .size = size });
    field->setWordWrap(true);
    field->setText(text);
    return field;
}

/// The box of an icon in the field's coordinates, and that of a text in it.
QRectF boxOf(const TextField& field, const Clip& icon)
{
    // The icon's origin is taken as its horizontal middle. An icon 20 wide at x 100 over a field
    // at x 30 gives 60 to 80. The strip is just 2 high, so that it lies within one line.
    return { icon.x() - field.x() - icon.width() / 2, icon.y() - field.y() - 1, icon.width(), 2 };
}
QRectF boxOf(const TextField& field, const QString& part)
{
    // Joins the boxes of the first and last letters, so the part must occur in the text and stand
    // on one line. The first occurrence counts.
    const int begin = int(field.text().indexOf(part));
    return field.characterBox(begin)->united(*field.characterBox(begin + int(part.size()) - 1));
}

} // namespace

TEST(TextFitting, iconsTakeThePlaceOfTheirMarkers)
{
    // However the lines break, an icon stands between the words around its marker and covers neither.
    for (const double width : { 70.0, 200.0, 215.0, 230.0, 245.0, 260.0, 800.0 }) {
        const auto field
            = makeField(width, 20, "Finish now for 5 {premium_money}? Or 10,000 {standard_money}");
        field->setPosition(30, 40);
        const auto icons = replaceTextByIcon(*field);
        ASSERT_EQ(icons.size(), 2u);
        EXPECT_EQ(icons[0]->currentLabel(), "premium_money");
        EXPECT_EQ(icons[1]->currentLabel(), "standard_money");
        EXPECT_FALSE(field->text().contains('{'));
        const QRectF first = boxOf(*field, *icons[0]), second = boxOf(*field, *icons[1]);
        for (const auto& word : { "5", "?", "10,000" }) {
            EXPECT_FALSE(boxOf(*field, word).intersects(first)) << width << " " << word;
            EXPECT_FALSE(boxOf(*field, word).intersects(second)) << width << " " << word;
        }
        // The first icon must wrap together with the question mark behind it.
        EXPECT_EQ(field->lineAt(first.center()), field->lineOf(int(field->text().indexOf('?'))));
        EXPECT_LE(second.right(), width + 1) << "also where nothing follows";
    }
}

TEST(TextFitting, aMarkerWithoutIconStaysWithAllThatFollow)
{
    // Each row holds the text, the end that must remain and the number of icons. An unknown name
    // stops the work: the first {morale} becomes an icon, the second stays. A closing brace ahead
    // of the first opening one stops it at once.
    for (const auto& [text, left, icons] : { std::tuple { "no marker", "no marker", 0 },
             { "{morale} {nobody} {morale}", "{nobody} {morale}", 1 }, { "} {morale}", "} {morale}", 0 } }) {
        const auto field = makeField(500, 20, text);
        EXPECT_EQ(int(replaceTextByIcon(*field).size()), icons) << text;
        EXPECT_TRUE(field->text().endsWith(left)) << text;
    }
    // A factor of 0 leaves that direction at scale 1.
    const auto scaled = replaceTextByIcon(*makeField(500, 20, "{morale}"), QPointF(0, 0.5));
    EXPECT_EQ(scaled.at(0)->scaleX(), 1);
    EXPECT_EQ(scaled.at(0)->scaleY(), 0.5);
}

TEST(TextFitting, longTextsShrinkOrEndWithDots)
{
    const auto field = makeField(100, 30);
    field->setWordWrap(false);
    fitTextsize(*field, "9");
    EXPECT_EQ(field->textFormat().size, 30);
    fitTextsize(*field, "1,234,567");
    EXPECT_LE(field->textWidth(), 96);
    EXPECT_LT(field->textFormat().size, 30);
    fitTextsize(*field, QString(1000, 'w'));
    // Size 8 is the floor, even where the text still doesn't fit.
    EXPECT_EQ(field->textFormat().size, 8);
    // The size grows back to 30, so fitting must start from the default size and not from the last
    // result.
    fitTextsize(*field, "9");
    EXPECT_EQ(field->textFormat().size, 30);

    setLengthControlledText(*field, "FC");
    EXPECT_EQ(field->text(), "FC");
    setLengthControlledText(*field, "Borussia Nordstadt");
    EXPECT_LE(field->textWidth(), 100);
    EXPECT_TRUE(
        QString("Borussia Nordstadt").startsWith(field->text().chopped(3)) && field->text().endsWith("..."));
    // Who sends names of any length shall hold up nobody: each measured letter counts.
    QElapsedTimer time;
    time.start();
    setLengthControlledText(*field, QString(8000, 'w'));
    EXPECT_LT(time.elapsed(), 1000);
    EXPECT_TRUE(field->text().startsWith("ww") && field->text().endsWith("w..."));
    // With no room for a single letter, the dots alone remain.
    field->setWidth(1);
    setLengthControlledText(*field, "Borussia");
    EXPECT_EQ(field->text(), "...");
}
