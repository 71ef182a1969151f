/*
 * Declares a view that draws into a clip handed in by its creator instead of making one. Its
 * setters feed counters that drive the meters, while clicks on the two buy buttons go straight out
 * through the signals; the class itself buys nothing.
 */
#pragma once

#include "common/utils/number/Counter.h"
#include "modules/team/model/vo/TeamVO.h"
#include "modules/team/view/ui/SimpleLineupValuesUi.h"
#include "modules/team/view/ui/renderer/RadialProgressRenderer.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

/// Freshness, morale and strengths of a line-up, with buttons that buy back what is missing.
class TeamValuesUi : public Object {
public:
    TeamValuesUi(const Ref<Clip>& clip, const LineupValuesConverter& converter);

    using ClickSignal = decltype(Button::clickSignal);
    ClickSignal& refreshSignal() const { return m_buyFreshness->clickSignal; }
    ClickSignal& remoralizeSignal() const { return m_buyMorale->clickSignal; }

    // Nothing is for sale for a locked team.
    void setLineupValues(const Ref<LineupValuesVo>& values, bool isAnimated = true, bool isLocked = false);
    // Sets morale and its button; freshness comes with `setLineupValues`.
    void setTeam(const Ref<TeamVO>& team, bool isAnimated = true, bool isLocked = false);

private:
    Ref<Counter> makeCounter(const Ref<RadialProgressRenderer>& meter);
    static void count(Counter& counter, double value, bool isAnimated);

    const Ref<Clip> m_clip;
    Widgets m_widgets;
    // Initialization follows this order: the meters need `m_widgets`, and the counters need the
    // meters.
    const Ref<RadialProgressRenderer> m_freshnessMeter, m_moraleMeter;
    const Ref<Counter> m_freshness, m_morale;
    const Ref<Button> m_buyFreshness, m_buyMorale;
    const Ref<SimpleLineupValuesUi> m_strengths;
};
