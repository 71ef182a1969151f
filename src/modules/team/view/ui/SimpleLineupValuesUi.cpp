/*
 * Turns the values of a line-up into four numbers that count up or down in the texts of a borrowed
 * clip. setLineupValues lets the converter calculate each strength and hands it to a counter,
 * which writes to its own text through a callback. The texts for fans and the bonus badge are
 * looked up on each call and passed over if the clip lacks them. After dispose the clip is gone,
 * so setLineupValues must not be called any more.
 */
#include "modules/team/view/ui/SimpleLineupValuesUi.h"

#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"
#include "ui/utils/TextFitting.h"

// makeCounter reads m_clip and m_prefix, so both must stay declared above the counters.
SimpleLineupValuesUi::SimpleLineupValuesUi(
    const Ref<Clip>& clip, const LineupValuesConverter& converter, const QString& prefix)
    : m_clip(clip)
    , m_converter(converter)
    , m_prefix(prefix)
    , m_offense(makeCounter("Offense"))
    , m_defense(makeCounter("Defense"))
    , m_midfield(makeCounter("Midfield"))
    , m_strength(makeCounter("Strength"))
{
}

Ref<Counter> SimpleLineupValuesUi::makeCounter(const char* name)
{
    const auto field = m_clip->need<TextField>(m_prefix + name);
    const auto counter = make<Counter>();
    // Runs for the values in between too, so 41.6 shows as 42. The size is fitted each time,
    // because the number of digits can change on the way.
    counter->addCallbackTarget(
        [field](double value) { fitTextsize(*field, QString::number(roundHalfUp(value), 'f', 0)); });
    return counter;
}

// Null if the clip has no such child; callers have to test for it.
template <class T> Ref<T> SimpleLineupValuesUi::optional(const char* name) const
{
    return m_clip->child<T>(m_prefix + name);
}

void SimpleLineupValuesUi::setLineupValues(const Ref<LineupValuesVo>& values, bool animated)
{
    if (!values) {
        for (const auto& counter : { m_offense, m_defense, m_midfield, m_strength })
            counter->setValue(0);
        showFanBonus(false);
        return;
    }
    const auto show = [animated](Counter& counter, int value) {
        animated ? counter.countToValue(value) : counter.setValue(value);
    };
    show(*m_offense, m_converter.calculateOffense(*values));
    show(*m_defense, m_converter.calculateDefense(*values));
    show(*m_midfield, m_converter.calculateMidfield(*values));
    show(*m_strength, m_converter.calculateTeamValue(*values));
    if (const auto label = optional<TextField>("FansLabel"))
        label->setText(_("fans"));
    if (const auto fans = optional<TextField>("Fans"))
        fans->setText(QString::number(values->fans));
    showFanBonus(values->fanBonus > 0);
}

void SimpleLineupValuesUi::showFanBonus(bool shown) const
{
    const auto badge = optional<Clip>("FanBonus");
    if (!badge)
        return;
    badge->setVisible(shown);
    badge->write("labelFanBonus", _("Fan Bonus"));
    badge->write("fanBonus", "");
}

void SimpleLineupValuesUi::dispose()
{
    for (const auto& counter : { m_offense, m_defense, m_midfield, m_strength })
        counter->dispose();
    // Only the reference is dropped, as the clip belongs to another view.
    m_clip = nullptr;
}
