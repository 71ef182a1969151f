#pragma once

#include "runtime/data/Date.h"

#include <QStringList>

/// Writes and reads dates in the device's local time.
namespace DateUtils {

constexpr auto UNIT_MILLISECONDS = "milli";
constexpr auto UNIT_SECONDS = "sec";
constexpr auto UNIT_MINUTES = "min";
constexpr auto UNIT_HOURS = "hours";
constexpr double millisecondsPerMinute = 1000 * 60;
constexpr double millisecondsPerHour = 1000 * 60 * 60;
constexpr double millisecondsPerDay = 1000 * 60 * 60 * 24;

/// Names in calendar order, the week from Sunday on. The program may put others in.
extern QStringList monthNameShort, monthNameLong, dayNameShort, dayNameLong;

/// Fills a pattern such as "dd.MM.yyyy HH:mm:ss"; "/" before a letter keeps it as it is. Without a date: now.
QString format(const QString& pattern, const Ref<Date>& date = {});

Ref<Date> getDateByTimestamp(const QString& text); // "YYYYMMDDhhmmss"
Ref<Date> getDateByDatetime(const QString& text); // "YYYY-MM-DD hh:mm:ss"
Ref<Date> getDateByDate(const QString& text); // "YYYY-MM-DD"
Ref<Date> getDateByTime(const QString& text); // "hh:mm:ss" of today
QString getTimeByDate(const Ref<Date>& date, bool withMilliseconds = false);
/// An amount of milliseconds or seconds on the last day of 1899, as spreadsheets count; none for other units.
Ref<Date> getDateByNumber(double amount, const QString& unit);
uint32_t calculateDaysBetween(const Date& from, const Date& to);

} // namespace DateUtils
