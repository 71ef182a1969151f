/*
 * Turns a small set of HTML tags into styled text with links, in one pass from front to back. A
 * stack holds the open elements, each with its complete format, and text is written in the format
 * of the topmost one. Paragraphs and list items don't write line breaks at once: they mark one as
 * due, and the next text writes it, so that neighbouring ends and beginnings share a single break.
 * Broken markup is no error: it is skipped or shown as text.
 */
#include "runtime/text/Html.h"

#include <QColor>
#include <QStringList>

#include <algorithm>

namespace {

/// The named characters from 160 to 255.
const char* const LATIN_NAMES = R"(
    nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr deg plusmn
    sup2 sup3 acute micro para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave
    Aacute Acirc Atilde Auml Aring AElig Ccedil Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml
    ETH Ntilde Ograve Oacute Ocirc Otilde Ouml times Oslash Ugrave Uacute Ucirc Uuml Yacute THORN
    szlig agrave aacute acirc atilde auml aring aelig ccedil egrave eacute ecirc euml igrave iacute
    icirc iuml eth ntilde ograve oacute ocirc otilde ouml divide oslash ugrave uacute ucirc uuml
    yacute thorn yuml)";

const QHash<QString, char16_t>& entities()
{
    static const QHash<QString, char16_t> characters = [] {
        QHash<QString, char16_t> named {
            { "amp", u'&' },
            { "lt", u'<' },
            { "gt", u'>' },
            { "quot", u'"' },
            { "apos", u'\'' },
            { "euro", u'€' },
            { "hellip", u'…' },
            { "ndash", u'–' },
            { "mdash", u'—' },
            { "lsquo", u'‘' },
            { "rsquo", u'’' },
            { "sbquo", u'‚' },
            { "ldquo", u'“' },
            { "rdquo", u'”' },
            { "bdquo", u'„' },
            { "bull", u'•' },
            { "trade", u'™' },
        };
        // The code is counted along with the names, nbsp 160, iexcl 161, cent 162, up to yuml 255,
        // so the list has to stay complete and in order.
        char16_t code = 160;
        for (const QString& name : QString(LATIN_NAMES).simplified().split(' '))
            named.insert(name, code++);
        return named;
    }();
    return characters;
}

/// The text for what stands between "&" and ";"; null if that is no entity.
QString decoded(const QString& name)
{
    // Names are case-sensitive: "Auml" and "auml" are two letters.
    if (!name.startsWith('#'))
        return entities().contains(name) ? QString(QChar(entities().value(name))) : QString();
    // "#x41" is read from its third character to base 16, "#65" from its second to base 10; both
    // give 65, an "A".
    const bool hexadecimal = name.mid(1, 1).toLower() == "x";
    bool valid = false;
    const uint code = name.mid(hexadecimal ? 2 : 1).toUInt(&valid, hexadecimal ? 16 : 10);
    if (!valid || code == 0 || code > 0x10FFFF)
        return {};
    // Characters above 0xFFFF become two QChars, which is why the result is a string and not one
    // QChar.
    const char32_t character = code;
    return QString::fromUcs4(&character, 1);
}

bool isNameCharacter(QChar c) { return c.isLetterOrNumber() || c == '#'; }

class Reader {
public:
    Reader(const QString& html, const TextFormat& format, const QHash<QString, TextFormat>& classes)
        : m_html(withPlainLines(html))
        , m_classes(classes)
        , m_result("", format)
    {
        // The base element carries the caller's format and is never closed, so `m_open.back()`
        // exists at any time.
        m_open.push_back({ "", format });
    }

    StyledText read()
    {
        // Each of the three readers moves `m_place` on by at least one character, or the loop
        // wouldn't end.
        while (m_place < m_html.size()) {
            const QChar c = m_html[m_place];
            if (c == '<')
                readTag();
            else if (c == '&')
                readEntity();
            else
                readPlain();
        }
        // Elements left open still get their links recorded. A break that falls due here is never
        // written, so a last paragraph leaves no empty line.
        close(1);
        return m_result;
    }

private:
    struct Element {
        QString tag;
        // Complete, not just what the tag changes: closing an element needs no undoing, as the one
        // below has its own.
        TextFormat format;
        QString address = {}; // of a link
        // Where a link's text starts in the result.
        int begin = 0;
    };
    using Attributes = QHash<QString, QString>;
    // The base element counts too. Tags beyond this depth are ignored, and their text takes the
    // format of the innermost open element.
    static constexpr int MAX_DEPTH = 64;
    static constexpr double MAX_SIZE = 200; // letters as large as the screen take seconds to draw

