#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/Callback.h"
#include "ui/components/AbstractRenderer.h"

/// A round meter from 0 to 100 % that moves to a new value by one in each frame.
class RadialProgressRenderer : public AbstractRenderer {
public:
    /// After each step: 0, which once was a colour, and the percentage now shown.
    using StepCallback = Callback<int, int>;

    /// Starts at 100. With icons it shows one of them, by the level of the value, in place of the number.
    explicit RadialProgressRenderer(
        const Ref<Clip>& meter, const StepCallback& onStep = {}, const QStringList& icons = {});

    void setProgress(int percent);
    void dispose() override;

private:
    void step();
    void show(int percent);

    Ref<Clip> m_meter;
    StepCallback m_onStep;
    QStringList m_icons;
    int m_progress = 100;
};
