/*
 * Turns the values of a line-up and the morale of a team into two round meters, their percent
 * labels and two buy buttons. A value goes to a counter, which passes its steps to a meter, whose
 * callback writes the label. The two setters are independent: one serves freshness and strengths,
 * the other morale.
 */
#include "modules/team/view/ui/TeamValuesUi.h"

#include "runtime/core/Reading.h"

namespace {

// The lambda holds a bare pointer to the clip, which stays valid as long as the owner's `m_clip`
// does. The label is a bare pointer too, so pass a string literal.
RadialProgressRenderer::StepCallback writePercent(
    TeamValuesUi* owner, const Ref<Clip>& clip, const char* label)
{
    return { owner,
        [clip = &*clip, label](int, int percent) { clip->write(label, QString("%1%").arg(percent)); } };
}

} // namespace

TeamValuesUi::TeamValuesUi(const Ref<Clip>& clip, const LineupValuesConverter& converter)
    : m_clip(clip)
    , m_freshnessMeter(m_widgets.add<RadialProgressRenderer>(
          clip->need("freshness"), writePercent(this, clip, "freshnessLabel"), QStringList { "freshness" }))
    , m_moraleMeter(m_widgets.add<RadialProgressRenderer>(clip->need("moral"),
          writePercent(this, clip, "moralLabel"), QStringList { "moral_good", "moral_medium", "moral_bad" }))
    , m_freshness(makeCounter(m_freshnessMeter))
    , m_morale(makeCounter(m_moraleMeter))
    , m_buyFreshness(m_widgets.add<Button>(clip->need("btnBuyFreshness"), "+"))
    , m_buyMorale(m_widgets.add<Button>(clip->need("btnBuyMorale"), "+"))
    , m_strengths(m_widgets.add<SimpleLineupValuesUi>(clip, converter, "label"))
{
    clip->write("freshnessLabel", "100%"); // where the meters begin
    clip->write("moralLabel", "100%");
}

// Uses `m_widgets` and a finished meter, so both must be declared before the counters.
Ref<Counter> TeamValuesUi::makeCounter(const Ref<RadialProgressRenderer>& meter)
{
    const auto counter = m_widgets.add<Counter>();
    counter->addCallbackTarget(
        { &*meter, [meter = &*meter](double value) { meter->setProgress(toInt(value)); } });
    return counter;
}

void TeamValuesUi::count(Counter& counter, double value, bool isAnimated)
{
    isAnimated ? counter.countToValue(value) : counter.setValue(value);
}

void TeamValuesUi::setLineupValues(const Ref<LineupValuesVo>& values, bool isAnimated, bool isLocked)
{
    m_strengths->setLineupValues(values, isAnimated);
    // `freshness` is a sum over the players: 1099 for 11 players gives 99.9, which still shows the
    // button. Without values or players the average is 0, but the button is hidden.
    const double average
        = values && values->numPlayers > 0 ? double(values->freshness) / values->numPlayers : 0;
    count(*m_freshness, average, isAnimated);
    m_buyFreshness->setVisible(values && values->numPlayers > 0 && average < 100 && !isLocked);
}

// The team must not be null, unlike the values above.
void TeamValuesUi::setTeam(const Ref<TeamVO>& team, bool isAnimated, bool isLocked)
{
    count(*m_morale, team->morale, isAnimated);
    m_buyMorale->setVisible(team->morale < 100 && !isLocked);
}
