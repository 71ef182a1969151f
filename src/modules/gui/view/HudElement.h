#pragma once

#include "common/ui/layout/InterfaceLayout.h"

/// A part of the HUD: it keeps to its edge of the screen, and leaves over it when something covers the
/// stadium.
///
/// How it moves is told by the body of the notification: from 1 on it slides, else it jumps.
class HudElement : public Object {
public:
    /// `away` is where it goes, from its place, in design pixels.
    HudElement(const Ref<InterfaceLayout>& layout, QPointF away)
        : m_layout(layout)
        , m_away(away)
    {
    }
    ~HudElement() override { m_layout->dispose(); }

    void fadeOut(const Value& body) { m_layout->fadeTo(m_away, switchOf(body), { this, &HudElement::hide }); }
    void fadeIn(const Value& body)
    {
        m_layout->displayObject()->setVisible(true);
        m_layout->fadeTo({}, switchOf(body));
    }
    void hide() { m_layout->displayObject()->setVisible(false); }

private:
    static double switchOf(const Value& body) { return body.isNumber() ? body.to<double>() : 0; }

    const Ref<InterfaceLayout> m_layout;
    const QPointF m_away;
};
