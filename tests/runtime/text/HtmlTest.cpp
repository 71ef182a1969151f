/*
 * Checks what readHtml makes of HTML: the plain text, the runs of text with their formats, and the
 * ranges of links. textOf compares the text alone, while lookOf writes the marks of a run in
 * brackets before its text, so that one string shows both. The inputs include markup that is
 * wrong, unknown or cut off, which has to give sensible text instead of failing.
 */
#include "runtime/text/Html.h"

#include "support/Texts.h"

#include <gmock/gmock.h>

namespace {

QString textOf(const QString& html) { return readHtml(html, TextFormat::plain()).text(); }

/// The text with its looks, such as "12 - [bold #0F840F]34".
QString lookOf(const StyledText& styled)
{
    QString look;
    for (int run = 0; run < int(styled.runs().size()); ++run) {
        const auto& [begin, format] = styled.runs()[run];
        QStringList marks;
        if (*format.bold)
            marks << "bold";
        if (*format.italic)
            marks << "italic";
        if (*format.underline)
            marks << "underlined";
        // Black is 0 and gets no mark. Others are padded to six digits, so 0x0F840F gives
        // "#0F840F" with its leading zero.
        if (*format.color)
            marks << "#" + QString("%1").arg(*format.color, 6, 16, QChar('0')).toUpper();
        if (*format.size != 12)
            marks << QString::number(*format.size);
        if (*format.align == TextAlign::Center)
            marks << "centred";
        // A plain run at the start gets no brackets, but a later one gets "[]", which shows where
        // the look before it ends.
        look += marks.isEmpty() && run == 0 ? "" : "[" + marks.join(" ") + "]";
        look += styled.text().mid(begin, styled.endOfRun(run) - begin);
    }
    return look;
}

} // namespace

TEST(Html, keepsTheTextAndItsLines)
{
    // Line breaks in the source are kept, with "\r\n" as one, but a break between two paragraphs
    // adds no empty line. A "<" that opens no tag stays as text, and so do unknown entities and
    // "&#0;".
    for (const auto& [html, text] : std::vector<std::pair<QString, QString>> {
             { "Goal!<br>2 &lt; 3 &amp; 5 > 4", "Goal!\n2 < 3 & 5 > 4" },
             { "one\n" + QString(60, ' ') + "\r\ntwo", "one\n" + QString(60, ' ') + "\ntwo" },
             { "<p>one</p><p>two</p>\n<P>three</P><br><p>four", "one\ntwo\nthree\n\nfour" },
             { "To do:<ul><li>win</li><li>win again</li></ul>", "To do:\n• win\n• win again" },
             { "a<!-- no <b> here --><img src='http://localhost/x.png'><script>b</script>", "ab" },
             { "&Auml;&szlig;&#65;&#x1F600;&nbsp;&euro;&nothing;&#0;", "ÄßA😀\u00A0€&nothing;&#0;" },
             { "R&D, 3 < 4, x <- y, AT&T", "R&D, 3 < 4, x <- y, AT&T" },
         })
        EXPECT_EQ(textOf(html), text) << html;
    const QString name = "<b>O'Neil & \"Sons\"</b>";
    EXPECT_EQ(textOf(name.toHtmlEscaped()), name);
}

TEST(Html, marksTheLookOfParts)
{
    const QHash<QString, TextFormat> classes { { "bigGreen", { .color = 0x0F840F, .bold = true } } };
    // "+2" adds to the plain size, 12 + 2 = 14, and 1e9 is cut to 200, while inf, nan and unknown
    // words change nothing. When tags overlap, closing the outer one ends the inner one too, so
    // "none" is plain.
    for (const auto& [html, look] : std::vector<std::pair<QString, QString>> {
             { "12 - <span class=\"bigGreen\">34</span> - 56", "12 - [bold #0F840F]34[] - 56" },
             { "<font color='#ff9999' size=20>late</font><font size='+2'>!</font>", "[#FF9999 20]late[14]!" },
             { "<b>b<i>bi</b>none</i>", "[bold]b[bold italic]bi[]none" },
             { "<p align=center>x</p>y", "[centred]x[]\ny" },
             { "<font color=unheard size=much>x", "x" },
             { "<font size=inf>x</font><font size=nan>x</font><font size='1e9'>x", "xx[200]x" },
         })
        EXPECT_EQ(lookOf(readHtml(html, TextFormat::plain(), classes)), look) << html;
}

TEST(Html, tellsWhereLinksAre)
{
    const auto text
        = readHtml("See <a href=\"http://localhost/?a=1&amp;b=2\" target=\"_blank\">the <b>rules</b></a>"
                   "<p><a href='%1$s'>support</a></p><a name=x>no link</a><a href='y'></a>",
            TextFormat::plain());
    EXPECT_EQ(text.text(), "See the rules\nsupport\nno link");
    // A range ends before its second number: "See " takes 0 to 3, so "the rules" is 4 to 13, and
    // after the line break "support" is 14 to 21. Links without an address or without text are
    // left out.
    EXPECT_THAT(text.links,
        testing::ElementsAre(
            TextLink { { 4, 13 }, "http://localhost/?a=1&b=2" }, TextLink { { 14, 21 }, "%1$s" }));
}

TEST(Html, mayEndAnywhere)
{
    const QString html
        = "<p>The <font color=\"#FF0000\">referee</font> &amp; <a href='x'>two linesmen</a></p>";
    const QString whole = textOf(html);
    // Cuts the source at every length, also within a tag or an entity. Half of one, such as "<fon"
    // or "&am", must not appear as text, since the whole text doesn't go on that way.
    for (int length = 0; length <= html.size(); ++length) {
        const QString part = textOf(html.left(length));
        EXPECT_TRUE(whole.startsWith(part)) << part;
    }
}
