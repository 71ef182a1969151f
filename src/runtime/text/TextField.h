#pragma once

#include "runtime/display/KeptPicture.h"
#include "runtime/display/Node.h"
#include "runtime/input/Input.h"
#include "runtime/text/TextLayout.h"

#include <QHash>

class TextEditor;

/// A box with a text. All measures are those of the present text, also right after it was set.
///
/// Its width and height are those of the box: writing them never stretches the letters. Text that is too long
/// for a single line hangs over the box; lines that don't fit below each other are hidden until they are
/// scrolled to.
class TextField : public Node, public TextInput {
public:
    static constexpr auto CHANGE = "change"; // the player changed the text

    /// Free room between the box and its text, on every side.
    static constexpr double MARGIN = 2;

    explicit TextField(double width = 100, double height = 100);
    ~TextField() override;

    /// Lines end with "\n". A new text has the default format throughout.
    const QString& text() const { return m_text.text(); }
    void setText(const QString& text);
    /// With the markup that `readHtml` knows.
    void setHtml(const QString& html);
    /// For `<span class="...">` in texts set from now on.
    void setClassFormat(const QString& className, const TextFormat& format) { m_classes[className] = format; }
    /// The links of the present text, in its order. What a tap on one does is up to the program.
    const std::vector<TextLink>& links() const { return m_text.links; }

    /// What text set from now on looks like. Members that aren't given stay as they are.
    const TextFormat& defaultFormat() const { return m_defaultFormat; }
    void setDefaultFormat(const TextFormat& format);
    /// What a part of the present text has in common; the default format if there is no text.
    TextFormat textFormat(std::optional<TextRange> part = {}) const;
    /// Changes the present text or a part of it.
    void setTextFormat(const TextFormat& format, std::optional<TextRange> part = {});
    /// Of the present text and of all text set from now on.
    void setTextColor(uint32_t color);

    bool wordWrap() const { return m_wordWrap; }
    void setWordWrap(bool on);
    /// A box that is as large as its text. It grows to the right or around its middle; with word wrap only
    /// its height follows.
    enum class AutoSize { None, Left, Center };
    AutoSize autoSize() const { return m_autoSize; }
    void setAutoSize(AutoSize autoSize);
    void setWidth(double width) override;
    void setHeight(double height) override;
    /// Keeps any text inside the box, and in the middle of its height: what is too large is drawn smaller,
    /// and what is still too long ends with "…". For captions, not for what is typed.
    void setFitted(bool on);

    /// None for no background, no border.
    void setBackgroundColor(std::optional<uint32_t> color) { set(m_background, color); }
    void setBorderColor(std::optional<uint32_t> color) { set(m_border, color); }

    /// The text is drawn once more behind itself, in that colour and so far below; 0 for no shadow.
    void setShadow(uint32_t color, double distance)
    {
        set(m_shadowColor, color);
        set(m_shadowDistance, distance);
    }

    /// The text's size, without the margin.
    double textWidth() const { return layout().width(); }
    double textHeight() const { return layout().height(); }
    /// At least one.
    int lineCount() const { return int(layout().lines().size()); }
    /// Places count from the text's upper left corner. An error if there is no such line.
    const TextLayout::Line& line(int number) const;
    QString lineText(int number) const;
    /// The line at a point of the field, or that of a character; -1 if there is none.
    int lineAt(QPointF point) const;
    int lineOf(int character) const;
    /// The box of a character in the field's coordinates; none outside the text.
    std::optional<QRectF> characterBox(int character) const;

    /// The first line shown, from 0 to `lastScrollLine`.
    int scrollLine() const;
    void setScrollLine(int line);
    int lastScrollLine() const;

    // What the player may do with the text. By default nothing.
    bool input() const;
    /// Writing, and selecting too.
    void setInput(bool on);
    bool selectable() const;
    /// Selecting, copying and scrolling.
    void setSelectable(bool on);
    /// Switched off, a tap on the field doesn't begin to write or select.
    void setFocusable(bool on) { m_focusable = on; }
    /// Whether Enter begins a new line.
    bool multiline() const { return m_multiline; }
    void setMultiline(bool on) { m_multiline = on; }
    /// Of what is typed, in 16-bit units; 0 for no limit.
    void setMaxLength(int length);
    /// Of what is typed: single characters and ranges such as "0-9"; null for all.
    void setAllowedCharacters(const QString& characters);
    TextRange selection() const;
    void select(TextRange range);

    bool takesFocus() const override;
    void focusIn() override;
    void focusOut() override;
    void typeText(const QString& text) override;
    void pressKey(const KeyEvent& key) override;
    void pressText(QPointF stagePosition, bool extend) override;
    void pressWord(QPointF stagePosition) override;
    void turnText(int notches) override;

    static void describe(Description& d);

protected:
    void drawSelf(QPainter&) const override;
    QRectF ownBounds() const override;
    QRectF paintedContent(const QTransform& toDevice) const override;

private:
    friend TextEditor;

    const TextLayout& layout() const;
    bool isFitted() const { return m_isFitted && m_autoSize == AutoSize::None; }
    void fit(const TextLayout::Box& box) const;
    void drawText(QPainter&) const;
    QPointF textOrigin() const;
    TextRange shownLines() const;
    void show(const StyledText& text);
    void textChanged();
    TextEditor& editor();
    void edit(TextRange range, const QString& text);
    void reveal(int character);

    StyledText m_text;
    TextFormat m_defaultFormat = TextFormat::plain();
    QHash<QString, TextFormat> m_classes;
    FinePicture m_picture;
    mutable std::unique_ptr<TextLayout> m_layout; // made when first asked for after a change
    QSizeF m_size;
    bool m_wordWrap = false;
    bool m_isFitted = false;
    AutoSize m_autoSize = AutoSize::None;
    std::optional<uint32_t> m_background, m_border;
    uint32_t m_shadowColor = 0;
    double m_shadowDistance = 0;
    int m_scrollLine = 0;
    double m_scrollX = 0; // only while somebody writes
    bool m_multiline = false;
    bool m_focusable = true;
    std::unique_ptr<TextEditor> m_editor; // only of fields that the player may touch
};
