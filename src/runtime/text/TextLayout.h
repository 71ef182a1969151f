#pragma once

#include "runtime/text/StyledText.h"

#include <QGlyphRun>
#include <QRectF>

#include <memory>

class QPainter;
class QTextLayout;

/// A text broken into lines: where every line and character lies, and how it is drawn. The text's upper left
/// corner is the origin. There is always a line, also in an empty text.
class TextLayout {
public:
    /// Where lines break and what they are aligned in; without a width, in the longest line.
    struct Box {
        std::optional<double> width;
        bool wraps = false;
    };
    TextLayout(const StyledText& text, Box box);
    ~TextLayout();

    struct Line {
        TextRange range; // without the line break
        int paragraph;
        double x = 0, y = 0, width = 0, ascent = 0, descent = 0;
        double height = 0; // to the next line
        double baseline() const { return y + ascent; }
        double bottom() const { return y + ascent + descent; }
    };
    const std::vector<Line>& lines() const { return m_lines; }
    double width() const { return m_width; }
    double height() const { return m_lines.back().bottom(); }

    /// -1 above the text, the last line below it.
    int lineAt(double y) const;
    int lineOf(int index) const;
    /// A line break has a box without width. None outside the text.
    std::optional<QRectF> characterBox(int index) const;
    /// The last place for a caret in a line: the one behind a wrapped line is the next line's first.
    int lastPlace(int line) const;
    /// Where a caret before that character stands.
    double caretX(int index) const;
    /// The place between two characters that is nearest to the point.
    int indexAt(QPointF point) const;
    /// The boxes, one a line, around a part of the text.
    std::vector<QRectF> boxes(TextRange range) const;

    /// In its own colours, or all in one.
    void draw(QPainter& painter, TextRange lines, std::optional<uint32_t> color = {}) const;

private:
    struct Paragraph;
    struct Piece {
        QList<QGlyphRun> glyphs;
        uint32_t color;
        QRectF underline;
    };

    void addParagraph(TextRange range, Box box);
    void align(double width);
    double xIn(int line, int index) const;
    QRectF box(int line, TextRange range) const;
    const std::vector<Piece>& pieces(int line) const;

    StyledText m_text;
    std::vector<Paragraph> m_paragraphs;
    std::vector<Line> m_lines;
    double m_width = 0;
    mutable std::vector<std::vector<Piece>> m_pieces; // of the lines that were drawn
};
