#pragma once

#include "modules/gui/view/ui/ProgressBar.h"

/// How far the player is on the way from one login step to the next.
class DailyLoginProgressBar : public ProgressBar {
public:
    using ProgressBar::ProgressBar;

    /// A step of the backend, and the days that the one before it took.
    void setStep(const Value& step, int daysBefore);
    int days() const { return m_days; }
    bool isReached() const { return progress() == 1 && m_days != m_daysBefore; }

    /// The days on which the player came.
    void setCount(int count);
    /// Tells only how long the step is, for one that isn't its turn yet.
    void showDaysOnly();

private:
    QString daysText() const;

    int m_days = 0;
    int m_daysBefore = 0;
};
