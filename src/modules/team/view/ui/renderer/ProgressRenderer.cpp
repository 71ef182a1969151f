/*
 * Turns a number into a frame of a bar clip, as a share of the maximum fixed at construction.
 */
#include "modules/team/view/ui/renderer/ProgressRenderer.h"

#include "runtime/core/Reading.h"
#include "runtime/text/TextField.h"

ProgressRenderer::ProgressRenderer(const Ref<Clip>& bar, double maximum, const QString& label)
    : AbstractRenderer(bar)
    , m_maximum(maximum)
{
    setLabel(label);
}

void ProgressRenderer::setLabel(const QString& label)
{
    if (const auto field = displayObject().as<Clip>()->child<TextField>("label"))
        field->setText(label);
}

void ProgressRenderer::render(const Value& data)
{
    const auto bar = displayObject().as<Clip>();
    const double number = plainNumber(data);
    // Data that isn't a number counts as 0 and gives frame 1. With 40 frames and a maximum of 100,
    // 25 gives 0.25 * 40 + 1 = frame 11.
    const double share = std::isnan(number) ? 0 : number / m_maximum;
    bar->goToAndStop(toInt(roundHalfUp(share * bar->totalFrames() + 1)));
}
