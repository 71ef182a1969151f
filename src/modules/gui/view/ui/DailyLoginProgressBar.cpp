/*
 * Shows one step of logins as a bar that fills from the previous step's days to its own; setStep
 * has to come before the count, which is measured against both.
 */
#include "modules/gui/view/ui/DailyLoginProgressBar.h"

#include "modules/main/util/StringUtils.h"
#include "runtime/core/Reading.h"
#include "runtime/locale/Texts.h"

void DailyLoginProgressBar::setStep(const Value& step, int daysBefore)
{
    m_daysBefore = daysBefore;
    m_days = readInteger(readMember(step, "days"));
    displayObject()->write("label2", readMember(step, "name").to<QString>());
}

void DailyLoginProgressBar::setCount(int count)
{
    const int span = m_days - m_daysBefore, countInStep = count - m_daysBefore;
    // With 3 days before, 7 days and a count of 5 this is 2 / 4 = 0.5, and the label reads "5/7
    // days".
    setProgress(countInStep >= span ? 1 : double(countInStep) / span);
    displayObject()->write("label", (count < m_days ? QString::number(count) + "/" : QString()) + daysText());
}

void DailyLoginProgressBar::showDaysOnly() { displayObject()->write("label", daysText()); }

QString DailyLoginProgressBar::daysText() const
{
    return StringUtils::replace(m_days == 1 ? _("%1$s day") : _("%1$s days"), { m_days });
}
