#pragma once

#include "runtime/core/Object.h"

#include <QString>

#include <array>

// Moments and spans as texts for the player. All times are milliseconds. A view keeps its formatter, which
// builds a new text only when the shown fields change: countdowns ask on every frame.

/// "01:05:07" for a span; with `localClock`, the local time of day of a moment.
class TimeFormatter {
public:
    QString formatTime(double milliseconds, bool localClock = false, bool withSeconds = true);

private:
    std::array<int, 4> m_shown {};
    QString m_text;
};

/// "05.03.2014", or "05.03.2014 at 07:08:09".
class DateFormatter {
public:
    QString formatDate(double moment, bool universal = false, bool withTime = false, bool withSeconds = true);

private:
    TimeFormatter m_time;
};

/// A whole number, rounded up, and one unit: "2 minutes", or "2 min.".
class DurationFormatter {
public:
    QString formatDuration(double milliseconds, bool shortUnit = false);

private:
    double m_shownValue = 0;
    int m_shownUnit = -1;
    QString m_text;
};

/// The same, built anew on every call.
QString formatDuration(double milliseconds, bool shortUnit = false);

/// "02:05:09" for the time that is left; the hours go on beyond a day. What has passed begins with "-".
QString formatCountdown(double milliseconds);

/// "2 hours" in milliseconds. Knows days, hours, minutes and seconds, in the plural; anything else is 0.
int parseTimeIntervallString(const QString& text);
