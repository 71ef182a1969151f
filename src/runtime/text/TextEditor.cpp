/*
 * Turns keys, typed text and presses into changes of an anchor and a caret, and of the field's
 * text. Moves of the caret end in select(), which clamps both places and, with focus, scrolls the
 * field and restarts the blinking. Typing, pasting and erasing meet in replaceSelection(), which
 * edits the field, sets the caret and then reports the change. Places on the screen come from the
 * field's layout, which is asked anew each time because an edit discards it.
 */
#include "runtime/text/TextEditor.h"

#include "runtime/app/Errors.h"
#include "runtime/display/Container.h"
#include "runtime/input/KeyEvent.h"
#include "runtime/text/TextField.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QPainter>

namespace {

constexpr double BLINK_TIME = 500;
const QColor SELECTION_COLOR(0x3A, 0x8F, 0xD9, 0x60);

/// Whether a list such as "0-9a-f_" has the character.
bool contains(const QString& list, QChar character)
{
    // In "0-9a-f_" the loop looks at 0, 3 and 6: two ranges and a single sign. A "-" at the very
    // start or end stands for itself, since no range can be formed there.
    for (int i = 0; i < list.size(); ++i) {
        const bool isRange = i + 2 < list.size() && list[i + 1] == '-';
        if (isRange ? character >= list[i] && character <= list[i + 2] : character == list[i])
            return true;
        if (isRange)
            i += 2;
    }
    return false;
}

} // namespace

TextEditor::TextEditor(TextField& field)
    : m_field(field)
{
    textReplaced();
}

// The waiting call holds a pointer to this editor, so it must not outlive it.
TextEditor::~TextEditor() { Clock::get().cancel(m_blinking); }

// INT_MAX stands for the text's end, thanks to the clamping. The word of a double click is
// forgotten here, so selectWords() has to store it after this call.
void TextEditor::select(int anchor, int caret)
{
    const int size = int(m_field.text().size());
    m_anchor = std::clamp(anchor, 0, size);
    m_caret = std::clamp(caret, 0, size);
    m_word.reset();
    if (m_focused) {
        m_field.reveal(m_caret);
        restartBlinking();
    }
}

void TextEditor::textReplaced() { select(INT_MAX, INT_MAX); }

void TextEditor::focusIn()
{
    m_focused = true;
    // The same places again, but now with focus, which brings the caret into view and starts the
    // blinking.
    select(m_anchor, m_caret);
}

void TextEditor::focusOut()
{
    m_focused = false;
    Clock::get().cancel(m_blinking);
    m_field.m_scrollX = 0;
    m_field.changed();
}

void TextEditor::restartBlinking()
{
    // blink() flips this at once, so the caret is visible right after every move. Cancelling the
    // waiting call keeps two chains from running side by side.
    m_caretShown = false;
    Clock::get().cancel(m_blinking);
    blink();
}

void TextEditor::blink()
{
    m_caretShown = !m_caretShown;
    m_field.changed();
    // The chain ends by itself once the field can't be written in.
    if (writable)
        m_blinking = Clock::get().after(BLINK_TIME, [this] { blink(); });
}

void TextEditor::typeText(const QString& text)
{
    if (const QString typed = accepted(text); writable && !typed.isEmpty())
        replaceSelection(typed);
}

/// What the field takes of a text, as things stand.
QString TextEditor::accepted(const QString& text) const
{
    // The order counts: breaks are unified first, so that "\r\n" becomes one blank in a
    // single-line field, and refused characters are gone before the limit is applied, so they use
    // up no room.
    QString taken = withPlainLines(text);
    if (!m_field.multiline())
        taken.replace('\n', ' ');
    if (!allowedCharacters.isNull())
        taken.removeIf([&](QChar c) { return !contains(allowedCharacters, c); });
    // The selection is about to be replaced, so its length is free again: with a limit of 10, 9
    // units in the field and 2 of them selected, 3 may come in.
    if (maxLength > 0)
        taken.truncate(std::max(maxLength - (int(m_field.text().size()) - selection().length()), 0));
    // The limit may have cut a surrogate pair in two; half a character is not kept.
    if (!taken.isEmpty() && taken.back().isHighSurrogate())
        taken.chop(1);
    return taken;
}

