/*
 * Cuts a styled text at its "\n" into paragraphs, has Qt break each one into lines at eight times
 * the size, and keeps those lines in the field's units. The constructor does all of this in order:
 * paragraphs and lines, then the widest line, then the alignment, which may need that width. Later
 * questions find their line in `m_lines` by binary search and ask the paragraph's QTextLayout for
 * horizontal places, dividing by `ZOOM`. Glyphs are fetched when a line is first drawn and kept
 * for the next time.
 */
#include "runtime/text/TextLayout.h"

#include "runtime/text/Fonts.h"

#include <QPainter>
#include <QTextLayout>

namespace {

/// Texts are laid out this much larger than they are drawn: the platform's fonts have whole sizes only.
constexpr double ZOOM = 8;
constexpr double ENDLESS = 1e6;

/// Loops that shrink a text until it fits may ask for any size.
double sizeOf(const TextFormat& format)
{
    // The comparison is this way round so that NaN ends at 0.25 as well.
    return *format.size > 0.25 ? std::min(*format.size, 1000.0) : 0.25;
}

QFont fontOf(const TextFormat& format)
{
    QFont font = fontFace(format).font;
    // Size 12 becomes 96 pixels; 12.3 gives 98.4, so 98, which is drawn as 12.25. The smallest
    // size still gives 2 pixels, never 0.
    font.setPixelSize(int(std::lround(sizeOf(format) * ZOOM)));
    return font;
}

} // namespace

// `firstLine` is an index into `m_lines`. Line numbers count through the whole text, whereas
// QTextLayout counts from 0 in each paragraph.
struct TextLayout::Paragraph {
    TextRange range;
    int firstLine;
    std::unique_ptr<QTextLayout> layout;

    QTextLine line(int line) const { return layout->lineAt(line - firstLine); }
};

TextLayout::TextLayout(const StyledText& text, Box box)
    : m_text(text)
{
    // With `<=`, an empty text still gets a paragraph, and "a\n" gets two: 0 to 1 and the empty
    // one at 2.
    for (int begin = 0; begin <= text.size();) {
        const int found = int(text.text().indexOf('\n', begin));
        const int end = found < 0 ? text.size() : found;
        addParagraph({ begin, end }, box);
        begin = end + 1;
    }
    for (const Line& line : m_lines)
        m_width = std::max(m_width, line.width);
    align(box.width.value_or(m_width));
}

TextLayout::~TextLayout() = default;

void TextLayout::addParagraph(TextRange range, Box box)
{
    const auto& runs = m_text.runs();
    const int firstRun = m_text.runAt(range.begin);

    auto layout = std::make_unique<QTextLayout>(
        m_text.text().mid(range.begin, range.length()), fontOf(runs[firstRun].format));
    // Without the cache Qt may drop its layout data at `endLayout`, but `xIn` and `pieces` ask the
    // lines again later.
    layout->setCacheEnabled(true);
    QTextOption option(Qt::AlignLeft | Qt::AlignAbsolute);
    option.setWrapMode(box.wraps ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::NoWrap);
    layout->setTextOption(option);
    // A paragraph within a single run is done with the layout's own font. Otherwise each run is
    // clipped to the paragraph and counted from its start: run 15 to 30 in paragraph 10 to 20
    // gives start 5, length 5.
    if (m_text.endOfRun(firstRun) < range.end) {
        QList<QTextLayout::FormatRange> formats;
        for (int run = firstRun; run < int(runs.size()) && runs[run].begin < range.end; ++run) {
            QTextCharFormat format;
            format.setFont(fontOf(runs[run].format));
            const int begin = std::max(runs[run].begin, range.begin);
            formats.append(
                { begin - range.begin, std::min(m_text.endOfRun(run), range.end) - begin, format });
        }
        layout->setFormats(formats);
    }

    const int firstLine = int(m_lines.size());
    layout->beginLayout();
    for (QTextLine broken = layout->createLine(); broken.isValid(); broken = layout->createLine()) {
        // A box that wraps must have a width, as it is read here unchecked.
        broken.setLineWidth(box.wraps ? std::max(*box.width, 1.0) * ZOOM : ENDLESS * ZOOM);
        const int begin = range.begin + broken.textStart();
        Line line { .range = { begin, begin + broken.textLength() }, .paragraph = int(m_paragraphs.size()) };
        line.width = broken.naturalTextWidth() / ZOOM;
        // Blanks hang over where a line wraps; at a paragraph's end they take room.
        if (line.range.end == range.end) {
            // `cursorToX` counts the blanks, the natural width doesn't. With letters up to 95 and
            // blanks up to 108, the line is 108 wide, or 100 if it wraps in a box of 100.
            const double end = broken.cursorToX(broken.textStart() + broken.textLength()) / ZOOM;
            line.width = std::max(line.width, box.wraps ? std::min(end, *box.width) : end);
        }
        // The tallest run decides the ascent and the deepest one the descent. An empty line takes
        // both from the run at its place, so it has a height too.
        for (int run = m_text.runAt(begin); run < int(runs.size()); ++run) {
            const TextFormat& format = runs[run].format;
            const FontFace& face = fontFace(format);
            line.ascent = std::max(line.ascent, face.ascent * sizeOf(format));
            line.descent = std::max(line.descent, face.descent * sizeOf(format));
            if (m_text.endOfRun(run) >= line.range.end)
                break;
        }
        line.height = line.ascent + line.descent + *runs[firstRun].format.leading;
        line.y = m_lines.empty() ? 0 : m_lines.back().y + m_lines.back().height;
        m_lines.push_back(line);
    }
    layout->endLayout();
    // Added after its lines, because they took the list's size up to now as their paragraph's
    // index.
    m_paragraphs.push_back({ range, firstLine, std::move(layout) });
}

