/*
 * Checks bitmap fonts from their description to painted text, with a tiny font whose widths and
 * places can be counted by hand. Fonts are registered under a name, by which a text field finds
 * them; a field with another font goes through a classic text field and centres what that gives.
 * Broken descriptions have to end in a FormatError that names the file and the fault.
 */
#include "runtime/gpu/TextField.h"
#include "support/Pictures.h"

#include <gmock/gmock.h>

using namespace pictures;
using testing::HasSubstr;

namespace {

/// "I" is a line of 2 pixels, "o" a dot on the base line; a line is 4 pixels high.
const char* const DESCRIPTION = R"(<?xml version="1.0"?>
<font>
  <info face="Blocks" size="4"/>
  <common lineHeight="4" base="3" scaleW="4" scaleH="4" pages="1"/>
  <pages><page id="0" file="blocks.png"/></pages>
  <chars count="3">
    <char id="73" x="0" y="0" width="1" height="2" xoffset="0" yoffset="1" xadvance="2"/>
    <char id="111" x="2" y="0" width="1" height="1" xoffset="0" yoffset="2" xadvance="2"/>
    <char id="32" x="0" y="0" width="0" height="0" xoffset="0" yoffset="0" xadvance="2"/>
    <char id="-1" x="0" y="0" width="1" height="1" xoffset="0" yoffset="0" xadvance="9"/>
  </chars>
  <kernings count="1"><kerning first="111" second="111" amount="-1"/></kernings>
</font>)";

Ref<gpu::BitmapFont> blocks(const QByteArray& description = DESCRIPTION)
{
    return make<gpu::BitmapFont>(
        make<gpu::Texture>(fromLetters("w w /w   /    /    ")), description, "blocks.fnt");
}

} // namespace

TEST(BitmapFont, breaksLinesAtBlanksOrElseInsideWords)
{
    const auto font = blocks();
    const auto lines = [&](const QString& text, double width) {
        QStringList texts;
        for (const auto& line : font->lines(text, width))
            texts << QString("%1:%2").arg(line.text).arg(line.width);
        return texts.join('|').toStdString();
    };
    // I, o and the blank advance by 2, and kerning takes 1 off the pair oo, so Ioo is 6 - 1 = 5
    // wide. The blank at a break counts for neither line. A line takes at least one letter even if
    // that is wider than the limit, and \r\n is a single break.
    const std::tuple<const char*, double, const char*> cases[] = {
        { "IoI", 100, "IoI:6" }, { "Ioo", 100, "Ioo:5" }, // kerned
        { "I o I", 6, "I o:6|I:2" }, { "IIII I", 5, "II:4|II:4|I:2" }, { "I\r\nI\n", 100, "I:2|I:2|:0" },
        { "II", 1, "I:2|I:2" }, { "", 10, ":0" }, { "I?I", 10, "I?I:4" }, // an unknown letter takes no room
    };
    for (const auto& [text, width, expected] : cases)
        EXPECT_EQ(lines(text, width), expected) << text;
}

TEST(GpuTextField, centresItsTextInItsColor)
{
    gpu::BitmapFont::registerFont(blocks());
    const auto field = make<gpu::TextField>(8, 6, "Io", "Blocks", 4, 0xFF0000);
    // The text is 4 x 4 in a box of 8 x 6: (8 - 4) / 2 = 2 and (6 - 4) / 2 = 1.
    EXPECT_EQ(field->textBounds(), QRectF(2, 1, 4, 4));
    EXPECT_EQ(letters(painted(field, { 8, 6 })), "......../......../..r...../..r.r.../......../........");
    // Broken at 8 pixels, the text makes three lines, 12 pixels high in a box of 6, so one is
    // shown. Its "I I" is 6 wide and starts at x = 1.
    field->setText("I I I I I"); // only the lines that fit
    field->setColor(0x0000FF);
    EXPECT_EQ(letters(painted(field, { 8, 6 })), "......../......../.b...b../.b...b../......../........");
}

TEST(GpuTextField, findsAFontByAnyNameThatItWasRegisteredUnder)
{
    EXPECT_EQ(gpu::BitmapFont::registerFont(blocks()), "Blocks");
    EXPECT_EQ(gpu::BitmapFont::registerFont(blocks(), "Popup"), "Popup");
    EXPECT_EQ(make<gpu::TextField>(20, 4, "II", "Popup", 4)->textBounds().width(), 4);
}

TEST(GpuTextField, otherFontsGoThroughAClassicFieldThatSubclassesPrepare)
{
    struct OneLine : gpu::TextField {
        using gpu::TextField::TextField;
        // A call from the base constructor would not reach this override, so the classic field has
        // to be prepared after construction.
        void prepare(::TextField& field) const override { field.setWordWrap(false); }
    };
    const QString text = "a text that is too long for its box";
    const auto wrapped = make<gpu::TextField>(100, 60, text, "Lato", 12, 0xFFFFFF);
    const auto line = make<OneLine>(100, 60, text, "Lato", 12, 0xFFFFFF);
    EXPECT_LE(wrapped->textBounds().width(), 100);
    EXPECT_GT(wrapped->textBounds().height(), 2 * line->textBounds().height() - 1);
    EXPECT_GT(line->textBounds().width(), 100);
    EXPECT_NEAR(line->textBounds().center().y(), 30, 0.5);
}

TEST(BitmapFont, saysWhereADescriptionIsBroken)
{
    const std::tuple<const char*, const char*, const char*> cases[] = {
        { "</font>", "", "line 13: Premature end" },
        { "xadvance=\"2\"/>", "/>", "line 7: <char> has no \"xadvance\"" },
        { "width=\"1\"", "width=\"wide\"", "line 7: <char> has no usable \"width\"" },
        { "x=\"0\" y=\"0\" width=\"1\"", "x=\"4\" y=\"0\" width=\"1\"", "lies outside the page" },
        { "<font>", "<!DOCTYPE font [<!ENTITY a \"b\">]><font>", "document types" },
        { "lineHeight=\"4\"", "lineHeight=\"nan\"", "has no usable \"lineHeight\"" },
        { "<info face=\"Blocks\" size=\"4\"/>", "", "tells no size" },
    };
    for (const auto& [part, replacement, message] : cases)
        try {
            // Replaces the part wherever it occurs; where a message tells a line, it is the first
            // one with the damage.
            blocks(QByteArray(DESCRIPTION).replace(part, replacement));
            ADD_FAILURE() << "accepted " << replacement << " for " << part;
        } catch (const FormatError& error) {
            EXPECT_THAT(error.what(), HasSubstr("blocks.fnt"));
            EXPECT_THAT(error.what(), HasSubstr(message));
        }
}
