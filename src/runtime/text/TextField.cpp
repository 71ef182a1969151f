/*
 * Shows a styled text in a box and passes keys, typing and presses on to an editor that is made
 * when first needed. Changes to the text or its box go through textChanged() or drop the layout
 * themselves; layout() then builds it again at the next question about lines, sizes or places.
 * Three kinds of coordinates meet here: the stage's, the field's own and the text's, with
 * textOrigin() leading from the text's to the field's. Scrolling goes by whole lines vertically
 * and by units horizontally.
 */
#include "runtime/text/TextField.h"

#include "runtime/display/Container.h"
#include "runtime/text/Html.h"
#include "runtime/text/TextEditor.h"

#include <QPainter>

namespace {

/// The length of a side in the field's own units. What isn't a number is 0, as for every node.
double unscaled(double length, double scale)
{
    // A mirrored field has a negative scale but still a positive size: 100 at scale -2 gives 50.
    // At scale 0 there is nothing to divide by, so the length is taken as it is.
    return !std::isfinite(length) ? 0 : scale == 0 ? length : length / std::abs(scale);
}

constexpr double SMALLEST_PART = 0.6; // of a font's size, for a fitted text
constexpr double STEP = 0.05;

StyledText scaled(const StyledText& text, double factor)
{
    StyledText smaller = text;
    // Goes by the runs of the original, since apply() may join runs in the copy and shift their
    // numbers.
    for (int run = 0; run < int(text.runs().size()); ++run)
        smaller.apply({ .size = *text.runs()[run].format.size * factor },
            { text.runs()[run].begin, text.endOfRun(run) });
    return smaller;
}

bool breaksWord(const TextLayout& layout, const QString& text)
{
    const auto& lines = layout.lines();
    for (size_t i = 1; i < lines.size(); ++i) {
        const int begin = lines[i].range.begin;
        // A line that goes on with the same paragraph should begin after a blank or a sign. A
        // letter or digit just before it means that the break fell inside a word.
        if (lines[i].paragraph == lines[i - 1].paragraph && text[begin - 1].isLetterOrNumber())
            return true;
    }
    return false;
}

} // namespace

TextField::TextField(double width, double height)
    : m_size(width, height)
{
}

TextField::~TextField() = default;

void TextField::describe(Description& d)
{
    Node::describe(d);
    d.property("text", &TextField::text, &TextField::setText);
}

void TextField::setText(const QString& text) { show({ text, m_defaultFormat }); }

void TextField::setHtml(const QString& html) { show(readHtml(html, m_defaultFormat, m_classes)); }

void TextField::show(const StyledText& text)
{
    // Setting an equal text again keeps the layout, and the caret and selection of somebody who is
    // writing.
    if (m_text == text)
        return;
    m_text = text;
    // The layout must go before the editor hears of it, since placing the caret measures the new
    // text.
    textChanged();
    if (m_editor)
        m_editor->textReplaced();
}

void TextField::setDefaultFormat(const TextFormat& format)
{
    m_defaultFormat.apply(format);
    // The default is for texts set later, but an empty field takes it over at once, so that what
    // is typed next has this look.
    if (text().isEmpty())
        setText("");
}

TextFormat TextField::textFormat(std::optional<TextRange> part) const
{
    return m_text.format(part.value_or(TextRange { 0, m_text.size() }));
}

void TextField::setTextFormat(const TextFormat& format, std::optional<TextRange> part)
{
    m_text.apply(format, part.value_or(TextRange { 0, m_text.size() }));
    textChanged();
}

void TextField::setTextColor(uint32_t color)
{
    // One call for texts to come, one for the text that is there.
    setDefaultFormat({ .color = color });
    setTextFormat({ .color = color });
}

void TextField::setWordWrap(bool on)
{
    m_wordWrap = on;
    textChanged();
}

void TextField::setAutoSize(AutoSize autoSize)
{
    m_autoSize = autoSize;
    textChanged();
}