// Expects text that went through accepted() or is empty, since the new caret is counted from its
// length. The caret is set before the event, so listeners find the selection up to date.
void TextEditor::replaceSelection(const QString& text)
{
    const TextRange replaced = selection();
    m_field.edit(replaced, text);
    const int end = replaced.begin + int(text.size());
    select(end, end);
    // Last, since a listener may end the field.
    guarded("handling a text change", [&] { m_field.dispatch(TextField::CHANGE); });
}

void TextEditor::erase(int direction, bool wholeWord)
{
    // Without a selection, the piece next to the caret is selected first and then removed like any
    // other. At the text's edge the neighbour is the caret's own place, so nothing happens and no
    // change is reported.
    if (selection().isEmpty())
        m_anchor
            = neighbour(wholeWord ? QTextBoundaryFinder::Word : QTextBoundaryFinder::Grapheme, direction);
    if (!selection().isEmpty())
        replaceSelection("");
}

void TextEditor::useClipboard(int keyCode)
{
    QClipboard& clipboard = *QGuiApplication::clipboard();
    // Pasting takes the way of typed text, with the same checks and limits.
    if (keyCode == 'V')
        return typeText(clipboard.text());
    const TextRange copied = selection();
    if (copied.isEmpty())
        return;
    clipboard.setText(m_field.text().mid(copied.begin, copied.length()));
    // In a field that is only selectable, cutting just copies.
    if (keyCode == 'X' && writable)
        replaceSelection("");
}

void TextEditor::pressKey(const KeyEvent& key)
{
    // Selecting all and copying come before the check for writable, as they also work in a field
    // that is only read.
    if (key.control && key.keyCode == 'A' && selectable)
        return select(0, INT_MAX);
    if (key.control && (key.keyCode == 'C' || key.keyCode == 'X' || key.keyCode == 'V'))
        return useClipboard(key.keyCode);
    if (!writable)
        return;
    if (key.keyCode == KeyEvent::BACKSPACE || key.keyCode == KeyEvent::DELETE_KEY)
        return erase(key.keyCode == KeyEvent::BACKSPACE ? -1 : 1, key.control);
    if (key.keyCode == KeyEvent::ENTER && m_field.multiline())
        return typeText("\n");
    if (const std::optional<int> place = target(key))
        select(key.shift && selectable ? m_anchor : *place, *place);
}

/// Where a key moves the caret.
std::optional<int> TextEditor::target(const KeyEvent& key) const
{
    const TextLayout& layout = m_field.layout();
    const int line = layout.lineOf(m_caret);
    // An arrow without Shift first collapses a selection to the side it points to, and doesn't
    // move beyond it.
    const bool collapses = !key.shift && !selection().isEmpty();
    const auto unit = key.control ? QTextBoundaryFinder::Word : QTextBoundaryFinder::Grapheme;
    switch (key.keyCode) {
    case KeyEvent::LEFT:
        return collapses ? selection().begin : neighbour(unit, -1);
    case KeyEvent::RIGHT:
        return collapses ? selection().end : neighbour(unit, 1);
    case KeyEvent::HOME:
        return key.control ? 0 : layout.lines()[line].range.begin;
    case KeyEvent::END:
        return key.control ? INT_MAX : layout.lastPlace(line);
    case KeyEvent::UP:
        return inNextLine(-1);
    case KeyEvent::DOWN:
        return inNextLine(1);
    default:
        return {};
    }
}

