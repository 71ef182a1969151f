/*
 * Lays a text out in the middle of its box when its look is first asked for, and keeps the result
 * until a setter drops it. A registered bitmap font gives lines that drawContent() draws one by
 * one; otherwise a classic text field is made, which paints itself. Bounds and drawing share this
 * one layout.
 */
#include "runtime/gpu/TextField.h"

#include <QPainter>

namespace gpu {

TextField::TextField(
    int width, int height, const QString& text, const QString& font, double size, uint32_t color, bool bold)
    : m_box(width, height)
    , m_text(text)
    , m_font(font)
    , m_fontSize(size)
    , m_color(color)
    , m_bold(bold)
{
}

QRectF TextField::textBounds() const { return shown().bounds; }

const TextField::Shown& TextField::shown() const
{
    if (!m_shown) {
        m_shown = std::make_unique<Shown>();
        if (const auto font = BitmapFont::named(m_font))
            layOut(*m_shown, font);
        else
            layOutField(*m_shown);
    }
    return *m_shown;
}

void TextField::layOut(Shown& shown, const Ref<BitmapFont>& font) const
{
    const double size = scale(*font);
    const double lineHeight = font->lineHeight() * size;
    // Set before the early return, because drawContent() needs a font wherever there is no field.
    shown.font = font;
    if (size <= 0)
        return;
    shown.lines = font->lines(m_text, m_box.width() / size);
    // Lines that don't fit whole are cut off at the end, but one always stays: a box 50 high holds
    // three lines of 16, and so does one of 48.
    const size_t fitting = size_t(std::max(1.0, std::floor(m_box.height() / lineHeight)));
    if (shown.lines.size() > fitting)
        shown.lines.resize(fitting);

    double width = 0;
    for (const auto& line : shown.lines)
        width = std::max(width, line.width * size);
    const double height = lineHeight * double(shown.lines.size());
    shown.bounds = { (m_box.width() - width) / 2, (m_box.height() - height) / 2, width, height };
}

void TextField::layOutField(Shown& shown) const
{
    const auto field = make<::TextField>(m_box.width(), m_box.height());
    field->setWordWrap(true);
    // A subclass can still change the word wrap here, but the format and the text are set after
    // it.
    prepare(*field);
    field->setDefaultFormat(
        { .font = m_font, .size = m_fontSize, .color = m_color, .bold = m_bold, .align = TextAlign::Center });
    field->setText(m_text);

    const double margin = ::TextField::MARGIN;
    double left = m_box.width();
    for (int i = 0; i < field->lineCount(); ++i)
        left = std::min(left, margin + field->line(i).x);
    // A text taller than the box starts at its top instead of above it. The field keeps a margin
    // over its first line, so it is moved up by as much.
    const double top = std::max(0.0, (m_box.height() - field->textHeight()) / 2);
    field->setY(top - margin);
    shown.field = field;
    shown.bounds = { left, top, field->textWidth(), field->textHeight() };
}

void TextField::drawContent(QPainter& painter, const QTransform& global, double alpha) const
{
    const Shown& shown = this->shown();
    if (shown.field) {
        shown.field->paint(painter, global, alpha);
        return;
    }
    const double size = scale(*shown.font);
    painter.setOpacity(alpha);
    double y = shown.bounds.y();
    for (const auto& line : shown.lines) {
        // From the font's units to the box, then to the device. Each line is centred by its own
        // width, while the bounds follow the widest.
        painter.setWorldTransform(QTransform::fromScale(size, size)
            * QTransform::fromTranslate((m_box.width() - line.width * size) / 2, y) * global);
        shown.font->draw(painter, line.text, m_color);
        y += shown.font->lineHeight() * size;
    }
}

} // namespace gpu
