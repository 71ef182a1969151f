/*
 * Converts between a time in milliseconds since 1970, universal time, and calendar fields, whose
 * months count from 0. `read` turns the time into a `QDateTime` for the way out, `utcTime`
 * computes it from fields for the way in.
 */
#include "runtime/data/Date.h"

#include <QDateTime>

namespace {

constexpr double LATEST = 8.64e15; // ms; a hundred million days
constexpr int MONTHS = 12;

QDateTime read(double time, Qt::TimeSpec spec)
{
    // NaN and infinity can't become a `qint64`, so they read as the start of 1970.
    return QDateTime::fromMSecsSinceEpoch(
        std::isfinite(time) ? qint64(std::clamp(time, -LATEST, LATEST)) : 0, spec);
}

Date::Fields fieldsOf(const QDateTime& moment)
{
    const QDate date = moment.date();
    const QTime time = moment.time();
    return { date.year(), date.month() - 1, date.day(), double(time.hour()), double(time.minute()),
        double(time.second()), double(time.msec()) };
}

/// The moment at which clocks in universal time show the fields.
double utcTime(const Date::Fields& fields)
{
    // Rounding down carries months both ways: 14 is March of the next year, -1 December of the
    // year before.
    const int years = int(std::floor(double(fields.month) / MONTHS));
    const QDate month(fields.year + years, fields.month - years * MONTHS + 1, 1);
    // Days are added as a plain number, so day 0 is the last of the previous month.
    const double days = double(QDate(1970, 1, 1).daysTo(month)) + fields.day - 1;
    return (((days * 24 + fields.hours) * 60 + fields.minutes) * 60 + fields.seconds) * 1000
        + fields.milliseconds;
}

} // namespace

Ref<Date> Date::fromUtc(const Fields& fields) { return make<Date>(utcTime(fields)); }

Ref<Date> Date::fromLocal(const Fields& fields)
{
    // Universal time first settles fields out of range, such as hour 25; the resulting date and
    // clock time are then taken as local.
    const QDateTime shown = read(utcTime(fields), Qt::UTC);
    return make<Date>(double(QDateTime(shown.date(), shown.time(), Qt::LocalTime).toMSecsSinceEpoch()));
}

Date::Fields Date::local() const { return fieldsOf(read(m_time, Qt::LocalTime)); }

Date::Fields Date::utc() const { return fieldsOf(read(m_time, Qt::UTC)); }

// Positive west of Greenwich: two hours ahead of universal time gives -120.
int Date::timezoneOffset() const { return -read(m_time, Qt::LocalTime).offsetFromUtc() / 60; }

QString Date::toString() const { return read(m_time, Qt::LocalTime).toString("yyyy-MM-dd hh:mm:ss"); }

bool Date::sameAs(const Object& other) const
{
    const auto* date = dynamic_cast<const Date*>(&other);
    return date && date->m_time == m_time;
}
