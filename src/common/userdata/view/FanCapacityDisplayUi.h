#pragma once

#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// Shows how many fans a club has and how many find a seat, with help for both.
class FanCapacityDisplayUi : public Object {
public:
    FanCapacityDisplayUi();

    Signal<Ref<Button>, PointerEvent&>& helpFansSignal() { return m_helpFans->clickSignal; }
    Signal<Ref<Button>, PointerEvent&>& helpStadiumSignal() { return m_helpStadium->clickSignal; }

    void setFans(int fans, int capacity);

    /// Its origin lies at the right edge.
    const Ref<Clip>& displayObject() const { return m_clip; }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<Button> m_helpFans, m_helpStadium;
};
