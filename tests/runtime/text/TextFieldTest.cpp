/*
 * Checks how a text field lays out its text: measures, wrapping, fitting, character boxes,
 * automatic size, formats and scrolling. The cases set properties and read the results back at
 * once, with no stage, painting or clock step between. Many expected numbers come from a margin of
 * 2 on each side of the text, so a box of 200 by 100 leaves 196 by 96 for it. Widths of letters
 * are compared with each other, not with fixed numbers, as they depend on the font.
 */
#include "runtime/text/TextField.h"

#include "runtime/display/Container.h"
#include "support/Texts.h"

#include <gtest/gtest.h>

namespace {

struct TextFieldTest : testing::Test {
    QStringList lines() const
    {
        QStringList lines;
        for (int line = 0; line < field->lineCount(); ++line)
            lines << field->lineText(line);
        return lines;
    }

    Ref<TextField> field = make<TextField>(200, 100);
};

} // namespace

TEST_F(TextFieldTest, measuresFollowEveryChangeAtOnce)
{
    field->setText("Season ticket");
    const double width = field->textWidth();
    const double height = field->textHeight();
    // Twice the default size of 12, so both measures double. The format belongs to the present
    // text only and is lost with the next setText().
    field->setTextFormat({ .size = 24 });
    EXPECT_NEAR(field->textWidth(), 2 * width, 0.1);
    EXPECT_NEAR(field->textHeight(), 2 * height, 1e-9);
    field->setText("Season");
    EXPECT_LT(field->textWidth(), width) << "a new text has the default format again";
    field->setText("");
    EXPECT_EQ(field->textWidth(), 0);
    EXPECT_EQ(field->lineCount(), 1);
    EXPECT_EQ(field->line(0).height, height) << "an empty field knows how high its line would be";
    // A new default format reaches the line of an empty field without another setText().
    field->setDefaultFormat({ .size = 24 });
    EXPECT_EQ(field->line(0).height, 2 * height);
}

TEST_F(TextFieldTest, wrapsAtBlanksAndKeepsEveryCharacter)
{
    field->setText(
        "one two three four five six seven eight nine ten\r\n\r\nAVeryLongWordThatHasToBeBrokenSomewhere!");
    EXPECT_EQ(field->lineCount(), 3);
    field->setWordWrap(true);
    field->setWidth(100);
    // The two line breaks are in no line, hence the 2: each "\r\n" has become a single character.
    // Blanks at which a line wraps stay at its end, as in "one two three ".
    EXPECT_EQ(lines().join("").size() + 2, field->text().size());
    EXPECT_EQ(lines().first(), "one two three ");
    for (int line = 0; line < field->lineCount(); ++line)
        EXPECT_LE(field->line(line).width, 96) << line;
    // The character after the first break is the second break, which belongs to the empty line
    // between them.
    const int empty = field->lineOf(field->text().indexOf('\n') + 1);
    EXPECT_EQ(field->lineText(empty), "");
    EXPECT_THROW(field->line(field->lineCount()), ArgumentError);
}

TEST_F(TextFieldTest, aFittedTextStaysInItsBox)
{
    field->setFitted(true);
    field->setDefaultFormat({ .size = 20 });
    field->setWidth(120);
    field->setHeight(52);
    field->setText("Sell");
    const double lineHeight = field->textHeight();
    EXPECT_NEAR(field->characterBox(0)->center().y(), 26, 1) << "in the middle";

    for (const bool wraps : { false, true })
        for (const QString& text : { QString("Sell for 1.500"), QString("Freundschaftsspiel"),
                 QString("Finish the building instantly"), QString("x").repeated(5000),
                 QString("😀").repeated(99), QString("one\ntwo\nthree\nfour\nfive") }) {
            field->setWordWrap(wraps);
            field->setText(text);
            // The box of 120 by 52 less its margins is 116 by 48, with half a unit for rounding.
            EXPECT_LE(field->textWidth(), 116.5) << text.left(30) << wraps;
            EXPECT_LE(field->textHeight(), 48.5) << text.left(30) << wraps;
            EXPECT_EQ(field->text(), text) << "only what is seen gets shorter";
        }
    // Wrapping is still on from the last round of the loop. The size shrinks until the long word
    // fits into one line.
    field->setText("Freundschaftsspiel starten");
    EXPECT_EQ(lines(), QStringList({ "Freundschaftsspiel ", "starten" })) << "smaller before a word breaks";
    field->setText("Sell");
    EXPECT_EQ(field->textHeight(), lineHeight) << "the next text has its full size again";
}

