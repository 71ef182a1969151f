#pragma once

#include "runtime/input/PointerEvent.h"
#include "runtime/text/TextField.h"
#include "ui/components/AbstractRenderer.h"

/// Lets a text scroll in the box of its field, and tells a scroll bar what a list would tell it. The item is
/// the text.
class TextScrollUi : public AbstractRenderer {
public:
    explicit TextScrollUi(const Ref<TextField>& field);

    Signal<double, double> scrollSignal; // never told: the text moves only when it is told to
    /// Overflow and step on both axes, when the number of lines has changed.
    Signal<double, double, double, double> contentOverflowChangeSignal;
    Signal<int> mouseWheelSignal; // notches

    /// To a position from 0 to 1; the text doesn't move sideways.
    void scrollTo(double x, double y);
    QPointF contentOverflow() const { return { 0, overflow() }; }
    QPointF scrollStep() const { return { 1, 1.0 / m_field->lineCount() }; }
    QPointF initialPosition() const { return m_initialPosition; }

    void dispose() override;

protected:
    void render(const Value& text) override;

private:
    double overflow() const { return m_lines > 0 ? m_contentHeight - m_window.height() : 0; }
    void layout();
    void turnWheel(PointerEvent& event);

    const Ref<TextField> m_field;
    const QPointF m_initialPosition;
    QRectF m_window;
    double m_contentHeight = 0;
    int m_lines = 0; // at the last layout
};