    void readPlain()
    {
        qsizetype end = m_place + 1;
        while (end < m_html.size() && m_html[end] != '<' && m_html[end] != '&')
            ++end;
        write(m_html.mid(m_place, end - m_place));
        m_place = end;
    }

    void readEntity()
    {
        qsizetype end = m_place + 1;
        while (end < m_html.size() && isNameCharacter(m_html[end]) && end - m_place < 10)
            ++end;
        const QString name = m_html.mid(m_place + 1, end - m_place - 1);
        if (end == m_html.size() && isBegunMarkup(name)) {
            m_place = end;
            return;
        }
        // What comes out is written straight to the result, so the "<" from "&lt;" can't begin a
        // tag.
        const QString text = end < m_html.size() && m_html[end] == ';' ? decoded(name) : QString();
        write(text.isNull() ? "&" : text);
        // For "&foo;" the "&" alone is consumed, and the rest follows as plain text.
        m_place = text.isNull() ? m_place + 1 : end + 1;
    }

    /// A text that is cut inside "&amp;" doesn't show "&am"; "R&D" stays whole.
    static bool isBegunMarkup(const QString& name)
    {
        return std::ranges::any_of(std::array { "amp", "lt", "gt", "quot", "apos", "nbsp" },
                   [&](const char* entity) { return QString(entity).startsWith(name); })
            || name.startsWith('#');
    }

    void readTag()
    {
        const QString next = m_html.mid(m_place + 1, 3);
        if (!next.isEmpty() && !next[0].isLetter() && next[0] != '/' && next[0] != '!') { // such as "3 < 4"
            write("<");
            ++m_place;
            return;
        }
        // A comment may contain ">", so it ends only at "-->".
        const QString closing = next == "!--" ? "-->" : ">";
        const qsizetype end = m_html.indexOf(closing, m_place);
        const QString inner = m_html.mid(m_place + 1, end - m_place - 1);
        m_place = end < 0 ? m_html.size() : end + closing.size();
        // A tag without an end swallows the rest of the text, as when a text is cut inside it.
        // `end` is tested first because `next` is empty when "<" is the last character.
        if (end < 0 || next[0] == '!')
            return;
        const bool closes = inner.startsWith('/');
        const qsizetype begin = closes ? 1 : 0;
        qsizetype nameEnd = begin;
        while (nameEnd < inner.size() && inner[nameEnd].isLetterOrNumber())
            ++nameEnd;
        const QString tag = inner.mid(begin, nameEnd - begin).toLower();
        if (closes)
            closeTag(tag);
        else
            openTag(tag, attributes(inner.mid(nameEnd)));
    }

    /// From ` color="#ff0000" size=12`.
    static Attributes attributes(const QString& text)
    {
        Attributes found;
        qsizetype place = 0;
        const auto skipBlanks = [&] {
            while (place < text.size() && (text[place].isSpace() || text[place] == '/'))
                ++place;
        };
        const auto takeUntil = [&](auto isEnd) {
            const qsizetype begin = place;
            while (place < text.size() && !isEnd(text[place]))
                ++place;
            return text.mid(begin, place - begin);
        };
        for (skipBlanks(); place < text.size(); skipBlanks()) {
            const QString name = takeUntil([](QChar c) { return c == '=' || c.isSpace(); });
            skipBlanks();
            // A name without a value, such as "nowrap", is dropped; `place` already stands at the
            // next name.
            if (place >= text.size() || text[place] != '=')
                continue;
            ++place;
            skipBlanks();
            const QChar quote = place < text.size() ? text[place] : QChar();
            if (quote == '"' || quote == '\'') {
                ++place;
                found.insert(name.toLower(), takeUntil([&](QChar c) { return c == quote; }));
                // Steps over the closing quote. If that is missing, `place` ends up past the text,
                // so each read of a character checks the bounds first.
                ++place;
            } else
                found.insert(name.toLower(), takeUntil([](QChar c) { return c.isSpace(); }));
        }
        return found;
    }