/// A line that is too long hangs over where its alignment leaves room: a centred one on both sides.
void TextLayout::align(double width)
{
    for (Line& line : m_lines) {
        const TextAlign align = *m_text.formatAt(m_paragraphs[line.paragraph].range.begin).align;
        // Negative for a line that is too long: 130 in a width of 100 leaves -30, so x is 0 on the
        // left, -15 in the centre and -30 on the right.
        const double room = width - line.width;
        line.x = align == TextAlign::Left ? 0 : align == TextAlign::Center ? room / 2 : room;
    }
}

int TextLayout::lineAt(double y) const
{
    if (y < 0)
        return -1;
    const auto below = std::ranges::upper_bound(m_lines, y, {}, &Line::y);
    return int(below - m_lines.begin()) - 1;
}

int TextLayout::lineOf(int index) const
{
    const auto after
        = std::ranges::upper_bound(m_lines, index, {}, [](const Line& line) { return line.range.begin; });
    return std::max(int(after - m_lines.begin()) - 1, 0);
}

double TextLayout::caretX(int index) const { return xIn(lineOf(index), index); }

// The line is given and not looked up, since the end of a wrapped line is also the start of the
// next, at another x.
double TextLayout::xIn(int line, int index) const
{
    const Paragraph& paragraph = m_paragraphs[m_lines[line].paragraph];
    return m_lines[line].x + paragraph.line(line).cursorToX(index - paragraph.range.begin) / ZOOM;
}

std::optional<QRectF> TextLayout::characterBox(int index) const
{
    if (index < 0 || index >= m_text.size())
        return {};
    const int line = lineOf(index);
    return box(line, { index, std::min(index + 1, m_lines[line].range.end) });
}

QRectF TextLayout::box(int line, TextRange range) const
{
    // In right-to-left text the later place lies further left, so the two are sorted.
    const auto [left, right] = std::minmax({ xIn(line, range.begin), xIn(line, range.end) });
    return { left, m_lines[line].y, right - left, m_lines[line].ascent + m_lines[line].descent };
}

std::vector<QRectF> TextLayout::boxes(TextRange range) const
{
    std::vector<QRectF> boxes;
    for (int line = lineOf(range.begin); line < int(m_lines.size()); ++line) {
        const TextRange part { std::max(range.begin, m_lines[line].range.begin),
            std::min(range.end, m_lines[line].range.end) };
        if (m_lines[line].range.begin >= range.end)
            break;
        // Empty lines, and line breaks alone, yield no box.
        if (!part.isEmpty())
            boxes.push_back(box(line, part));
    }
    return boxes;
}

int TextLayout::lastPlace(int line) const
{
    const int end = m_lines[line].range.end;
    return end < m_paragraphs[m_lines[line].paragraph].range.end ? end - 1 : end;
}

int TextLayout::indexAt(QPointF point) const
{
    const int line = std::max(lineAt(point.y()), 0);
    const Paragraph& paragraph = m_paragraphs[m_lines[line].paragraph];
    const int index = paragraph.line(line).xToCursor((point.x() - m_lines[line].x) * ZOOM);
    // Qt may answer with the place behind a wrapped line, which `lineOf` would put into the next
    // one.
    return std::min(paragraph.range.begin + index, lastPlace(line));
}

// Cuts a line where its runs change, so that each piece has one colour. Glyphs and underlines are
// in zoomed units, measured from the line's own corner; `draw` moves them into place.
const std::vector<TextLayout::Piece>& TextLayout::pieces(int number) const
{
    m_pieces.resize(m_lines.size());
    std::vector<Piece>& pieces = m_pieces[number];
    const Line& line = m_lines[number];
    if (!pieces.empty() || line.range.isEmpty())
        return pieces;
    const Paragraph& paragraph = m_paragraphs[line.paragraph];
    const QTextLine text = paragraph.line(number);
    for (int begin = line.range.begin; begin < line.range.end;) {
        const int run = m_text.runAt(begin);
        const int end = std::min(m_text.endOfRun(run), line.range.end);
        const TextFormat& format = m_text.runs()[run].format;
        const int place = begin - paragraph.range.begin;
        Piece piece { text.glyphRuns(place, end - begin), *format.color, {} };
        if (*format.underline) {
            const double size = sizeOf(format) * ZOOM;
            // Blanks that hang over at a wrap are not underlined.
            const double right = std::min(text.cursorToX(end - paragraph.range.begin), line.width * ZOOM);
            piece.underline = { QPointF(text.cursorToX(place), text.ascent() + size / 10),
                QPointF(right, text.ascent() + size / 6) };
        }
        pieces.push_back(piece);
        begin = end;
    }
    return pieces;
}

void TextLayout::draw(QPainter& painter, TextRange lines, std::optional<uint32_t> color) const
{
    painter.scale(1 / ZOOM, 1 / ZOOM);
    for (int number = lines.begin; number < lines.end; ++number) {
        const Line& line = m_lines[number];
        const double ascent = m_paragraphs[line.paragraph].line(number).ascent();
        // Qt's ascent can differ from the one in `Line`. Taking it off puts Qt's baseline on ours:
        // baseline 12 is 96 zoomed, and with a Qt ascent of 90 the line is drawn at 6.
        const QPointF place(line.x * ZOOM, line.baseline() * ZOOM - ascent);
        for (const Piece& piece : pieces(number)) {
            painter.setPen(QColor(color.value_or(piece.color)));
            for (const QGlyphRun& glyphs : piece.glyphs)
                painter.drawGlyphRun(place, glyphs);
            if (!piece.underline.isEmpty())
                painter.fillRect(piece.underline.translated(place), painter.pen().color());
        }
    }
    painter.scale(ZOOM, ZOOM);
}
