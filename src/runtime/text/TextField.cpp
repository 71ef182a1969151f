#include "runtime/text/TextField.h"

#include "runtime/display/Container.h"
#include "runtime/text/Html.h"

#include <QPainter>

TextField::TextField(double width, double height)
    : m_size(width, height)
{
}

void TextField::describe(Description& d)
{
    Node::describe(d);
    d.property("text", &TextField::text, &TextField::setText);
}

void TextField::setText(const QString& text) { show({ text, m_defaultFormat }); }

void TextField::setHtml(const QString& html) { show(readHtml(html, m_defaultFormat, m_classes)); }

void TextField::show(const StyledText& text)
{
    if (m_text == text)
        return;
    m_text = text;
    textChanged();
}

void TextField::setDefaultFormat(const TextFormat& format)
{
    m_defaultFormat.apply(format);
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
    m_size.setWidth(scaleX() == 0 ? width : width / std::abs(scaleX()));
    textChanged();
}

void TextField::setHeight(double height)
{
    m_size.setHeight(scaleY() == 0 ? height : height / std::abs(scaleY()));
    changed();
}

void TextField::textChanged()
{
    m_layout.reset();
    if (m_autoSize == AutoSize::Center && !m_wordWrap) {
        const double width = textWidth() + 2 * MARGIN;
        setX(x() + (m_size.width() - width) / 2 * scaleX());
        m_size.setWidth(width);
    }
    changed();
}

const TextLayout& TextField::layout() const
{
    if (!m_layout) {
        TextLayout::Box box { .wraps = m_wordWrap };
        if (m_wordWrap || m_autoSize == AutoSize::None)
            box.width = m_size.width() - 2 * MARGIN;
        m_layout = std::make_unique<TextLayout>(m_text, box);
    }
    return *m_layout;
}

QRectF TextField::ownBounds() const
{
    QSizeF size = m_size;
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
QPointF TextField::textOrigin() const { return { MARGIN, MARGIN - line(scrollLine()).y }; }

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

void TextField::drawSelf(QPainter& painter) const
{
    const QRectF box = ownBounds();
    if (m_background)
        painter.fillRect(box, QColor(QRgb(*m_background)));
    if (m_border) {
        painter.setPen(QColor(QRgb(*m_border)));
        painter.setBrush(Qt::NoBrush);
        painter.drawRect(box.adjusted(0.5, 0.5, -0.5, -0.5));
    }
    if (text().isEmpty())
        return;
    // A line belongs to the picture if its baseline fits, since art leaves little room below the last one.
    const QPointF origin = textOrigin();
    TextRange shown { scrollLine(), scrollLine() + 1 };
    while (shown.end < lineCount() && origin.y() + line(shown.end).baseline() <= box.height())
        ++shown.end;
    painter.translate(origin);
    layout().draw(painter, shown);
}