void TextField::setWidth(double width)
{
    // The width comes in with the field's scale included and is stored without it.
    m_size.setWidth(unscaled(width, scaleX()));
    textChanged();
}

void TextField::setHeight(double height)
{
    m_size.setHeight(unscaled(height, scaleY()));
    // Wrapping depends on the width alone, so only a fitted text has to be laid out again for a
    // new height.
    if (m_isFitted)
        m_layout.reset();
    changed();
}

void TextField::setFitted(bool on)
{
    m_isFitted = on;
    textChanged();
}

void TextField::textChanged()
{
    m_layout.reset();
    // Keeps the middle in place while the width follows the text: going from 100 to 60 moves x by
    // 20 times the scale. The layout is dropped first so that the new text is measured.
    if (m_autoSize == AutoSize::Center && !m_wordWrap) {
        const double width = textWidth() + 2 * MARGIN;
        setX(x() + (m_size.width() - width) / 2 * scaleX());
        m_size.setWidth(width);
    }
    changed();
}

// Builds the layout on demand and keeps it. References to it or its lines hold only until the next
// change of the text or box.
const TextLayout& TextField::layout() const
{
    if (!m_layout) {
        TextLayout::Box box { .wraps = m_wordWrap };
        // Without wrapping, a field that sizes itself gives the layout no width, as the box
        // follows the text.
        if (m_wordWrap || m_autoSize == AutoSize::None)
            box.width = m_size.width() - 2 * MARGIN;
        m_layout = std::make_unique<TextLayout>(m_text, box);
        if (isFitted())
            fit(box);
    }
    return *m_layout;
}

// Shrinks the text in steps of a twentieth, down to about 0.6 of its size, until it fits and no
// word is broken. If it is still too large, the end is cut off and replaced by "…". Works on
// m_layout directly, which layout() has set just before.
void TextField::fit(const TextLayout::Box& box) const
{
    // How often the text is larger than the box. A single line may touch its edges.
    const auto excess = [&] {
        // Half a unit is let pass, so rounding doesn't shrink a text that just fits: 100.4 in a
        // room of 100 counts as fitting. The lower bound of 1 keeps the divisor positive in a tiny
        // box.
        const double tooWide = m_layout->width() / std::max(m_size.width() - 2 * MARGIN + 0.5, 1.0);
        const double tooHigh = m_layout->height() / std::max(m_size.height() - 2 * MARGIN + 0.5, 1.0);
        return m_layout->lines().size() > 1 ? std::max(tooWide, tooHigh) : tooWide;
    };
    StyledText text = m_text;
    for (double part = 1 - STEP; part > SMALLEST_PART && (excess() > 1 || breaksWord(*m_layout, text.text()));
         part -= STEP) {
        // Scales from the original each time, so the steps don't multiply.
        text = scaled(m_text, part);
        m_layout = std::make_unique<TextLayout>(text, box);
    }
    // 40 characters at twice the room are cut after 21. Each round takes at least two units off
    // the end, the last "…" among them, and adds one, so the text gets shorter every time and the
    // loop ends at the latest with a single unit.
    while (excess() > 1 && text.size() > 1) {
        // First to about the length that there is room for, then letter by letter.
        int end = std::min(int(text.size() / excess()) + 1, text.size() - 2);
        // Moves the cut in front of a surrogate pair instead of into it.
        if (end > 0 && text.text()[end - 1].isHighSurrogate())
            --end;
        text.replace({ std::max(end, 0), text.size() }, "…");
        m_layout = std::make_unique<TextLayout>(text, box);
    }
}

QRectF TextField::ownBounds() const
{
    QSizeF size = m_size;
    // A field that sizes itself takes its height from the text; the width follows too unless lines
    // wrap, where the set width decides the breaks.
    if (m_autoSize != AutoSize::None) {
        size.setHeight(textHeight() + 2 * MARGIN);
        if (!m_wordWrap)
            size.setWidth(textWidth() + 2 * MARGIN);
    }
    return { QPointF(), size };
}

