#pragma once

#include "runtime/clip/Clip.h"
#include "ui/components/AbstractRenderer.h"

/// A bar that shows a number by its frames: the first one for 0, the last one for the maximum.
class ProgressRenderer : public AbstractRenderer {
public:
    /// The label is written into the bar's child `label`, if it has one.
    explicit ProgressRenderer(const Ref<Clip>& bar, double maximum = 100, const QString& label = {});

    void setLabel(const QString& label);

protected:
    void render(const Value& number) override;

private:
    const double m_maximum;
};
