/*
 * Turns milliseconds into text for clocks, dates, spans and countdowns, and reads spans such as "2
 * days" back into milliseconds. TimeFormatter and DurationFormatter remember their last text and
 * build it again only when the values behind it change. DateFormatter uses a TimeFormatter for the
 * time of day.
 */
#include "common/utils/date/Formatters.h"

#include "modules/main/util/StringUtils.h"
#include "runtime/data/Date.h"
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

namespace {

constexpr double MINUTE = 60'000;
constexpr double LAST_MOMENT = 8.64e15; // no date is later

/// Universal less local time, as it was when first asked for.
double timeZoneOffset()
{
    static const int minutes = Date(Clock::get().wallTime()).timezoneOffset();
    return minutes * MINUTE;
}

QString twoDigits(int number)
{
    return number >= 0 && number < 10 ? "0" + QString::number(number) : QString::number(number);
}

/// The largest unit that the span fills once, and how many of it.
std::pair<int, double> unitOf(double milliseconds)
{
    double value = milliseconds / 1000;
    int unit = 0;
    // 90,000 ms are 90 seconds, then 1.5 minutes, where it stops. Hours are the last unit, so two
    // days stay 48.
    for (; unit < 2 && !(value < 60); ++unit)
        value /= 60;
    return { unit, value };
}

QString durationText(int unit, double value, bool shortUnit)
{
    // Rounded up, so those 1.5 minutes read "2 minutes" and a span doesn't show 0 before it is
    // over.
    const int count = toInt(std::ceil(value));
    const QString shortWords[] = { _("sec."), _("min."), _("h.") };
    const QString longWords[][2] = {
        { _("second"), _("seconds") },
        { _("minute"), _("minutes") },
        { _("hour"), _("hours") },
    };
    return QString::number(count) + " "
        + (shortUnit ? shortWords[unit] : longWords[unit][count == 1 ? 0 : 1]);
}

} // namespace

QString TimeFormatter::formatTime(double milliseconds, bool localClock, bool withSeconds)
{
    // Whole seconds in 64 bits: moments don't fit a smaller number. What has just run out shows as 0.
    double time = localClock ? milliseconds - timeZoneOffset() : std::max(0.0, milliseconds);
    // Written so that NaN fails the test as well and becomes 0, since it can't be turned into a
    // whole number.
    if (!(std::abs(time) <= LAST_MOMENT))
        time = 0;
    // 61,500 ms give 62 seconds, shown as 00:01:02. The hours below start again after 24, which
    // turns a moment into a time of day.
    const auto total = qint64(std::ceil(time / 1000));
    const std::array<int, 4> fields { int(total / 3600 % 24), int(total / 60 % 60), int(total % 60),
        withSeconds };
    // withSeconds is among the compared fields, because the same time has another text without
    // seconds.
    if (m_text.isNull() || fields != m_shown) {
        m_shown = fields;
        m_text = withSeconds
            ? StringUtils::replace(
                _("%1$s:%2$s:%3$s"), { twoDigits(fields[0]), twoDigits(fields[1]), twoDigits(fields[2]) })
            : StringUtils::replace(_("%1$s:%2$s"), { twoDigits(fields[0]), twoDigits(fields[1]) });
    }
    return m_text;
}

QString DateFormatter::formatDate(double moment, bool universal, bool withTime, bool withSeconds)
{
    if (std::isnan(moment))
        throw Error("unsupported date format given");
    // local() takes the offset off again, so adding it first leaves universal time. One hour east
    // of Greenwich the offset is -60: 12:00 becomes 11:00, which local() reads as 12:00.
    const double shown = universal ? moment + Date(moment).timezoneOffset() * MINUTE : moment;
    const Date::Fields fields = Date(shown).local();
    const QString day = twoDigits(fields.day), month = twoDigits(fields.month + 1);
    if (!withTime)
        return StringUtils::replace(_("%1$s.%2$s.%3$s"), { day, month, fields.year });
    return StringUtils::replace(_("%1$s.%2$s.%3$s at %4$s"),
        { day, month, fields.year, m_time.formatTime(shown, true, withSeconds) });
}

QString DurationFormatter::formatDuration(double milliseconds, bool shortUnit)
{
    const auto [unit, value] = unitOf(milliseconds);
    // Adding 3 tells short words from long ones, so that switching between them doesn't return the
    // former text.
    const int shown = shortUnit ? unit + 3 : unit;
    if (shown != m_shownUnit || value != m_shownValue) {
        m_shownUnit = shown;
        m_shownValue = value;
        m_text = durationText(unit, value, shortUnit);
    }
    return m_text;
}

QString formatDuration(double milliseconds, bool shortUnit)
{
    return DurationFormatter().formatDuration(milliseconds, shortUnit);
}

QString formatCountdown(double milliseconds)
{
    const auto seconds = qint64(std::floor(milliseconds / 1000));
    // Rounding down keeps the rest between 0 and 3599, even below zero. 3,725,900 ms are 3725
    // seconds: 1 hour and a rest of 125, shown as 01:02:05.
    const auto hours = qint64(std::floor(seconds / 3600.));
    const int rest = int(seconds - hours * 3600);
    return QString("%1:%2:%3").arg(twoDigits(int(hours)), twoDigits(rest / 60), twoDigits(rest % 60));
}

// The number stands before the first space and the unit after it: "2 days" gives 172,800,000, "30
// days" the largest int. A word that isn't in the table gives 0.
int parseTimeIntervallString(const QString& text)
{
    static const std::pair<const char*, double> units[]
        = { { "days", 86'400'000 }, { "hours", 3'600'000 }, { "minutes", 60'000 }, { "seconds", 1'000 } };
    const QString word = text.section(' ', 1, 1).toLower();
    for (const auto& [unit, length] : units)
        if (word == unit) // longer than 24 days doesn't fit: the longest that does
            return int(std::clamp(readNumber(text.section(' ', 0, 0)) * length, -2147483648.0, 2147483647.0));
    return 0;
}