const TextLayout::Line& TextField::line(int number) const
{
    if (number < 0 || number >= lineCount())
        throw ArgumentError(QString("text field \"%1\" has no line %2").arg(name()).arg(number));
    return layout().lines()[number];
}

QString TextField::lineText(int number) const
{
    const TextRange range = line(number).range;
    return text().mid(range.begin, range.length());
}

int TextField::lineAt(QPointF point) const
{
    const double y = point.y() - textOrigin().y();
    // Below the last line the answer is -1.
    return y < textHeight() ? layout().lineAt(y) : -1;
}

int TextField::lineOf(int character) const
{
    return character < 0 || character >= m_text.size() ? -1 : layout().lineOf(character);
}

std::optional<QRectF> TextField::characterBox(int character) const
{
    auto box = layout().characterBox(character);
    if (box)
        box->translate(textOrigin());
    return box;
}

/// Where the text's upper left corner lies in the field.
QPointF TextField::textOrigin() const
{
    // A fitted text is centred vertically and doesn't scroll. Otherwise the text is pushed up
    // until the first line to show sits at the upper margin.
    if (isFitted())
        return { MARGIN, (m_size.height() - textHeight()) / 2 };
    return { MARGIN - m_scrollX, MARGIN - line(scrollLine()).y };
}

// The stored line may lie too far down after the text got shorter, so it is limited on reading as
// well. For 0 the search can be spared.
int TextField::scrollLine() const { return m_scrollLine == 0 ? 0 : std::min(m_scrollLine, lastScrollLine()); }

void TextField::setScrollLine(int line) { set(m_scrollLine, std::clamp(line, 0, lastScrollLine())); }

int TextField::lastScrollLine() const
{
    const double room = ownBounds().height() - 2 * MARGIN;
    int first = lineCount() - 1;
    while (first > 0 && textHeight() - line(first - 1).y <= room)
        --first;
    return first;
}

TextRange TextField::shownLines() const
{
    // A line belongs to the picture if its baseline fits, since art leaves little room below the last one.
    const double room = ownBounds().height() - textOrigin().y();
    // The first line is shown even if it is too high for the box.
    TextRange shown { scrollLine(), scrollLine() + 1 };
    while (shown.end < lineCount() && line(shown.end).baseline() <= room)
        ++shown.end;
    return shown;
}

QRectF TextField::paintedContent(const QTransform& toDevice) const
{
    // More than the box, since lines may stick out of it: the lowest needs only its baseline
    // inside, and shadows and slanted letters reach further.
    QRectF all = ownBounds();
    const QPointF origin = textOrigin();
    const TextRange shown = shownLines();
    for (int i = shown.begin; i < shown.end; ++i) {
        const TextLayout::Line& line = this->line(i);
        const double slant = line.ascent / 4; // how far an italic letter leans out of its own box
        all |= QRectF(
            line.x, line.y, line.width, line.ascent + line.descent + std::max(0.0, m_shadowDistance))
                   .translated(origin)
                   .adjusted(-slant, 0, slant, 0);
    }
    return toDevice.mapRect(all);
}

void TextField::drawSelf(QPainter& painter) const
{
    m_picture.draw(
        painter, look(), [this](const QTransform& toDevice) { return paintedContent(toDevice); },
        [this](QPainter& inner) { drawText(inner); });
}