TEST_F(TextFieldTest, characterBoxesTileTheirLine)
{
    for (const TextAlign align : { TextAlign::Left, TextAlign::Center, TextAlign::Right }) {
        field->setDefaultFormat({ .align = align });
        field->setText("ab c\nd");
        // What the first line leaves free of 200 less both margins: none of it goes before a
        // left-aligned line, half before a centered one, all before a right-aligned one.
        const double room = 196 - field->line(0).width;
        double x = 2 + (align == TextAlign::Left ? 0 : align == TextAlign::Center ? room / 2 : room);
        for (int i = 0; i < 4; ++i) {
            const QRectF box = *field->characterBox(i);
            EXPECT_NEAR(box.left(), x, 0.1);
            EXPECT_EQ(box.top(), 2);
            EXPECT_EQ(field->lineAt(box.center()), 0);
            // The next box must start where this one ends, without gap or overlap.
            x = box.right();
        }
        // The text has six characters: 0 to 3 in the first line, 4 the break, 5 the "d". At 6 and
        // -1 there is no box.
        EXPECT_EQ(field->characterBox(4)->width(), 0) << "the line break";
        EXPECT_EQ(field->characterBox(5)->top(), 2 + field->line(0).height);
        EXPECT_FALSE(field->characterBox(6));
        EXPECT_FALSE(field->characterBox(-1));
    }
    // Inside the box, but below the second line.
    EXPECT_EQ(field->lineAt({ 5, 99 }), -1);
}

TEST_F(TextFieldTest, aBoxOfAutomaticSizeFollowsItsText)
{
    field->setPosition(100, 0);
    field->setText("Ajax");
    field->setAutoSize(TextField::AutoSize::Left);
    EXPECT_EQ(field->width(), field->textWidth() + 4);
    EXPECT_EQ(field->height(), field->textHeight() + 4);
    EXPECT_EQ(field->x(), 100);

    field->setAutoSize(TextField::AutoSize::Center);
    field->setScale(2);
    // The new text is longer, so a centered box has to move its x to the left to keep this middle.
    // Width and x are in the parent's units, the text's measures in the field's own: hence the
    // factor of 2.
    const double middle = field->x() + field->width() / 2;
    field->setText("Borussia Velmora");
    EXPECT_NEAR(field->width(), 2 * (field->textWidth() + 4), 1e-9);
    EXPECT_NEAR(field->x() + field->width() / 2, middle, 1e-9);
}

TEST_F(TextFieldTest, writingTheSizeChangesTheBoxAndNotTheLetters)
{
    field->setText("Ajax");
    const double width = field->textWidth();
    field->setScale(0.5);
    // A width of 0 must not spoil the scale: 300 outside at a scale of 0.5 is then 600 inside.
    field->setWidth(0);
    field->setWidth(300);
    EXPECT_EQ(field->width(), 300);
    EXPECT_EQ(field->bounds().width(), 600);
    EXPECT_EQ(field->scaleX(), 0.5);
    EXPECT_EQ(field->textWidth(), width);
    field->setWordWrap(true);
    // Counts as no room at all, yet each line still takes one character, so wrapping comes to an
    // end.
    field->setWidth(NAN);
    EXPECT_EQ(field->lineCount(), 4) << "one character a line";
}

TEST_F(TextFieldTest, anEmptyTextIsATextToo)
{
    EXPECT_EQ(readMember(field, "text"), Value(""));
    field->setText("7");
    // Passes a null text. QString's == can't tell it from an empty one, so the comparisons here go
    // through Value.
    field->setText({});
    EXPECT_EQ(readMember(field, "text"), Value(""));
    EXPECT_EQ(Value(field->lineText(0)), Value(""));
    writeMember(field, "text", 1200);
    EXPECT_EQ(field->text(), "1200");
}

TEST_F(TextFieldTest, formatsReachTheirPartOnly)
{
    field->setText("12.League");
    field->setTextFormat({ .bold = true }, TextRange { 0, 3 });
    EXPECT_EQ(field->textFormat(TextRange { 0, 3 }).bold, true);
    EXPECT_EQ(field->textFormat(TextRange { 3, 9 }).bold, false);
    // Where the characters differ, a property has no value; the size is the same for all and is
    // told. The default format isn't touched by a format for a range.
    EXPECT_EQ(field->textFormat().bold, std::nullopt);
    EXPECT_EQ(field->textFormat().size, 12);
    EXPECT_EQ(field->defaultFormat().bold, false);
}

TEST_F(TextFieldTest, scrollsUpToItsLastLine)
{
    field->setText("1\n2\n3\n4\n5\n6\n7\n8\n9\n10");
    // Only whole lines count among those shown.
    const int shown = int(96 / field->line(0).height);
    EXPECT_EQ(field->lastScrollLine(), 10 - shown);
    field->setScrollLine(99);
    EXPECT_EQ(field->scrollLine(), 10 - shown);
    // Each line before the last is a digit and a break, so line n starts at character 2n. Boxes
    // move with the scrolling: the first line shown is at the upper margin.
    EXPECT_EQ(field->characterBox(2 * field->scrollLine())->top(), 2);
    field->setText("1");
    EXPECT_EQ(field->scrollLine(), 0);
}
