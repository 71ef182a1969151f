/*
 * Moves a round meter one percent per frame towards a target. `setProgress` stores the target and
 * starts listening to frames; `step` reads the present value back from the clip's frame and stops
 * listening on arrival.
 */
#include "modules/team/view/ui/renderer/RadialProgressRenderer.h"

#include "modules/team/view/ui/utils/PlayerState.h"
#include "runtime/text/TextField.h"

RadialProgressRenderer::RadialProgressRenderer(
    const Ref<Clip>& meter, const StepCallback& onStep, const QStringList& icons)
    : AbstractRenderer(meter)
    , m_meter(meter)
    , m_onStep(onStep)
    , m_icons(icons)
{
    m_meter->need<TextField>("freshness")->setVisible(icons.isEmpty());
    m_meter->need("iconMc")->setVisible(!icons.isEmpty());
    show(m_progress);
}

void RadialProgressRenderer::setProgress(int percent)
{
    // Percentages outside 0 to 100 would have no frame and `step` would never arrive.
    percent = std::clamp(percent, 0, 100);
    if (m_meter && std::exchange(m_progress, percent) != percent)
        m_meter->on(Node::ENTER_FRAME, this, &RadialProgressRenderer::step);
}

void RadialProgressRenderer::step()
{
    // Frame 1 is 100 % and frame 101 is 0 %, so the way from 100 to 98 leads over frame 2 to frame
    // 3.
    const int shown = 101 - m_meter->currentFrame(); // the first frame is 100 %
    if (shown == m_progress)
        return m_meter->off(Node::ENTER_FRAME, this, &RadialProgressRenderer::step);
    const int percent = shown + (shown < m_progress ? 1 : -1);
    m_meter->goToAndStop(101 - percent);
    show(percent);
    m_onStep(0, percent);
}

void RadialProgressRenderer::show(int percent)
{
    // The remainder keeps the index valid when there are fewer icons than levels.
    const int level = getMappedPlayerValue(percent);
    if (m_icons.isEmpty())
        m_meter->write("freshness", QString::number(percent));
    else
        m_meter->need("iconMc")->goToAndStop(m_icons[level % m_icons.size()]);
    for (const char* bar : { "middle", "leftBar", "rightBar" })
        m_meter->need(bar)->goToAndStop(level + 1);
}

void RadialProgressRenderer::dispose()
{
    if (m_meter)
        m_meter->off(this);
    // A null meter makes later calls of `setProgress` do nothing.
    m_meter = nullptr;
    m_onStep = {};
    AbstractRenderer::dispose();
}
