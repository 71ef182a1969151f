#pragma once

#include "ui/components/SliderUi.h"
#include "ui/components/Widgets.h"

/// The sliders of a team's tactics, with what they bring, on the clip `TeamTactics`.
class TacticsUi : public Object {
public:
    explicit TacticsUi(const Ref<Clip>& clip);

    // The new value, from 0 to 1; see `SliderUi`.
    Signal<double>& hardnessSliderSignal() const { return m_hardness->changeSignal; }
    Signal<double>& alignmentSliderSignal() const { return m_alignment->changeSignal; }

    /// Hardness: 0 to 100. Alignment: -100 (defensive) to 100 (offensive).
    void setTacticalData(double hardness, double alignment);

    double hardnessSliderValue() const { return m_hardness->value(); }
    double alignmentSliderValue() const { return m_alignment->value(); }
    bool isChanging() const { return m_hardness->isDragged() || m_alignment->isDragged(); }
    void dispose() { m_widgets.end(); }

private:
    const Ref<Clip> m_clip;
    Widgets m_widgets;
    const Ref<SliderUi> m_hardness, m_alignment;
};