std::optional<int> TextEditor::inNextLine(int direction) const
{
    const TextLayout& layout = m_field.layout();
    const int line = layout.lineOf(m_caret) + direction;
    if (line < 0 || line >= int(layout.lines().size()))
        return {};
    // Aims at the next line's baseline, straight above or below the caret. The horizontal place is
    // measured from the present caret each time and not remembered over several presses.
    return layout.indexAt({ layout.caretX(m_caret), layout.lines()[line].baseline() });
}

/// The next place before or behind the caret where a character or word begins.
int TextEditor::neighbour(QTextBoundaryFinder::BoundaryType unit, int direction) const
{
    QTextBoundaryFinder finder(unit, m_field.text());
    finder.setPosition(m_caret);
    const int size = int(m_field.text().size());
    while (true) {
        // Word boundaries also lie behind words, so those that don't start one are passed over: in
        // "ab cd", going right from 0 skips 2 and stops at 3. When the finder runs out it gives
        // -1, which becomes the edge in the direction of travel.
        const int place = int(direction < 0 ? finder.toPreviousBoundary() : finder.toNextBoundary());
        if (place <= 0 || place >= size)
            return direction < 0 ? 0 : size;
        if (unit == QTextBoundaryFinder::Grapheme
            || finder.boundaryReasons().testFlag(QTextBoundaryFinder::StartOfItem))
            return place;
    }
}

void TextEditor::press(QPointF point, bool extend)
{
    const int place = m_field.layout().indexAt(point);
    const bool extends = extend && selectable;
    if (extends && m_word)
        selectWords(*m_word, wordAt(point));
    else
        select(extends ? m_anchor : place, place);
}

void TextEditor::pressWord(QPointF point)
{
    press(point, false);
    if (selectable)
        selectWords(wordAt(point), wordAt(point));
}

// Keeps the first word selected whichever way the drag goes. From a word at 4 to 7 back to one at
// 0 to 3, the anchor is 7 and the caret 0; going forward, the anchor is 4. The ranges are copies,
// because select() clears m_word.
void TextEditor::selectWords(TextRange first, TextRange last)
{
    if (last.begin < first.begin)
        select(first.end, last.begin);
    else
        select(first.begin, last.end);
    m_word = first;
}

/// The word below a point, or the blanks or the sign there.
TextRange TextEditor::wordAt(QPointF point) const
{
    const TextLayout& layout = m_field.layout();
    const int place = layout.indexAt(point);
    const int size = int(m_field.text().size());
    // indexAt() gives a place between characters; if the point lies left of it, the character
    // before is the one that was hit.
    const bool isBefore = place == size || point.x() < layout.caretX(place);
    const int character = std::max(isBefore ? place - 1 : place, 0);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Word, m_field.text());
    finder.setPosition(character);
    // Going back first leaves the finder at the word's beginning, so the next boundary is its end.
    // For the "d" in "ab cd" that gives 3, then 5.
    const int begin = finder.isAtBoundary() ? character : int(finder.toPreviousBoundary());
    const int end = int(finder.toNextBoundary());
    return { std::max(begin, 0), end < 0 ? size : end };
}

void TextEditor::drawSelection(QPainter& painter) const
{
    if (m_focused && !selection().isEmpty())
        for (const QRectF& box : m_field.layout().boxes(selection()))
            painter.fillRect(box, SELECTION_COLOR);
}

void TextEditor::drawCaret(QPainter& painter) const
{
    if (!m_focused || !writable || !m_caretShown)
        return;
    const TextLayout& layout = m_field.layout();
    const TextLayout::Line& line = layout.lines()[layout.lineOf(m_caret)];
    // The colour of the character before the caret, which is also what typed text takes over.
    const QColor color(QRgb(*m_field.m_text.formatAt(m_caret - 1).color));
    const double width = std::max((line.ascent + line.descent) / 16, 1.0);
    painter.fillRect(
        QRectF(layout.caretX(m_caret) - width / 2, line.y, width, line.ascent + line.descent), color);
}
