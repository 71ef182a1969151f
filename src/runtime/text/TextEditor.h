#pragma once

#include "runtime/text/StyledText.h"
#include "runtime/time/Clock.h"

#include <QPointF>
#include <QTextBoundaryFinder>

class KeyEvent;
class QPainter;
class TextField;

/// Caret, selection and keys of a field that the player writes in or copies from.
class TextEditor {
public:
    explicit TextEditor(TextField& field);
    ~TextEditor();

    bool writable = false;
    bool selectable = false;
    int maxLength = 0; // in 16-bit units; 0 for no limit
    QString allowedCharacters; // single ones and ranges such as "0-9"; null for all

    int caret() const { return m_caret; }
    TextRange selection() const { return { std::min(m_anchor, m_caret), std::max(m_anchor, m_caret) }; }
    void select(int anchor, int caret);
    /// The program set another text.
    void textReplaced();

    void focusIn();
    void focusOut();
    void typeText(const QString& text);
    void pressKey(const KeyEvent& key);
    /// At a point of the text.
    void press(QPointF point, bool extend);
    void pressWord(QPointF point);

    /// In the text's coordinates.
    void drawSelection(QPainter& painter) const;
    void drawCaret(QPainter& painter) const;

private:
    QString accepted(const QString& text) const;
    void replaceSelection(const QString& text);
    void erase(int direction, bool wholeWord);
    void useClipboard(int keyCode);
    TextRange wordAt(QPointF point) const;
    void selectWords(TextRange first, TextRange last);
    int neighbour(QTextBoundaryFinder::BoundaryType unit, int direction) const;
    std::optional<int> target(const KeyEvent& key) const;
    std::optional<int> inNextLine(int direction) const;
    void blink();
    void restartBlinking();

    TextField& m_field;
    int m_anchor = 0; // where the selection began
    int m_caret = 0;
    std::optional<TextRange> m_word; // selected by a double click: a drag adds whole words to it
    bool m_focused = false;
    bool m_caretShown = false;
    Clock::Ticket m_blinking = 0;
};