void TextField::drawText(QPainter& painter) const
{
    const QRectF box = ownBounds();
    if (m_background)
        painter.fillRect(box, QColor(QRgb(*m_background)));
    if (m_border) {
        painter.setPen(QColor(QRgb(*m_border)));
        painter.setBrush(Qt::NoBrush);
        // Half a unit inwards, so that the stroke, which is 1 wide, lies wholly inside the box.
        painter.drawRect(box.adjusted(0.5, 0.5, -0.5, -0.5));
    }
    // With an editor it goes on, as an empty field still has a caret to show.
    if (text().isEmpty() && !m_editor)
        return;
    const QPointF origin = textOrigin();
    const TextRange shown = shownLines();
    const bool clips = input(); // while somebody writes, a long line scrolls below the box
    if (clips) {
        painter.save();
        painter.setClipRect(box, Qt::IntersectClip);
    }
    painter.translate(origin);
    // Below shadow and letters, while the caret comes last and on top.
    if (m_editor)
        m_editor->drawSelection(painter);
    if (m_shadowDistance != 0) {
        painter.translate(0, m_shadowDistance);
        layout().draw(painter, shown, m_shadowColor);
        painter.translate(0, -m_shadowDistance);
    }
    layout().draw(painter, shown);
    if (m_editor)
        m_editor->drawCaret(painter);
    if (clips)
        painter.restore();
}

// Setters and input create the editor; questions such as input() and selection() only look whether
// there is one, so a field that is merely shown does without.
TextEditor& TextField::editor()
{
    if (!m_editor)
        m_editor = std::make_unique<TextEditor>(*this);
    return *m_editor;
}

bool TextField::input() const { return m_editor && m_editor->writable; }

void TextField::setInput(bool on)
{
    editor().writable = on;
    // Switching input off also ends selecting, so a field that is only to be copied from needs
    // setSelectable(true) afterwards.
    editor().selectable = on;
    changed();
}

bool TextField::selectable() const { return m_editor && m_editor->selectable; }

void TextField::setSelectable(bool on) { editor().selectable = on; }

void TextField::setMaxLength(int length) { editor().maxLength = length; }

void TextField::setAllowedCharacters(const QString& characters) { editor().allowedCharacters = characters; }

TextRange TextField::selection() const { return m_editor ? m_editor->selection() : TextRange(); }

void TextField::select(TextRange range) { editor().select(range.begin, range.end); }

bool TextField::takesFocus() const { return m_focusable && (input() || selectable()); }

void TextField::focusIn() { editor().focusIn(); }

void TextField::focusOut() { editor().focusOut(); }

void TextField::typeText(const QString& text) { editor().typeText(text); }

void TextField::pressKey(const KeyEvent& key) { editor().pressKey(key); }

void TextField::pressText(QPointF stagePosition, bool extend)
{
    // The editor counts from the text's origin, so the scroll position is already taken into
    // account here.
    editor().press(toLocal(stagePosition) - textOrigin(), extend);
}

void TextField::pressWord(QPointF stagePosition)
{
    editor().pressWord(toLocal(stagePosition) - textOrigin());
}

void TextField::turnText(int notches) { setScrollLine(scrollLine() - notches); }

void TextField::edit(TextRange range, const QString& text)
{
    // Unlike show(), this doesn't tell the editor, which is the caller and sets its caret itself;
    // textReplaced() would send it to the end.
    m_text.replace(range, text);
    textChanged();
}

/// Scrolls as little as shows the place before a character.
void TextField::reveal(int character)
{
    const QRectF box = ownBounds();
    const TextLayout::Line& shown = line(layout().lineOf(character));
    // Starts from the present line, or from the caret's if that is higher, and moves down until
    // the caret's line fits. It stops at that line itself when the line is higher than the box.
    int first = std::min(scrollLine(), layout().lineOf(character));
    while (shown.bottom() - line(first).y > box.height() - 2 * MARGIN && &line(first) != &shown)
        ++first;
    setScrollLine(first);

    const double x = layout().caretX(character);
    const double room = box.width() - 2 * MARGIN;
    // Moves only if the caret is outside the visible part: with a room of 100 and a scroll of 0, a
    // caret at 130 scrolls to 30, and one at 20 afterwards scrolls back to 20.
    m_scrollX = m_wordWrap ? 0 : std::clamp(m_scrollX, x - room, x);
    // Once the whole text fits again, for example after erasing, no scroll is left over.
    if (textWidth() <= room)
        m_scrollX = 0;
    changed();
}
