/*
 * Turns dates into text by a pattern and reads them back from texts with fixed positions. format()
 * walks the pattern, and fill() tells it both the text for a run of letters and how many of them
 * that used up. The readers cut out parts by position and hand them to the date as local fields,
 * where months count from 0. Wherever the present is needed it comes from the clock's wall time.
 */
#include "stdlib/utils/DateUtils.h"

#include "runtime/core/Value.h"
#include "runtime/time/Clock.h"

#include <QRegularExpression>

namespace DateUtils {

// fill() looks names up by index without a check, so a list put in here needs as many entries, in
// the same order.
QStringList monthNameShort { "Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov",
    "Dec" };
QStringList monthNameLong { "January", "February", "March", "April", "May", "June", "July", "August",
    "September", "October", "November", "December" };
QStringList dayNameShort { "Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat" };
QStringList dayNameLong { "Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday" };

namespace {

    // Case matters: M is the month and m the minute. The a has no case of its own in fill() and
    // ends in the default.
    constexpr QStringView TOKENS = u"yHhMmsda";

    QString padded(double number) { return QString::number(int(number)).rightJustified(2, '0'); }
    QString plain(double number) { return QString::number(int(number)); }

    int weekday(const Date::Fields& f)
    {
        // Days since a Thursday, at noon so that no summer time moves them.
        const double days
            = std::floor(Date::fromUtc({ f.year, f.month, f.day, 12 })->time() / millisecondsPerDay);
        // Day 0, the 1st of January 1970, gives 4, a Thursday when Sunday is 0. The added 7 keeps
        // earlier days from going negative: day -5 gives -1, then 6, a Saturday.
        return int(std::fmod(std::fmod(days + 4, 7) + 7, 7));
    }

    /// What a run of one letter stands for: the longest form that fits its beginning, and that form's length.
    std::pair<QString, int> fill(QChar letter, int run, const Date::Fields& f)
    {
        // A longer run is filled in several rounds: "HHH" at nine o'clock gives "09" and then "9".
        const auto pairOrOne = [&](double number) {
            return run >= 2 ? std::pair(padded(number), 2) : std::pair(plain(number), 1);
        };
        switch (letter.unicode()) {
        case 'y':
            if (run >= 4)
                return { QString::number(f.year).rightJustified(4, '0'), 4 };
            return run >= 2 ? std::pair(QString::number(f.year).mid(2), 2) : std::pair(QString("/y"), 1);
        case 'H':
            return pairOrOne(f.hours);
        case 'h':
            // Runs from 0 to 11, so noon and midnight are both 0.
            return pairOrOne(int(f.hours) % 12);
        case 'm':
            return pairOrOne(f.minutes);
        case 's':
            return pairOrOne(f.seconds);
        case 'd':
            if (run >= 3)
                return { run >= 4 ? dayNameLong[weekday(f)] : dayNameShort[weekday(f)], std::min(run, 4) };
            return pairOrOne(f.day);
        case 'M':
            // The name lists count from 0 as the field does; only the written number needs the 1
            // added.
            if (run >= 3)
                return { run >= 4 ? monthNameLong[f.month] : monthNameShort[f.month], std::min(run, 4) };
            return pairOrOne(f.month + 1);
        default:
            return { f.hours < 12 ? "AM" : "PM", 1 };
        }
    }

} // namespace

QString format(const QString& pattern, const Ref<Date>& date)
{
    const Date::Fields fields = (date ? date : make<Date>(Clock::get().wallTime()))->local();
    QString text;
    for (qsizetype at = 0; at < pattern.size();) {
        const QChar letter = pattern[at];
        const QChar next = at + 1 < pattern.size() ? pattern[at + 1] : QChar();
        // "//" writes one slash, so "dd//MM//yyyy" gives 03/05/2024 for the 3rd of May. A slash
        // before a character without meaning, or at the very end, is written as it is.
        if (letter == u'/' && (next == u'/' || TOKENS.contains(next))) {
            text += next;
            at += 2;
        } else if (!TOKENS.contains(letter)) {
            text += letter;
            ++at;
        } else {
            int run = 1;
            while (at + run < pattern.size() && pattern[at + run] == letter)
                ++run;
            const auto [filled, length] = fill(letter, run, fields);
            text += filled;
            // Moves on by the letters used, not by the whole run; the rest gets a round of its
            // own.
            at += length;
        }
    }
    return text;
}

Ref<Date> getDateByTimestamp(const QString& text)
{
    const auto part = [&](int from, int length) { return readInteger(text.mid(from, length)); };
    // "20240315093000" gives 2024, month 2 for March, day 15 and 9:30:00. The last part takes all
    // that remains.
    return Date::fromLocal({ part(0, 4), part(4, 2) - 1, part(6, 2), double(part(8, 2)), double(part(10, 2)),
        double(part(12, -1)) });
}

Ref<Date> getDateByDatetime(const QString& text)
{
    // Leaves the plain digits that getDateByTimestamp() expects. Since it goes by position,
    // months, days and times need their leading zeros.
    static const QRegularExpression separators("[ :-]");
    return getDateByTimestamp(QString(text).remove(separators));
}

Ref<Date> getDateByDate(const QString& text)
{
    // Positions 4 and 7 are skipped unread, so any separator will do.
    return Date::fromLocal(
        { readInteger(text.left(4)), readInteger(text.mid(5, 2)) - 1, readInteger(text.mid(8, 2)) });
}

Ref<Date> getDateByTime(const QString& text)
{
    Date::Fields today = Date(Clock::get().wallTime()).local();
    today.hours = readInteger(text.left(2));
    today.minutes = readInteger(text.mid(3, 2));
    today.seconds = readInteger(text.mid(6, 2));
    // Else the milliseconds of the present moment would stay in the result.
    today.milliseconds = 0;
    return Date::fromLocal(today);
}

QString getTimeByDate(const Ref<Date>& date, bool withMilliseconds)
{
    const QString time = format("HH:mm:ss", date);
    // The milliseconds aren't padded: seven of them give "09:30:00 7".
    return withMilliseconds ? time + " " + plain(date->local().milliseconds) : time;
}

Ref<Date> getDateByNumber(double amount, const QString& unit)
{
    Date::Fields fields = Date::fromLocal({ 1899, 11, 31 })->utc();
    if (unit == UNIT_MILLISECONDS)
        fields.milliseconds = amount;
    else if (unit == UNIT_SECONDS)
        fields.seconds = amount;
    else
        return {};
    return Date::fromUtc(fields);
}

uint32_t calculateDaysBetween(const Date& from, const Date& to)
{
    // Counts stretches of 24 hours, not changes of date: from 23:00 to 01:00 of the next day is 0.
    return toUint((to.time() - from.time()) / millisecondsPerDay);
}

} // namespace DateUtils
