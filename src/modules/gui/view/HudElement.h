#pragma once

#include "common/ui/layout/InterfaceLayout.h"
#include "runtime/core/Reading.h"

/// A part of the HUD: it keeps to its edge of the screen, and leaves over it when something covers the
/// stadium.
///
/// The notification's body tells how long that takes: below 1 it jumps, else it slides.
class HudElement : public Object {
public:
    /// `away` is where it goes, from its place, in design pixels.
    HudElement(const Ref<InterfaceLayout>& layout, QPointF away)
        : m_layout(layout)
        , m_away(away)
    {
    }
    ~HudElement() override { m_layout->dispose(); }

    void fadeOut(const Value& body)
    {
        m_layout->fadeTo(m_away, readNumber(body), { this, &HudElement::hide });
    }
    void fadeIn(const Value& body)
    {
        m_layout->displayObject()->setVisible(true);
        m_layout->fadeTo({}, readNumber(body));
    }
    void hide() { m_layout->displayObject()->setVisible(false); }

private:
    const Ref<InterfaceLayout> m_layout;
    const QPointF m_away;
};
