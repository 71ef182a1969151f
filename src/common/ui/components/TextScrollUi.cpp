/*
 * Scrolls a text by moving a window of the field's first size over it. Setting the text and, in an
 * input field, changing it lead to layout, which measures anew and reports the overflow. The wheel
 * is only reported; scrollTo does the moving.
 */
#include "common/ui/components/TextScrollUi.h"

TextScrollUi::TextScrollUi(const Ref<TextField>& field)
    : AbstractRenderer(field)
    , m_field(field)
    , m_initialPosition(field->x(), field->y())
    , m_window(0, 0, field->width(), field->height())
{
    field->on(PointerEvent::WHEEL, this, &TextScrollUi::turnWheel, { .priority = 999999 });
    if (field->input())
        field->on(TextField::CHANGE, this, &TextScrollUi::layout);
}

void TextScrollUi::render(const Value& text)
{
    m_field->setText(text.to<QString>());
    layout();
}

void TextScrollUi::layout()
{
    const int lines = m_field->lineCount();
    if (lines == m_lines)
        return;
    const double lineHeight = m_field->line(0).height;
    // Both values feed overflow(), so they are set before the window is limited by it. Ten lines
    // of 20 in a box of 150 make 200, an overflow of 50 and a step of 0.1.
    m_lines = lines;
    m_contentHeight = lineHeight * lines;
    m_field->setHeight(lineHeight * (lines + 1));
    m_window.moveTop(std::clamp(m_window.top(), 0.0, std::max(overflow(), 0.0)));
    m_field->setScrollRect(overflow() > 0 ? std::optional(m_window) : std::nullopt);
    m_field->setPosition(m_initialPosition.x(), m_initialPosition.y());
    contentOverflowChangeSignal.dispatch(0, overflow(), 1, 1.0 / lines);
}

void TextScrollUi::scrollTo(double, double y)
{
    if (m_lines == 0 || overflow() <= 0)
        return;
    // With an overflow of 50, a y of 0.5 moves the window to 25; a fraction is cut off.
    m_window.moveTop(std::trunc(overflow() * y));
    m_field->setScrollRect(m_window);
}

void TextScrollUi::turnWheel(PointerEvent& event)
{
    if (overflow() <= 0)
        return;
    event.preventDefault(); // the field would scroll by itself
    mouseWheelSignal.dispatch(event.wheel);
}

void TextScrollUi::dispose()
{
    contentOverflowChangeSignal.removeAll();
    scrollSignal.removeAll();
    m_field->off(this);
    m_field->setScrollRect({});
    m_field->setHeight(m_window.height());
    m_field->setPosition(m_initialPosition.x(), m_initialPosition.y());
    m_lines = 0;
    AbstractRenderer::dispose();
}