    void openTag(const QString& tag, const Attributes& given)
    {
        if (tag == "br") {
            // Needed because `write` drops a due break before a "\n": "<p>a</p><br>b" shall give
            // "a", an empty line and "b".
            breakIfDue();
            return write("\n");
        }
        if (int(m_open.size()) >= MAX_DEPTH)
            return;
        // Starts from the parent's format, so nested tags add up.
        Element element { tag, m_open.back().format };
        TextFormat& format = element.format;
        if (tag == "b")
            format.bold = true;
        else if (tag == "i")
            format.italic = true;
        else if (tag == "u")
            format.underline = true;
        else if (tag == "font")
            applyFont(format, given);
        else if (tag == "a") {
            format.underline = true;
            element.address = withoutEntities(given.value("href"));
        } else if (tag == "p" || tag == "li") {
            endLine();
            const QString align = given.value("align").toLower();
            if (!align.isEmpty())
                format.align = align == "center" ? TextAlign::Center
                    : align == "right"           ? TextAlign::Right
                                                 : TextAlign::Left;
        } else if (tag != "span")
            return;
        // Applied last, so that the class goes over what the tag itself has set.
        format.apply(m_classes.value(given.value("class")));
        m_open.push_back(element);
        if (tag == "li")
            write("• ");
        if (tag == "a") {
            // Written before the beginning is noted, or the line break would belong to the link.
            breakIfDue();
            m_open.back().begin = m_result.size();
        }
    }

    static void applyFont(TextFormat& format, const Attributes& given)
    {
        // A colour that can't be read leaves the inherited one. The mask takes off the alpha:
        // 0xFFFF0000 becomes 0xFF0000.
        if (const QColor color = QColor::fromString(given.value("color")); color.isValid())
            format.color = color.rgb() & 0xFFFFFF;
        if (given.contains("face"))
            format.font = given["face"];
        const QString size = given.value("size");
        bool valid = false;
        const double number = size.toDouble(&valid);
        const bool isChange = size.startsWith('+') || size.startsWith('-');
        // With 12 inherited, "+2" gives 14, "-2" gives 10 and "20" gives 20; "+500" ends at 200. A
        // change needs an inherited size that is set. Infinity and NaN are kept out above, as NaN
        // would pass through the clamp.
        if (valid && std::isfinite(number))
            format.size = std::clamp(isChange ? *format.size + number : number, 1.0, MAX_SIZE);
    }

    QString withoutEntities(const QString& text) const
    {
        // A second reader decodes the address: "a?b=1&amp;c=2" becomes "a?b=1&c=2". A tag ends at
        // its first ">", so its attributes hold no complete tag, and this goes no deeper.
        return text.contains('&') ? Reader(text, TextFormat::plain(), {}).read().text() : text;
    }

    void closeTag(const QString& tag)
    {
        // The innermost match is closed with all that was opened inside it: after "<b><i>x</b>"
        // neither is open. An end tag without a match does nothing.
        for (size_t depth = m_open.size() - 1; depth > 0; --depth)
            if (m_open[depth].tag == tag)
                return close(depth);
    }

    /// Closes the elements from that depth on.
    void close(size_t depth)
    {
        while (m_open.size() > depth) {
            const Element& element = m_open.back();
            // A link without an address or without text isn't recorded. This has to happen before
            // the pop, which destroys `element`.
            if (element.tag == "a" && !element.address.isEmpty() && element.begin < m_result.size())
                m_result.links.push_back({ { element.begin, m_result.size() }, element.address });
            if (element.tag == "p" || element.tag == "li")
                endLine();
            m_open.pop_back();
        }
    }

    /// What follows begins on a line of its own.
    void endLine() { m_breakDue = m_result.size() > 0 && !m_result.text().endsWith('\n'); }

    void breakIfDue()
    {
        if (std::exchange(m_breakDue, false))
            m_result.append("\n", m_open.back().format);
    }

    void write(const QString& text)
    {
        // For "<p>a</p>", a line break and "<p>b</p>", the break in the text replaces the due one,
        // so "b" stands on the very next line.
        if (text.startsWith('\n')) // as between two paragraphs that stand on lines of their own
            m_breakDue = false;
        breakIfDue();
        m_result.append(text, m_open.back().format);
    }

    const QString m_html;
    // Refers to the caller's map, which has to outlive the reader.
    const QHash<QString, TextFormat>& m_classes;
    StyledText m_result;
    std::vector<Element> m_open;
    qsizetype m_place = 0;
    // A flag, not a count: several ends and beginnings in a row give one break.
    bool m_breakDue = false;
};

} // namespace

StyledText readHtml(const QString& html, const TextFormat& format, const QHash<QString, TextFormat>& classes)
{
    return Reader(html, format, classes).read();
}
